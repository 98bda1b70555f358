import type { NumeroCarte } from '../../../shared/numeroCarte'
import type { PeriodeConges } from '../conges'
import type { CorrectionActivite } from '../corrections'
import type { RegistreFrais } from '../expenses/modele'
import type { PositionGnss, SiteCarte } from '../places'
import type { GrilleSalaire } from '../salaire'

/**
 * A driver's side data as they travel between computers, every entry with the time of its last change.
 *
 * `updatedAt` counts milliseconds since 1970; 0 marks what a computer held before its first synchronisation, which gives
 * way to any change. A deletion is an entry too, else the other side would bring the deleted thing back.
 */
export interface SyncExtras {
  version: 1
  cardNumber: NumeroCarte
  /** Of the activities that travel with the record; 0 without any. */
  activitiesUpdatedAt: number
  notes: Record<string, SyncNote>
  placesGnss: PositionGnss[]
  placesSites: SiteCarte[]
  decouches?: Record<string, SyncDecouche>
  conges?: Record<string, SyncConge>
  salaire?: SyncSalaire
  /** Keeps its own revisions. */
  frais?: RegistreFrais
  activityCorrections?: SyncCorrections
}

export interface SyncNote {
  /** Null for a deleted note. */
  text: string | null
  updatedAt: number
}

export interface SyncDecouche {
  marque: boolean
  updatedAt: number
}

export interface SyncConge {
  /** Null for a deleted period; the entry's key is the period's id. */
  periode: Omit<PeriodeConges, 'id'> | null
  updatedAt: number
}

export interface SyncSalaire {
  grille: GrilleSalaire
  updatedAt: number
}

export interface SyncCorrections {
  entries: CorrectionActivite[]
  updatedAt: number
}

export const CHAMPS_CONNUS: readonly string[] = [
  'version',
  'cardNumber',
  'activitiesUpdatedAt',
  'notes',
  'placesGnss',
  'placesSites',
  'decouches',
  'conges',
  'salaire',
  'frais',
  'activityCorrections',
] satisfies (keyof SyncExtras)[]

export const emptyExtras = (cardNumber: NumeroCarte): SyncExtras => ({
  version: 1,
  cardNumber,
  activitiesUpdatedAt: 0,
  notes: {},
  placesGnss: [],
  placesSites: [],
})
