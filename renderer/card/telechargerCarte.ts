import type { IdentiteCarte } from '../../shared/identiteCarte'
import { separerChemin } from '../store/chemins'
import i18n from '../texts'
import { traduireEchec, traduireEchecEcriture } from '../texts/traduireEchec'
import { extension } from './importerFichier'
import type { Rapport } from './rapport'
import { signalerPaysCarte } from './signalements'

const { t } = i18n

interface DemandeTelechargement {
  lecteur: string
  /** Of the driver whose card it probably is. */
  paysEmission: string | undefined
  /** The name that the driver expects the file to end with, "C1B" or "DDD". */
  extensionAttendue: string
}

/**
 * Has the card sign all its data into a file of the driver's folder. Answers the path, or null after a failure, which is
 * in the report.
 *
 * The main process takes the reader for itself: afterwards nothing is connected to it.
 */
export async function telechargerCarte(
  rapport: Rapport,
  { lecteur, paysEmission, extensionAttendue }: DemandeTelechargement,
): Promise<string | null> {
  rapport.mettreAJourProgression(0, t('readerMessages.initialising'))
  rapport.ajouterLog('Info', t('pages.lecture_carte.logs.ddd.liberating'))
  rapport.ajouterLog('Info', t('pages.lecture_carte.logs.ddd.starting'))
  let pourcentage = 0
  try {
    const reponse = await hostBridge.ddd.download(paysEmission, lecteur, ({ message, progress }) => {
      pourcentage = progress ?? pourcentage
      rapport.mettreAJourProgression(pourcentage, message)
      rapport.ajouterLog('Info', `[DDD] ${message}`)
    })
    if (reponse.error !== undefined) throw new Error(reponse.error)
    annoncerFichier(reponse.path, reponse.identiteCarte, rapport)
    return reponse.path
  } catch (erreur) {
    const error = traduireEchec(erreur)
    rapport.mettreAJourProgression(0, error)
    rapport.ajouterLog('Error', t('readerMessages.generationFailed', { ext: extensionAttendue, error }))
    return null
  }
}

function annoncerFichier(chemin: string, identiteCarte: IdentiteCarte | null, rapport: Rapport): void {
  signalerPaysCarte(identiteCarte)
  const succes = t('readerMessages.fileSuccess', { ext: extension(chemin) })
  rapport.mettreAJourProgression(100, t('pages.lecture_carte.progression.finished'))
  rapport.ajouterLog('Success', succes)
  rapport.ajouterLog('Success', t('readerMessages.savedPath', { path: chemin }))
  hostBridge.showSystemNotification({ title: 'Velmora', body: succes }).catch(() => {})
}

/** Offers a copy where the driver likes; the file itself stays in his folder. */
export async function proposerCopie(chemin: string, rapport: Rapport): Promise<void> {
  try {
    const { nom } = separerChemin(chemin)
    const ext = extension(nom)
    const { canceled, filePath } = await hostBridge.showSaveDialog({
      title: t('pages.lecture_carte.config.generate_c1b_save_title'),
      defaultPath: nom,
      filters: [{ name: ext.toUpperCase(), extensions: [ext] }],
    })
    if (canceled || !filePath) {
      rapport.ajouterLog('Info', t('pages.lecture_carte.config.generate_c1b_kept'))
      return
    }
    await hostBridge.copyFile(chemin, filePath, true)
    rapport.ajouterLog('Success', t('pages.lecture_carte.config.generate_c1b_saved', { path: filePath }))
  } catch (erreur) {
    const error = traduireEchecEcriture(erreur)
    // The desktop has just told him that the file was made: an error opens the console.
    rapport.ajouterLog('Error', t('pages.lecture_carte.config.generate_c1b_save_failed', { error }))
  }
}
