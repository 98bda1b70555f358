import type { ActivitesParJour } from '../../../shared/activiteCarte'
import { errorMessage } from '../../../shared/errorMessage'
import { FileIds } from '../../../shared/fichiersCarte'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { estRenseigne } from '../decoders/octets'
import {
  type ActivitesLues,
  type EtapesIntegration,
  integrerActivites,
  synchroniserHistorique,
} from '../integrerActivites'
import { suitesLecture } from '../suites'
import type { SessionLecture } from './SessionLecture'

const ETAPES: EtapesIntegration = {
  saving_activities: 99,
  saving_parsed: 98,
  processing: 99,
  merging: 99,
  infractions: 100,
  cleaning: 100,
  sync: 100,
}

/** Merges what the card told with the driver's history, and passes the whole on. Answers whether it is stored. */
export async function integrerLecture(session: SessionLecture, lues: ActivitesLues): Promise<boolean> {
  if (lues.activites.length === 0) {
    session.log('Warning', 'readerMessages.saveWithoutDriver', { count: 0, status: 'OK' })
    // A new card has nothing to tell. One that holds days, none of which can be read, must not pass for up to date.
    return !session.efsBruts.some(
      ({ tag, data }) => tag === FileIds.DRIVER_ACTIVITY_DATA && estRenseigne(data.subarray(4)),
    )
  }
  try {
    const { conducteur, contexte } = session
    const { historique, evenements, estPerdu } = await integrerActivites(lues, conducteur, contexte.rapport, ETAPES)
    await synchroniser(session, historique)
    if (!estPerdu) session.log('Success', 'pages.lecture_carte.logs.read_success')
    session.progression(100, 'pages.lecture_carte.progression.finished')
    // The driver need not wait for our figures, which a line that stands still holds up.
    void signalerLecture(session, historique, evenements)
    return true
  } catch (erreur) {
    session.signalerEchec('readerMessages.processingFailed', erreur)
    return false
  }
}

async function synchroniser(session: SessionLecture, historique: ActivitesParJour): Promise<void> {
  try {
    const envoye = await synchroniserHistorique(historique, session.conducteur, session.contexte.rapport, ETAPES)
    if (!envoye) session.log('Info', 'pages.lecture_carte.logs.sync_skip')
  } catch (erreur) {
    session.log('Error', 'readerMessages.syncFailed', { error: errorMessage(erreur) })
    if (!(erreur instanceof Error)) return
    session.log('Error', 'readerMessages.diagMessage', { message: erreur.message })
    if (erreur.stack) session.log('Error', 'readerMessages.diagStack', { stack: `${erreur.stack.slice(0, 200)}…` })
  }
}

async function signalerLecture(
  session: SessionLecture,
  historique: ActivitesParJour,
  evenements: readonly EvenementReglementaire[],
): Promise<void> {
  const carte = session.conducteur.NumeroCarteConduite
  try {
    const { trackingService } = await import('../../server/usage/trackingService')
    const xp = await calculerXp(carte, evenements)
    if (xp !== undefined) {
      await trackingService.trackUsageStats(carte, 0, 0, xp)
      session.log('Info', 'pages.lecture_carte.logs.sync_xp', { xp })
    }
    const jours = Object.values(historique)
    await trackingService.trackCardRead(carte, jours.flat().length, jours.length, xp)
  } catch (erreur) {
    console.warn('[LectureCarte] Erreur tracking:', erreur)
  }
}

async function calculerXp(
  carte: NumeroCarte,
  evenements: readonly EvenementReglementaire[],
): Promise<number | undefined> {
  try {
    return await suitesLecture().calculerXp?.(carte, evenements)
  } catch (erreur) {
    console.warn('[LectureCarte] Erreur calcul/envoi XP:', erreur)
  }
}
