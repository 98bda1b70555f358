/** Answers and events of the updates, as they cross the bridge. */

export interface DownloadProgress {
  bytesReceived: number
  /** 0 when the total is unknown. */
  totalBytes: number
  progress: number
  source: 'native' | 'manual'
  /** Only with source "manual": the address being downloaded. */
  url?: string
}

export interface UpdaterRecord {
  version: string
  releaseNotes?: unknown
  releaseDate?: string
  [field: string]: unknown
}

/** What the feed says of a file, so that a damaged or foreign one is never installed. */
export interface ExpectedFile {
  sha512?: string
  sizeBytes?: number
}

export type CheckForUpdatesAnswer = { success: true } | { success: false; error: string }
export type DownloadAnswer = { success: true; path: string; size: number } | { success: false; error: string }
export type LinuxUpdateAnswer = { success: true } | { success: false; error: string; cancelled?: true }
export type InstallPackAnswer = { success: true } | { success: false; error: string; details?: Record<string, unknown> }

export interface PackStatus {
  isOverridden: boolean
  overrideExists: boolean
  currentPath: string
  userDataPath: string
  isPackaged: boolean
  env: string
}
