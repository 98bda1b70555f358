import { errorMessage } from '../../../shared/errorMessage'
import { DISPOSITIONS, FileIds, tailleFichier } from '../../../shared/fichiersCarte'
import { sauvegarderConducteur } from '../../store/conducteurs'
import { chargerFuseauHoraire } from '../../store/parametres'
import { parserHistoriqueCarte } from '../decoders/historique'
import type { DimensionsCarte } from '../decoders/identification'
import type { ActivitesLues } from '../integrerActivites'
import type { LecteurCarteService } from '../lecteurCarte'
import type { ContexteOperation } from '../rapport'
import { identifierConducteur } from './identifierConducteur'
import { integrerLecture } from './integrerLecture'
import { LieuxLus } from './LieuxLus'
import { lireHistoriqueGen2 } from './lectureGen2'
import { decrireManque, decrireStatut, LectureArretee, SessionLecture } from './SessionLecture'

/**
 * Reads the driver card in the connected reader, and merges what it tells with the driver's history.
 *
 * Never fails: the report says how it went. Activities are stored only from files that came whole. Answers whether the
 * history now holds all that the card knows.
 */
export async function lireCarte(lecteur: LecteurCarteService, contexte: ContexteOperation): Promise<boolean> {
  const session = new SessionLecture(lecteur, contexte)
  contexte.rapport.montrerConducteur(null)
  contexte.rapport.mettreAJourProgression(0, '')
  await hostBridge.cardReading.init().catch(() => {})
  session.log('Info', 'pages.lecture_carte.logs.reading_start')
  let reussie = false
  try {
    await joindreCarte(session)
    const dimensions = await identifierConducteur(session)
    reussie = await lireHistorique(session, dimensions)
    if (reussie) await noterLecture(session)
    session.progression(100, 'pages.lecture_carte.progression.finished')
  } catch (erreur) {
    if (!(erreur instanceof LectureArretee)) session.signalerEchec('readerMessages.readFailed', erreur)
  }
  await hostBridge.cardReading.endSession().catch(() => {})
  return reussie
}

/** The driver sees that his card was read today, whenever it was officially downloaded. */
async function noterLecture(session: SessionLecture): Promise<void> {
  try {
    await sauvegarderConducteur({ ...session.conducteur, DateDerniereLecture: new Date().toISOString() })
    // A colleague may have chosen himself while this one's days were on their way to his account.
    await session.contexte.rechargerConducteur()
  } catch (erreur) {
    // His days are stored already: the read has succeeded.
    console.warn('Date de lecture non enregistrée:', erreur)
  }
}

async function joindreCarte(session: SessionLecture): Promise<void> {
  const { lecteur } = session
  session.progression(5, 'pages.lecture_carte.progression.verifying_card')
  session.log('Info', 'pages.lecture_carte.progression.verifying_card')
  if (!(await lecteur.verifierPresenceCarte())) session.arreter('pages.lecture_carte.logs.no_card_error')
  // A connection reaches only the card for which it was made. Later in the read it is never renewed: another driver's
  // card could have taken the place of the first.
  if (!(await lecteur.connecter(lecteur.getReaderName() ?? ''))) {
    await lecteur.deconnecter()
    session.arreter('readerMessages.connectFailed')
  }
  session.progression(10, 'pages.lecture_carte.progression.card_detected')
  session.log('Success', 'pages.lecture_carte.progression.card_detected')

  session.progression(20, 'pages.lecture_carte.progression.selecting_df')
  session.log('Info', 'pages.lecture_carte.logs.selecting_df')
  const selection = await lecteur.selectionnerDFTachograph()
  if (!selection.success) {
    session.arreter('readerMessages.selectFailed', { file: 'DF', status: decrireStatut(selection) })
  }
  session.log('Success', 'pages.lecture_carte.logs.df_success')
}

async function lireHistorique(session: SessionLecture, dimensions: DimensionsCarte): Promise<boolean> {
  const vehicules = await lireVehicules(session, dimensions.noOfCardVehicleRecords)
  const lieux = new LieuxLus(session)
  await lieux.lireGen1(dimensions.noOfCardPlaceRecords)
  try {
    const lues = await lireActivites(session, dimensions.activityStructureLength, vehicules, lieux)
    return lues !== null && (await integrerLecture(session, lues))
  } catch (erreur) {
    if (erreur instanceof LectureArretee) throw erreur
    session.signalerEchec('readerMessages.readFailed', erreur)
    return false
  }
}

async function lireVehicules(session: SessionLecture, nombre: number): Promise<Uint8Array | undefined> {
  if (nombre === 0) return
  session.progression(92, 'pages.lecture_carte.logs.reading_vehicles')
  await session.lecteur.selectionnerDFTachograph()
  const lecture = await session.lireSiPresent(
    { tag: FileIds.VEHICLES_USED, nom: 'EF_Vehicles_Used', generation: 1 },
    tailleFichier(DISPOSITIONS.VEHICLES_USED[1], nombre),
  )
  if (lecture && !lecture.complete) {
    session.log('Warning', 'pages.lecture_carte.logs.truncated_vehicles', decrireManque(lecture))
    const { reason } = lecture
    if (reason) session.log('Warning', 'pages.lecture_carte.logs.truncated_reason', { reason })
  }
  return lecture?.data
}

/** Everything the card tells about activities; null when it refuses the file. */
async function lireActivites(
  session: SessionLecture,
  taille: number,
  vehicules: Uint8Array | undefined,
  lieux: LieuxLus,
): Promise<ActivitesLues | null> {
  session.progression(96, 'pages.lecture_carte.progression.reading_activities')
  await session.lecteur.selectionnerDFTachograph()
  const selection = await session.lecteur.selectionnerEF(FileIds.DRIVER_ACTIVITY_DATA)
  if (!selection.success) {
    const error = decrireStatut(selection)
    session.log('Warning', 'readerMessages.fileReadFailed', { file: 'EF Driver_Activity_Data', error })
    return null
  }
  const ef = { tag: FileIds.DRIVER_ACTIVITY_DATA, nom: 'EF_Driver_Activity_Data', generation: 1 } as const
  const gen1 = await session.lireFichier(ef, tailleFichier(DISPOSITIONS.DRIVER_ACTIVITY_DATA[1], taille))
  // The file is a ring: with a few bytes missing it would tell of days that never were.
  if (!gen1.complete) {
    await session.abandonner('pages.lecture_carte.logs.truncated_activities', decrireManque(gen1), gen1.reason)
  }

  session.progression(96, 'pages.lecture_carte.progression.reading_gen2_history')
  const gen2 = await lireHistoriqueGen2(session.lecteur, session.efsBruts).catch((erreur) =>
    session.abandonner('pages.lecture_carte.logs.incomplete_gen2_history', { error: errorMessage(erreur) }),
  )
  await lieux.lireGen2(gen2)
  await lieux.enregistrer()
  await session.archiverLecture()

  session.progression(90, 'pages.lecture_carte.progression.parsing_activities')
  const fuseau = await chargerFuseauHoraire(session.conducteur.NumeroCarteConduite)
  const lues = parserHistoriqueCarte({ activites: gen1.data, vehicules }, gen2 ?? {}, fuseau)
  session.log('Success', 'pages.lecture_carte.logs.vehicles_found', { count: lues.vehicules.length })
  session.log('Success', 'pages.lecture_carte.logs.activities_found', { count: lues.activites.length })
  return lues
}
