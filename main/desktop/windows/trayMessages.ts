/** What the program and the thread of its tray say to each other. */
export type ToTray =
  | { type: 'show'; image: string | null; tooltip: string }
  | { type: 'menu'; lines: readonly MenuLine[] }
  | { type: 'notify'; title: string; body: string; icon: string }
  | { type: 'adopt'; window: number; icon: string; command: string | null }
  | { type: 'hide' }
  | { type: 'end' }

export type FromTray =
  | { type: 'click' }
  | { type: 'choice'; line: number }
  | { type: 'notificationClick' }
  | { type: 'sessionEnd' }
  | { type: 'failure'; text: string }

export interface MenuLine {
  /** Null for a line that separates. */
  label: string | null
  checked: boolean
}

export interface TrayThreadData {
  /** Title of the thread's window. */
  name: string
  /** Memory that both see, for the moment in which neither hears messages. */
  farewell: Int32Array
}

/** Places in `farewell`. */
export const Farewell = { programEnds: 0, threadEnded: 1 }

/** Wakes the thread: a message waits for it. */
export const WM_FROM_PROGRAM = 0x8001
