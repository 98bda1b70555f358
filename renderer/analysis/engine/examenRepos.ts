import { HEURE } from '../../../shared/fuseaux'
import { type BlocActivite, type Composant, estRepos } from './blocs'
import { dureeDe } from './durees'
import { blocsJusqua, creerFenetres, type Fenetre, mesurerRepos, type ReposMesure } from './fenetreRepos'
import { estReposHebdomadaire, estReposJournalier, REPOS_JOURNALIER_NORMAL, REPOS_JOURNALIER_REDUIT } from './repos'

/** Reduced daily rests between two weekly rests. */
const REDUCTIONS_PERMISES = 3

/** On a day with little driving, occasional services may end their rest within 25 hours. */
const DELAI_OCCASIONNEL = 25 * HEURE
const CONDUITE_OCCASIONNEL = 7 * HEURE
const DEBUT_OCCASIONNEL = Date.UTC(2024, 4, 22)

/** What the time after one daily rest shows. */
export type ExamenRepos = RefusRepos | ExamenIncomplet | ConclusionRepos

interface RefusRepos {
  issue: 'non_conclue'
  motif: 'equipagesMixtes' | 'ferryTrain'
  depart: number
  fin: number
}

/** The history ends too early. */
interface ExamenIncomplet {
  issue: 'incomplete'
  depart: number
  /** It ends during a rest that is only a reduced one so far. */
  reduction: boolean
}

export interface ConclusionRepos extends Jugement {
  issue: 'conclue'
  depart: number
  fin: number
  fenetre: Fenetre
  /** Reduced rests since the last weekly rest, this one included. */
  rang: number
  /** A reduced rest, and no more was allowed. */
  reductionDeTrop: boolean
  /** The driver may have taken a normal rest within 25 hours. */
  normalPossible: boolean
  /** Shorter rests that ended too late for a sufficient one to follow. */
  reposTermines: Composant
}

interface Jugement {
  obtenu: number
  requis: number
  /** What counted was the second part of a split rest. */
  secondePartie: boolean
  reduction: boolean
  nature: 'equipage' | 'fractionne' | 'normal' | 'reduit' | 'insuffisant' | 'derogation_a_verifier'
}

/** The time since the last weekly rest. */
interface Cycle {
  reductions: number
  normalPossible: boolean
}

const NOUVEAU_CYCLE: Cycle = { reductions: 0, normalPossible: false }

/** Follows a component from daily rest to daily rest. */
export function examinerReposJournaliers(composant: Composant, occasionnel: boolean): ExamenRepos[] {
  const examens: ExamenRepos[] = []
  const finHistorique = composant.at(-1)?.fin ?? NaN
  const ouvrirFenetre = creerFenetres(composant)
  let cycle = NOUVEAU_CYCLE
  let depart = composant.find(estReposJournalier)?.fin ?? finHistorique
  while (depart < finHistorique) {
    const fenetre = ouvrirFenetre(depart)
    const { prochainRepos, echeance } = fenetre
    const examen = refuserConclusion(composant, fenetre) ?? conclure(composant, fenetre, cycle, occasionnel)
    examens.push(examen)
    if (examen.issue === 'incomplete') break
    if (examen.issue === 'non_conclue') {
      if (!prochainRepos) break
      cycle = NOUVEAU_CYCLE
      depart = prochainRepos.fin
    } else if (prochainRepos && prochainRepos.debut < echeance) {
      cycle = estReposHebdomadaire(prochainRepos) ? NOUVEAU_CYCLE : poursuivre(cycle, examen)
      depart = prochainRepos.fin
    } else {
      cycle = poursuivre(cycle, examen)
      depart = echeance
    }
  }
  return examens
}

const poursuivre = (cycle: Cycle, { rang, normalPossible }: ConclusionRepos): Cycle => ({
  reductions: rang,
  normalPossible: cycle.normalPossible || normalPossible,
})

/** With a second driver for part of the time only, or aboard a ferry or train, other rules may hold. */
function refuserConclusion(composant: Composant, fenetre: Fenetre): RefusRepos | null {
  const { depart, premier, prochainRepos, finActivite, conduite } = fenetre
  const fin = prochainRepos?.fin ?? finActivite
  if (conduite === 'mixte') return { issue: 'non_conclue', motif: 'equipagesMixtes', depart, fin }
  const ferry = blocsJusqua(composant, premier, fin).some((bloc) => bloc.ferry)
  return ferry ? { issue: 'non_conclue', motif: 'ferryTrain', depart, fin } : null
}

