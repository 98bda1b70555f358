import { isWindowShortcut, type KeyInput } from '../../shared/bridge/keys'
import type { MainWindow } from '../desktop/shell'

type Changement = 'agrandir' | 'reduire' | 'retablir'

const TOUCHES: Record<string, Changement> = {
  '+': 'agrandir',
  '=': 'agrandir',
  NumpadAdd: 'agrandir',
  '-': 'reduire',
  NumpadSubtract: 'reduire',
  '0': 'retablir',
  Numpad0: 'retablir',
}

/** Ctrl or Cmd with "+", "-" or "0" sets the zoom of the page; answers whether the key was one of them. */
export function applyAccessibilityZoom(input: KeyInput, window: MainWindow): boolean {
  const changement = TOUCHES[input.key] ?? TOUCHES[input.code]
  if (input.type !== 'keyDown' || !isWindowShortcut(input, false) || !changement) return false
  const zoom = (zooms.get(window) ?? Promise.resolve()).then(async () => {
    await window.setZoomFactor(calculerZoom(await window.getZoomFactor(), changement))
  })
  zooms.set(
    window,
    zoom.catch((erreur) => console.error('Error setting the zoom:', erreur)),
  )
  return true
}

/** The key repeats faster than the zoom can be read: each press waits for the one before. */
const zooms = new WeakMap<MainWindow, Promise<void>>()

function calculerZoom(facteur: number, changement: Changement): number {
  if (changement === 'retablir') return 1
  const pourcentage = Math.round(facteur * 100) + (changement === 'agrandir' ? 25 : -25)
  return Math.min(300, Math.max(50, pourcentage)) / 100
}
