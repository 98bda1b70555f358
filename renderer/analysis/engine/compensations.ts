/*
 * Builds the ledger of compensation owed for reduced weekly rests and raises an event for each
 * debt found overdue. The history is cut at the given moment, then split per card into continuous
 * stretches without ferries. Within each stretch the debts are listed, placed on the rests that
 * could carry them, and given a verdict. Debts and supports come from the same stretch, so a debt
 * is never settled by a rest beyond a break in the records.
 */
import { locale, MINUTE } from '../../../shared/fuseaux'
import { type Composant, estRepos } from './blocs'
import { type Dette, type LigneCompensation, listerDettes } from './dettesCompensation'
import { comparerTextes, creerEvenement, type EvenementReglementaire, texteUtc, trierEvenements } from './evenement'
import { couperHistorique, type HistoriqueAnalyse } from './historique'
import { type IssuePlacement, listerSupports, type Placement, placerDettes } from './placementCompensations'
import type { Transport } from './profil'
import { REPOS_JOURNALIER_REDUIT } from './repos'
import { separerFerries } from './reposHebdomadaires'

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

/**
 * Must return a new object on each call: the analysis below pushes into its arrays and sets its
 * flag, so a shared constant would carry results from one driver to the next.
 */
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
  // Stays infinite when there is no stretch to read, which the return turns into null instead of
  // formatting an impossible date.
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
        // The verdict overrides the state and motive set when the debt was listed; `dette.ligne`
        // keeps the original motive, which the test on `historique` below needs.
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

type Verdict = Pick<LigneCompensation, 'etat' | 'motif' | 'rattachement'>

/**
 * The order of the tests matters. A placement settles the matter first, then doubtful debts go to
 * manual checking, and only a firm obligation is measured against time. `depassee` comes last,
 * once the deadline has passed, the records reach it and no rest could have held the compensation.
 */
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
    // A debt that depends on how rests were assigned to weeks counts as covered only without a
    // regulatory reservation; other doubtful debts stay to be checked even when placed.
    const couverte = motif === 'affectation' && !reserveReglementaire
    return { etat: couverte ? 'couverte' : 'a_verifier', motif, rattachement }
  }
  if (motif !== 'obligation') return { etat: 'a_verifier', motif }
  if (placement) return { etat: 'a_verifier', motif: placement === 'limite' ? 'limite' : 'rattachement' }
  if (maintenant < derniereEcheance) return { etat: 'en_attente', motif }
  // Records that stop before the deadline can't prove that the compensation was not taken.
  if ((suite.at(-1)?.fin ?? NaN) < derniereEcheance) return { etat: 'a_verifier', motif: 'historique' }
  // The rest must hold the whole debt in one block before the deadline and still leave a reduced
  // daily rest of 9 h. For a debt of 10 h, a rest of 20 h leaves room for 11 h and fits; one of 18
  // h leaves 9 h and doesn't.
  const rattachable = suite.some(
    (bloc) =>
      estRepos(bloc) &&
      bloc.debut >= depuis &&
      bloc.debut + duree <= Math.min(derniereEcheance, bloc.fin - REPOS_JOURNALIER_REDUIT),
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

/**
 * The event is dated at the final deadline, not at the reduced rest. The text shows local times,
 * while the measure keeps UTC.
 */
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
