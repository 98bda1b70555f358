import type { Composant } from './blocs'
import { dureeDe } from './durees'
import type { HistoriqueAnalyse } from './historique'
import { estReposJournalier } from './repos'

/** What lies between two daily rests, without a gap. */
export interface PeriodeTravail {
  carte: string
  debut: number
  fin: number
  blocs: Composant
}

export function identifierPeriodesTravail({ cartes }: HistoriqueAnalyse): PeriodeTravail[] {
  return cartes.flatMap(({ carte, composants }) =>
    composants.flatMap(decouper).map((blocs) => ({
      carte,
      debut: blocs[0]?.debut ?? NaN,
      fin: blocs.at(-1)?.fin ?? NaN,
      blocs,
    })),
  )
}

function decouper(composant: Composant): Composant[] {
  const periodes: Composant[number][][] = [[]]
  for (const bloc of composant) {
    if (estReposJournalier(bloc)) periodes.push([])
    // Whether a break was spent aboard a ferry matters to driving times only.
    else if (dureeDe(bloc) > 0) periodes.at(-1)?.push(bloc.ferry ? { ...bloc, ferry: false } : bloc)
  }
  return periodes.filter(({ length }) => length > 0)
}
