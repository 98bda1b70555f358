import { semaine } from '../../../shared/fuseaux'
import type { ActiviteDatee } from './activitesSituees'
import type { Segment } from './durees'
import { deplacerSemaine, minuit } from './semaines'

export interface CumulHebdomadaire {
  /** Counted time by week, in order. */
  semaines: Map<string, Segment[]>
  /** First and last week that the records touch. */
  premiere: string
  derniere: string
}

/**
 * Time covered by counted records and by nothing else, by week.
 *
 * Where another record overlaps a counted one, nobody knows which of them is true: such time is left out.
 */
export function cumulerParSemaine(
  activites: readonly ActiviteDatee[],
  estComptee: (activite: ActiviteDatee) => boolean,
  fuseau: string,
): CumulHebdomadaire | null {
  const changements = activites
    .filter(({ fin }) => !Number.isNaN(fin))
    .flatMap((activite) => {
      const comptees = estComptee(activite) ? 1 : 0
      const autres = 1 - comptees
      return [
        { instant: activite.debut, comptees, autres },
        { instant: activite.fin, comptees: -comptees, autres: -autres },
      ]
    })
    .sort((a, b) => a.instant - b.instant)
  const [premier] = changements
  const dernier = changements.at(-1)
  if (!premier || !dernier) return null

  const semaines = new Map<string, Segment[]>()
  const ajouter = creerDecoupage(semaines, fuseau)
  let comptees = 0
  let autres = 0
  for (const [i, changement] of changements.entries()) {
    comptees += changement.comptees
    autres += changement.autres
    const fin = changements[i + 1]?.instant
    if (fin !== undefined && comptees > 0 && autres === 0) ajouter(changement.instant, fin)
  }
  return { semaines, premiere: semaine(premier.instant, fuseau), derniere: semaine(dernier.instant - 1, fuseau) }
}

/** Adds segments, given in order, to their weeks; a week's bounds are worked out once. */
function creerDecoupage(semaines: Map<string, Segment[]>, fuseau: string) {
  let tranches: Segment[] = []
  let finSemaine = NaN
  return (debut: number, fin: number) => {
    while (debut < fin) {
      if (!(debut < finSemaine)) {
        const lundi = semaine(debut, fuseau)
        finSemaine = minuit(deplacerSemaine(lundi, 1), fuseau)
        tranches = semaines.get(lundi) ?? []
        semaines.set(lundi, tranches)
      }
      const coupure = Math.min(fin, finSemaine)
      // Without a Monday midnight the week's end is unknown.
      if (!(debut < coupure)) return
      const precedente = tranches.at(-1)
      if (precedente?.fin === debut) precedente.fin = coupure
      else tranches.push({ debut, fin: coupure })
      debut = coupure
    }
  }
}
