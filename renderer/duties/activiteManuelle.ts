import type { ActiviteCarte } from '../../shared/activiteCarte'
import { instant } from '../../shared/fuseaux'
import { MARQUE_MANUELLE_SANS_DEUX_POINTS } from '../../shared/renseignements'

/** Whether the driver added the record in the program. What he typed into the tachograph has the same label. */
export const estActiviteManuelle = ({ IsOverride, Activite }: Pick<ActiviteCarte, 'IsOverride' | 'Activite'>) =>
  IsOverride === true && MARQUE_MANUELLE_SANS_DEUX_POINTS.test(Activite)

/** The start of a record, or NaN. */
export function instantDebut(activite: ActiviteCarte, fuseau: string): number {
  const { IsOverride, DateTimeUTC, DateTimeLocal } = activite
  // A manual activity knows only its local time, and repeats it where others have their UTC time.
  const localSeulement = IsOverride && DateTimeLocal && DateTimeUTC === `${DateTimeLocal}Z`
  return instant(localSeulement ? { DateTimeLocal } : activite, fuseau)
}
