import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import type { MainWindow, ShellFacts, WindowEvents, WindowOptions } from '../shell'
import { commonArguments, findChromium, leaveOut } from './chromium'
import { type DevTools, type DevToolsSession, ForbiddenBrowser, launchChromium } from './devtools'
import type { Frame, FrameCatcher } from './frame'
import { environmentProxy, followProxy } from './network'
import { answerPageRequests, PAGES_ORIGIN, type PageFiles, readPageFiles } from './pageFiles'
import { PageZoom } from './pageZoom'
import { prepareProfile } from './profile'
import { PageTransport, type WindowMessage } from './transport'

/** Longest wait for a page that says good-bye to its services before the window closes. */
const CLOSING_LIMIT_MS = 3000
/** A page learns at once that its window is hidden, on a busy computer a moment later. */
const STUCK_AFTER_MS = 1000
/** Some desktops never tell it. */
const MOST_PICTURES = 5
/** To ask something, Chromium first brings a minimised window back: a matter of milliseconds. */
const BACK_WITHIN_MS = 100

export interface Surroundings {
  facts: ShellFacts
  openFrameCatcher(): Promise<FrameCatcher>
  /** Address of the proxy that the desktop's own settings name. */
  desktopProxy?: Promise<string | undefined>
  /** Opens a link that leads out of the pages in the user's own browser. */
  openAddress(address: string): Promise<void>
  /** The user has logged out: the screen is gone, and with it every window of the program. */
  displayLost(): void
  /** Chromium needs half a second to start: time for slow work that the first page would wait for. */
  whileStarting(): void
}

export interface ChromiumWindow extends MainWindow {
  /** The window's number on the desktop: dialogs stand in front of it. */
  readonly frameId: number
  /** Keeps the page from taking input for as long as the dialog stands in front of it. */
  waitFor<T>(dialog: Promise<T>): Promise<T>
  /** Really closes the window, whatever the listeners of `closeRequest` say; settled when Chromium has ended. */
  close(): Promise<void>
}

/** Starts Chromium for the program's pages, with a window of its own that nobody sees yet. */
export async function createChromiumWindow(
  options: WindowOptions,
  surroundings: Surroundings,
): Promise<ChromiumWindow> {
  const executable = findChromium(surroundings.facts.environment)
  try {
    return await openWindow(executable, options, surroundings)
  } catch (error) {
    if (!(error instanceof ForbiddenBrowser)) throw error
    console.error(`${executable}:`, error.message)
    leaveOut(executable)
    return createChromiumWindow(options, surroundings)
  }
}

async function openWindow(
  executable: string,
  options: WindowOptions,
  surroundings: Surroundings,
): Promise<ChromiumWindow> {
  const { facts } = surroundings
  const profile = join(facts.userData, 'chromium')
  const [catcher, proxy] = await Promise.all([
    surroundings.openFrameCatcher(),
    environmentProxy(facts.environment) ?? surroundings.desktopProxy,
    prepareProfile(profile),
  ])
  const giveUp = new AbortController()
  let devTools: DevTools | undefined
  try {
    const launching = launchChromium({
      executable,
      args: [...commonArguments(profile, proxy), ...catcher.args, ...windowArguments(options, facts)],
      env: facts.environment,
    })
    const catching = catcher.catch(options, giveUp.signal, launching)
    catching.catch(() => {}) // told where it is awaited
    const files = 'folder' in options.pages ? readPageFiles(options.pages.folder) : null
    files?.catch(() => {}) // told where they are loaded
    surroundings.whileStarting()
    followProxy(proxy, facts.environment)
    devTools = await launching
    facts.versions.chromium = devTools.version
    void devTools.closed.then(() => giveUp.abort(new Error('Chromium s’est arrêté avant d’ouvrir sa fenêtre.')))
    const [frame, page] = await Promise.all([catching, attachToPage(devTools)])
    return new Window({ ...page, devTools, frame, options, surroundings, profile, files })
  } catch (error) {
    giveUp.abort(error)
    devTools?.kill()
    catcher.close()
    throw error
  }
}

