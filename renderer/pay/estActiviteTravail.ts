import type { ActiviteCarte } from '../../shared/activiteCarte'
import { motActivite } from '../../shared/categorie'

const TRAVAIL = new Set(['conduite', 'travail', 'disponibilite'])

/** What counts as work for pay and expenses. */
export const estActiviteTravail = (activite: Pick<ActiviteCarte, 'Activite'>): boolean =>
  TRAVAIL.has(motActivite(activite))
