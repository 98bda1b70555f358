import { HEURE } from '../../../shared/fuseaux'
import { type BlocActivite, type Composant, estRepos } from './blocs'
import { estReposJournalier } from './repos'

const PREMIERE_PARTIE = 3 * HEURE

const DELAI = 24 * HEURE
const DELAI_EQUIPAGE = 30 * HEURE

/** The time after a daily rest in which the next one must be taken. */
export interface Fenetre {
  depart: number
  /** First block still going on at the departure, as an index of the component. */
  premier: number
  prochainRepos: BlocActivite | null
  /** End of the activity before the next rest. */
  finActivite: number
  /** `mixte`: alone for a part of the time, which leaves open what deadline holds. */
  conduite: 'seul' | 'equipage' | 'mixte'
  echeance: number
}

/** The windows of one component, asked for in order of their departures: every search goes on where the last ended. */
export function creerFenetres(composant: Composant): (depart: number) => Fenetre {
  const finHistorique = composant.at(-1)?.fin ?? NaN
  let premier = 0
  let prochain = 0
  return (depart) => {
    while ((composant[premier]?.fin ?? NaN) <= depart) premier++
    for (let bloc = composant[prochain]; bloc && !(estReposJournalier(bloc) && bloc.debut >= depart); ) {
      bloc = composant[++prochain]
    }
    const prochainRepos = composant[prochain] ?? null
    const finActivite = prochainRepos?.debut ?? Math.min(depart + DELAI_EQUIPAGE, finHistorique)
    const conduite = determinerConduite(blocsJusqua(composant, premier, finActivite), depart)
    const echeance = depart + (conduite === 'equipage' ? DELAI_EQUIPAGE : DELAI)
    return { depart, premier, prochainRepos, finActivite, conduite, echeance }
  }
}

export function blocsJusqua(composant: Composant, premier: number, fin: number): Composant {
  let suivant = premier
  while ((composant[suivant]?.debut ?? NaN) < fin) suivant++
  return composant.slice(premier, suivant)
}

function determinerConduite(blocs: Composant, depart: number): Fenetre['conduite'] {
  const actifs = blocs.filter((bloc) => !estRepos(bloc))
  if (!actifs.some(({ equipage }) => equipage)) return 'seul'
  // The second driver may join within the first hour.
  return actifs.every(({ equipage, fin }) => equipage || fin <= depart + HEURE) ? 'equipage' : 'mixte'
}

export interface ReposMesure {
  meilleur: number
  /** Longest rest after a first part of 3 hours; -Infinity without one. */
  secondePartie: number
}

/** The rests between two instants; what lies outside doesn't count. */
export function mesurerRepos(blocs: Composant, debut: number, fin: number): ReposMesure {
  let meilleur = 0
  let secondePartie = Number.NEGATIVE_INFINITY
  for (const bloc of blocs.filter(estRepos)) {
    const duree = Math.min(bloc.fin, fin) - Math.max(bloc.debut, debut)
    // Before this one: a rest is not its own second part.
    if (meilleur >= PREMIERE_PARTIE) secondePartie = Math.max(secondePartie, duree)
    meilleur = Math.max(meilleur, duree)
  }
  return { meilleur, secondePartie }
}
