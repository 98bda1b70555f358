import type { ActiviteCarte } from '../../shared/activiteCarte'
import { motActivite } from '../../shared/categorie'
import { MINUTE } from '../../shared/fuseaux'
import { estPeriodeInconnueHorsCarte } from '../../shared/periodeInconnue'
import { obtenirDateHeure } from '../store/dateHeure'

/**
 * The length of the rest to which each rest record belongs, in minutes: readings cut a long rest into several records.
 *
 * A rest ends with its day, and a "Pause" does not go on as "Repos". `durees` replaces the records' own lengths.
 */
export function calculerDureesReposContinues(
  activites: readonly ActiviteCarte[],
  durees?: readonly number[],
): Map<ActiviteCarte, number> {
  const repos: Repos[] = []
  let enCours: Repos | undefined
  for (const [i, activite] of activites.entries()) {
    const mot = motActivite(activite)
    if ((mot !== 'pause' && mot !== 'repos') || estPeriodeInconnueHorsCarte(activite)) {
      enCours = undefined
      continue
    }
    const date = obtenirDateHeure(activite)
    const [debut, jour] = [date.getTime(), date.toDateString()]
    const minutes = durees?.[i] ?? activite.DureeMinutes ?? 0
    if (enCours?.mot !== mot || enCours.jour !== jour || enCours.fin !== debut) {
      enCours = { mot, jour, fin: debut, minutes: 0, activites: [] }
      repos.push(enCours)
    }
    enCours.fin = debut + Math.round(minutes * MINUTE)
    enCours.minutes += minutes
    enCours.activites.push(activite)
  }
  return new Map(repos.flatMap(({ minutes, activites }) => activites.map((activite) => [activite, minutes] as const)))
}

interface Repos {
  mot: string
  jour: string
  fin: number
  minutes: number
  activites: ActiviteCarte[]
}
