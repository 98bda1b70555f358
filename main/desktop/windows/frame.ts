import { setTimeout as sleep } from 'node:timers/promises'
import type { Frame, FrameCatcher } from '../chromium/frame'
import type { WindowOptions } from '../shell'
import { claimForeground, type Rect, user32 } from './win32'

const WINDOW_CLASS = 'Chrome_WidgetWin_1'
/** Beyond every screen: Chromium shows its window at once, and draws only what it thinks visible. */
const NOWHERE = '-30000,-30000'
const SHOW = { hidden: 0, maximised: 3, asItWas: 5, minimised: 6, restored: 9 }
const ELSE_THE_MAIN_SCREEN = 1
const ONLY_ITS_BOUNDS = 0x14
const DOTS_PER_INCH = 96
const LEFT_BUTTON = 1
const SIZE_CHECK_MS = 500

const findWindowEx = user32.func('HANDLE __stdcall FindWindowExW(HANDLE, HANDLE, str16, str16)')
const getWindowThreadProcessId = user32.func('uint32_t __stdcall GetWindowThreadProcessId(HANDLE, _Out_ uint32_t *)')
const isIconic = user32.func('bool __stdcall IsIconic(HANDLE)')
const isZoomed = user32.func('bool __stdcall IsZoomed(HANDLE)')
const isWindowVisible = user32.func('bool __stdcall IsWindowVisible(HANDLE)')
const getDpiForWindow = user32.func('uint32_t __stdcall GetDpiForWindow(HANDLE)')
const setForegroundWindow = user32.func('bool __stdcall SetForegroundWindow(HANDLE)')
const getLastActivePopup = user32.func('HANDLE __stdcall GetLastActivePopup(HANDLE)')
/** Does not wait for the program that owns the window. */
const showWindowAsync = user32.func('bool __stdcall ShowWindowAsync(HANDLE, int)')
const setWindowPos = user32.func('bool __stdcall SetWindowPos(HANDLE, HANDLE, int, int, int, int, uint32_t)')
const getWindowRect = user32.func('bool __stdcall GetWindowRect(HANDLE, _Out_ RECT *)')
/** Below zero while the key is held. */
const getAsyncKeyState = user32.func('int16_t __stdcall GetAsyncKeyState(int)')
const monitorFromWindow = user32.func('HANDLE __stdcall MonitorFromWindow(HANDLE, uint32_t)')
const getMonitorInfo = user32.func('bool __stdcall GetMonitorInfoW(HANDLE, int32_t *)')

/** Catches the window of a Chromium about to start, by its process; `dress` gives it the look of a program of its own. */
export const createFrameCatcher = (dress: (window: number, options: WindowOptions) => void): FrameCatcher => ({
  args: [`--window-position=${NOWHERE}`],
  close: () => {},
  catch: async (options, signal, browser) => {
    const window = await findWindow((await browser).pid, signal)
    return new Win32Frame(window, options, () => dress(window, options))
  },
})

async function findWindow(pid: number, signal: AbortSignal): Promise<number> {
  for (;;) {
    signal.throwIfAborted()
    let window = findWindowEx(0, 0, WINDOW_CLASS, null)
    while (window) {
      const owner = [0]
      getWindowThreadProcessId(window, owner)
      if (owner[0] === pid && isWindowVisible(window)) return window
      window = findWindowEx(0, window, WINDOW_CLASS, null)
    }
    await sleep(10)
  }
}

class Win32Frame implements Frame {
  private isPlaced = false
  private isShown = false
  /** While the window is hidden. */
  private comesMaximised = false
  private sizeCheck?: NodeJS.Timeout

  constructor(
    readonly id: number,
    private readonly look: WindowOptions,
    private readonly dress: () => void,
  ) {
    dress()
  }

  isMaximised = async () => (this.isShown ? isZoomed(this.id) : this.comesMaximised)
  isMinimised = async () => this.isShown && isIconic(this.id)
  isVisible = async () => this.isShown && !isIconic(this.id)

