import { MINUTE, semaine } from '../../../shared/fuseaux'
import { resoudreAffectationRepos, restreindreChoix } from './affectationRepos'
import type { BlocActivite, Composant } from './blocs'
import { analyserCombinaisonsRepos, type ControleDeuxSemaines } from './combinaisonsRepos'
import { dureeDe } from './durees'
import { texteUtc } from './evenement'
import type { DetteCompensation } from './placementCompensations'
import { estOccasionnel, type Transport } from './profil'
import { estReposHebdomadaire, REPOS_HEBDOMADAIRE_NORMAL } from './repos'
import { deplacerSemaine, minuit } from './semaines'

/** A reduced weekly rest in the ledger. */
export interface LigneCompensation {
  id: string
  carte: string
  debutReposUtc: string
  finReposUtc: string
  reposMinutes: number
  /** What is missing to 45 hours. */
  minutes: number
  /** Mondays of the weeks that the rest may count for, each with its deadline in `echeancesUtc`. */
  semainesPossibles: string[]
  echeancesUtc: string[]
  /** The stretch examined, when it was too short to tell whether the rest is owed. */
  periodeIncomplete?: { debutUtc: string; finUtc: string }
  etat: 'a_verifier' | 'compensee' | 'couverte' | 'en_attente' | 'depassee'
  motif: 'obligation' | 'affectation' | 'derogation' | 'historique' | 'limite' | 'rattachement' | 'absence'
  reserveReglementaire?: 'occasionnel' | 'repos_reduits_successifs'
  rattachement?: {
    debutReposUtc: string
    finReposUtc: string
    debutCompensationUtc: string
    finCompensationUtc: string
    reserveMinutes: number
  }
}

/** What a reduced weekly rest owes, with its line before any placement. */
export interface Dette extends DetteCompensation {
  ligne: LigneCompensation
  derniereEcheance: number
}

/** `complet` is false when the deadline of a rest can't be told. */
export function listerDettes(suite: Composant, transport: Transport, fuseau: string, carte: string) {
  const repos = suite.filter(estReposHebdomadaire)
  const controles = analyserCombinaisonsRepos(suite, fuseau)
  const estReduit = (bloc: BlocActivite | undefined) => bloc !== undefined && dureeDe(bloc) < REPOS_HEBDOMADAIRE_NORMAL
  // The first and the last block may be longer than what was seen of them.
  const reduits = repos.filter((bloc) => estReduit(bloc) && bloc !== suite[0] && bloc !== suite.at(-1))
  const dettes = reduits.flatMap((bloc): Dette | [] => {
    const i = repos.indexOf(bloc)
    const succession = estReduit(repos[i - 1]) || estReduit(repos[i + 1])
    const reserve = estOccasionnel(transport)
      ? 'occasionnel'
      : transport.type === 'marchandises' && succession
        ? 'repos_reduits_successifs'
        : undefined
    return creerDette(bloc, suite, controles, reserve, fuseau, carte) ?? []
  })
  return { dettes, complet: dettes.length === reduits.length }
}

function creerDette(
  repos: BlocActivite,
  suite: Composant,
  controles: readonly ControleDeuxSemaines[],
  reserveReglementaire: LigneCompensation['reserveReglementaire'],
  fuseau: string,
  carte: string,
): Dette | null {
  const controle = controles.find(({ choix }) => choix.some(({ debut }) => debut === repos.debut))
  const obligation = controle ? examinerObligation(repos, controle) : { etablie: false, semaines: [] }
  const semaineFin = semaine(repos.fin - 1, fuseau)
  const semaines = obligation.semaines.length > 0 ? obligation.semaines : [semaine(repos.debut, fuseau), semaineFin]
  const semainesPossibles = [...new Set(semaines)].sort()
  const echeances = semainesPossibles.map((lundi) => echeanceCompensation(lundi, fuseau))
  if (echeances.some(Number.isNaN)) return null

  const debutSuite = suite[0]?.debut ?? NaN
  const historiqueSuffisant = debutSuite <= minuit(deplacerSemaine(semaineFin, -3), fuseau)
  const duree = REPOS_HEBDOMADAIRE_NORMAL - dureeDe(repos)
  return {
    depuis: repos.fin,
    duree,
    echeance: Math.min(...echeances),
    derniereEcheance: Math.max(...echeances),
    ligne: {
      id: `${carte}/${texteUtc(repos.debut)}`,
      carte,
      debutReposUtc: texteUtc(repos.debut),
      finReposUtc: texteUtc(repos.fin),
      reposMinutes: dureeDe(repos) / MINUTE,
      minutes: duree / MINUTE,
      semainesPossibles,
      echeancesUtc: echeances.map(texteUtc),
      ...(!controle && {
        periodeIncomplete: { debutUtc: texteUtc(debutSuite), finUtc: texteUtc(suite.at(-1)?.fin ?? NaN) },
      }),
      etat: 'a_verifier',
      motif:
        !obligation.etablie || semainesPossibles.length !== 1
          ? 'affectation'
          : reserveReglementaire
            ? 'derogation'
            : historiqueSuffisant
              ? 'obligation'
              : 'historique',
      ...(reserveReglementaire && { reserveReglementaire }),
    },
  }
}

/** The end of the third week after the one that the rest counts for. */
const echeanceCompensation = (lundi: string, fuseau: string) => minuit(deplacerSemaine(lundi, 4), fuseau)

/** Whether two weeks need the rest, and for which weeks it can then count. */
function examinerObligation(repos: BlocActivite, { semaines, choix, pairesPossibles }: ControleDeuxSemaines) {
  const variantes = choix.find(({ debut }) => debut === repos.debut)?.variantes ?? []
  const touchees = variantes.flat().flatMap(({ semaine }) => [semaine, semaine + 1])
  const paires = [...new Set(touchees)].filter((paire) => pairesPossibles[paire])
  if (paires.length === 0) return { etablie: false, semaines: [] }

  // Rests further away can't change these pairs: a few weeks are solved in place of years.
  const premiere = Math.min(...paires) - 1
  const derniere = Math.max(...paires)
  const voisins = restreindreChoix(choix, premiere, derniere)
  const autres = voisins.filter(({ debut }) => debut !== repos.debut)
  const aControler = new Set(paires.map((paire) => paire - premiere))
  const suffit = (candidats: typeof voisins) =>
    resoudreAffectationRepos(derniere - premiere + 1, candidats, aControler).echecs === 0

  if (!suffit(voisins)) return { etablie: false, semaines: [] }
  const retenues = variantes.filter((variante) =>
    suffit([...autres, ...restreindreChoix([{ debut: repos.debut, variantes: [variante] }], premiere, derniere)]),
  )
  return {
    etablie: !suffit(autres),
    semaines: retenues.flat().flatMap(({ semaine }) => semaines[semaine]?.lundi ?? []),
  }
}
