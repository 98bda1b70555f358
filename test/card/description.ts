/** What a test card tells, before it is written in the card's own formats. Times are UTC: "2024-05-21 04:00". */

export interface OptionsCarte {
  /** 2 adds the second-generation application to the first one, as on real cards. */
  generation?: 1 | 2
  /** Structure version of the second-generation application. */
  version?: 1 | 2
  type?: 'conducteur' | 'entreprise'
  titulaire?: Partial<Titulaire>
  journees?: readonly Journee[]
  vehicules?: readonly Vehicule[]
  lieux?: readonly Lieu[]
  positions?: readonly Position[]
  dimensions?: Partial<Dimensions>
  /** What unused bytes hold. */
  remplissage?: 0x00 | 0xff
  /** Moves everything on the card by so many days. */
  decalage?: number
}

export interface Titulaire {
  nation: number
  /** 14 characters. */
  numero: string
  /** Replacement and renewal index. */
  indices: string
  nom: string
  prenoms: string
  naissance: string
  delivrance: string
  expiration: string
  dernierTelechargement: string | null
}

export interface Journee {
  date: string
  /** Daily presence counter, four digits. */
  compteur: string
  distanceKm: number
  /** Activity changes, 16 bits each. */
  changements: readonly number[]
  /** The changes in the second-generation application, when they differ; null for a day in a first-generation vehicle. */
  gen2?: readonly number[] | null
}

export interface Vehicule {
  immatriculation: string
  debut: string
  fin: string
  kmDebut: number
  kmFin: number
  /** Only second-generation vehicles tell it; the others stand in the first-generation application alone. */
  numeroChassis?: string
}

/** Latitude and longitude as the card writes them: ±DDDMMm. */
export type Coordonnees = readonly [latitude: number, longitude: number]

export interface Lieu {
  instant: string
  /** 0 begins and 1 ends a work period; 2 and 3 do the same with a time entered by hand. */
  type: number
  km: number
  coordonnees: Coordonnees
}

export interface Position {
  instant: string
  km: number
  coordonnees: Coordonnees
}

/** Records a card has room for; `activites` in bytes. */
export interface Dimensions {
  evenements: number
  defauts: number
  activites: number
  vehicules: number
  lieux: number
}

export const PETITE: Dimensions = { evenements: 6, defauts: 12, activites: 5544, vehicules: 84, lieux: 84 }
export const PLEINE: Dimensions = { evenements: 12, defauts: 24, activites: 13776, vehicules: 200, lieux: 112 }

export const TITULAIRE: Titulaire = {
  nation: 17,
  numero: 'TEST0000000012',
  indices: '00',
  nom: 'DUPONT',
  prenoms: 'JEAN',
  naissance: '1985-07-14',
  delivrance: '2021-03-01',
  expiration: '2026-02-28',
  dernierTelechargement: '2024-05-20 08:00',
}

export const JOURNEES: readonly Journee[] = [
  {
    date: '2024-05-21',
    compteur: '0101',
    distanceKm: 520,
    changements: [0x2000, 0x10f0, 0x18ff, 0x01ef, 0x1a1c, 0x0aee, 0x130c, 0x232a],
    gen2: null,
  },
  {
    date: '2024-05-22',
    compteur: '0102',
    distanceKm: 610,
    // A manual entry at 03:30, and the card stays in the vehicle overnight.
    changements: [0x2000, 0x70d2, 0x10f0, 0x18fa, 0x01e0, 0x1a0d, 0x131b, 0x0339],
    gen2: [0x2000, 0x70d2, 0x10f0, 0x18fa, 0x01e0, 0x1a0d, 0x131b, 0x0b2a, 0x0339],
  },
  {
    date: '2024-05-23',
    compteur: '0103',
    distanceKm: 430,
    changements: [0x0000, 0x112c, 0x193b, 0x023a, 0x1a67, 0x12d0, 0x22e4],
  },
]

const CHASSIS = 'VLMTEST0000000456'

/** To the second, as real cards tell them; activities know only minutes. */
export const VEHICULES: readonly Vehicule[] = [
  {
    immatriculation: 'AB-123-CD',
    debut: '2024-05-21 04:00:47',
    fin: '2024-05-21 13:30:08',
    kmDebut: 100000,
    kmFin: 100520,
  },
  {
    immatriculation: 'EF-456-GH',
    debut: '2024-05-22 04:00:12',
    fin: '2024-05-22 23:59:59',
    kmDebut: 200000,
    kmFin: 200610,
    numeroChassis: CHASSIS,
  },
  {
    immatriculation: 'EF-456-GH',
    debut: '2024-05-23 00:00',
    fin: '2024-05-23 12:20:31',
    kmDebut: 200610,
    kmFin: 201040,
    numeroChassis: CHASSIS,
  },
]

const PARIS: Coordonnees = [48514, 2213]
const LYON: Coordonnees = [45450, 4500]
const MACON: Coordonnees = [46184, 4499]
/** The vehicle had no satellite fix. */
const SANS_POSITION: Coordonnees = [0x7fffff, 0x7fffff]
const NON_RENSEIGNEE: Coordonnees = [0xffffff, 0xffffff]

export const LIEUX: readonly Lieu[] = [
  { instant: '2024-05-21 04:00', type: 0, km: 100000, coordonnees: PARIS },
  { instant: '2024-05-21 13:30', type: 1, km: 100520, coordonnees: LYON },
  { instant: '2024-05-22 04:00', type: 4, km: 200000, coordonnees: SANS_POSITION },
  { instant: '2024-05-22 13:45', type: 1, km: 200610, coordonnees: MACON },
  { instant: '2024-05-23 05:00', type: 0, km: 200610, coordonnees: MACON },
  { instant: '2024-05-23 12:20', type: 5, km: 201040, coordonnees: NON_RENSEIGNEE },
]

export const POSITIONS: readonly Position[] = [
  { instant: '2024-05-22 07:05', km: 200190, coordonnees: PARIS },
  { instant: '2024-05-22 12:10', km: 200530, coordonnees: LYON },
  { instant: '2024-05-23 08:40', km: 200880, coordonnees: SANS_POSITION },
]
