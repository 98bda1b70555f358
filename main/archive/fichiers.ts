import {
  DISPOSITIONS,
  type Disposition,
  FileIds,
  TAILLE_APPLICATION,
  TAILLE_IDENTIFICATION,
  tailleFichier,
} from '../../shared/fichiersCarte'

/** The elementary files of a driver card, in the order of a download, and how large each one is. */

export type Generation = 0 | 1 | 2

export interface FichierCarte {
  id: number
  name: string
  /** Only where every card has the same. */
  size?: number
  optional?: boolean
}

export const EF_IDENTIFICATION = {
  id: FileIds.IDENTIFICATION,
  name: 'EF_Identification',
  size: TAILLE_IDENTIFICATION,
} as const
export const ID_APPLICATION = FileIds.APPLICATION_IDENTIFICATION
export const ID_APPLICATION_V2 = FileIds.APPLICATION_IDENTIFICATION_V2
export const ID_CERTIFICAT_CARTE = FileIds.CARD_SIGN_CERTIFICATE
export const ID_CERTIFICAT_LIEN = FileIds.LINK_CERTIFICATE

export const estCertificat = ({ id }: FichierCarte): boolean => id >= FileIds.CARD_CERTIFICATE
export const estVersion2 = ({ id }: FichierCarte): boolean => id >= ID_APPLICATION_V2 && id <= FileIds.LOAD_TYPE_ENTRIES

/** Under the master file, which not every card has. */
export const commonFiles: readonly FichierCarte[] = [
  { id: FileIds.ICC, name: 'EF_ICC', size: 25, optional: true },
  { id: FileIds.IC, name: 'EF_IC', size: 8, optional: true },
]

const driverFiles: readonly FichierCarte[] = [
  EF_IDENTIFICATION,
  { id: FileIds.DRIVING_LICENSE_INFO, name: 'EF_Driving_Licence_Info', size: 53, optional: true },
  { id: FileIds.EVENTS_DATA, name: 'EF_Events_Data' },
  { id: FileIds.FAULTS_DATA, name: 'EF_Faults_Data' },
  { id: FileIds.DRIVER_ACTIVITY_DATA, name: 'EF_Driver_Activity_Data' },
  { id: FileIds.VEHICLES_USED, name: 'EF_Vehicles_Used' },
  { id: FileIds.PLACES, name: 'EF_Places' },
  { id: FileIds.CURRENT_USAGE, name: 'EF_Current_Usage', size: 19, optional: true },
  { id: FileIds.CONTROL_ACTIVITY_DATA, name: 'EF_Control_Activity_Data', size: 46 },
]

export const gen1Files: readonly FichierCarte[] = [
  { id: FileIds.CARD_CERTIFICATE, name: 'EF_Card_Certificate', size: 194 },
  { id: FileIds.CA_CERTIFICATE, name: 'EF_CA_Certificate', size: 194 },
  { id: ID_APPLICATION, name: 'EF_Application_Identification', size: TAILLE_APPLICATION[1] },
  ...driverFiles,
  { id: FileIds.SPECIFIC_CONDITIONS, name: 'EF_Specific_Conditions', size: 280 },
]

export const gen2Files: readonly FichierCarte[] = [
  { id: ID_CERTIFICAT_CARTE, name: 'EF_CardSignCertificate' },
  { id: FileIds.CA_CERTIFICATE, name: 'EF_CA_Certificate' },
  { id: ID_CERTIFICAT_LIEN, name: 'EF_Link_Certificate' },
  { id: ID_APPLICATION, name: 'EF_Application_Identification', size: TAILLE_APPLICATION[2] },
  ...driverFiles,
  { id: FileIds.SPECIFIC_CONDITIONS, name: 'EF_Specific_Conditions' },
  { id: FileIds.VEHICLE_UNITS_USED, name: 'EF_VehicleUnits_Used' },
  { id: FileIds.GNSS_PLACES, name: 'EF_GNSS_Places' },
]

/** Only on second-generation cards of structure version 2. */
export const gen2V2Files: readonly FichierCarte[] = [
  { id: ID_APPLICATION_V2, name: 'EF_Application_Identification_V2' },
  { id: FileIds.PLACES_AUTHENTICATION, name: 'EF_Places_Authentication' },
  { id: FileIds.GNSS_PLACES_AUTHENTICATION, name: 'EF_GNSS_Places_Authentication' },
  { id: FileIds.BORDER_CROSSINGS, name: 'EF_Border_Crossings' },
  { id: FileIds.LOAD_UNLOAD_OPERATIONS, name: 'EF_Load_Unload_Operations' },
  { id: FileIds.LOAD_TYPE_ENTRIES, name: 'EF_Load_Type_Entries' },
]

