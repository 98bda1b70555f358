import { type InstanceLock, Lifecycle } from '../lifecycle'
import type { MainWindow, Shell, ShellFacts, WindowOptions } from '../shell'
import { Printer } from './print'
import { type ChromiumWindow, createChromiumWindow, type Surroundings } from './window'

/** What each desktop does in its own way before a window is there. */
export interface Desktop extends Pick<Surroundings, 'openFrameCatcher' | 'desktopProxy' | 'openAddress'> {
  /** Makes this process the only one of its user, or answers null when another one runs; that one is told. */
  takeInstanceLock(onSecondInstance: () => void): Promise<InstanceLock | null>
  /** Chromium needs half a second to start: time for slow work that the first page would wait for. */
  whileStarting(options: WindowOptions): void
}

/** The part of a shell that is the same on every desktop: windows and printing in an installed Chromium, until the end. */
export function createChromiumShell(facts: ShellFacts, desktop: Desktop) {
  const printer = new Printer(facts)
  const windows = new Set<ChromiumWindow>()
  const closeWindows = () => [...windows].map((window) => window.close())
  const lifecycle = new Lifecycle(desktop.takeInstanceLock, () => Promise.all([...closeWindows(), printer.close()]))

  return {
    facts,
    requestSingleInstance: () => lifecycle.requestSingleInstance(),
    releaseInstance: () => lifecycle.releaseInstance(),
    on: (event, listener) => lifecycle.on(event, listener),
    whenReady: async () => {}, // nothing has to be waited for
    quit: (exitCode?: number) => lifecycle.quit(exitCode),
    exit: () => process.exit(0),

    createWindow: async (options) => {
      const window = await createChromiumWindow(options, {
        facts,
        openFrameCatcher: desktop.openFrameCatcher,
        desktopProxy: desktop.desktopProxy,
        openAddress: desktop.openAddress,
        displayLost: () => lifecycle.quit(),
        whileStarting: () => {
          desktop.whileStarting(options)
          // Node.js loads its network client with the first request.
          void fetch('data:,')
        },
      })
      windows.add(window)
      window.on('closed', () => {
        windows.delete(window)
        if (windows.size === 0) lifecycle.tell('windowAllClosed')
      })
      return window
    },
    setApplicationMenu: () => {}, // only macOS has one
    openAddress: desktop.openAddress,
    printToPdf: (html, options) => printer.print(html, options),
  } satisfies Partial<Shell>
}

/** Shows a dialog that the window waits for. */
export function inFrontOf<T>(window: MainWindow, show: (parent: ChromiumWindow) => Promise<T>): Promise<T> {
  const parent = window as ChromiumWindow // every window that these shells hand out is one of their own
  return parent.waitFor(show(parent))
}
