import { isWindowShortcut, type KeyInput } from '../../shared/bridge/keys'
import type { MainWindow } from '../desktop/shell'

type ZoomChange = 'in' | 'out' | 'reset'

const KEYS: Record<string, ZoomChange> = {
  '+': 'in',
  '=': 'in',
  NumpadAdd: 'in',
  '-': 'out',
  NumpadSubtract: 'out',
  '0': 'reset',
  Numpad0: 'reset',
}

/** Ctrl or Cmd with "+", "-" or "0" sets the zoom of the page; answers whether the key was one of them. */
export function applyAccessibilityZoom(input: KeyInput, window: MainWindow): boolean {
  const change = KEYS[input.key] ?? KEYS[input.code]
  if (input.type !== 'keyDown' || !isWindowShortcut(input, false) || !change) return false
  const zoom = (zooms.get(window) ?? Promise.resolve()).then(async () => {
    await window.setZoomFactor(nextZoom(await window.getZoomFactor(), change))
  })
  zooms.set(
    window,
    zoom.catch((failure) => console.error('Error setting the zoom:', failure)),
  )
  return true
}

/** The key repeats faster than the zoom can be read: each press waits for the one before. */
const zooms = new WeakMap<MainWindow, Promise<void>>()

function nextZoom(factor: number, change: ZoomChange): number {
  if (change === 'reset') return 1
  const percent = Math.round(factor * 100) + (change === 'in' ? 25 : -25)
  return Math.min(300, Math.max(50, percent)) / 100
}