/** "G1 EF_Identification (0520)" */
export function fileLabel({ id, name }: FichierCarte, generation: Generation): string {
  return `${generation === 0 ? 'MF' : `G${generation}`} ${name} (${hex4(id)})`
}

export const hex4 = (valeur: number): string => valeur.toString(16).toUpperCase().padStart(4, '0')

interface Composition extends Disposition {
  nombre: number
}

/**
 * The size of a file, from what the card tells of itself: `header` is EF_Application_Identification, `v2` its
 * counterpart of structure version 2.
 */
export function driverFileSize(
  fichier: FichierCarte,
  generation: 1 | 2,
  header: Uint8Array,
  v2: Uint8Array = new Uint8Array(),
): number {
  if (fichier.size !== undefined) return fichier.size
  const composition = composer(fichier.id, generation, header, v2)
  if (!composition) throw new Error(fichier.name)
  const { entete, nombre, largeur } = composition
  const taille = tailleFichier(composition, nombre)
  if (nombre < 1 || taille > 0xffff) throw new Error(`${fichier.name}: ${nombre} × ${largeur} + ${entete}`)
  return taille
}

function composer(id: number, generation: 1 | 2, header: Uint8Array, v2: Uint8Array): Composition | undefined {
  const [, , , evenements = 0, defauts = 0] = header
  const lieux = generation === 1 ? (header[9] ?? 0) : u16(header, 9)
  switch (id) {
    case FileIds.EVENTS_DATA:
      return { ...DISPOSITIONS.EVENTS_DATA[generation], nombre: evenements }
    case FileIds.FAULTS_DATA:
      return { ...DISPOSITIONS.FAULTS_DATA[generation], nombre: defauts }
    case FileIds.DRIVER_ACTIVITY_DATA: {
      const longueur = u16(header, 5)
      // Not even one day without activity would fit.
      if (longueur < 12) throw new Error('activityStructureLength')
      return { ...DISPOSITIONS.DRIVER_ACTIVITY_DATA[generation], nombre: longueur }
    }
    case FileIds.VEHICLES_USED:
      return { ...DISPOSITIONS.VEHICLES_USED[generation], nombre: u16(header, 7) }
    case FileIds.PLACES:
      return { ...DISPOSITIONS.PLACES[generation], nombre: lieux }
    case FileIds.SPECIFIC_CONDITIONS:
      return { ...DISPOSITIONS.SPECIFIC_CONDITIONS[2], nombre: u16(header, 13) }
    case FileIds.VEHICLE_UNITS_USED:
      return { ...DISPOSITIONS.VEHICLE_UNITS_USED[2], nombre: u16(header, 15) }
    case FileIds.GNSS_PLACES:
      return { ...DISPOSITIONS.GNSS_PLACES[2], nombre: u16(header, 11) }
    case FileIds.PLACES_AUTHENTICATION:
      return { ...DISPOSITIONS.PLACES_AUTHENTICATION[2], nombre: lieux }
    case FileIds.GNSS_PLACES_AUTHENTICATION:
      return { ...DISPOSITIONS.GNSS_PLACES_AUTHENTICATION[2], nombre: u16(header, 11) }
    case FileIds.BORDER_CROSSINGS:
      return { ...DISPOSITIONS.BORDER_CROSSINGS[2], nombre: u16(v2, 2) }
    case FileIds.LOAD_UNLOAD_OPERATIONS:
      return { ...DISPOSITIONS.LOAD_UNLOAD_OPERATIONS[2], nombre: u16(v2, 4) }
    case FileIds.LOAD_TYPE_ENTRIES:
      return { ...DISPOSITIONS.LOAD_TYPE_ENTRIES[2], nombre: u16(v2, 6) }
  }
}

/** The size of EF_Application_Identification_V2, from its first two bytes. */
export function v2HeaderSize(debut: Uint8Array): number {
  const taille = 2 + u16(debut, 0)
  if (taille < 10 || taille > 0xffff) throw new Error('EF_Application_Identification_V2: lengthOfFollowingData')
  return taille
}

const u16 = (octets: Uint8Array, position: number) => (octets[position] ?? 0) * 256 + (octets[position + 1] ?? 0)
