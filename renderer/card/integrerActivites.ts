import type { ActivitesParJour } from '../../shared/activiteCarte'
import { dossierCloud, type FicheConducteur } from '../../shared/conducteurs'
import type { EvenementReglementaire } from '../analysis/engine/evenement'
import { garderFiche } from '../store/conducteurs'
import { type ActiviteParsee, convertirActivitesEnJson, type VehiculeCarte } from '../store/conversionActivites'
import { annoncer } from '../store/evenements'
import { obtenirCheminDossierConducteur } from '../store/fichiers'
import { fusionnerAvecAncienJson } from '../store/fusionHistorique'
import { withHistoryLock } from '../store/historique'
import { nettoyerAnciensJson } from '../store/nettoyageHistorique'
import { sauvegarderActivitesParsees, traiterActivites } from '../store/postTraitement'
import i18n from '../texts'
import { obtenirFormateur } from '../texts/dates'
import type { Rapport } from './rapport'
import { suitesLecture } from './suites'

const { t } = i18n

/** Where each step stands on the progress bar, in per cent. */
export interface EtapesIntegration {
  saving_activities: number
  saving_parsed: number
  processing: number
  merging: number
  infractions: number
  cleaning: number
  sync: number
}

export interface ActivitesLues {
  activites: readonly ActiviteParsee[]
  vehicules: readonly VehiculeCarte[]
}

export interface HistoriqueIntegre {
  /** The whole history, not only what was read. */
  historique: ActivitesParJour
  evenements: EvenementReglementaire[]
  /** Years that stood in the damaged history could not be found again. */
  estPerdu: boolean
}

/** Merges what a card or a card file tells with the driver's history, and analyses the whole. */
export async function integrerActivites(
  { activites, vehicules }: ActivitesLues,
  conducteur: FicheConducteur,
  rapport: Rapport,
  etapes: EtapesIntegration,
): Promise<HistoriqueIntegre> {
  const progresser = (etape: Exclude<keyof EtapesIntegration, 'saving_parsed'>) =>
    rapport.mettreAJourProgression(etapes[etape], t(`pages.lecture_carte.progression.${etape}`))

  const carte = conducteur.NumeroCarteConduite
  try {
    return await withHistoryLock(carte, async () => {
      progresser('saving_activities')
      const records = convertirActivitesEnJson(activites, carte, vehicules)
      rapport.mettreAJourProgression(etapes.saving_parsed, t('pages.lecture_carte.logs.saving_parsed'))
      await sauvegarderActivitesParsees(records, carte)
      progresser('processing')
      const lecture = await traiterActivites(records, carte)
      progresser('merging')
      let estPerdu = false
      const historique = await fusionnerAvecAncienJson(lecture, carte, (copieDu) => {
        estPerdu = copieDu === null
        const message = copieDu
          ? t('readerMessages.historyFromCopy', { date: obtenirFormateur(i18n.language).format(copieDu) })
          : t('readerMessages.historyLost')
        rapport.ajouterLog(estPerdu ? 'Error' : 'Warning', message)
        rapport.prevenir(message)
      })
      await garderFiche(conducteur)

      progresser('infractions')
      const { chargerInfractionsDepuisJson } = await import('../analysis/service')
      const { estSignalementEvenement } = await import('../analysis/catalogue')
      const evenements = await chargerInfractionsDepuisJson(carte)
      const signalements = evenements.filter(estSignalementEvenement).length
      const infractions = evenements.length - signalements
      if (infractions > 0) {
        rapport.ajouterLog('Warning', t('pages.lecture_carte.logs.infractions_found', { count: infractions }))
      }
      if (signalements > 0) {
        rapport.ajouterLog('Info', t('pages.lecture_carte.logs.signalements_found', { count: signalements }))
      }

      progresser('cleaning')
      await nettoyerAnciensJson(await obtenirCheminDossierConducteur(carte))
      return { historique, evenements, estPerdu }
    })
  } finally {
    // The driver may be looking at his days on another page by now.
    annoncer('velmora:data-refreshed', { numeroCarte: carte })
  }
}

/** Sends the history to the driver's account. Answers false when he has none, or keeps his data on this computer. */
export async function synchroniserHistorique(
  historique: ActivitesParJour,
  conducteur: FicheConducteur,
  rapport: Rapport,
  etapes: EtapesIntegration,
): Promise<boolean> {
  const { synchronisation } = suitesLecture()
  const compte = await synchronisation?.getCurrentUser()
  if (!synchronisation || !compte?.dataTransferEnabled) return false
  rapport.mettreAJourProgression(etapes.sync, t('pages.lecture_carte.progression.sync'))
  rapport.ajouterLog('Info', t('pages.lecture_carte.logs.sync_api'))
  const { NumeroCarteConduite, Nom } = conducteur
  await synchronisation.uploadFile(dossierCloud(NumeroCarteConduite, Nom), new Date().toISOString(), historique)
  rapport.ajouterLog('Success', t('pages.lecture_carte.logs.sync_success'))
  await synchronisation.refreshUser()
  return true
}
