import type { ActiviteCarte } from '../../shared/activiteCarte'
import { MARQUE_MANUELLE_SANS_DEUX_POINTS } from '../../shared/renseignements'

/** Whether the driver added the record in the program. What he typed into the tachograph has the same label. */
export const estActiviteManuelle = ({ IsOverride, Activite }: Pick<ActiviteCarte, 'IsOverride' | 'Activite'>) =>
  IsOverride === true && MARQUE_MANUELLE_SANS_DEUX_POINTS.test(Activite)
