import { setTimeout as sleep } from 'node:timers/promises'
import type { X11Window } from './x11Window'
import type { XServer } from './xServer'

const LEFT_BUTTON = 0x100
const FRAME_MS = 8
/** A maximised window takes a little more than a trembling hand to come loose. */
const LOOSENING_PX = 8

interface Pointer {
  rootX: number
  rootY: number
  keyMask: number
}

/**
 * Moves the window with the pointer until the button is released.
 *
 * The window manager could do it, but not while Chromium holds the pointer, as it does from the press of a button on.
 */
export async function dragWindow(server: XServer, window: X11Window): Promise<void> {
  const readPointer = async () => (await server.request('QueryPointer', server.root)) as Pointer
  const start = await readPointer()
  let grip = await gripOf(window, start)
  let last = start
  for (let pointer = start; pointer.keyMask & LEFT_BUTTON; pointer = await readPointer()) {
    const distance = Math.hypot(pointer.rootX - start.rootX, pointer.rootY - start.rootY)
    if (distance >= LOOSENING_PX && (await window.isMaximised())) {
      await window.restore()
      // Smaller than before, it hangs on the pointer by the same part of its strip.
      const { width } = await window.bounds()
      grip = { ...grip, x: grip.share * width }
    }
    const hasMoved = pointer.rootX !== last.rootX || pointer.rootY !== last.rootY
    if (hasMoved && !(await window.isMaximised())) {
      await window.moveTo(Math.round(pointer.rootX - grip.x), Math.round(pointer.rootY - grip.y))
    }
    last = pointer
    await sleep(FRAME_MS)
  }
}

async function gripOf(window: X11Window, { rootX, rootY }: Pointer) {
  const { x, y, width } = await window.bounds()
  return { x: rootX - x, y: rootY - y, share: (rootX - x) / width }
}
