/** Answers and events of the updates, as they cross the bridge. */

export interface DownloadProgress {
  bytesReceived: number
  /** 0 when the total is unknown. */
  totalBytes: number
  /** Per cent; 0 without a total. */
  progress: number
  source: 'native' | 'manual'
  /** Only with source "manual": the address being downloaded. */
  url?: string
}

/** A version that the native updater has found or downloaded. */
export interface UpdaterRecord {
  version: string
  releaseNotes?: string
  releaseDate?: string
}

/** What the feed says of a file, so that a damaged or foreign one is never installed. */
export interface ExpectedFile {
  sha512?: string
  sizeBytes?: number
}

/** No update operation fails towards the page: each answers whether it worked, or why it did not. */
export type UpdateAnswer = { success: true } | { success: false; error: string }
export type DownloadAnswer = { success: true; path: string; size: number } | { success: false; error: string }
/** `cancelled`: the user has dismissed the question for his password. */
export type LinuxUpdateAnswer = { success: true } | { success: false; error: string; cancelled?: true }

/** The packages with which an installation on Linux can update itself. */
export type LinuxPackageType = 'deb' | 'appimage'

export interface PackStatus {
  /** The running code comes from the hot-update archive. */
  isOverridden: boolean
  overrideExists: boolean
  currentPath: string
  userDataPath: string
  isPackaged: boolean
  env: string
}
