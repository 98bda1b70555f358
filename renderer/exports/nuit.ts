import type { ActiviteCarte } from '../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../shared/categorie'
import { MINUTES_JOUR } from '../../shared/fuseaux'
import { HEURE_DEBUT_NUIT_DEFAUT, HEURE_FIN_NUIT_DEFAUT } from '../store/parametres'
import { minuteDuJour } from '../texts/dates'

/** Night hours of the reports: they go by the clock on the wall, whatever it does in the night when it is changed. */

/** Whether a minute of the day lies in the night, which may run over midnight. */
export function minuteDeNuit(minuteDuJour: number, heureDebutNuit: number, heureFinNuit: number): boolean {
  const heure = Math.floor(minuteDuJour / 60)
  return heureDebutNuit <= heureFinNuit
    ? heureDebutNuit <= heure && heure < heureFinNuit
    : heure >= heureDebutNuit || heure < heureFinNuit
}

/** Whether a record is driving, other work or availability. */
export function estActiviteDeService(activite: Pick<ActiviteCarte, 'Activite'>): boolean {
  const categorie = categorieActiviteReleve(activite)
  return categorie !== undefined && categorie !== 'repos'
}

export function minutesDeNuit(
  debut: Date,
  dureeMinutes: number | null | undefined,
  heureDebutNuit = HEURE_DEBUT_NUIT_DEFAUT,
  heureFinNuit = HEURE_FIN_NUIT_DEFAUT,
): number {
  if (!dureeMinutes || !(dureeMinutes > 0) || heureDebutNuit === heureFinNuit) return 0
  const compter = (depart: number, minutes: number) => {
    let nuit = 0
    const fin = depart + minutes
    for (let minute = depart, heure = 0; minute < fin; minute = heure) {
      heure = Math.min(fin, (Math.floor(minute / 60) + 1) * 60)
      if (minuteDeNuit(minute % MINUTES_JOUR, heureDebutNuit, heureFinNuit)) nuit += heure - minute
    }
    return nuit
  }
  const jours = Math.floor(dureeMinutes / MINUTES_JOUR)
  // A change of vehicle cuts records to the second.
  const depart = minuteDuJour(debut) + debut.getSeconds() / 60
  const nuitParJour = jours > 0 ? compter(0, MINUTES_JOUR) : 0
  return jours * nuitParJour + compter(depart, dureeMinutes - jours * MINUTES_JOUR)
}

/** The night minutes of a record; those of a rest do not count. */
export const minutesDeNuitActivite = (
  activite: ActiviteCarte,
  debut: Date,
  dureeMinutes: number | null | undefined,
  heureDebutNuit?: number,
  heureFinNuit?: number,
): number => (estActiviteDeService(activite) ? minutesDeNuit(debut, dureeMinutes, heureDebutNuit, heureFinNuit) : 0)
