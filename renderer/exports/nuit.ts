import type { ActiviteCarte } from '../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../shared/categorie'
import { MINUTE } from '../../shared/fuseaux'
import { nuitEntre } from '../duties/nuit'
import { HEURE_DEBUT_NUIT_DEFAUT, HEURE_FIN_NUIT_DEFAUT } from '../store/parametres'

/** Whether a record is driving, other work or availability. */
export function estActiviteDeService(activite: Pick<ActiviteCarte, 'Activite'>): boolean {
  const categorie = categorieActiviteReleve(activite)
  return categorie !== undefined && categorie !== 'repos'
}

/** Night hours of the reports: they go by the clock on the wall, whatever it does in the night when it is changed. */
export function minutesDeNuit(
  debut: Date,
  dureeMinutes: number | null | undefined,
  heureDebutNuit = HEURE_DEBUT_NUIT_DEFAUT,
  heureFinNuit = HEURE_FIN_NUIT_DEFAUT,
): number {
  const horloge = debut.getTime() - debut.getTimezoneOffset() * MINUTE
  return nuitEntre(horloge, horloge + (dureeMinutes ?? 0) * MINUTE, 'UTC', heureDebutNuit, heureFinNuit) / MINUTE
}

/** The night minutes of a record; those of a rest do not count. */
export const minutesDeNuitActivite = (
  activite: ActiviteCarte,
  debut: Date,
  dureeMinutes: number | null | undefined,
  heureDebutNuit?: number,
  heureFinNuit?: number,
): number => (estActiviteDeService(activite) ? minutesDeNuit(debut, dureeMinutes, heureDebutNuit, heureFinNuit) : 0)
