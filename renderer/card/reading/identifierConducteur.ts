import type { ApduResult, BlockReadResult } from '../../../shared/bridge/lecteur'
import type { FicheConducteur } from '../../../shared/conducteurs'
import { errorMessage } from '../../../shared/errorMessage'
import { FileIds, TAILLE_IDENTIFICATION } from '../../../shared/fichiersCarte'
import { extraireIdentiteCarte } from '../../../shared/identiteCarte'
import { sauvegarderConducteur } from '../../store/conducteurs'
import i18n, { localeAffichage } from '../../texts'
import { enregistrerConducteurLu, estRemplacee } from '../conducteurLu'
import {
  CARTE_CONDUCTEUR,
  type DimensionsCarte,
  extraireTailleFichierDepuisFCI,
  parserApplicationIdentification,
  parserIdentificationConducteur,
} from '../decoders/identification'
import { instantVraisemblable } from '../decoders/instants'
import { lireEntier } from '../decoders/octets'
import { octetHexa } from '../lecteurCarte'
import { nomComplet } from '../rapport'
import { signalerPaysCarte } from '../signalements'
import { decrireManque, decrireStatut, LectureArretee, type SessionLecture } from './SessionLecture'

const TAILLE_IDENTIFICATION_MAX = 200
const TAILLE_APPLICATION_IDENTIFICATION = 10

/** Stores whose card it is, makes him the current driver, and answers how much the card holds. */
export async function identifierConducteur(session: SessionLecture): Promise<DimensionsCarte> {
  const identification = await lireIdentification(session)
  session.progression(80, 'pages.lecture_carte.progression.parsing')
  const lu = parserIdentificationConducteur(identification.data)
  if (!lu) return session.arreter('readerMessages.driverUnrecognised')
  // The cards of companies and workshops have the same files: nobody is stored before the card says what it is.
  const application = await lireApplicationIdentification(session)
  const type = application.lecture?.data[0] ?? CARTE_CONDUCTEUR
  if (type !== CARTE_CONDUCTEUR) session.arreter('readerMessages.driverUnrecognised')
  session.contexte.rapport.montrerConducteur(lu)
  session.log('Success', 'pages.lecture_carte.logs.driver_found', { name: nomComplet(lu) })

  session.progression(90, 'pages.lecture_carte.progression.saving_driver')
  await session.choisirConducteur(await enregistrerConducteurLu(lu, identification.data))
  const dimensions = await verifierDimensions(session, application)
  if (identification.complete) signalerPaysCarte(extraireIdentiteCarte(identification.data))
  await lireDateTelechargement(session, lu)
  return dimensions
}

async function lireIdentification(session: SessionLecture): Promise<BlockReadResult> {
  session.progression(40, 'pages.lecture_carte.progression.selecting_identification')
  session.log('Info', 'pages.lecture_carte.logs.selecting_ef', { name: 'EF Identification', id: '0x0520' })
  const selection = await session.lecteur.selectionnerEF(FileIds.IDENTIFICATION)
  if (!selection.success) {
    session.arreter('readerMessages.selectFailed', { file: 'EF', status: decrireStatut(selection) })
  }
  session.log('Success', 'pages.lecture_carte.logs.ef_success')
  const taille = extraireTailleFichierDepuisFCI(selection.data) || TAILLE_IDENTIFICATION
  session.progression(60, 'pages.lecture_carte.progression.reading_identification')
  session.log('Info', 'pages.lecture_carte.logs.reading_data', { size: taille })
  const ef = { tag: FileIds.IDENTIFICATION, nom: 'EF_Identification' }
  return session.lireFichier(ef, Math.min(taille, TAILLE_IDENTIFICATION_MAX))
}

interface ApplicationIdentification {
  selection: ApduResult
  /** Absent when the card refused the file. */
  lecture?: BlockReadResult
}

async function lireApplicationIdentification(session: SessionLecture): Promise<ApplicationIdentification> {
  const selection = await session.lecteur.selectionnerEF(FileIds.APPLICATION_IDENTIFICATION)
  if (!selection.success) return { selection }
  const ef = { tag: FileIds.APPLICATION_IDENTIFICATION, nom: 'EF_Application_Identification' }
  return { selection, lecture: await session.lireFichier(ef, TAILLE_APPLICATION_IDENTIFICATION) }
}

/** Ends the read when the card does not tell the sizes of its other files. */
async function verifierDimensions(
  session: SessionLecture,
  { selection, lecture }: ApplicationIdentification,
): Promise<DimensionsCarte> {
  session.progression(92, 'pages.lecture_carte.progression.reading_metadata')
  session.log('Info', 'pages.lecture_carte.logs.selecting_ef', { name: 'EF Application_Identification', id: '0x0501' })
  if (!lecture) {
    const error = `SW1=0x${octetHexa(selection.sw1)}`
    session.log('Warning', 'readerMessages.fileReadFailed', { file: 'EF Application_Identification', error })
    session.log('Success', 'pages.lecture_carte.logs.read_success')
    session.progression(100, 'readerMessages.withoutActivities')
    throw new LectureArretee()
  }
  const dimensions = lecture.complete && parserApplicationIdentification(lecture.data)
  return (
    dimensions ||
    session.abandonner('pages.lecture_carte.logs.truncated_metadata', decrireManque(lecture), lecture.reason)
  )
}

/** When the card was last downloaded, which the law asks for every 28 days. */
async function lireDateTelechargement(session: SessionLecture, lu: FicheConducteur): Promise<void> {
  try {
    const { success } = await session.lecteur.selectionnerEF(FileIds.CARD_DOWNLOAD)
    const octets = success ? await session.lecteur.lireFichierParBlocs(4) : []
    const secondes = octets.length < 4 ? 0 : lireEntier(octets, 0, 4)
    if (!instantVraisemblable(secondes)) return
    const instant = new Date(secondes * 1000)
    // A card that has been replaced says nothing about the one in use.
    if (!estRemplacee(lu, session.conducteur)) {
      const conducteur = { ...session.conducteur, DateDernierTelechargement: instant.toISOString() }
      await sauvegarderConducteur(conducteur)
      await session.choisirConducteur(conducteur)
    }
    session.log('Success', 'readerMessages.lastRead', {
      date: instant.toLocaleDateString(localeAffichage(i18n.language)),
    })
  } catch (erreur) {
    const error = errorMessage(erreur)
    session.log('Warning', 'readerMessages.fileReadFailed', { file: 'EF Card_Download', error })
  }
}
