import { errorMessage } from '../../../shared/errorMessage'
import { DISPOSITIONS, FileIds, TAILLE_APPLICATION, tailleFichier } from '../../../shared/fichiersCarte'
import type { FichiersHistorique } from '../decoders/historique'
import { parserApplicationIdentification } from '../decoders/identification'
import { type LecteurCarteService, statutCarte } from '../lecteurCarte'
import type { EfBrut } from './lectureBrute'

export interface HistoriqueGen2 extends FichiersHistorique {
  identification: Uint8Array
}

const IDENTIFICATION = {
  tag: FileIds.APPLICATION_IDENTIFICATION,
  nom: 'EF_Application_Identification_Gen2',
  taille: TAILLE_APPLICATION[2],
}
const APPLICATION_ABSENTE = '6A82'

/**
 * Reads the second-generation application; null when the card has none.
 *
 * Anything less than whole files raises. Each file also goes into `efsBruts`, failed ones with the reason.
 */
export async function lireHistoriqueGen2(
  lecteur: LecteurCarteService,
  efsBruts: EfBrut[],
): Promise<HistoriqueGen2 | null> {
  const selection = await noterEchec(efsBruts, IDENTIFICATION, async () => {
    const reponse = await lecteur.selectionnerDFTachographG2()
    if (!reponse.success && statutCarte(reponse) !== APPLICATION_ABSENTE) {
      throw new Error(`SMRDT (SW ${statutCarte(reponse)})`)
    }
    return reponse
  })
  if (!selection.success) return null

  const lire = (ef: Ef) => lireEf(lecteur, efsBruts, ef)
  const identification = await lire(IDENTIFICATION)
  const { activityStructureLength = 0, noOfCardVehicleRecords = 0 } =
    parserApplicationIdentification(identification) ?? {}
  return {
    identification,
    ...(activityStructureLength > 0 && {
      activites: await lire({
        tag: FileIds.DRIVER_ACTIVITY_DATA,
        nom: 'EF_Driver_Activity_Data_Gen2',
        taille: tailleFichier(DISPOSITIONS.DRIVER_ACTIVITY_DATA[2], activityStructureLength),
      }),
    }),
    ...(noOfCardVehicleRecords > 0 && {
      vehicules: await lire({
        tag: FileIds.VEHICLES_USED,
        nom: 'EF_Vehicles_Used_Gen2',
        taille: tailleFichier(DISPOSITIONS.VEHICLES_USED[2], noOfCardVehicleRecords),
      }),
    }),
  }
}

interface Ef {
  tag: number
  nom: string
  taille: number
}

async function lireEf(lecteur: LecteurCarteService, efsBruts: EfBrut[], ef: Ef): Promise<Uint8Array> {
  const { tag, nom, taille } = ef
  const lecture = await noterEchec(efsBruts, ef, async () => {
    const selection = await lecteur.selectionnerEF(tag)
    if (!selection.success) throw new Error(`${nom} (SW ${statutCarte(selection)})`)
    return lecteur.lireFichierParBlocsVerifie(taille)
  })
  const complete = lecture.complete && lecture.data.length === taille
  efsBruts.push({ tag, nom, generation: 2, ...lecture, complete })
  if (!complete) throw new Error(`${nom} (${lecture.received}/${taille})`)
  return lecture.data
}

async function noterEchec<T>(efsBruts: EfBrut[], { tag, nom, taille }: Ef, lire: () => Promise<T>): Promise<T> {
  try {
    return await lire()
  } catch (erreur) {
    const rien = { data: new Uint8Array(), expected: taille, received: 0, complete: false }
    efsBruts.push({ tag, nom, generation: 2, ...rien, reason: errorMessage(erreur) })
    throw erreur
  }
}
