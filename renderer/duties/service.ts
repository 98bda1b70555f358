import type { ActiviteCarte } from '../../shared/activiteCarte'
import { fuseauValide } from '../../shared/fuseaux'

/** A duty period: from the first availability, work or driving to the last, with the breaks between them. */
export type Service = ServiceSitue | ServiceCivil

/** Its dates are instants, to be read in its zone. */
export interface ServiceSitue extends ServiceCommun {
  fuseau: string
}

/** Its dates are wall-clock date-times of this computer, and no instants. */
export interface ServiceCivil extends ServiceCommun {
  fuseau?: undefined
}

interface ServiceCommun {
  id: string
  debut: Date
  fin: Date
  activites: readonly ActiviteCarte[]
  finsActivites: ReadonlyMap<ActiviteCarte, Date>
}

/** Time without activity that ends a duty, in minutes. */
export const COUPURE_SERVICE = 180

/** The zone in which duties are counted when a driver's own is unusable. */
export const fuseauUtilisable = (fuseau: string) => (fuseauValide(fuseau) ? fuseau : 'Europe/Paris')