  async show(): Promise<void> {
    if (!this.isPlaced) this.place()
    this.isPlaced = true
    this.isShown = true
    this.sizeCheck ??= setInterval(() => this.keepLeastSize(), SIZE_CHECK_MS).unref()
    const normal = isIconic(this.id) ? SHOW.restored : SHOW.asItWas // restored, it would leave the edge it is snapped to
    showWindowAsync(this.id, this.comesMaximised ? SHOW.maximised : normal)
    await until(() => isWindowVisible(this.id) && !isIconic(this.id))
  }

  async hide(): Promise<void> {
    if (!this.isShown) return
    this.comesMaximised = isZoomed(this.id)
    this.isShown = false
    showWindowAsync(this.id, SHOW.hidden)
    await until(() => !isWindowVisible(this.id))
  }

  async focus(): Promise<void> {
    claimForeground()
    setForegroundWindow(getLastActivePopup(this.id)) // the dialog, where one stands in front of the window
  }

  async minimise(): Promise<void> {
    if (!this.isShown) return
    showWindowAsync(this.id, SHOW.minimised)
    await until(() => isIconic(this.id))
  }

  async maximise(): Promise<void> {
    this.comesMaximised = true
    if (!this.isShown) return
    showWindowAsync(this.id, SHOW.maximised)
    await until(() => isZoomed(this.id))
  }

  async restore(): Promise<void> {
    this.comesMaximised = false
    if (!this.isShown) return
    const wasMinimised = isIconic(this.id)
    showWindowAsync(this.id, SHOW.restored)
    await until(() => !(wasMinimised ? isIconic : isZoomed)(this.id))
  }

  // The browser's own frame does both.
  async drag(): Promise<void> {}
  async attachEdges(): Promise<void> {}

  onLost(): void {} // Windows tells every program when the user logs out

  close(): void {
    clearInterval(this.sizeCheck)
  }

  /** From nowhere into the middle of what the task bar leaves free. */
  private place(): void {
    const free = this.freeArea()
    const [width, height] = [free.right - free.left, free.bottom - free.top]
    const ownWidth = Math.min(this.toPixels(this.look.width), width)
    const ownHeight = Math.min(this.toPixels(this.look.height), height)
    const left = free.left + Math.floor((width - ownWidth) / 2)
    const top = free.top + Math.floor((height - ownHeight) / 2)
    setWindowPos(this.id, 0, left, top, ownWidth, ownHeight, ONLY_ITS_BOUNDS)
    this.dress() // with the first page the browser may have put its own icon back
  }

  /** Only the browser itself could stop the user from making it smaller; so it grows again when he lets go. */
  private keepLeastSize(): void {
    const rect = {} as Rect
    if (!this.isShown || isIconic(this.id) || getAsyncKeyState(LEFT_BUTTON) < 0 || !getWindowRect(this.id, rect)) return
    const free = this.freeArea()
    const [width, height] = [rect.right - rect.left, rect.bottom - rect.top]
    const leastWidth = Math.max(width, Math.min(this.toPixels(this.look.minWidth), free.right - free.left))
    const leastHeight = Math.max(height, Math.min(this.toPixels(this.look.minHeight), free.bottom - free.top))
    if (leastWidth === width && leastHeight === height) return
    // Snapped to the right edge, it would grow beyond the screen, and its buttons with it.
    const left = Math.max(free.left, Math.min(rect.left, free.right - leastWidth))
    const top = Math.max(free.top, Math.min(rect.top, free.bottom - leastHeight))
    setWindowPos(this.id, 0, left, top, leastWidth, leastHeight, ONLY_ITS_BOUNDS)
  }

  /** What the task bar leaves free of the window's screen. */
  private freeArea(): Rect {
    const info = new Int32Array(10) // its length, the whole screen, the free area, flags
    info[0] = info.byteLength
    getMonitorInfo(monitorFromWindow(this.id, ELSE_THE_MAIN_SCREEN), info)
    const [left = 0, top = 0, right = 0, bottom = 0] = info.subarray(5)
    return { left, top, right, bottom }
  }

  /** The screen may draw everything larger. */
  private toPixels(length: number): number {
    return Math.round((length * getDpiForWindow(this.id)) / DOTS_PER_INCH)
  }
}

/** The window answers by acting; when it hangs or is gone, nobody waits for long. */
async function until(condition: () => boolean): Promise<void> {
  const end = Date.now() + 500
  while (Date.now() < end && !condition()) await sleep(5)
}
