/** The elementary files of a driver card, by identifier. */
export const FileIds = {
  ICC: 0x0002,
  IC: 0x0005,
  APPLICATION_IDENTIFICATION: 0x0501,
  EVENTS_DATA: 0x0502,
  FAULTS_DATA: 0x0503,
  DRIVER_ACTIVITY_DATA: 0x0504,
  VEHICLES_USED: 0x0505,
  PLACES: 0x0506,
  CURRENT_USAGE: 0x0507,
  CONTROL_ACTIVITY_DATA: 0x0508,
  CARD_DOWNLOAD: 0x050e,
  IDENTIFICATION: 0x0520,
  DRIVING_LICENSE_INFO: 0x0521,
  SPECIFIC_CONDITIONS: 0x0522,

  // Only in the second-generation application.
  VEHICLE_UNITS_USED: 0x0523,
  GNSS_PLACES: 0x0524,
  // Only in its structure version 2.
  APPLICATION_IDENTIFICATION_V2: 0x0525,
  PLACES_AUTHENTICATION: 0x0526,
  GNSS_PLACES_AUTHENTICATION: 0x0527,
  BORDER_CROSSINGS: 0x0528,
  LOAD_UNLOAD_OPERATIONS: 0x0529,
  LOAD_TYPE_ENTRIES: 0x0530,

  CARD_CERTIFICATE: 0xc100,
  CARD_SIGN_CERTIFICATE: 0xc101,
  CA_CERTIFICATE: 0xc108,
  LINK_CERTIFICATE: 0xc109,
} as const

export const TAILLE_IDENTIFICATION = 143
export const TAILLE_APPLICATION = { 1: 10, 2: 17 } as const

/** A pointer or header of `entete` bytes, then records of `largeur` bytes. */
export interface Disposition {
  entete: number
  largeur: number
}

/** The files whose size depends on how many records a card has room for, by generation. */
export const DISPOSITIONS = {
  EVENTS_DATA: { 1: { entete: 0, largeur: 6 * 24 }, 2: { entete: 0, largeur: 11 * 24 } },
  FAULTS_DATA: { 1: { entete: 0, largeur: 2 * 24 }, 2: { entete: 0, largeur: 2 * 24 } },
  /** A ring of bytes: days have no fixed length. */
  DRIVER_ACTIVITY_DATA: { 1: { entete: 4, largeur: 1 }, 2: { entete: 4, largeur: 1 } },
  /** The second generation adds the vehicle's identification number. */
  VEHICLES_USED: { 1: { entete: 2, largeur: 31 }, 2: { entete: 2, largeur: 48 } },
  PLACES: { 1: { entete: 1, largeur: 10 }, 2: { entete: 2, largeur: 21 } },
  SPECIFIC_CONDITIONS: { 2: { entete: 2, largeur: 5 } },
  VEHICLE_UNITS_USED: { 2: { entete: 2, largeur: 10 } },
  GNSS_PLACES: { 2: { entete: 2, largeur: 18 } },
  PLACES_AUTHENTICATION: { 2: { entete: 2, largeur: 5 } },
  GNSS_PLACES_AUTHENTICATION: { 2: { entete: 2, largeur: 5 } },
  BORDER_CROSSINGS: { 2: { entete: 2, largeur: 17 } },
  LOAD_UNLOAD_OPERATIONS: { 2: { entete: 2, largeur: 20 } },
  LOAD_TYPE_ENTRIES: { 2: { entete: 2, largeur: 5 } },
} as const satisfies Partial<Record<keyof typeof FileIds, Partial<Record<1 | 2, Disposition>>>>

export const tailleFichier = ({ entete, largeur }: Disposition, nombre: number): number => entete + nombre * largeur
