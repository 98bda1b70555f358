import type { ActivitesParJour } from '../../shared/activiteCarte'
import type { NumeroCarte } from '../../shared/numeroCarte'
import type { EvenementReglementaire } from '../analysis/engine/evenement'

/**
 * What other parts of the program do with a new reading.
 *
 * They build on card reading, which therefore cannot call them: they are handed in when the pages start. Without them a
 * reading is stored and analysed all the same.
 */
export interface SuitesLecture {
  synchronisation?: Synchronisation
  /** The driver's experience points, his new history and its events included. */
  calculerXp?(numeroCarte: NumeroCarte, evenements: readonly EvenementReglementaire[]): Promise<number>
}

export interface Synchronisation {
  /** The account signed in, if any. */
  getCurrentUser(): Promise<{ dataTransferEnabled: boolean } | null>
  uploadFile(dossier: string, dateGeneration: string, activites: ActivitesParJour): Promise<unknown>
  /** Never fails. */
  refreshUser(): Promise<void>
}

let branchees: SuitesLecture = {}

export function brancherSuitesLecture(suites: SuitesLecture): void {
  branchees = suites
}

export const suitesLecture = () => branchees
