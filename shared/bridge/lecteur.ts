import type { IdentiteCarte } from '../identiteCarte'

/** Answers of the card reader, as they cross the bridge. */

export interface ApduResult {
  /** The response bytes before the status word. */
  data: Uint8Array
  sw1: number
  sw2: number
  /** True exactly when the card answered 90 00. */
  success: boolean
}

export interface BlockReadResult {
  data: Uint8Array
  /** The size the file should have; 0 when nobody knows it. */
  expected: number
  received: number
  complete: boolean
  /** Why the read stopped; null when it is complete. */
  reason: string | null
}

/** What the main process knows of the readers at this moment. */
export interface ReaderSituation {
  name: string
  /** Rises with each card that is put in, the same one again included; null while the reader is empty. */
  insertion: number | null
  /** Whether the pages' connection reaches the card that is in it now. */
  connected: boolean
}

export interface CardReadingLogFile {
  path: string
  content: string
  size: number
  modified: string
}

export interface DddProgress {
  step: 'init' | 'reading' | 'done'
  message: string
  file?: string
  progress?: number
}

export type DddDownloadResult =
  | { path: string; identiteCarte: IdentiteCarte | null; error?: undefined }
  | { error: string; path?: undefined; identiteCarte?: undefined }