const V8_FLAGS = [
  // Every error is reported with its place in the code: looked up only then, it costs a second reading of the script.
  '--no-enable-lazy-source-positions',
  // It clears the memory in one piece when little happens: a page with a year's rows then stands still for 0.7 s. See `hide`.
  '--no-memory-reducer',
].join()

function windowArguments(options: WindowOptions, { environment, isPackaged, locale }: ShellFacts): string[] {
  // Dark as the pages, so that nothing flashes before them.
  const startPage = `<title>${options.title}</title><style>html{background:#040404}</style>`
  return [
    `--app=data:text/html,${encodeURIComponent(startPage)}`,
    `--window-size=${options.width},${options.height}`,
    `--accept-lang=${[...new Set([locale, locale.split('-')[0]])].join()}`,
    '--hide-crash-restore-bubble',
    `--js-flags=${V8_FLAGS}`,
    '--enable-unsafe-extension-debugging',
    // A hidden window goes on working: timers, requests, synchronisation.
    '--disable-background-timer-throttling',
    '--disable-renderer-backgrounding',
    '--disable-backgrounding-occluded-windows',
    ...(isPackaged ? [] : developmentArguments(environment)),
  ]
}

function developmentArguments({ DESKTOP_RENDERER_URL, VELMORA_DEBUG_PORT }: ShellFacts['environment']): string[] {
  return [
    ...(DESKTOP_RENDERER_URL ? ['--disable-web-security'] : []),
    ...(VELMORA_DEBUG_PORT ? [`--remote-debugging-port=${VELMORA_DEBUG_PORT}`] : []),
  ]
}

async function attachToPage(devTools: DevTools) {
  const { targetInfos } = await devTools.send('Target.getTargets')
  const page = targetInfos.find(({ type }) => type === 'page')
  if (!page) throw new Error('Chromium opened no page')
  return { topFrameId: page.targetId, session: await devTools.attach(page.targetId) }
}

interface Parts {
  devTools: DevTools
  session: DevToolsSession
  /** Also the number of the page. */
  topFrameId: string
  frame: Frame
  options: WindowOptions
  surroundings: Surroundings
  profile: string
  /** Null when a page server answers for them. */
  files: Promise<PageFiles> | null
}

type Listeners = { [E in keyof WindowEvents]: WindowEvents[E][] }

class Window implements ChromiumWindow {
  destroyed = false
  entryAddress = ''
  private readonly listeners: Listeners = {
    readyToShow: [],
    pageLoaded: [],
    settled: [],
    closeRequest: [],
    closed: [],
    beforeInput: [],
  }
  private readonly transport: PageTransport
  private zoom: Promise<PageZoom> | undefined
  private wasReady = false
  private isClosing = false
  private wasAskedToClose = false
  private isNavigating = false
  private openDialogs = 0

  constructor(private readonly parts: Parts) {
    const { session, topFrameId, profile, options } = parts
    this.transport = new PageTransport(session, topFrameId, profile, this, options.bridge, (message) =>
      this.receive(message),
    )
    this.watch()
    // Nobody can pull at them before the window shows: the pages need not wait.
    parts.frame.attachEdges().catch((error) => console.error('Error attaching the edges:', error))
  }

  get frameId() {
    return this.parts.frame.id
  }

  isMaximized = () => this.ifAlive((frame) => frame.isMaximised())
  isMinimized = () => this.ifAlive((frame) => frame.isMinimised())
  isVisible = () => this.ifAlive((frame) => frame.isVisible())

  minimize = () => this.parts.frame.minimise()
  maximize = () => this.parts.frame.maximise()
  restore = () => this.parts.frame.restore()
  show = () => this.parts.frame.show()
  focus = () => this.parts.frame.focus()

  async hide(): Promise<void> {
    await this.parts.frame.hide()
    this.settleHidden().catch(() => {}) // the window can go meanwhile
  }

