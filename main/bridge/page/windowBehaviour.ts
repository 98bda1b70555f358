import { isWindowShortcut, type KeyInput } from '../../../shared/bridge/keys'
import { type PageMessage, write } from '../../../shared/bridge/wire'

/** Letters that edit text or search the page when pressed with Ctrl or Cmd; the others are a browser's own commands. */
const EDITING_KEYS = 'acfgvxyz'
const EDITING_KEYS_WITH_SHIFT = 'gvz'
const BROWSER_KEYS = new Set(['F1', 'F5', 'F6', 'F7', 'F11', 'F12'])
/** The browser's task manager, and with Ctrl its settings. */
const BROWSER_KEYS_WITH_SHIFT = new Set(['Escape', 'Delete'])

/** Makes a page of Chromium behave as the window of a program: no browser's habits, a strip that moves it, its own keys. */
export function behaveAsWindow(sendToMain: (text: string) => void, isDevelopment: boolean): void {
  const tell = (message: PageMessage) => sendToMain(write(message))
  listenToKeys(tell, isDevelopment)
  listenToDragStrip(tell)
  listenToZoomingWheel(tell)
  if (window === top) refuseToClose(tell)
  leaveOutBrowserHabits()
}

/** First in the document, so before the page. */
function listenToKeys(tell: (message: PageMessage) => void, isDevelopment: boolean) {
  const listener = (event: KeyboardEvent) => {
    const input: KeyInput = {
      type: event.type === 'keydown' ? 'keyDown' : 'keyUp',
      key: event.key,
      code: event.code,
      control: event.ctrlKey,
      meta: event.metaKey,
      alt: event.altKey,
      shift: event.shiftKey,
    }
    if (!isWindowShortcut(input, isDevelopment)) return
    event.preventDefault()
    event.stopImmediatePropagation()
    tell({ kind: 'key', input })
  }
  addEventListener('keydown', listener, true)
  addEventListener('keyup', listener, true)
}

/** One step of the zoom for each notch of the wheel; a touchpad tells many small parts of one. */
const NOTCH = 100

/** Ctrl and the wheel do what Ctrl with "+" and "-" does, within the same limits. The page comes first. */
function listenToZoomingWheel(tell: (message: PageMessage) => void) {
  let turned = 0
  addEventListener(
    'wheel',
    (event) => {
      if (!(event.ctrlKey || event.metaKey) || event.defaultPrevented) return
      event.preventDefault()
      turned += event.deltaY
      if (Math.abs(turned) < NOTCH) return
      const key = turned < 0 ? '+' : '-'
      turned = 0
      const { ctrlKey: control, metaKey: meta } = event
      tell({ kind: 'key', input: { type: 'keyDown', key, code: '', control, meta, alt: false, shift: false } })
    },
    { passive: false },
  )
}

function listenToDragStrip(tell: (message: PageMessage) => void) {
  const isOnStrip = ({ target }: Event) =>
    target instanceof Element && getComputedStyle(target).getPropertyValue('app-region') === 'drag'
  addEventListener(
    'mousedown',
    (event) => {
      if (event.button !== 0 || !isOnStrip(event)) return
      event.preventDefault() // no text is selected on the way
      tell({ kind: event.detail % 2 === 0 ? 'toggleMaximised' : 'drag' })
    },
    true,
  )
}

/**
 * Whoever closes the window only hides it, so the page must live on: Chromium asks, and the main process answers. Pages
 * that reload or follow a link announce it first and are let go.
 */
function refuseToClose(tell: (message: PageMessage) => void) {
  let leavingSince = Number.NEGATIVE_INFINITY
  navigation.addEventListener('navigate', (event) => {
    if (!event.destination.sameDocument) leavingSince = performance.now()
  })
  addEventListener('beforeunload', (event) => {
    if (performance.now() - leavingSince < 100) return
    event.preventDefault()
    tell({ kind: 'closing' })
  })
}

/** The page comes first in all of this: what it handles itself is left alone. */
function leaveOutBrowserHabits() {
  addEventListener('keydown', (event) => {
    if (isBrowserCommand(event)) event.preventDefault()
  })
  // The middle button, Ctrl or Shift would open a link in a browser's window: here there is one way to follow it.
  for (const type of ['click', 'auxclick'] as const) {
    addEventListener(type, (event) => {
      const link = event.target instanceof Element && event.target.closest<HTMLAnchorElement>('a[href]:not([download])')
      const wantsWindow = event.button === 1 || event.ctrlKey || event.metaKey || event.shiftKey
      if (!link || !wantsWindow || event.defaultPrevented) return
      event.preventDefault()
      location.assign(link.href)
    })
  }
  // Before the page: the map's buttons keep the event to themselves.
  addEventListener(
    'contextmenu',
    (event) => {
      const isText = event.target instanceof Element && event.target.closest(':read-write, [readonly]')
      if (!isText) event.preventDefault()
    },
    true,
  )
  // A file dropped beside its target would take the place of the program.
  for (const type of ['dragover', 'drop'] as const) {
    addEventListener(type, (event) => {
      if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return
      event.preventDefault()
      event.dataTransfer.dropEffect = 'none'
    })
  }
}

function isBrowserCommand({ key, ctrlKey, metaKey, altKey, shiftKey }: KeyboardEvent): boolean {
  if ((ctrlKey || metaKey) && !altKey && /^\p{L}$/u.test(key)) {
    return !(shiftKey ? EDITING_KEYS_WITH_SHIFT : EDITING_KEYS).includes(key.toLowerCase())
  }
  return BROWSER_KEYS.has(key) || (shiftKey && BROWSER_KEYS_WITH_SHIFT.has(key))
}
