import { EventEmitter } from 'node:events'
import type {
  ApplicationMenu,
  KeyInput,
  LoginItem,
  MainWindow,
  NativeNotification,
  Sender,
  Shell,
  ShellEvents,
  ShellFacts,
  Tray,
  TrayMenuEntry,
  TrayOptions,
  WindowEvents,
  WindowOptions,
} from '../main/desktop/shell'
import type {
  MessageBoxOptions,
  MessageBoxResult,
  OpenFileOptions,
  OpenFileResult,
  SaveFileOptions,
  SaveFileResult,
} from '../shared/bridge/contract'

/** A desktop without a screen: it remembers what it was asked for, while a test plays the user and the system. */
export class RecordingShell implements Shell {
  readonly facts: ShellFacts
  readonly windows: RecordedWindow[] = []
  readonly trays: RecordedTray[] = []
  readonly notifications: NativeNotification[] = []
  readonly opened: string[] = []
  readonly printed: { html: string; landscape: boolean }[] = []
  readonly errorBoxes: { title: string; text: string }[] = []
  readonly dialogs: (MessageBoxOptions | SaveFileOptions | OpenFileOptions)[] = []
  readonly relaunched: (string | undefined)[] = []
  applicationMenu: ApplicationMenu | null = null
  loginItem: LoginItem | null = null
  /** Null as long as the program runs. */
  exitCode: number | null = null

  isFirstInstance = true
  offersNotifications = true
  messageBoxAnswer: MessageBoxResult = { response: 0 }
  saveAnswer: SaveFileResult = { canceled: true }
  openAnswer: OpenFileResult = { canceled: true, filePaths: [] }
  /** Null as long as no secret store answers. */
  secrets: Map<string, string> | null = null
  /** Operations that this desktop refuses. */
  readonly refused = new Set<keyof Shell>()

  private readonly events = new EventEmitter()

  constructor(facts: Partial<ShellFacts> & { userData: string }) {
    this.facts = {
      platform: 'linux',
      arch: 'x64',
      isPackaged: false,
      locale: 'fr-FR',
      versions: { shell: '1' },
      applicationVersion: '1.0.43',
      temporary: facts.userData,
      applicationFolder: facts.userData,
      programFolder: `${facts.userData}/out/main`,
      resourcesFolder: null,
      executable: process.execPath,
      environment: {},
      ...facts,
    }
  }

  /** The last window that was created. */
  get window(): RecordedWindow {
    return this.windows.at(-1)!
  }

  async emit(event: keyof ShellEvents): Promise<void> {
    for (const listener of this.events.listeners(event)) await listener()
  }

  on<E extends keyof ShellEvents>(event: E, listener: ShellEvents[E]): void {
    this.events.on(event, listener)
  }

  requestSingleInstance = async () => this.isFirstInstance
  releaseInstance = async () => {}
  whenReady = async () => {}

  quit(exitCode = 0): void {
    void this.emit('beforeQuit').then(async () => {
      for (const window of this.windows) window.requestClose()
      await this.emit('beforeEnd')
      this.exitCode = exitCode
    })
  }

  exit(): void {
    this.exitCode = 0
  }

  relaunch(executable?: string): void {
    this.relaunched.push(executable)
  }

  async createWindow(options: WindowOptions): Promise<RecordedWindow> {
    this.allow('createWindow')
    this.windows.push(new RecordedWindow(options))
    return this.window
  }

  async showErrorBox(title: string, text: string): Promise<void> {
    this.errorBoxes.push({ title, text })
  }

  async showMessageBox(_window: MainWindow, options: MessageBoxOptions): Promise<MessageBoxResult> {
    this.dialogs.push(options)
    return this.messageBoxAnswer
  }

  async showSaveDialog(_window: MainWindow, options: SaveFileOptions): Promise<SaveFileResult> {
    this.dialogs.push(options)
    return this.saveAnswer
  }

  async showOpenDialog(_window: MainWindow, options: OpenFileOptions): Promise<OpenFileResult> {
    this.dialogs.push(options)
    return this.openAnswer
  }

  notificationsSupported = async () => this.offersNotifications

  async showNotification(notification: NativeNotification): Promise<void> {
    this.allow('showNotification')
    this.notifications.push(notification)
  }

  async createTray(options: TrayOptions): Promise<Tray> {
    const tray = new RecordedTray(options)
    this.trays.push(tray)
    return tray
  }

  setApplicationMenu(menu: ApplicationMenu): void {
    this.applicationMenu = menu
  }

  async setLoginItem(item: LoginItem): Promise<void> {
    this.allow('setLoginItem')
    this.loginItem = item
  }

  async readSecret(name: string): Promise<string | null> {
    return this.secretStore().get(name) ?? null
  }

  async writeSecret(name: string, value: string): Promise<void> {
    this.secretStore().set(name, value)
  }

