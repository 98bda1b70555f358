import type { Channel, EventName, Messages } from './contract'
import type { KeyInput } from './keys'

/** Long bytes lie in the document while the text that belongs to them is on its way. */
export type AddressOfBytes = string

/** What the page says to the main process. The first three carry values, packed. */
export type PageMessage =
  | { kind: 'request'; id: number; channel: Channel; long?: AddressOfBytes[] }
  | { kind: 'message'; channel: keyof Messages }
  | { kind: 'key'; input: KeyInput }
  /** The pointer went down on a strip that moves the window. */
  | { kind: 'drag' }
  | { kind: 'toggleMaximised' }
  /** The window is about to close, and Chromium will ask whether it may. */
  | { kind: 'closing' }

/** What the main process says to the page, with a packed value. */
export type HostMessage =
  { kind: 'answer'; id: number; failed: boolean; long?: AddressOfBytes[] } | { kind: 'event'; event: EventName }

/** What the bridge script is told when it is injected. */
export interface BridgeSurroundings {
  /** Only documents from here get the bridge. */
  origin: string
  isDevelopment: boolean
  constants: { platform: 'win32' | 'darwin' | 'linux'; arch: string; versions: Record<string, string> }
}

/** Messages longer than this cross compressed: plain, 20 MB of JSON take more than a second. */
export const COMPRESS_FROM = 50_000

/** A line that says what the message is, then its value. Compressed ones are told by not beginning with a brace. */
export const write = (message: PageMessage | HostMessage, packed = ''): string =>
  `${JSON.stringify(message)}\n${packed}`

export function read<M extends PageMessage | HostMessage>(text: string): { message: M; packed: string } {
  const end = text.indexOf('\n')
  return { message: JSON.parse(text.slice(0, end)) as M, packed: text.slice(end + 1) }
}

export const isCompressed = (text: string): boolean => !text.startsWith('{')
