/** The elementary files of a driver card, in the order of a download, and how large each one is. */

export type Generation = 0 | 1 | 2

export interface FichierCarte {
  id: number
  name: string
  /** Only where every card has the same. */
  size?: number
  optional?: boolean
}

export const EF_IDENTIFICATION = { id: 0x0520, name: 'EF_Identification', size: 143 } as const
export const ID_APPLICATION = 0x0501
export const ID_APPLICATION_V2 = 0x0525
export const ID_CERTIFICAT_CARTE = 0xc101
export const ID_CERTIFICAT_LIEN = 0xc109

export const estCertificat = ({ id }: FichierCarte): boolean => id >= 0xc100
export const estVersion2 = ({ id }: FichierCarte): boolean => id >= 0x0525 && id <= 0x0530

/** Under the master file, which not every card has. */
export const commonFiles: readonly FichierCarte[] = [
  { id: 0x0002, name: 'EF_ICC', size: 25, optional: true },
  { id: 0x0005, name: 'EF_IC', size: 8, optional: true },
]

const driverFiles: readonly FichierCarte[] = [
  EF_IDENTIFICATION,
  { id: 0x0521, name: 'EF_Driving_Licence_Info', size: 53, optional: true },
  { id: 0x0502, name: 'EF_Events_Data' },
  { id: 0x0503, name: 'EF_Faults_Data' },
  { id: 0x0504, name: 'EF_Driver_Activity_Data' },
  { id: 0x0505, name: 'EF_Vehicles_Used' },
  { id: 0x0506, name: 'EF_Places' },
  { id: 0x0507, name: 'EF_Current_Usage', size: 19, optional: true },
  { id: 0x0508, name: 'EF_Control_Activity_Data', size: 46 },
]

export const gen1Files: readonly FichierCarte[] = [
  { id: 0xc100, name: 'EF_Card_Certificate', size: 194 },
  { id: 0xc108, name: 'EF_CA_Certificate', size: 194 },
  { id: ID_APPLICATION, name: 'EF_Application_Identification', size: 10 },
  ...driverFiles,
  { id: 0x0522, name: 'EF_Specific_Conditions', size: 280 },
]

export const gen2Files: readonly FichierCarte[] = [
  { id: ID_CERTIFICAT_CARTE, name: 'EF_CardSignCertificate' },
  { id: 0xc108, name: 'EF_CA_Certificate' },
  { id: ID_CERTIFICAT_LIEN, name: 'EF_Link_Certificate' },
  { id: ID_APPLICATION, name: 'EF_Application_Identification', size: 17 },
  ...driverFiles,
  { id: 0x0522, name: 'EF_Specific_Conditions' },
  { id: 0x0523, name: 'EF_VehicleUnits_Used' },
  { id: 0x0524, name: 'EF_GNSS_Places' },
]

/** Only on second-generation cards of structure version 2. */
export const gen2V2Files: readonly FichierCarte[] = [
  { id: ID_APPLICATION_V2, name: 'EF_Application_Identification_V2' },
  { id: 0x0526, name: 'EF_Places_Authentication' },
  { id: 0x0527, name: 'EF_GNSS_Places_Authentication' },
  { id: 0x0528, name: 'EF_Border_Crossings' },
  { id: 0x0529, name: 'EF_Load_Unload_Operations' },
  { id: 0x0530, name: 'EF_Load_Type_Entries' },
]

/** "G1 EF_Identification (0520)" */
export function fileLabel({ id, name }: FichierCarte, generation: Generation): string {
  return `${generation === 0 ? 'MF' : `G${generation}`} ${name} (${hex4(id)})`
}

export const hex4 = (valeur: number): string => valeur.toString(16).toUpperCase().padStart(4, '0')

/** A pointer or header of `entete` bytes, then `nombre` records of `largeur` bytes. */
interface Composition {
  entete: number
  nombre: number
  largeur: number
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
  const taille = entete + nombre * largeur
  if (nombre < 1 || taille > 0xffff) throw new Error(`${fichier.name}: ${nombre} × ${largeur} + ${entete}`)
  return taille
}

function composer(id: number, generation: 1 | 2, header: Uint8Array, v2: Uint8Array): Composition | undefined {
  const gen1 = generation === 1
  const [, , , evenements = 0, defauts = 0] = header
  const lieux = gen1 ? (header[9] ?? 0) : u16(header, 9)
  switch (id) {
    case 0x0502:
      return { entete: 0, nombre: evenements, largeur: (gen1 ? 6 : 11) * 24 }
    case 0x0503:
      return { entete: 0, nombre: defauts, largeur: 2 * 24 }
    case 0x0504: {
      const longueur = u16(header, 5)
      // Not even one day without activity would fit.
      if (longueur < 12) throw new Error('activityStructureLength')
      return { entete: 4, nombre: longueur, largeur: 1 }
    }
    case 0x0505:
      return { entete: 2, nombre: u16(header, 7), largeur: gen1 ? 31 : 48 }
    case 0x0506:
      return gen1 ? { entete: 1, nombre: lieux, largeur: 10 } : { entete: 2, nombre: lieux, largeur: 21 }
    case 0x0522:
      return { entete: 2, nombre: u16(header, 13), largeur: 5 }
    case 0x0523:
      return { entete: 2, nombre: u16(header, 15), largeur: 10 }
    case 0x0524:
      return { entete: 2, nombre: u16(header, 11), largeur: 18 }
    case 0x0526:
      return { entete: 2, nombre: lieux, largeur: 5 }
    case 0x0527:
      return { entete: 2, nombre: u16(header, 11), largeur: 5 }
    case 0x0528:
      return { entete: 2, nombre: u16(v2, 2), largeur: 17 }
    case 0x0529:
      return { entete: 2, nombre: u16(v2, 4), largeur: 20 }
    case 0x0530:
      return { entete: 2, nombre: u16(v2, 6), largeur: 5 }
  }
}

/** The size of EF_Application_Identification_V2, from its first two bytes. */
export function v2HeaderSize(debut: Uint8Array): number {
  const taille = 2 + u16(debut, 0)
  if (taille < 10 || taille > 0xffff) throw new Error('EF_Application_Identification_V2: lengthOfFollowingData')
  return taille
}

const u16 = (octets: Uint8Array, position: number) => (octets[position] ?? 0) * 256 + (octets[position + 1] ?? 0)
