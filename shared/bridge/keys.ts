export interface KeyInput {
  type: 'keyDown' | 'keyUp'
  /** The character or the name of the key, as in `KeyboardEvent.key`. */
  key: string
  /** The physical key, as in `KeyboardEvent.code`. */
  code: string
  control: boolean
  meta: boolean
  alt: boolean
  shift: boolean
}

const ZOOM_KEYS = new Set(['+', '=', '-', '0', 'NumpadAdd', 'NumpadSubtract', 'Numpad0'])

/**
 * The keys that belong to the window and never reach a page.
 *
 * A page must let a key go or hold it back at once, so it cannot ask the main process: both read this rule.
 */
export function isWindowShortcut({ key, code, control, meta, alt, shift }: KeyInput, isDevelopment: boolean): boolean {
  const withCommand = (control || meta) && !alt
  if (withCommand && (ZOOM_KEYS.has(key) || ZOOM_KEYS.has(code))) return true
  return isDevelopment && (key === 'F12' || (withCommand && shift && code === 'KeyI'))
}
