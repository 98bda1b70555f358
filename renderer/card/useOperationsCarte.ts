import { useDialog } from '../dialogs/DialogProvider'
import { useConducteur } from '../store/ConducteurContext'
import i18n from '../texts'
import { connecterLecteur, reconnecter, verifierStatutLecteur } from './connexion'
import { lireEtat, modifierEtat, occuper, rapportPage, useEtatPage } from './etatPage'
import { lireFichierC1B } from './importerFichier'
import { getLecteurCarteService } from './lecteurCarte'
import { lireCarte } from './reading/lireCarte'
import { proposerCopie, telechargerCarte } from './telechargerCarte'

/** A card may bring another driver, and his language, while it is read. */
const { t } = i18n

/** What the buttons of the card-reading page do. Each operation goes on when the page is left. */
export function useOperationsCarte() {
  const { showNotification } = useDialog()
  const { conducteurActuel, setConducteurActuel, rechargerConducteur } = useConducteur()
  const { conducteurLu, lecteurSelectionne: lecteur } = useEtatPage()
  const contexte = { rapport: rapportPage, setConducteurActuel, rechargerConducteur }
  const service = getLecteurCarteService()

  const paysEmission = (conducteurLu ?? conducteurActuel)?.PaysEmission
  const extensionAttendue = !paysEmission || paysEmission.toUpperCase() === 'FR' ? 'C1B' : 'DDD'

  // Three seconds are enough for a success, not for advice.
  function annoncerReussite() {
    const { avertissement } = lireEtat()
    showNotification({
      type: avertissement ? 'warning' : 'success',
      title: t('pages.lecture_carte.progression.finished'),
      message: avertissement ?? t('readerMessages.upToDate'),
      autoClose: !avertissement,
    })
  }
  const annoncerEchec = (message = t('readerMessages.checkDevices')) =>
    showNotification({ type: 'error', title: t('readerMessages.interrupted'), message, autoCloseDelay: 10_000 })

  return {
    extensionAttendue,

    lireCarte: () =>
      occuper('lecture', async () => {
        if (!lireEtat().estConnecte) await connecterLecteur(lecteur)
        const reussie = await lireCarte(service, contexte)
        const situation = await verifierStatutLecteur()
        const retrait = situation?.insertion === null ? t('readerMessages.cardRemoved') : undefined
        if (reussie) annoncerReussite()
        else annoncerEchec(lireEtat().avertissement ?? retrait)
      }),

    importerFichier: () =>
      occuper('import', async () => {
        if (await lireFichierC1B(contexte, conducteurActuel)) return annoncerReussite()
        // Without a reason the driver himself has given up.
        const { avertissement } = lireEtat()
        if (avertissement) annoncerEchec(avertissement)
      }),

    async telechargerCarte() {
      let chemin: string | null = null
      await occuper('fichier', async () => {
        modifierEtat({ estConnecte: false })
        chemin = await telechargerCarte(rapportPage, { lecteur, paysEmission, extensionAttendue })
        await reconnecter(lecteur)
      })
      if (chemin) await proposerCopie(chemin, rapportPage)
    },
  }
}

export type OperationsCarte = ReturnType<typeof useOperationsCarte>