  async waitFor<T>(dialog: Promise<T>): Promise<T> {
    this.openDialogs++
    this.heedInput()
    try {
      return await dialog
    } finally {
      this.openDialogs--
      this.heedInput()
    }
  }

  async loadPages(): Promise<void> {
    const { session, topFrameId, devTools, options, surroundings, profile } = this.parts
    const { facts, openAddress } = surroundings
    this.entryAddress = 'address' in options.pages ? options.pages.address : `${PAGES_ORIGIN}/`
    const { origin } = new URL(this.entryAddress)

    const script = await readFile(join(facts.programFolder, 'bridge.js'), 'utf8')
    const files = await this.parts.files
    const leaveTo = (address: string) => {
      openAddress(address).catch((error) => console.error('Error opening external URL:', error))
    }
    await Promise.all([
      session.send('Page.enable'),
      session.send('Page.setLifecycleEventsEnabled', { enabled: true }),
      this.transport.open(script, { origin, isDevelopment: !facts.isPackaged }),
      answerPageRequests(session, { topFrameId, origin, files, leaveTo }),
      devTools.send('Browser.setPermission', { permission: { name: 'notifications' }, setting: 'granted', origin }),
    ])
    const { errorText } = await session.send('Page.navigate', { url: this.entryAddress })
    if (errorText) throw new Error(`${this.entryAddress}: ${errorText}`)
    // Only now: the start page has settled before.
    session.on('Page.lifecycleEvent', ({ frameId, name }) => {
      if (frameId === topFrameId && name === 'networkIdle') this.tell('settled')
    })
    this.zoom = new Promise<void>((resolve) => this.on('settled', resolve)).then(() =>
      PageZoom.install(devTools, profile, () => this.entryAddress),
    )
    this.zoom.catch((error) => console.error('Error preparing the zoom:', error))
  }

  async getZoomFactor(): Promise<number> {
    return (await this.zoom)?.read() ?? 1
  }

  async setZoomFactor(factor: number): Promise<void> {
    await (await this.zoom)?.write(factor)
  }

  async openInspector(): Promise<void> {
    await this.parts.devTools.send('Target.openDevTools', { targetId: this.parts.topFrameId })
  }

  send(event: string, payload?: unknown): void {
    this.transport.sendEvent(event, payload)
  }

  catchUp = () => this.transport.catchUp()

  on<E extends keyof WindowEvents>(event: E, listener: WindowEvents[E]): void {
    this.listeners[event].push(listener)
  }

  async close(): Promise<void> {
    const { devTools, session } = this.parts
    this.isClosing = true
    const tooLate = setTimeout(() => devTools.kill(), CLOSING_LIMIT_MS)
    session.send('Page.close').catch(() => {})
    await devTools.closed
    clearTimeout(tooLate)
  }

  private watch(): void {
    const { devTools, session, topFrameId, frame, surroundings } = this.parts
    // Not the load event: a picture from a slow server must not keep the program from appearing.
    session.on('Page.domContentEventFired', () => {
      // A page that is already on its way elsewhere has nothing to show.
      this.welcomePage().catch(() => {})
    })
    session.on('Page.frameStartedNavigating', ({ frameId, navigationType }) => {
      if (frameId === topFrameId && !navigationType.includes('ameDocument')) this.isNavigating = true
    })
    session.on('Page.frameStoppedLoading', ({ frameId }) => {
      if (frameId === topFrameId) this.isNavigating = false
    })
    session.on('Page.javascriptDialogOpening', ({ type }) => {
      // Every other question is the user's to answer.
      if (type === 'beforeunload' && this.wasAskedToClose) void this.answerCloseRequest()
    })
    session.on('Inspector.targetCrashed', () => {
      console.error('The page crashed and is loaded again')
      void session.send('Page.reload')
    })
    devTools.on('Target.detachedFromTarget', ({ targetId }) => {
      // Windows that the page opened must not keep Chromium running.
      if (targetId === topFrameId) void devTools.send('Browser.close').catch(() => {})
    })
    frame.onMinimised?.(() => this.settleHidden().catch(() => {})) // the window can go meanwhile
    frame.onLost(surroundings.displayLost)
    void devTools.closed.then(() => {
      this.destroyed = true
      this.tell('closed')
      // When the screen is gone, Chromium may notice it first.
      setTimeout(() => frame.close(), 1000).unref()
    })
  }