  async openPath(path: string): Promise<void> {
    this.allow('openPath')
    this.opened.push(path)
  }

  async openAddress(address: string): Promise<void> {
    this.allow('openAddress')
    this.opened.push(address)
  }

  async printToPdf(html: string, { landscape }: { landscape: boolean }): Promise<Uint8Array> {
    this.allow('printToPdf')
    this.printed.push({ html, landscape })
    return new TextEncoder().encode('%PDF-1.4')
  }

  private allow(operation: keyof Shell): void {
    if (this.refused.has(operation)) throw new Error(`${operation} was refused`)
  }

  private secretStore(): Map<string, string> {
    if (!this.secrets) throw new Error('No secret store answers')
    return this.secrets
  }
}

export class RecordedWindow implements MainWindow {
  destroyed = false
  maximized = false
  minimized = false
  visible = false
  focused = false
  zoom = 1
  entryAddress = ''
  readonly sent: { event: string; payload: unknown }[] = []
  /** Where the page would hear of the events. */
  onSend: (event: string, payload: unknown) => void = () => {}
  private readonly events = new EventEmitter()

  constructor(readonly options: WindowOptions) {}

  isMaximized = async () => this.maximized
  isMinimized = async () => this.minimized
  isVisible = async () => this.visible
  getZoomFactor = async () => this.zoom

  async minimize(): Promise<void> {
    this.minimized = true
  }

  async maximize(): Promise<void> {
    this.maximized = true
  }

  async restore(): Promise<void> {
    if (!this.minimized) this.maximized = false
    this.minimized = false
  }

  async show(): Promise<void> {
    this.visible = true
  }

  async hide(): Promise<void> {
    this.visible = false
    this.focused = false
  }

  async focus(): Promise<void> {
    this.focused = true
  }

  async loadPages(): Promise<void> {
    const { pages } = this.options
    this.entryAddress = 'address' in pages ? pages.address : 'https://pages.invalid/index.html'
    for (const event of ['readyToShow', 'settled']) for (const listener of this.events.listeners(event)) listener()
  }

  async setZoomFactor(factor: number): Promise<void> {
    this.zoom = factor
  }

  async openInspector(): Promise<void> {}
  async catchUp(): Promise<void> {}

  send(event: string, payload?: unknown): void {
    this.sent.push({ event, payload })
    this.onSend(event, payload)
  }

  on<E extends keyof WindowEvents>(event: E, listener: WindowEvents[E]): void {
    this.events.on(event, listener)
  }

  /** The user or the system closes the window; it stays when a listener refuses. */
  requestClose(): void {
    if (this.events.listeners('closeRequest').every((listener) => listener())) this.end()
  }

  /** The window is gone without having been asked, as when its browser crashes. */
  end(): void {
    this.destroyed = true
    for (const listener of this.events.listeners('closed')) listener()
  }

  /** Presses a key; answers whether the program kept it from the page. */
  press(input: Partial<KeyInput>): boolean {
    const released = { type: 'keyDown', key: '', code: '', control: false, meta: false, alt: false, shift: false }
    return this.events.listeners('beforeInput').some((listener) => listener({ ...released, ...input }))
  }

  /** The page asks the main process, from its top frame unless told otherwise. */
  request(channel: string, args: unknown[] = [], sender: Partial<Sender> = {}): Promise<unknown> {
    return this.options.bridge.request(channel, args, { ...this.page(), ...sender })
  }

  message(channel: string, args: unknown[] = [], sender: Partial<Sender> = {}): void {
    this.options.bridge.message(channel, args, { ...this.page(), ...sender })
  }

  private page(): Sender {
    return {
      window: this,
      isTopFrame: true,
      url: this.entryAddress,
      isAlive: () => !this.destroyed,
      send: (event, payload) => this.send(event, payload),
    }
  }
}

export class RecordedTray implements Tray {
  menu: readonly TrayMenuEntry[] = []
  destroyed = false

  constructor(readonly options: TrayOptions) {}

  setMenu(menu: readonly TrayMenuEntry[]): void {
    this.menu = menu
  }

  destroy(): void {
    this.destroyed = true
  }

  /** The menu as one reads it; a ticked entry begins with "✓ ". */
  get labels(): string[] {
    return this.menu.map((entry) =>
      entry.type === 'separator' ? '-' : `${entry.type === 'checkbox' && entry.checked ? '✓ ' : ''}${entry.label}`,
    )
  }

  choose(label: string): void {
    const entry = this.menu.find((candidate) => candidate.type !== 'separator' && candidate.label === label)
    if (entry?.type === 'item') entry.onClick()
    if (entry?.type === 'checkbox') entry.onClick(!entry.checked)
  }
}

export const createRecordingShell = (facts: Partial<ShellFacts> & { userData: string }): RecordingShell =>
  new RecordingShell(facts)
