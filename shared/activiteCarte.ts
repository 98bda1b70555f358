/** One use of a vehicle by the card; the bounds are ISO instants. */
export interface UsageVehicule {
  Immatriculation: string
  PremierUsage: string
  DernierUsage: string
}

/** 0 break or rest, 1 availability, 2 work, 3 driving; 4, an undetermined period, exists only in memory. */
export type TypeActivite = 0 | 1 | 2 | 3 | 4

/**
 * One activity change of a driver, with the field names of the history files.
 *
 * In a decoded file `Date`, `Heure` and `HeureFin` are UTC; in a processed file they are the driver's local time.
 */
export interface ActiviteCarte {
  Date: string
  /** The UTC day of the card's daily record, to which `DistanceJournee` belongs; absent in older histories. */
  DateUTC?: string
  /** Always a UTC clock, whatever offset stands behind it. */
  DateTimeUTC: string
  Activite: string
  Type: TypeActivite
  Conducteur: string
  StatutCarte: string
  Heure: string
  MinutesDepuisMinuit: number
  DistanceJournee: number
  NumeroCarteConduite: string
  DureeMinutes?: number | null
  HeureFin: string | null
  Vehicule: UsageVehicule | null
  /** Local wall time of the start, in processed files. */
  DateTimeLocal?: string
  DateTimeUTCOriginal?: string
  ReparationOriginale?: Partial<Pick<ActiviteCarte, 'DureeMinutes' | 'Type' | 'Activite' | 'StatutCarte'>>
  /** Corrected or entered by the driver; never written to a history file. */
  IsOverride?: boolean
}

/** A driver's history: day YYYY-MM-DD to the records that start on it. The order of the days means nothing. */
export type ActivitesParJour = Record<string, ActiviteCarte[]>
