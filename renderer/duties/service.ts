import type { ActiviteCarte } from '../../shared/activiteCarte'
import { fuseauValide } from '../../shared/fuseaux'

/** A duty period: from the first availability, work or driving to the last, with the breaks between them. */
export interface Service {
  id: string
  debut: Date
  fin: Date
  /** Absent when the dates are wall-clock date-times of this computer, and no instants. */
  fuseau?: string
  activites: readonly ActiviteCarte[]
  finsActivites: ReadonlyMap<ActiviteCarte, Date>
}

/** Time without activity that ends a duty, in minutes. */
export const COUPURE_SERVICE = 180

/** The zone in which duties are counted when a driver's own is unusable. */
export const fuseauUtilisable = (fuseau: string) => (fuseauValide(fuseau) ? fuseau : 'Europe/Paris')
