import x11, { type XEvent } from 'x11'
import type { X11Window } from './x11Window'
import type { XServer } from './xServer'

const { ButtonPress, PropertyChange, StructureNotify } = x11.eventMask as Record<string, number> & {
  ButtonPress: number
  PropertyChange: number
  StructureNotify: number
}
const INPUT_ONLY = 2
const THICKNESS = 4
const CORNER = 12
const BLACK = { R: 0, G: 0, B: 0 }
const WHITE = { R: 0xffff, G: 0xffff, B: 0xffff }

interface Edge {
  /** The window manager's number for this direction of a change of size. */
  direction: number
  /** Shape of the pointer in the X server's own cursor font. */
  cursor: number
  place(width: number, height: number): { x: number; y: number; width: number; height: number }
}

const corner = (atRight: boolean, atBottom: boolean) => (width: number, height: number) => ({
  x: atRight ? width - CORNER : 0,
  y: atBottom ? height - THICKNESS : 0,
  width: CORNER,
  height: THICKNESS,
})
const side = (atRight: boolean) => (width: number, height: number) => ({
  x: atRight ? width - THICKNESS : 0,
  y: THICKNESS,
  width: THICKNESS,
  height: height - 2 * THICKNESS,
})
const end = (atBottom: boolean) => (width: number, height: number) => ({
  x: CORNER,
  y: atBottom ? height - THICKNESS : 0,
  width: width - 2 * CORNER,
  height: THICKNESS,
})

const EDGES: readonly Edge[] = [
  { direction: 0, cursor: 134, place: corner(false, false) },
  { direction: 1, cursor: 138, place: end(false) },
  { direction: 2, cursor: 136, place: corner(true, false) },
  { direction: 3, cursor: 96, place: side(true) },
  { direction: 4, cursor: 14, place: corner(true, true) },
  { direction: 5, cursor: 16, place: end(true) },
  { direction: 6, cursor: 12, place: corner(false, true) },
  { direction: 7, cursor: 70, place: side(false) },
]

/** A window without a frame has no edges to pull at: invisible strips along its inside take their place. */
export async function attachEdges(server: XServer, window: X11Window): Promise<void> {
  const strips = await createStrips(server, window.id)
  await server.request('ChangeWindowAttributes', window.id, { eventMask: PropertyChange | StructureNotify })
  const state = await server.atom('_NET_WM_STATE')

  const place = async () => {
    if (!(await window.isVisible())) return
    const isMaximised = await window.isMaximised()
    const { width, height } = await window.bounds()
    for (const [strip, edge] of strips) {
      await server.request('ConfigureWindow', strip, edge.place(width, height))
      await server.request(isMaximised ? 'UnmapWindow' : 'MapWindow', strip)
    }
  }
  server.listen((event) => {
    const edge = event.name === 'ButtonPress' && strips.get(event.wid)
    if (edge) void pull(server, window.id, edge, event)
    const isResized = event.name === 'ConfigureNotify' && event.wid1 === window.id
    const isOtherState = event.name === 'PropertyNotify' && event.wid === window.id && event.atom === state
    if (isResized || isOtherState) place().catch(() => {}) // the window can go at any moment
  })
}

async function createStrips(server: XServer, window: number): Promise<Map<number, Edge>> {
  const font = server.newId()
  await server.request('OpenFont', font, 'cursor')
  const strips = new Map<number, Edge>()
  for (const edge of EDGES) {
    const [cursor, strip] = [server.newId(), server.newId()]
    const mask = edge.cursor + 1
    await server.request('CreateGlyphCursor', cursor, font, font, edge.cursor, mask, BLACK, WHITE)
    const values = { eventMask: ButtonPress, cursor }
    await server.request('CreateWindow', strip, window, 0, 0, 1, 1, 0, 0, INPUT_ONLY, 0, values)
    strips.set(strip, edge)
  }
  return strips
}

async function pull(
  server: XServer,
  window: number,
  { direction }: Edge,
  { rootx = 0, rooty = 0, keycode = 1 }: XEvent,
) {
  const FROM_A_PROGRAM = 1
  // The pressed button holds the pointer for us; the window manager needs it.
  await server.request('UngrabPointer', 0)
  const data = [rootx, rooty, direction, keycode, FROM_A_PROGRAM]
  await server.askWindowManager(window, '_NET_WM_MOVERESIZE', data)
}
