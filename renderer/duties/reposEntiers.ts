import type { ActiviteCarte } from '../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../shared/categorie'
import { fuseauParDefaut, type Instant, MINUTE } from '../../shared/fuseaux'
import { estPeriodeInconnueHorsCarte } from '../../shared/periodeInconnue'
import { instantDebut } from '../store/debuts'
import { type Historique, parHistorique } from '../store/parHistorique'
import { remonterOrigines } from '../store/sources'

/**
 * For each record of a row, the minutes of the whole rest that it belongs to; undefined where the driver did not rest.
 *
 * A rest goes on over midnights and changes of the clocks, and under any name, until something else comes, unrecorded
 * time too. Pieces of a record belong to its rest.
 */
export function listerReposEntiers(
  historique: Historique,
  activites: readonly ActiviteCarte[],
): readonly (number | undefined)[] {
  const durees = mesurerReposEntiers(historique)
  return activites.map((activite) => {
    for (const origine of remonterOrigines(activite)) {
      const duree = durees.get(origine)
      if (duree !== undefined) return duree
    }
    return undefined
  })
}

const mesurerReposEntiers = parHistorique((historique): ReadonlyMap<ActiviteCarte, number> => {
  // Only what the driver added needs a zone: others tell their instant.
  const fuseau = fuseauParDefaut()
  const repos = historique
    .filter((activite) => categorieActiviteReleve(activite) === 'repos' && !estPeriodeInconnueHorsCarte(activite))
    .map((activite) => ({ activite, debut: instantDebut(activite, fuseau) }))
    .filter(({ debut }) => !Number.isNaN(debut))
    .sort((a, b) => a.debut - b.debut)

  const durees = new Map<ActiviteCarte, number>()
  let [debutRepos, finRepos]: [Instant, Instant] = [NaN, NaN]
  let reunis: ActiviteCarte[] = []
  const fermer = () => {
    for (const activite of reunis) durees.set(activite, (finRepos - debutRepos) / MINUTE)
  }
  for (const { activite, debut } of repos) {
    if (debut !== finRepos) {
      fermer()
      debutRepos = debut
      reunis = []
    }
    reunis.push(activite)
    finRepos = debut + Math.round((activite.DureeMinutes ?? 0) * MINUTE)
  }
  fermer()
  return durees
})
