import { setTimeout as sleep } from 'node:timers/promises'
import x11 from 'x11'
import { readIcon } from './icon'
import type { XServer } from './xServer'

const { PropertyChange, SubstructureNotify } = x11.eventMask as { PropertyChange: number; SubstructureNotify: number }
const MAXIMISED = ['_NET_WM_STATE_MAXIMIZED_VERT', '_NET_WM_STATE_MAXIMIZED_HORZ'] as const
const MINIMISED = '_NET_WM_STATE_HIDDEN'
const NOBODY = 0
const DARK = 0xff040404

export interface WindowLook {
  title: string
  icon: string
  width: number
  height: number
  minWidth: number
  minHeight: number
}

interface Bounds {
  x: number
  y: number
  width: number
  height: number
}

/**
 * The window in which Chromium draws, as the desktop sees it.
 *
 * Chromium shows its windows as soon as it starts. Ours is caught before that and waits inside a window that is never
 * shown; from then on this class alone decides when it appears, without a frame and in which state.
 */
export class X11Window {
  private isShown = false
  private turn = Promise.resolve()
  /** What the window manager forgets while a window is hidden. */
  private remembered: { isMaximised: boolean; bounds: Bounds }

  private constructor(
    private readonly server: XServer,
    readonly id: number,
    private readonly look: WindowLook,
    bounds: Bounds,
  ) {
    this.remembered = { isMaximised: false, bounds }
  }

  /** Has the server tell of every new window. On a busy computer Chromium can create its own sooner than we ask. */
  static async prepareCatch(server: XServer): Promise<void> {
    await server.request('ChangeWindowAttributes', server.root, { eventMask: SubstructureNotify })
  }

  /**
   * Waits for the window of this class, which a program that has just been started will create. `prepareCatch` comes
   * before that start, and nothing is awaited here before somebody listens.
   */
  static async catch(server: XServer, windowClass: string, look: WindowLook, signal: AbortSignal): Promise<X11Window> {
    const classAtom = server.atom('WM_CLASS')
    const id = await new Promise<number>((resolve, reject) => {
      const check = async (window: number) => {
        const names = await server.readText(window, 'WM_CLASS').catch(() => '')
        if (!names.split('\0').includes(windowClass)) return
        stop()
        resolve(window)
      }
      const stop = server.listen(async (event) => {
        // Besides the real one there is an invisible window of a few pixels that bears the same class.
        if (event.name === 'CreateNotify' && (event.width ?? 0) >= look.minWidth) {
          const selection = server.request('ChangeWindowAttributes', event.wid, { eventMask: PropertyChange })
          await selection.catch(() => {})
          await check(event.wid)
        } else if (event.name === 'PropertyNotify' && event.atom === (await classAtom)) {
          await check(event.wid)
        }
      })
      signal.addEventListener('abort', () => {
        stop()
        reject(signal.reason)
      })
    })
    const waitingRoom = server.newId()
    await Promise.all([
      server.request('CreateWindow', waitingRoom, server.root, 0, 0, 1, 1, 0, 0, 0, 0, {}),
      server.request('ReparentWindow', id, waitingRoom, 0, 0),
    ])
    await server.request('ChangeWindowAttributes', server.root, { eventMask: 0 })
    const { width } = (await server.request('GetGeometry', id)) as Bounds
    const scaled = enlarge(look, width / look.width)
    return new X11Window(server, id, scaled, await centre(server, scaled))
  }

  async isMaximised(): Promise<boolean> {
    if (!this.isShown) return this.remembered.isMaximised
    const states = await this.states()
    return states.includes(await this.server.atom(MAXIMISED[0]))
  }

  async isMinimised(): Promise<boolean> {
    return this.isShown && (await this.states()).includes(await this.server.atom(MINIMISED))
  }

  async isVisible(): Promise<boolean> {
    return this.isShown && !(await this.isMinimised())
  }

  show(): Promise<void> {
    return this.inTurn(async () => {
      if (!this.isShown) await this.dress()
      this.isShown = true
      await this.server.request('MapWindow', this.id)
      await until(async () => (await this.isManaged()) && this.isVisible())
    })
  }

