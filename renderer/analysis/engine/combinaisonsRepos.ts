import { HEURE, semaine } from '../../../shared/fuseaux'
import {
  type ChoixRepos,
  type ContributionRepos,
  type ResultatAffectation,
  resoudreAffectationRepos,
  restreindreChoix,
} from './affectationRepos'
import { type BlocActivite, type Composant, estRepos } from './blocs'
import { dureeDe, type Segment } from './durees'
import { estReposHebdomadaire, REPOS_HEBDOMADAIRE_NORMAL, REPOS_HEBDOMADAIRE_REDUIT } from './repos'
import { deplacerSemaine, minuit } from './semaines'

/** From the end of a weekly rest to the latest start of the next: six periods of 24 hours. */
export const DELAI = 144 * HEURE

interface Semaine extends Segment {
  lundi: string
}

/** Consecutive weeks whose rests are assigned together. */
export interface ControleDeuxSemaines {
  semaines: readonly Semaine[]
  /** Their weeks are indices of `semaines`. */
  choix: readonly ChoixRepos[]
  /** By their second week: whether some assignment satisfies the pair. */
  pairesPossibles: readonly boolean[]
  manques: readonly ManqueRepos[]
}

/** Weeks that lack a rest. */
export interface ManqueRepos {
  semaines: readonly Semaine[]
  /** `affectation_incompatible`: each pair could have its rests, but not all of them together. */
  motif: 'affectation_incompatible' | 'repos_normal_manquant' | 'nombre_de_repos'
  reposMax: number
}

/** Every two consecutive weeks seen whole must hold two weekly rests, one of them normal. */
export function analyserCombinaisonsRepos(suite: Composant, fuseau: string): ControleDeuxSemaines[] {
  const observation = borner(suite)
  const semaines = listerSemaines(observation, fuseau)
  const repos = suite.filter(estReposHebdomadaire)
  const touches = repos.map((bloc) => trouverSemaines(bloc, semaines))
  const choix = repos.flatMap((bloc, i) => {
    const touchees = touches[i] ?? []
    if (touchees.length === 0 || touchees.length > 2) return []
    const finPrecedente = repos[i - 1]?.fin ?? bloc.debut
    const debutSuivant = repos[i + 1]?.debut ?? observation.fin
    const entoure = bloc.debut - finPrecedente <= DELAI && debutSuivant - bloc.fin <= DELAI
    return { debut: bloc.debut, variantes: listerVariantes(touchees, dureeDe(bloc), entoure) }
  })
  // Of a rest over three weeks nobody can say which week it stands for.
  const exclues = new Set(touches.filter(({ length }) => length > 2).flat())
  return separerSeries(semaines, exclues).map((serie) => {
    const siens = restreindreChoix(choix, serie.premiere, serie.premiere + serie.semaines.length - 1).map(
      ({ debut, variantes }) => ({ debut, variantes: variantes.filter(({ length }) => length > 0) }),
    )
    const resultat = resoudreAffectationRepos(serie.semaines.length, siens)
    return {
      semaines: serie.semaines,
      choix: siens,
      pairesPossibles: resultat.pairesPossibles,
      manques: trouverManques(serie.semaines, resultat, repos),
    }
  })
}

/** What was seen of the weeks: rests at either end may have begun earlier or end later. */
function borner(suite: Composant): Segment {
  const [premier] = suite
  const dernier = suite.at(-1)
  if (!premier || !dernier) return { debut: NaN, fin: NaN }
  return {
    debut: estRepos(premier) ? premier.fin : premier.debut,
    fin: estRepos(dernier) ? dernier.debut : dernier.fin,
  }
}

function listerSemaines({ debut, fin }: Segment, fuseau: string): Semaine[] {
  const semaines: Semaine[] = []
  let lundi = semaine(debut, fuseau)
  if (minuit(lundi, fuseau) < debut) lundi = deplacerSemaine(lundi, 1)
  while (true) {
    const suivant = deplacerSemaine(lundi, 1)
    const bornes = { debut: minuit(lundi, fuseau), fin: minuit(suivant, fuseau) }
    // A Monday without midnight ends the list.
    if (!(bornes.debut < bornes.fin && bornes.fin <= fin)) return semaines
    semaines.push({ lundi, ...bornes })
    lundi = suivant
  }
}

