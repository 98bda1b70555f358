import { locale, MINUTE, semaine } from '../../../shared/fuseaux'
import { resoudreAffectationRepos, restreindreChoix } from './affectationRepos'
import { type BlocActivite, type Composant, estRepos } from './blocs'
import {
  analyserCombinaisonsRepos,
  type ControleDeuxSemaines,
  estReposHebdomadaire,
  MINIMUM,
  NORMAL,
} from './combinaisonsRepos'
import { dureeDe } from './durees'
import { comparerTextes, creerEvenement, type EvenementReglementaire, texteUtc, trierEvenements } from './evenement'
import { REPOS_NORMAL, REPOS_REDUIT } from './fenetreRepos'
import { couperHistorique, type HistoriqueAnalyse } from './historique'
import {
  affecterCompensations,
  type DetteCompensation,
  type Placement,
  placerDans,
  type SupportCompensation,
} from './placementCompensations'
import { estOccasionnel, type Transport } from './profil'
import { separerFerries } from './reposHebdomadaires'
import { deplacerSemaine, minuit } from './semaines'

/** The ledger of reduced weekly rests: what each still owes, until when, and where it was taken. */
export interface BilanCompensations {
  /** Newest first. */
  lignes: LigneCompensation[]
  evenements: EvenementReglementaire[]
  observeJusquaUtc: string | null
  fuseau: string
  /** Some records were unusable, or the history too short for a conclusion. */
  qualitePartielle: boolean
}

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

export const aucuneCompensation = (fuseau: string): BilanCompensations => ({
  lignes: [],
  evenements: [],
  observeJusquaUtc: null,
  fuseau,
  qualitePartielle: false,
})

/** `maintenant` decides which debts are still open; what happened later is left out. */
export function analyserCompensationsRepos(
  historique: HistoriqueAnalyse,
  transport: Transport,
  maintenant: number,
): BilanCompensations {
  const { cartes, fuseau } = couperHistorique(historique, maintenant)
  const bilan = aucuneCompensation(fuseau)
  let observeJusqua = Number.NEGATIVE_INFINITY
  for (const { carte, composants, diagnostics } of cartes) {
    if (diagnostics.length > 0 || composants.some((composant) => composant.some(({ ferry }) => ferry))) {
      bilan.qualitePartielle = true
    }
    for (const suite of composants.flatMap(separerFerries)) {
      observeJusqua = Math.max(observeJusqua, suite.at(-1)?.fin ?? observeJusqua)
      const { dettes, complet } = listerDettes(suite, transport, fuseau, carte)
      const placements = placerDettes(dettes, listerSupports(suite, fuseau))
      for (const dette of dettes) {
        const verdict = statuer(dette, placements.get(dette), suite, maintenant)
        const ligne: LigneCompensation = { ...dette.ligne, ...verdict }
        bilan.lignes.push(ligne)
        if (ligne.etat === 'depassee') bilan.evenements.push(signalerAbsence(dette, fuseau))
        if (ligne.motif === 'historique' && dette.ligne.motif === 'obligation') bilan.qualitePartielle = true
      }
      if (!complet) bilan.qualitePartielle = true
    }
  }
  return {
    ...bilan,
    lignes: bilan.lignes.sort((a, b) => comparerTextes(b.debutReposUtc, a.debutReposUtc)),
    evenements: trierEvenements(bilan.evenements),
    observeJusquaUtc: Number.isFinite(observeJusqua) ? texteUtc(observeJusqua) : null,
  }
}

/** What a reduced weekly rest owes, with its line before any placement. */
interface Dette extends DetteCompensation {
  ligne: LigneCompensation
  derniereEcheance: number
}