  /**
   * A page that is drawing while its window goes can wait until that drawing is on the screen, so for as long as the
   * window is hidden or minimised: no message reaches it, and it synchronises nothing. A picture taken of it ends the
   * wait.
   */
  private async settleHidden(): Promise<void> {
    const { session } = this.parts
    const knowsIt = session.send('Runtime.evaluate', { expression: HIDDEN, awaitPromise: true }).then(() => true)
    for (let pictures = 0; pictures < MOST_PICTURES; pictures++) {
      if (await Promise.race([knowsIt, sleep(STUCK_AFTER_MS, false, { ref: false })])) break
      if (await this.isVisible()) return
      session.send('Page.captureScreenshot', { format: 'jpeg' }).catch(() => {})
    }
    // Nobody minds the pause in which the memory is cleared now; the program may stay hidden for weeks.
    await session.send('HeapProfiler.collectGarbage')
  }

  private async welcomePage(): Promise<void> {
    // The gesture stands for the user's: Chromium only asks before it closes a page that somebody has touched.
    const question = { expression: PAINTED, awaitPromise: true, userGesture: true }
    const { result } = await this.parts.session.send('Runtime.evaluate', question)
    if (!this.entryAddress.startsWith(result.value as string)) return
    if (!this.wasReady) {
      this.wasReady = true
      this.tell('readyToShow')
      // A mouse with a button for "back" must not lead to the empty start page.
      await this.parts.session.send('Page.resetNavigationHistory')
    }
    this.tell('pageLoaded')
  }

  private receive(message: WindowMessage): void {
    switch (message.kind) {
      case 'key':
        for (const listener of this.listeners.beforeInput) listener(message.input)
        return
      case 'drag':
        void this.parts.frame.drag().catch(() => {}) // the window can go on the way
        return
      case 'toggleMaximised':
        void this.isMaximized().then((isMaximised) => (isMaximised ? this.restore() : this.maximize()))
        return
      case 'closing':
        this.wasAskedToClose = true
        return
      default:
        message satisfies never
    }
  }

  private heedInput(): void {
    const ignore = this.openDialogs > 0
    this.parts.session.send('Input.setIgnoreInputEvents', { ignore }).catch(() => {}) // the window can go meanwhile
  }

  private async answerCloseRequest(): Promise<void> {
    this.wasAskedToClose = false
    const mayLeave = this.isClosing || this.isNavigating
    const accept = mayLeave || this.listeners.closeRequest.map((listener) => listener()).every(Boolean)
    const { session } = this.parts
    // The page is dark behind the question. If the answer comes before the window is back, it stays so.
    const window = accept ? null : await session.send('Browser.getWindowForTarget').catch(() => null)
    if (window?.bounds.windowState === 'minimized') await sleep(BACK_WITHIN_MS)
    session.send('Page.handleJavaScriptDialog', { accept }).catch(() => {}) // the window can go meanwhile
  }

  private tell(event: 'readyToShow' | 'pageLoaded' | 'settled' | 'closed'): void {
    for (const listener of this.listeners[event]) listener()
  }

  private async ifAlive(question: (frame: Frame) => Promise<boolean>): Promise<boolean> {
    return !this.destroyed && question(this.parts.frame)
  }
}

/** Settled once the page knows that nobody sees it: from then on it draws nothing. */
const HIDDEN = `new Promise((hidden) => {
  if (document.hidden) hidden()
  else document.addEventListener('visibilitychange', () => hidden(), { once: true })
})`

/** Two frames later the page is on the screen, or would be; answers which page it is. */
const PAINTED = `new Promise((painted) => {
  requestAnimationFrame(() => requestAnimationFrame(() => painted(location.origin)))
})`
