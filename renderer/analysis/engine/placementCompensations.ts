import { semaine } from '../../../shared/fuseaux'
import type { BlocActivite, Composant } from './blocs'
import { dureeDe, type Segment } from './durees'
import {
  estReposJournalier,
  REPOS_HEBDOMADAIRE_NORMAL,
  REPOS_HEBDOMADAIRE_REDUIT,
  REPOS_JOURNALIER_NORMAL,
  REPOS_JOURNALIER_REDUIT,
} from './repos'
import { deplacerSemaine } from './semaines'

/** Rest owed, to be taken in one block. */
export interface DetteCompensation {
  /** End of the reduced rest: nothing before it can repay. */
  depuis: number
  duree: number
  echeance: number
}

/** A rest that can take compensation behind what it is itself needed for. */
export interface SupportCompensation extends Segment {
  /** The part kept for the rest's own purpose, from its start. */
  reserve: number
}

export interface Placement extends Segment {
  support: SupportCompensation
}

/** `limite`: there were too many possibilities to try. */
export type IssuePlacement = Placement | 'impossible' | 'limite'

/** Debts that compete for a rest are placed together; those without any candidate are missing from the answer. */
export function placerDettes(
  dettes: readonly DetteCompensation[],
  supports: readonly SupportCompensation[],
): Map<DetteCompensation, IssuePlacement> {
  let groupes: { dettes: DetteCompensation[]; supports: Set<SupportCompensation> }[] = []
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

  const issues = new Map<DetteCompensation, IssuePlacement>()
  for (const groupe of groupes) {
    const resultat = affecterCompensations(
      groupe.dettes,
      supports.filter((support) => groupe.supports.has(support)),
    )
    for (const dette of groupe.dettes) {
      const issue = typeof resultat === 'string' ? resultat : resultat.get(dette)
      if (issue) issues.set(dette, issue)
    }
  }
  return issues
}

const VISITES_MAXIMALES = 30_000

/** Looks for one placement of all debts in which no time repays two of them. */
function affecterCompensations(
  dettes: readonly DetteCompensation[],
  supports: readonly SupportCompensation[],
): Map<DetteCompensation, Placement> | 'impossible' | 'limite' {
  const ordre = dettes
    .map((dette) => ({ dette, candidats: supports.filter((support) => placerDans(support, dette)) }))
    .sort(({ dette: a }, { dette: b }) => a.echeance - b.echeance || b.duree - a.duree || a.depuis - b.depuis)
  const dernierRang = new Map(ordre.flatMap(({ candidats }, rang) => candidats.map((support) => [support, rang])))
  const placements = new Map<DetteCompensation, Placement>()
  const occupe = new Map<SupportCompensation, number>()
  const sansIssue = new Set<string>()
  let visites = 0

  /** What matters to the debts from `rang` on: the supports in use that they could still take. */
  const decrireSituation = (rang: number) => {
    const pris = [...occupe].filter(([support, duree]) => duree > 0 && (dernierRang.get(support) ?? 0) >= rang)
    return `${rang}|${pris.map(([{ debut }, duree]) => `${debut}:${duree}`).sort()}`
  }

  const placer = (rang: number): boolean => {
    if (++visites > VISITES_MAXIMALES) return false
    const aPlacer = ordre[rang]
    if (!aPlacer) return true
    const situation = decrireSituation(rang)
    if (sansIssue.has(situation)) return false
    for (const support of aPlacer.candidats) {
      const dejaPris = occupe.get(support) ?? 0
      const placement = placerDans(support, aPlacer.dette, dejaPris)
      if (!placement) continue
      placements.set(aPlacer.dette, placement)
      occupe.set(support, dejaPris + aPlacer.dette.duree)
      if (placer(rang + 1)) return true
      occupe.set(support, dejaPris)
      if (visites > VISITES_MAXIMALES) return false
    }
    sansIssue.add(situation)
    return false
  }

  if (placer(0)) return placements
  return visites > VISITES_MAXIMALES ? 'limite' : 'impossible'
}

/** Where a block for the debt would lie behind `occupe` of other blocks; null when it doesn't fit in time. */
function placerDans(support: SupportCompensation, dette: DetteCompensation, occupe = 0): Placement | null {
  const debut = support.debut + support.reserve + occupe
  const fin = debut + dette.duree
  return support.debut >= dette.depuis && fin <= Math.min(dette.echeance, support.fin) ? { support, debut, fin } : null
}

export function listerSupports(suite: Composant, fuseau: string): SupportCompensation[] {
  return suite
    .filter(estReposJournalier)
    .map((bloc) => ({ debut: bloc.debut, fin: bloc.fin, reserve: reserver(bloc, fuseau) }))
}

/** What the rest needs for itself, as much as it may count for. */
function reserver(repos: BlocActivite, fuseau: string): number {
  const duree = dureeDe(repos)
  if (duree < REPOS_JOURNALIER_NORMAL) return REPOS_JOURNALIER_REDUIT
  if (duree < REPOS_HEBDOMADAIRE_REDUIT) return REPOS_JOURNALIER_NORMAL
  if (duree < REPOS_HEBDOMADAIRE_NORMAL) return duree
  const premiere = semaine(repos.debut, fuseau)
  const derniere = semaine(repos.fin - 1, fuseau)
  if (premiere === derniere) return REPOS_HEBDOMADAIRE_NORMAL
  if (derniere > deplacerSemaine(premiere, 1)) return duree
  // Over a week boundary a long rest may stand for two weekly rests.
  const seconds = [REPOS_HEBDOMADAIRE_NORMAL, REPOS_HEBDOMADAIRE_REDUIT]
  return REPOS_HEBDOMADAIRE_NORMAL + (seconds.find((second) => duree >= REPOS_HEBDOMADAIRE_NORMAL + second) ?? 0)
}