const chevauche = (a: Segment, b: Segment) => a.debut < b.fin && a.fin > b.debut

/** Indices of the weeks that a rest touches. */
function trouverSemaines(repos: BlocActivite, semaines: readonly Semaine[]): number[] {
  return semaines.flatMap((semaine, i) => (chevauche(repos, semaine) ? i : []))
}

function listerVariantes(semaines: readonly number[], duree: number, entoure: boolean): ContributionRepos[][] {
  const variantes = semaines.map((semaine) => [{ semaine, normal: duree >= REPOS_HEBDOMADAIRE_NORMAL }])
  const [premiere, seconde] = semaines
  if (premiere === undefined || seconde === undefined || !entoure) return variantes
  const partager = (normalAvant: boolean, normalApres: boolean) => [
    { semaine: premiere, normal: normalAvant },
    { semaine: seconde, normal: normalApres },
  ]
  if (duree >= REPOS_HEBDOMADAIRE_NORMAL + REPOS_HEBDOMADAIRE_REDUIT)
    variantes.push(partager(true, false), partager(false, true))
  if (duree >= 2 * REPOS_HEBDOMADAIRE_NORMAL) variantes.push(partager(true, true))
  return variantes
}

/** Runs of two or more weeks between excluded ones. */
function separerSeries(semaines: readonly Semaine[], exclues: ReadonlySet<number>) {
  const series: { premiere: number; semaines: Semaine[] }[] = []
  for (const [i, semaine] of semaines.entries()) {
    if (exclues.has(i)) continue
    if (i > 0 && !exclues.has(i - 1)) series.at(-1)?.semaines.push(semaine)
    else series.push({ premiere: i, semaines: [semaine] })
  }
  return series.filter(({ semaines }) => semaines.length > 1)
}

function trouverManques(
  semaines: readonly Semaine[],
  { echecs, pairesPossibles }: ResultatAffectation,
  repos: readonly BlocActivite[],
): ManqueRepos[] {
  const reposDe = (concernees: readonly Semaine[]) =>
    repos.filter((bloc) => concernees.some((semaine) => chevauche(bloc, semaine)))
  const reposMax = (concernees: readonly Semaine[]) =>
    reposDe(concernees).reduce((plusLong, bloc) => Math.max(plusLong, dureeDe(bloc)), 0)
  const normalManque = (paire: readonly Semaine[]) =>
    reposDe(paire).length >= 2 && reposDe(paire).every((bloc) => dureeDe(bloc) < REPOS_HEBDOMADAIRE_NORMAL)

  const series = regrouperImpossibles(pairesPossibles)
  if (series.length === 0 && echecs > 0) {
    return [{ semaines, motif: 'affectation_incompatible', reposMax: reposMax(semaines) }]
  }
  return series.map(({ premiere, derniere }) => {
    const concernees = semaines.slice(premiere, derniere + 1)
    const paires = concernees.slice(1).map((semaine, i) => [concernees[i] as Semaine, semaine])
    const motif = paires.every(normalManque) ? 'repos_normal_manquant' : 'nombre_de_repos'
    return { semaines: concernees, motif, reposMax: reposMax(concernees) }
  })
}

/** First and last week of each run of pairs that can't have their rests. */
function regrouperImpossibles(pairesPossibles: readonly boolean[]): { premiere: number; derniere: number }[] {
  const series: { premiere: number; derniere: number }[] = []
  for (const [i, possible] of pairesPossibles.entries()) {
    if (i === 0 || possible) continue
    const serie = series.at(-1)
    if (serie?.derniere === i - 1) serie.derniere = i
    else series.push({ premiere: i - 1, derniere: i })
  }
  return series
}
