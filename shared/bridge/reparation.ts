import type { ActiviteCarte, ActivitesParJour } from '../activiteCarte'
import type { NumeroCarte } from '../numeroCarte'

/** What the repair of a driver's history carries across the bridge. The main process compares JSON texts. */

/** The refusal of every repair while a file is being written: the next try succeeds. */
export const ECRITURE_EN_COURS = 'Une écriture est en cours. Réessayez après la lecture ou la synchronisation.'

/** A driver's history as it stands on the disk, with digests of all that a repair depends on. */
export interface HistoryRepairSnapshot {
  card: NumeroCarte
  activityFile: string
  activityHash: string
  activities: ActivitesParJour
  /** Records of the newest saved reading of the card, and its file. */
  preuves: ActiviteCarte[]
  preuveFichier: string | null
  /** Events that the last repair or restore has stored. */
  infractionFile: string | null
  infractionHash: string | null
  infractions: unknown[]
  /** Of the saved reading, the settings, the corrections and the country's rules. */
  contextHash: string
  appliquerReglesFrancaises: boolean
  /** The driver's own settings, null without any. */
  parameters: Record<string, unknown> | null
  overrides: unknown
  /** The repair that can still be undone. */
  undo: { id: string; date: string } | null
}

export interface HistoryRepairReport {
  version: number
  zone: string
  corrections: number
  /** Records that still disagree after the repair. */
  unresolved: number
  /** Local days touched, in order. */
  dates: string[]
  eventsBefore: number
  eventsAfter: number
}

export interface HistoryRepairRequest {
  /** Exactly what the inspection answered. */
  snapshot: HistoryRepairSnapshot
  activities: ActivitesParJour
  infractions: unknown[]
  report: HistoryRepairReport
}

export interface RepairAnswer {
  /** Of the journal in which the repair can be found again. */
  id: string
  activityFile: string
  infractionFile: string
  backupDirectory: string
}
