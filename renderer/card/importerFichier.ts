import type { ActivitesParJour } from '../../shared/activiteCarte'
import type { FicheConducteur } from '../../shared/conducteurs'
import { errorMessage } from '../../shared/errorMessage'
import { FileIds } from '../../shared/fichiersCarte'
import { MINUTES_JOUR } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { separerChemin } from '../store/chemins'
import { obtenirFuseauHoraire } from '../store/parametres'
import i18n from '../texts'
import { traduireEchec } from '../texts/traduireEchec'
import { enregistrerConducteurLu } from './conducteurLu'
import { decoderFichierC1B, type ResultatFichierCarte } from './decoders/fichierC1B'
import { estCarteConducteur, trouverSection, validerFichierC1B } from './decoders/sections'
import { type EtapesIntegration, integrerActivites, synchroniserHistorique } from './integrerActivites'
import { type ContexteOperation, nomComplet, type Rapport } from './rapport'
import { signalerPaysCarte } from './signalements'

const { t } = i18n

const ETAPES: EtapesIntegration = {
  saving_activities: 70,
  saving_parsed: 80,
  processing: 85,
  merging: 90,
  infractions: 95,
  cleaning: 97,
  sync: 99,
}

/**
 * Lets the driver choose a card file (C1B, DDD), and merges what it tells with the history of the driver in it.
 *
 * Never fails: the report says how it went. A file of another driver than the current one is stored only once the user
 * has agreed to change drivers. Answers whether the file is stored.
 */
export async function lireFichierC1B(
  contexte: ContexteOperation,
  conducteurActuel: FicheConducteur | null,
): Promise<boolean> {
  const { rapport } = contexte
  rapport.montrerConducteur(null)
  rapport.mettreAJourProgression(0, '')
  try {
    const chemin = await choisirFichier(rapport)
    const fichier = chemin && (await interpreter(chemin, rapport))
    if (!fichier || !(await accepterConducteur(fichier.conducteur, conducteurActuel, rapport))) return false
    await enregistrer(fichier, contexte)
    rapport.mettreAJourProgression(100, t('pages.lecture_carte.progression.finished'))
    return true
  } catch (erreur) {
    const error = traduireEchec(erreur)
    refuser(rapport, t('readerMessages.fileReadFailed', { file: 'C1B', error }))
    rapport.ajouterLog('Error', t('readerMessages.diagMessage', { message: error }))
    return false
  }
}

async function choisirFichier(rapport: Rapport): Promise<string | null> {
  rapport.ajouterLog('Info', t('pages.lecture_carte.logs.c1b.open_dialog'))
  const { canceled, filePaths } = await hostBridge.showOpenDialog({
    title: t('pages.lecture_carte.import.select_btn'),
    filters: [
      { name: t('pages.lecture_carte.import.filter_name'), extensions: ['c1b', 'C1B', 'ddd', 'esm', 'tgd'] },
      { name: t('pages.lecture_carte.import.all_files'), extensions: ['*'] },
    ],
    properties: ['openFile'],
  })
  const [chemin] = filePaths
  if (canceled || !chemin) {
    rapport.ajouterLog('Info', t('pages.lecture_carte.logs.c1b.canceled'))
    return null
  }
  const { nom } = separerChemin(chemin)
  rapport.ajouterLog('Info', t('pages.lecture_carte.logs.c1b.file_selected', { name: nom }))
  // Other programs call the same content .ddd, .esm, .tgd: what the file holds decides.
  const ext = extension(nom)
  if (ext && ext !== 'c1b') rapport.ajouterLog('Warning', t('pages.lecture_carte.logs.c1b.extension_warning', { ext }))
  return chemin
}

/** What follows the last point, in lower case. */
export const extension = (nom: string) => nom.slice(nom.lastIndexOf('.') + 1).toLowerCase()

/** Refusals reach the driver also where the console lies below the window's edge. */
function refuser(rapport: Rapport, message: string, enBref = message): void {
  rapport.ajouterLog('Error', message)
  rapport.prevenir(enBref)
}

/** The largest cards give some 200 KB. */
const TAILLE_MAX = 2_000_000

type FichierConducteur = ResultatFichierCarte & { conducteur: FicheConducteur }

