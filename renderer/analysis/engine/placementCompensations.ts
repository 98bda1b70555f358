import type { Segment } from './durees'

/** A rest that can take compensation behind what it is itself needed for. */
export interface SupportCompensation extends Segment {
  /** The part kept for the rest's own purpose, from its start. */
  reserve: number
}

/** Rest owed, to be taken in one block. */
export interface DetteCompensation {
  /** End of the reduced rest: nothing before it can repay. */
  depuis: number
  duree: number
  echeance: number
}

export interface Placement extends Segment {
  support: SupportCompensation
}

export type ResultatPlacement =
  | { issue: 'complet'; placements: Map<DetteCompensation, Placement> }
  | { issue: 'impossible' }
  /** Too many possibilities to try. */
  | { issue: 'limite' }

const VISITES_MAXIMALES = 30_000

/** Where a block for the debt would lie behind `occupe` of other blocks; null when it doesn't fit in time. */
export function placerDans(support: SupportCompensation, dette: DetteCompensation, occupe = 0): Placement | null {
  const debut = support.debut + support.reserve + occupe
  const fin = debut + dette.duree
  return support.debut >= dette.depuis && fin <= Math.min(dette.echeance, support.fin) ? { support, debut, fin } : null
}

/** Looks for one placement of all debts in which no time repays two of them. */
export function affecterCompensations(
  dettes: readonly DetteCompensation[],
  supports: readonly SupportCompensation[],
  visitesMaximales = VISITES_MAXIMALES,
): ResultatPlacement {
  const ordre = [...dettes].sort((a, b) => a.echeance - b.echeance || b.duree - a.duree || a.depuis - b.depuis)
  const placements = new Map<DetteCompensation, Placement>()
  const occupe = new Map<SupportCompensation, number>()
  const sansIssue = new Set<string>()
  let visites = 0

  const placer = (rang: number): boolean => {
    if (++visites > visitesMaximales) return false
    const dette = ordre[rang]
    if (!dette) return true
    const situation = decrire(rang, occupe)
    if (sansIssue.has(situation)) return false
    for (const support of supports) {
      const dejaPris = occupe.get(support) ?? 0
      const placement = placerDans(support, dette, dejaPris)
      if (!placement) continue
      placements.set(dette, placement)
      occupe.set(support, dejaPris + dette.duree)
      if (placer(rang + 1)) return true
      if (visites > visitesMaximales) return false
      occupe.set(support, dejaPris)
    }
    sansIssue.add(situation)
    return false
  }

  if (placer(0)) return { issue: 'complet', placements }
  return { issue: visites > visitesMaximales ? 'limite' : 'impossible' }
}

/** Only the supports in use: most of a history's rests stay free. */
function decrire(rang: number, occupe: ReadonlyMap<SupportCompensation, number>): string {
  const pris = [...occupe].filter(([, duree]) => duree > 0).map(([{ debut }, duree]) => `${debut}:${duree}`)
  return `${rang}|${pris.sort().join()}`
}