  /** Takes the window off the screen and the task bar. */
  hide(): Promise<void> {
    return this.inTurn(async () => {
      if (!this.isShown) return
      const isMaximised = await this.isMaximised()
      this.remembered = { isMaximised, bounds: isMaximised ? this.remembered.bounds : await this.bounds() }
      this.isShown = false
      await this.vanish()
      // The window manager removes its marks from a window that it lets go. Only then can Chromium be told that nobody
      // sees the page: it believes the mark of a minimised window, not the absence of the window.
      await until(async () => !(await this.isManaged()))
      await this.writeStates([MINIMISED])
    })
  }

  async focus(): Promise<void> {
    const FROM_THE_USER = 2
    await this.server.askWindowManager(this.id, '_NET_ACTIVE_WINDOW', [FROM_THE_USER, 0, 0])
  }

  async minimise(): Promise<void> {
    const ICONIC = 3
    if (!this.isShown) return
    await this.server.askWindowManager(this.id, 'WM_CHANGE_STATE', [ICONIC])
    await until(() => this.isMinimised())
  }

  /** Calls back whoever minimises it: the program, the task bar or a key of the desktop. */
  onMinimised(listener: () => void): void {
    let wasMinimised = false
    const check = async (atom: number | undefined) => {
      if (atom !== (await this.server.atom('_NET_WM_STATE'))) return
      const isMinimised = await this.isMinimised()
      if (isMinimised && !wasMinimised) listener()
      wasMinimised = isMinimised
    }
    this.server.listen((event) => {
      if (event.name === 'PropertyNotify' && event.wid === this.id) check(event.atom).catch(() => {}) // it can go meanwhile
    })
  }

  async maximise(): Promise<void> {
    if (this.isShown && !(await this.isMaximised())) this.remembered.bounds = await this.bounds()
    await this.setMaximised(true)
  }

  async restore(): Promise<void> {
    if (await this.isMinimised()) await this.show()
    else await this.setMaximised(false)
  }

  async bounds(): Promise<Bounds> {
    const { width, height } = (await this.server.request('GetGeometry', this.id)) as Bounds
    const corner = await this.server.request('TranslateCoordinates', this.id, this.server.root, 0, 0)
    const { destX: x, destY: y } = corner as { destX: number; destY: number }
    return { x, y, width, height }
  }

  /**
   * Chromium does not notice that a window under the pointer lost the focus by vanishing, nor that it has it again later.
   * So the focus goes first, and nobody can give it back in between.
   */
  private async vanish(): Promise<void> {
    const { focus } = (await this.server.request('GetInputFocus')) as { focus: number }
    await Promise.all([
      this.server.request('GrabServer'),
      focus === this.id && this.server.request('SetInputFocus', NOBODY, NOBODY),
      this.server.request('UnmapWindow', this.id),
      this.server.announceUnmapped(this.id),
      this.server.request('UngrabServer'),
    ])
  }

  /** Showing and hiding take several steps, which must not mix when one follows closely on the other. */
  private inTurn(action: () => Promise<void>): Promise<void> {
    const done = this.turn.then(action)
    this.turn = done.catch(() => {})
    return done
  }

  async moveTo(x: number, y: number): Promise<void> {
    await this.server.request('ConfigureWindow', this.id, { x, y })
  }

  private async setMaximised(isMaximised: boolean): Promise<void> {
    this.remembered.isMaximised = isMaximised
    if (!this.isShown || (await this.isMaximised()) === isMaximised) return
    const { width, height } = await this.bounds()
    const [vertical, horizontal] = await Promise.all(MAXIMISED.map((name) => this.server.atom(name)))
    await this.server.askWindowManager(this.id, '_NET_WM_STATE', [isMaximised ? 1 : 0, vertical!, horizontal!, 1])
    // The mark changes first, the size a moment later.
    await until(async () => {
      const size = await this.bounds()
      return (await this.isMaximised()) === isMaximised && (size.width !== width || size.height !== height)
    })
  }

