/** What the program needs of PC/SC. Behind it stands the system's service, or a pretended one in tests. */
export interface PcscContext {
  /** Tells of every reader that is there, then of each change, until the context is closed. */
  follow(listener: PcscListener): void
  /** Lets go of everything at once, also while a card or the service hangs. */
  close(): void
}

export interface PcscListener {
  readerArrived(reader: PcscReader): void
  /** Once when a reader arrives, then at each change. */
  readerStatus(reader: PcscReader, status: ReaderStatus): void
  readerFailed(reader: PcscReader, error: Error): void
  readerGone(reader: PcscReader): void
  contextFailed(error: Error): void
}

export interface ReaderStatus {
  /** The 32-bit state word: flags below, the event counter in the upper half. */
  state: number
  /** Empty when the card has not told it. */
  atr: Uint8Array
}

/** One reader as the service sees it. */
export interface ReaderReport extends ReaderStatus {
  name: string
}

export interface PcscReader {
  readonly name: string
  connect(mode: 'shared' | 'exclusive'): Promise<PcscConnection>
}

export interface PcscConnection {
  /** The transport protocol; none when the reader was connected without a card. */
  readonly protocol: number | undefined
  /** The whole answer; it fails when that does not fit into `bufferSize` bytes. */
  transmit(command: Uint8Array, bufferSize: number): Promise<Uint8Array>
  disconnect(disposition: 'leave' | 'reset'): Promise<void>
}

export const SCARD_STATE_UNAVAILABLE = 0x08
export const SCARD_STATE_EMPTY = 0x10
export const SCARD_STATE_PRESENT = 0x20

/** Moves on at each insertion and removal. */
export const eventCounter = (state: number): number => state >>> 16

/** Whether the card now in the reader came after the one of the earlier status. */
export const isOtherCard = (before: ReaderStatus, now: ReaderStatus): boolean =>
  eventCounter(before.state) !== eventCounter(now.state) ||
  (before.atr.length > 0 && now.atr.length > 0 && !sameBytes(before.atr, now.atr))

export const sameBytes = (a: Uint8Array, b: Uint8Array): boolean =>
  a.length === b.length && a.every((byte, i) => byte === b[i])

/** A failure of PC/SC. Its text ends with the code, as in "Card was removed (0x80100069)". */
export class PcscError extends Error {
  constructor(
    message: string,
    readonly code?: number,
  ) {
    super(code === undefined ? message : `${message} (0x${code.toString(16).padStart(8, '0')})`)
  }
}

export const SCARD_E_NO_SMARTCARD = 0x8010000c
export const SCARD_E_NO_SERVICE = 0x8010001d
export const SCARD_E_SERVICE_STOPPED = 0x8010001e