/** `complet` is false when the deadline of a rest can't be told. */
function listerDettes(suite: Composant, transport: Transport, fuseau: string, carte: string) {
  const repos = suite.filter(estReposHebdomadaire)
  const controles = analyserCombinaisonsRepos(suite, fuseau)
  const estReduit = (bloc: BlocActivite | undefined) => bloc !== undefined && dureeDe(bloc) < NORMAL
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
  const duree = NORMAL - dureeDe(repos)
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

function listerSupports(suite: Composant, fuseau: string): SupportCompensation[] {
  return suite
    .filter((bloc) => estRepos(bloc) && dureeDe(bloc) >= REPOS_REDUIT)
    .map((bloc) => ({ debut: bloc.debut, fin: bloc.fin, reserve: reserver(bloc, fuseau) }))
}

/** What the rest needs for itself, as much as it may count for. */
function reserver(repos: BlocActivite, fuseau: string): number {
  const duree = dureeDe(repos)
  if (duree < REPOS_NORMAL) return REPOS_REDUIT
  if (duree < MINIMUM) return REPOS_NORMAL
  if (duree < NORMAL) return duree
  const premiere = semaine(repos.debut, fuseau)
  const derniere = semaine(repos.fin - 1, fuseau)
  if (derniere > deplacerSemaine(premiere, 1)) return duree
  if (premiere === derniere || duree < NORMAL + MINIMUM) return NORMAL
  return duree < 2 * NORMAL ? NORMAL + MINIMUM : 2 * NORMAL
}

type IssuePlacement = Placement | 'impossible' | 'limite'

/** Debts that compete for a rest are placed together; those without any candidate are missing from the answer. */
function placerDettes(dettes: readonly Dette[], supports: readonly SupportCompensation[]): Map<Dette, IssuePlacement> {
  let groupes: { dettes: Dette[]; supports: Set<SupportCompensation> }[] = []
  for (const dette of dettes) {
    const candidats = supports.filter((support) => placerDans(support, dette))
    if (candidats.length === 0) continue
    const lies = groupes.filter((groupe) => candidats.some((support) => groupe.supports.has(support)))
    const fusion = {
      dettes: [...lies.flatMap((groupe) => groupe.dettes), dette],
      supports: new Set([...lies.flatMap((groupe) => [...groupe.supports]), ...candidats]),
    }
    groupes = [...groupes.filter((groupe) => !lies.includes(groupe)), fusion]
  }

  const issues = new Map<Dette, IssuePlacement>()
  for (const groupe of groupes) {
    const resultat = affecterCompensations(
      groupe.dettes,
      supports.filter((support) => groupe.supports.has(support)),
    )
    for (const dette of groupe.dettes) {
      const placement = resultat.issue === 'complet' ? resultat.placements.get(dette) : resultat.issue
      if (placement) issues.set(dette, placement)
    }
  }
  return issues
}

type Verdict = Pick<LigneCompensation, 'etat' | 'motif' | 'rattachement'>

function statuer(
  { ligne, depuis, duree, derniereEcheance }: Dette,
  placement: IssuePlacement | undefined,
  suite: Composant,
  maintenant: number,
): Verdict {
  const { motif, reserveReglementaire } = ligne
  if (typeof placement === 'object') {
    const rattachement = decrireRattachement(placement)
    if (motif === 'obligation') return { etat: 'compensee', motif, rattachement }
    const couverte = motif === 'affectation' && !reserveReglementaire
    return { etat: couverte ? 'couverte' : 'a_verifier', motif, rattachement }
  }
  if (motif !== 'obligation') return { etat: 'a_verifier', motif }
  if (placement) return { etat: 'a_verifier', motif: placement === 'limite' ? 'limite' : 'rattachement' }
  if (maintenant < derniereEcheance) return { etat: 'en_attente', motif }
  if ((suite.at(-1)?.fin ?? NaN) < derniereEcheance) return { etat: 'a_verifier', motif: 'historique' }
  const rattachable = suite.some(
    (bloc) =>
      estRepos(bloc) &&
      bloc.debut >= depuis &&
      bloc.debut + duree <= Math.min(derniereEcheance, bloc.fin - REPOS_REDUIT),
  )
  return rattachable ? { etat: 'a_verifier', motif: 'rattachement' } : { etat: 'depassee', motif: 'absence' }
}

function decrireRattachement({ support, debut, fin }: Placement): LigneCompensation['rattachement'] {
  return {
    debutReposUtc: texteUtc(support.debut),
    finReposUtc: texteUtc(support.fin),
    debutCompensationUtc: texteUtc(debut),
    finCompensationUtc: texteUtc(fin),
    reserveMinutes: support.reserve / MINUTE,
  }
}

function signalerAbsence({ ligne, derniereEcheance }: Dette, fuseau: string): EvenementReglementaire {
  const { id, carte, debutReposUtc, minutes } = ligne
  const debut = locale(Date.parse(debutReposUtc), fuseau)
  const echeance = locale(derniereEcheance, fuseau)
  return creerEvenement({
    titre: 'Compensation de repos hebdomadaire non effectuée',
    debut: derniereEcheance,
    fuseau,
    carte,
    texte: `Réduction de ${minutes} minutes du repos commencé le ${debut}. Aucune récupération en bloc rattachable à un repos d’au moins 9 h avant le ${echeance} (${fuseau}), sur un historique continu. Règlement 561/2006, articles 8.6b et 8.7 ; justificatifs exceptionnels à examiner séparément.`,
    mesure: {
      CompensationRepos: { id, reposDebutUtc: debutReposUtc, minutes, echeanceUtc: texteUtc(derniereEcheance) },
    },
  })
}