  /** Everything that the window manager reads when a window appears. */
  private async dress(): Promise<void> {
    const { server, id, look } = this
    const { isMaximised, bounds } = this.remembered
    // Still mapped inside the waiting room, it would flash up between the two.
    await server.request('UnmapWindow', id)
    await server.request('ReparentWindow', id, server.root, bounds.x, bounds.y)
    await server.request('ConfigureWindow', id, bounds)
    // What shows until Chromium has drawn: dark as the pages.
    await server.request('ChangeWindowAttributes', id, { backgroundPixel: DARK })
    const DECORATIONS_GIVEN = 2
    await server.writeNumbers(id, '_MOTIF_WM_HINTS', '_MOTIF_WM_HINTS', [DECORATIONS_GIVEN, 0, 0, 0, 0])
    await server.writeText(id, 'WM_CLASS', `${look.title.toLowerCase()}\0${look.title}\0`)
    await this.writeIcon()
    await this.writeSizeHints(bounds)
    await this.writeStates(isMaximised ? MAXIMISED : [])
  }

  private async writeSizeHints({ x, y, width, height }: Bounds): Promise<void> {
    const CHOSEN_BY_USER = 1 | 2
    const MINIMUM_SIZE = 16
    const GRAVITY = 512
    const STATIC = 10
    const { minWidth, minHeight } = this.look
    const hints = [CHOSEN_BY_USER | MINIMUM_SIZE | GRAVITY, x, y, width, height, minWidth, minHeight]
    await this.server.writeNumbers(this.id, 'WM_NORMAL_HINTS', 'WM_SIZE_HINTS', [
      ...hints,
      ...Array<number>(10).fill(0),
      STATIC,
    ])
  }

  private async writeIcon(): Promise<void> {
    const pixels = [...readIcon(this.look.icon)].flatMap(([size, argb]) => {
      return [size, size, ...Array.from({ length: size * size }, (_, index) => argb.readUInt32BE(index * 4))]
    })
    await this.server.writeNumbers(this.id, '_NET_WM_ICON', 'CARDINAL', pixels)
  }

  /** Whether the window manager has taken the window and not let it go. */
  private async isManaged(): Promise<boolean> {
    return (await this.server.readNumbers(this.id, 'WM_STATE')).length > 0
  }

  private states(): Promise<number[]> {
    return this.server.readNumbers(this.id, '_NET_WM_STATE')
  }

  private async writeStates(names: readonly string[]): Promise<void> {
    const atoms = await Promise.all(names.map((name) => this.server.atom(name)))
    await this.server.writeNumbers(this.id, '_NET_WM_STATE', 'ATOM', atoms)
  }
}

/** On a fine screen Chromium gives each of its pixels several of the screen's, and its window the size for that. */
function enlarge(look: WindowLook, factor: number): WindowLook {
  const scale = (length: number) => Math.round(length * Math.max(1, factor))
  return {
    ...look,
    width: scale(look.width),
    height: scale(look.height),
    minWidth: scale(look.minWidth),
    minHeight: scale(look.minHeight),
  }
}

/** In the middle of what panels and docks leave free, and never larger than that. */
async function centre(server: XServer, look: WindowLook): Promise<Bounds> {
  const screen = (await server.request('GetGeometry', server.root)) as Bounds
  const area = await server.readNumbers(server.root, '_NET_WORKAREA')
  const [left = 0, top = 0, freeWidth = screen.width, freeHeight = screen.height] = area
  const width = Math.min(look.width, freeWidth)
  const height = Math.min(look.height, freeHeight)
  const x = left + Math.floor((freeWidth - width) / 2)
  const y = top + Math.floor((freeHeight - height) / 2)
  return { x, y, width, height }
}

/** The window manager answers by acting. When there is none, or it has its own mind, nobody waits for long. */
async function until(condition: () => Promise<boolean>): Promise<void> {
  const end = Date.now() + 500
  while (Date.now() < end && !(await condition())) await sleep(5)
}