async function interpreter(chemin: string, rapport: Rapport): Promise<FichierConducteur | null> {
  rapport.mettreAJourProgression(10, t('pages.lecture_carte.progression.c1b_validating'))
  rapport.ajouterLog('Info', t('pages.lecture_carte.logs.c1b.validating'))
  rapport.mettreAJourProgression(30, t('pages.lecture_carte.progression.c1b_parsing'))
  let fichier: ResultatFichierCarte
  try {
    fichier = await parserFichierC1B(chemin)
  } catch (erreur) {
    const error = errorMessage(erreur)
    refuser(rapport, t('readerMessages.parseFailed', { error }), error)
    rapport.mettreAJourProgression(100, t('pages.lecture_carte.progression.c1b_err_validation'))
    return null
  }
  const { conducteur, activites, vehicules, sections } = fichier
  if (!conducteur || !estCarteConducteur(sections)) {
    refuser(rapport, t('readerMessages.driverUnrecognised'))
    return null
  }
  if (fichier.manque) {
    const { recus, attendus } = fichier.manque
    refuser(rapport, t('pages.lecture_carte.logs.truncated_activities', { read: recus, expected: attendus }))
    rapport.mettreAJourProgression(100, t('pages.lecture_carte.progression.canceled_truncated'))
    return null
  }
  rapport.montrerConducteur(conducteur)
  rapport.ajouterLog('Success', t('pages.lecture_carte.logs.driver_found', { name: nomComplet(conducteur) }))
  rapport.ajouterLog('Success', t('pages.lecture_carte.logs.activities_found', { count: activites.length }))
  rapport.ajouterLog('Success', t('pages.lecture_carte.logs.vehicles_found', { count: vehicules.length }))
  return { ...fichier, conducteur }
}

/** Raises with a sentence for the driver when the file is none of a driver card. */
async function parserFichierC1B(chemin: string): Promise<ResultatFichierCarte> {
  const octets = await hostBridge.readBinaryFile(chemin, TAILLE_MAX).catch((erreur) => {
    throw /too large/.test(errorMessage(erreur)) ? new Error(t('readerMessages.largeCardFile')) : erreur
  })
  const refus = validerFichierC1B(octets)
  if (refus) throw new Error(t(refus))
  const fichier = decoderFichierC1B(octets, obtenirFuseauHoraire())
  // No card writes one: the bytes around it cannot be relied on either.
  if (fichier.activites.some(({ minutesDepuisMinuit }) => minutesDepuisMinuit >= MINUTES_JOUR)) {
    throw new Error(t('readerMessages.impossibleTime'))
  }
  return fichier
}

async function accepterConducteur(
  conducteur: FicheConducteur,
  actuel: FicheConducteur | null,
  rapport: Rapport,
): Promise<boolean> {
  if (!actuel || actuel.NumeroCarteConduite === conducteur.NumeroCarteConduite) return true
  const [fileDriver, currentDriver] = [nomComplet(conducteur), nomComplet(actuel)]
  rapport.ajouterLog('Warning', t('readerMessages.fileDriver', { name: fileDriver }))
  rapport.ajouterLog('Warning', t('readerMessages.currentDriver', { name: currentDriver }))
  const reponse = await hostBridge.showMessageBox({
    type: 'question',
    title: t('pages.lecture_carte.logs.c1b.diff_driver_title'),
    message: t('pages.lecture_carte.logs.c1b.diff_driver_msg', { fileDriver, currentDriver }),
    detail: t('pages.lecture_carte.logs.c1b.diff_driver_detail'),
    buttons: [t('pages.lecture_carte.logs.c1b.change_btn'), t('pages.lecture_carte.logs.c1b.cancel_btn')],
    defaultId: 0,
    cancelId: 1,
  })
  const accepte = reponse?.response === 0
  if (!accepte) rapport.ajouterLog('Info', t('pages.lecture_carte.logs.c1b.canceled'))
  return accepte
}

async function enregistrer(fichier: FichierConducteur, { rapport, setConducteurActuel }: ContexteOperation) {
  rapport.mettreAJourProgression(60, t('pages.lecture_carte.progression.saving_driver'))
  const identification = trouverSection(fichier.sections, FileIds.IDENTIFICATION) ?? new Uint8Array()
  const conducteur = await enregistrerConducteurLu(fichier.conducteur, identification)
  rapport.montrerConducteur(conducteur)
  await setConducteurActuel(conducteur)
  signalerPaysCarte(fichier.identiteCarte)
  if (fichier.activites.length === 0) {
    rapport.ajouterLog('Info', t('readerMessages.withoutActivities'))
    rapport.prevenir(t('readerMessages.withoutActivities'))
    return
  }

  const { historique } = await integrerActivites(fichier, conducteur, rapport, ETAPES)
  try {
    await synchroniserHistorique(historique, conducteur, rapport, ETAPES)
  } catch (erreur) {
    rapport.ajouterLog('Error', t('readerMessages.syncFailed', { error: errorMessage(erreur) }))
  }
  rapport.ajouterLog('Success', t('pages.lecture_carte.logs.c1b.success'))
  void signalerImport(conducteur.NumeroCarteConduite, historique)
}

async function signalerImport(carte: NumeroCarte, historique: ActivitesParJour): Promise<void> {
  try {
    const { trackingService } = await import('../server/usage/trackingService')
    const jours = Object.values(historique)
    await trackingService.trackCardRead(carte, jours.flat().length, jours.length)
  } catch (erreur) {
    console.warn('[LectureCarte C1B] Erreur tracking:', erreur)
  }
}