function conclure(
  composant: Composant,
  fenetre: Fenetre,
  cycle: Cycle,
  occasionnel: boolean,
): ExamenIncomplet | ConclusionRepos {
  const { depart, premier, prochainRepos, echeance } = fenetre
  const dernier = composant.at(-1)
  const finHistorique = dernier?.fin ?? NaN
  const termine = prochainRepos !== null && prochainRepos.fin <= echeance
  const reposTermines = blocsJusqua(composant, premier, echeance).filter(
    (bloc) => bloc !== dernier && bloc.debut >= depart && termineTropTard(bloc, echeance),
  )
  if (!termine && finHistorique < echeance && (occasionnel || reposTermines.length === 0)) {
    return { issue: 'incomplete', depart, reduction: false }
  }

  const fin = termine ? prochainRepos.fin : Math.min(finHistorique, echeance)
  const repos = mesurerRepos(blocsJusqua(composant, premier, fin), depart, fin)
  const jugement = fenetre.conduite === 'equipage' ? jugerEquipage(repos) : jugerSeul(repos, cycle.reductions)
  const rang = cycle.reductions + (jugement.reduction ? 1 : 0)
  const reductionDeTrop = jugement.reduction && rang > REDUCTIONS_PERMISES
  // Whoever still rests when his card is read may yet reach a normal rest in time.
  const peutDevenirNormal =
    prochainRepos !== null && prochainRepos === dernier && prochainRepos.debut + REPOS_JOURNALIER_NORMAL <= echeance
  if (reductionDeTrop && peutDevenirNormal) return { issue: 'incomplete', depart, reduction: true }

  const conclusion: ConclusionRepos = {
    ...jugement,
    issue: 'conclue',
    depart,
    fin,
    fenetre,
    rang,
    reductionDeTrop,
    normalPossible: false,
    reposTermines,
  }
  const report = occasionnel ? mesurerReport(composant, fenetre) : null
  if (report === null) return conclusion
  const normalPossible = ['reduit', 'insuffisant'].includes(jugement.nature) && report >= REPOS_JOURNALIER_NORMAL
  const derogation = report >= jugement.requis || (reductionDeTrop && (cycle.normalPossible || normalPossible))
  const nature = jugement.nature === 'insuffisant' && derogation ? 'derogation_a_verifier' : jugement.nature
  return { ...conclusion, nature, normalPossible }
}

/** So near the deadline that no sufficient rest fits behind it. */
function termineTropTard(bloc: BlocActivite, echeance: number): boolean {
  const duree = dureeDe(bloc)
  const reste = echeance - bloc.fin
  return estRepos(bloc) && duree > 5 * HEURE && duree < REPOS_JOURNALIER_REDUIT && reste >= 0 && reste <= duree
}

function jugerEquipage({ meilleur }: ReposMesure): Jugement {
  const nature = meilleur >= REPOS_JOURNALIER_REDUIT ? 'equipage' : 'insuffisant'
  return { obtenu: meilleur, requis: REPOS_JOURNALIER_REDUIT, secondePartie: false, reduction: false, nature }
}

function jugerSeul({ meilleur, secondePartie }: ReposMesure, reductions: number): Jugement {
  const reductionPermise = reductions < REDUCTIONS_PERMISES
  const manqueEntier = REPOS_JOURNALIER_NORMAL - meilleur
  const manqueFractionne = REPOS_JOURNALIER_REDUIT - secondePartie
  // When no reduced rest is left, the driver is measured by the normal rest that he came nearer to.
  const mesure =
    !reductionPermise && manqueFractionne < manqueEntier
      ? { obtenu: secondePartie, requis: REPOS_JOURNALIER_REDUIT, secondePartie: true }
      : {
          obtenu: meilleur,
          requis: reductionPermise ? REPOS_JOURNALIER_REDUIT : REPOS_JOURNALIER_NORMAL,
          secondePartie: false,
        }
  if (manqueFractionne <= 0) return { ...mesure, reduction: false, nature: 'fractionne' }
  if (manqueEntier <= 0) return { ...mesure, reduction: false, nature: 'normal' }
  const nature = mesure.obtenu < mesure.requis ? 'insuffisant' : 'reduit'
  return { ...mesure, reduction: meilleur >= REPOS_JOURNALIER_REDUIT, nature }
}

/** The part of the next rest that lies within 25 hours; null when that rule can't apply. */
function mesurerReport(composant: Composant, { depart, premier, prochainRepos, conduite }: Fenetre): number | null {
  if (!prochainRepos || conduite === 'equipage' || depart < DEBUT_OCCASIONNEL) return null
  const conduites = blocsJusqua(composant, premier, prochainRepos.debut).filter(({ type }) => type === 3)
  const total = conduites.reduce((somme, { debut, fin }) => somme + fin - Math.max(debut, depart), 0)
  if (total > CONDUITE_OCCASIONNEL) return 0
  return Math.max(0, Math.min(prochainRepos.fin, depart + DELAI_OCCASIONNEL) - prochainRepos.debut)
}
