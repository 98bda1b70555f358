import type {
  MessageBoxOptions,
  MessageBoxResult,
  OpenFileOptions,
  OpenFileResult,
  Platform,
  SaveFileOptions,
  SaveFileResult,
} from '../../shared/bridge/contract'
import type { KeyInput } from '../../shared/bridge/keys'

export type { KeyInput }

/**
 * All that the program asks of a desktop.
 *
 * `linux/` and `windows/` each have one, which drives an installed Chromium and the desktop's own services; `start.ts`
 * chooses. The tests' own keeps in memory what it was asked.
 */
export interface Shell {
  readonly facts: ShellFacts

  /** Answers false when another instance of this user runs; that one then gets `secondInstance`. */
  requestSingleInstance(): Promise<boolean>
  /** Another copy of the program goes on in this process, and asks for the single instance itself. */
  releaseInstance(): Promise<void>
  on<E extends keyof ShellEvents>(event: E, listener: ShellEvents[E]): void
  /** Resolved once windows, dialogs and a tray can be created. */
  whenReady(): Promise<void>
  /** Tells `beforeQuit`, really closes the windows, tells `beforeEnd` and ends the process. Twice is harmless. */
  quit(exitCode?: number): void
  /** Ends the process at once with exit code 0, also while something hangs. */
  exit(): void
  /** Starts the program again once this process has ended. */
  relaunch(executable?: string): void

  createWindow(options: WindowOptions): Promise<MainWindow>
  /** An error box that needs no window and waits for the user. */
  showErrorBox(title: string, text: string): Promise<void>
  /** The three dialogs are modal to the window; a dismissed one answers its cancel value. */
  showMessageBox(window: MainWindow, options: MessageBoxOptions): Promise<MessageBoxResult>
  showSaveDialog(window: MainWindow, options: SaveFileOptions): Promise<SaveFileResult>
  showOpenDialog(window: MainWindow, options: OpenFileOptions): Promise<OpenFileResult>

  notificationsSupported(): Promise<boolean>
  /** The click may come long after the promise is settled. */
  showNotification(notification: NativeNotification): Promise<void>
  createTray(options: TrayOptions): Promise<Tray>
  /** The menu of the application itself, which only macOS has. */
  setApplicationMenu(menu: ApplicationMenu): void
  setLoginItem(item: LoginItem): Promise<void>

  /** A text in the system's secret store; null when there is none of that name. Both fail when no store answers. */
  readSecret(name: string): Promise<string | null>
  writeSecret(name: string, value: string): Promise<void>

  /** Opens with the system's handler; a refusal is a failure. */
  openPath(path: string): Promise<void>
  /** Only http, https and mailto: an address may come from the network. */
  openAddress(address: string): Promise<void>
  /** Prints an HTML document on A4 without margins, with its backgrounds, in a hidden page of its own. */
  printToPdf(html: string, options: { landscape: boolean }): Promise<Uint8Array>
}

export interface ShellFacts {
  platform: Platform
  arch: string
  /** An installed build, as packaged for users; false when it runs from its build output. */
  isPackaged: boolean
  /** The system's language tag, such as "fr-FR". */
  locale: string
  versions: Record<string, string>
  applicationVersion: string
  userData: string
  temporary: string
  /** Folder of the package manifest. */
  applicationFolder: string
  /** Folder of the running main-process code, two levels below the application folder. */
  programFolder: string
  resourcesFolder: string | null
  executable: string
  environment: Readonly<Record<string, string | undefined>>
}

export interface ShellEvents {
  secondInstance: () => void
  activate: () => void
  windowAllClosed: () => void
  beforeQuit: () => void | Promise<void>
  /** The windows are closed, and what their pages sent last has arrived. */
  beforeEnd: () => void | Promise<void>
}

export interface WindowOptions {
  title: string
  width: number
  height: number
  minWidth: number
  minHeight: number
  /** An image file. */
  icon: string
  /** `none`: the pages draw their own title bar; `inset`: the system's buttons stand over the page (macOS). */
  frame: 'none' | 'inset'
  /** What the bridge script gives the pages as constants. */
  bridge: BridgeEnd
  /** The program's own pages: the built files, or the developers' page server. Their scripts may use the bridge. */
  pages: PageSource
}

/** The one window that shows the pages. It is created hidden. */
export interface MainWindow {
  readonly destroyed: boolean
  isMaximized(): Promise<boolean>
  isMinimized(): Promise<boolean>
  isVisible(): Promise<boolean>
  minimize(): Promise<void>
  maximize(): Promise<void>
  /** Back to the normal size, or up from the task bar. */
  restore(): Promise<void>
  /** A hidden window has no entry on the task bar; its page, timers and requests go on. */
  show(): Promise<void>
  hide(): Promise<void>
  focus(): Promise<void>

  loadPages(): Promise<void>
  /** Address of the pages' first document; empty until they are loaded. A request from another origin is refused. */
  readonly entryAddress: string
  /** Zoom factor of the page, 1 = 100 %. */
  getZoomFactor(): Promise<number>
  setZoomFactor(factor: number): Promise<void>
  openInspector(): Promise<void>
  /** Sends an event to the page; nothing happens when the page is gone. */
  send(event: string, payload?: unknown): void
  /** Settled once the page has done what it was doing, and all that it asked for has arrived. */
  catchUp(): Promise<void>

  on<E extends keyof WindowEvents>(event: E, listener: WindowEvents[E]): void
}

export type PageSource = { folder: string } | { address: string }

export interface WindowEvents {
  /** The first page can be drawn. */
  readyToShow: () => void
  pageLoaded: () => void
  /** The first page has all that it asked for. */
  settled: () => void
  /** The user or the system wants the window closed; a listener that answers false keeps it open. */
  closeRequest: () => boolean
  closed: () => void
  /** A key that `isWindowShortcut` names: it belongs to the window, and the page never sees it. */
  beforeInput: (input: KeyInput) => void
}

/** Where the requests of the pages arrive. */
export interface BridgeEnd {
  constants: { platform: Platform; arch: string; versions: Record<string, string> }
  request(channel: string, args: unknown[], sender: Sender): Promise<unknown>
  message(channel: string, args: unknown[], sender: Sender): void
}

/** The page that sent a request. */
export interface Sender {
  window: MainWindow
  /** False for a frame embedded in the page. */
  isTopFrame: boolean
  /** Address of the sending document. */
  url: string
  /** Whether that document is still there. */
  isAlive(): boolean
  /** Pushes an event to that document alone. */
  send(event: string, payload?: unknown): void
}

export interface NativeNotification {
  title: string
  body: string
  icon: string
  onClick: () => void
}

export interface TrayOptions {
  /** An image file, drawn 16 pixels wide; null gives an empty image. */
  image: string | null
  /** macOS draws a template image in the menu bar's own colours. */
  isTemplate: boolean
  tooltip: string
  onClick: () => void
}

export interface Tray {
  setMenu(menu: readonly TrayMenuEntry[]): void
  destroy(): void
}

export type TrayMenuEntry =
  | { type: 'item'; label: string; onClick: () => void }
  | { type: 'checkbox'; label: string; checked: boolean; onClick: (checked: boolean) => void }
  | { type: 'separator' }

export interface ApplicationMenu {
  title: string
  entries: readonly ApplicationMenuEntry[]
}

export type ApplicationMenuEntry =
  { role: 'about' | 'hide' | 'hideOthers' | 'unhide' | 'quit'; label: string } | { type: 'separator' }

export interface LoginItem {
  name: string
  openAtLogin: boolean
  openAsHidden: boolean
}
