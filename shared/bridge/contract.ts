import type { ServiceName } from '../adresses'
import type { NumeroCarte } from '../numeroCarte'
import type {
  ApduResult,
  BlockReadResult,
  CardReadingLogFile,
  DddDownloadResult,
  DddProgress,
  ReaderSituation,
} from './lecteur'
import type {
  DownloadAnswer,
  DownloadProgress,
  ExpectedFile,
  LinuxPackageType,
  LinuxUpdateAnswer,
  PackStatus,
  UpdateAnswer,
  UpdaterRecord,
} from './misesAJour'
import type { HistoryRepairRequest, HistoryRepairSnapshot, RepairAnswer } from './reparation'

/**
 * What the pages and the main process say to each other.
 *
 * `Requests` lists every channel of the main process with its arguments and answer; `HostBridge` is the object that the
 * pages see. Bytes cross as `Uint8Array`; records keep the order of their keys.
 */
export interface Requests {
  'assistance:start': () => string | null
  'history-repair:inspect': (numeroCarte: NumeroCarte) => HistoryRepairSnapshot | null
  'history-repair:apply': (demande: HistoryRepairRequest) => RepairAnswer
  'history-repair:restore': (numeroCarte: NumeroCarte, journal: string) => RepairAnswer

  'read-json-file': (path: string) => unknown
  /** Refuses a file with more bytes than `limit` before it is read. */
  'read-binary-file': (path: string, limit?: number) => Uint8Array
  'write-json-file': (path: string, value: unknown) => true
  'get-app-data-path': () => string
  'statistics:set-consent': (allowed: boolean) => void
  'check-windows-app-data': () => string | null
  'copy-file': (source: string, destination: string, atomic?: boolean) => true
  'read-directory': (folder: string) => DirectoryEntry[]
  'check-path-exists': (path: string) => boolean
  'list-files': (folder: string, pattern: string) => string[]
  'delete-file': (path: string) => boolean
  'delete-path': (path: string) => boolean
  'show-message-box': (options: MessageBoxOptions) => MessageBoxResult | null
  'show-save-dialog': (options: SaveFileOptions) => SaveFileResult
  'show-open-dialog': (options: OpenFileOptions) => OpenFileResult
  'write-binary-file': (path: string, bytes: Bytes) => true
  'open-path': (path: string) => true
  'open-external-url': (address: string) => true

  'card-reader:get-available-readers': () => string[]
  'card-reader:connect': (reader: string) => boolean
  'card-reader:disconnect': () => boolean
  'card-reader:situation': () => ReaderSituation[]
  'card-reader:is-connected': (reader?: string) => boolean
  'card-reader:check-card-presence': () => boolean
  'card-reader:transmit-apdu': (command: Bytes) => ApduResult
  'card-reader:select-df-by-aid': (aid: Bytes) => ApduResult
  'card-reader:select-ef': (file: number) => ApduResult
  'card-reader:read-binary': (offset: number, length: number) => ApduResult
  'card-reader:read-file-by-blocks': (offset?: number, maxSize?: number, fileSize?: number) => Uint8Array
  'card-reader:read-file-by-blocks-verified': (offset?: number, maxSize?: number, fileSize?: number) => BlockReadResult
  'download-ddd': (paysEmission: string | null | undefined, reader: string) => DddDownloadResult

  'card-reading:init': () => { logPath: string | null; sessionId: string | null }
  'card-reading:get-log-path': () => string | null
  'card-reading:get-session-id': () => string | null
  'card-reading:end-session': () => boolean
  'card-reading:read-log-file': () => CardReadingLogFile | null
  'card-reading:cleanup-logs': () => unknown

  'window:minimize': () => void
  'window:maximize': () => boolean | undefined
  'window:is-maximized': () => boolean
  'window:close': () => void
  'show-system-notification': (options: SystemNotification) => boolean
  'generate-pdf-from-html': (html: string, options?: { landscape?: boolean }) => Uint8Array
  'get-icon-base64': () => string

  'tray:get-settings': () => TraySettings
  'tray:set-autostart': (enabled: boolean) => true
  'tray:set-open-on-card': (enabled: boolean) => true

  'update:get-current-version': () => string
  'update:linux-package-type': () => LinuxPackageType | null
  'update:download-linux': (version: string) => LinuxUpdateAnswer
  'update:install-linux': (version: string) => LinuxUpdateAnswer
  'update:download-with-progress': (address: string) => DownloadAnswer
  'update:install': (installer: string, expected?: ExpectedFile) => UpdateAnswer
  'update:install-pack': (archive: string, expected?: ExpectedFile) => UpdateAnswer
  'update:clear-pack': () => UpdateAnswer
  'update:get-pack-status': () => PackStatus
  'update:check-for-updates': () => UpdateAnswer
  'update:quit-and-install': () => UpdateAnswer

  'credentials:get': (name: string) => string | null
  'credentials:set': (name: string, value: string) => void
  'credentials:remove': (name: string) => void
  'service:request': (request: ServiceRequest) => ServiceResponse
}

/** One-way messages of the pages: nobody waits for them. */
export interface Messages {
  'ui:language': (code: string) => void
}

/** Events that the main process pushes to a page, with their payload. */
export interface Events {
  'ddd-progress': DddProgress
  'tray:card-inserted': undefined
  'update:checking': undefined
  'update:available': UpdaterRecord
  'update:not-available': undefined
  'update:error': { message: string }
  'update:download-progress': DownloadProgress
  'update:downloaded': UpdaterRecord
}

export type Channel = keyof Requests
export type EventName = keyof Events

type Request<C extends Channel> = (...args: Parameters<Requests[C]>) => Promise<ReturnType<Requests[C]>>
type Listener<E extends EventName> = Events[E] extends undefined ? () => void : (payload: Events[E]) => void

/** The only way from the pages to everything outside the page. The order of the members is part of the contract. */
export interface HostBridge {
  startRemoteAssistance: Request<'assistance:start'>
  inspectHistoryRepair: Request<'history-repair:inspect'>
  applyHistoryRepair: Request<'history-repair:apply'>
  restoreHistoryRepair: Request<'history-repair:restore'>
  readJsonFile: Request<'read-json-file'>
  readBinaryFile: Request<'read-binary-file'>
  writeJsonFile: Request<'write-json-file'>
  getAppDataPath: Request<'get-app-data-path'>
  setStatisticsConsent: Request<'statistics:set-consent'>
  checkWindowsAppData: Request<'check-windows-app-data'>
  copyFile: Request<'copy-file'>
  readDirectory: Request<'read-directory'>
  checkPathExists: Request<'check-path-exists'>
  listFiles: Request<'list-files'>
  deleteFile: Request<'delete-file'>
  deletePath: Request<'delete-path'>
  showMessageBox: Request<'show-message-box'>
  showSaveDialog: Request<'show-save-dialog'>
  showOpenDialog: Request<'show-open-dialog'>
  writeBinaryFile: Request<'write-binary-file'>
  openPath: Request<'open-path'>
  openExternalUrl: Request<'open-external-url'>
  cardReader: {
    getAvailableReaders: Request<'card-reader:get-available-readers'>
    getSituation: Request<'card-reader:situation'>
    connect: Request<'card-reader:connect'>
    disconnect: Request<'card-reader:disconnect'>
    isConnected: Request<'card-reader:is-connected'>
    checkCardPresence: Request<'card-reader:check-card-presence'>
    transmitAPDU: Request<'card-reader:transmit-apdu'>
    selectDFByAID: Request<'card-reader:select-df-by-aid'>
    selectEF: Request<'card-reader:select-ef'>
    readBinary: Request<'card-reader:read-binary'>
    readFileByBlocks: Request<'card-reader:read-file-by-blocks'>
    readFileByBlocksVerified: Request<'card-reader:read-file-by-blocks-verified'>
  }
  ddd: {
    download(
      paysEmission: string | null | undefined,
      reader: string,
      onProgress: (progress: DddProgress) => void,
    ): Promise<DddDownloadResult>
  }
  cardReading: {
    init: Request<'card-reading:init'>
    getLogPath: Request<'card-reading:get-log-path'>
    getSessionId: Request<'card-reading:get-session-id'>
    endSession: Request<'card-reading:end-session'>
    readLogFile: Request<'card-reading:read-log-file'>
  }
  platform: Platform
  arch: string
  versions: Record<string, string>
  window: {
    minimize: Request<'window:minimize'>
    maximize: Request<'window:maximize'>
    isMaximized: Request<'window:is-maximized'>
    close: Request<'window:close'>
  }
  showSystemNotification: Request<'show-system-notification'>
  generatePdfFromHtml: Request<'generate-pdf-from-html'>
  getIconBase64: Request<'get-icon-base64'>
  setInterfaceLanguage(code: string): void
  tray: {
    getSettings: Request<'tray:get-settings'>
    setAutostart: Request<'tray:set-autostart'>
    setOpenOnCard: Request<'tray:set-open-on-card'>
    onCardInserted(listener: Listener<'tray:card-inserted'>): void
    removeCardInsertedListener(): void
  }
  update: {
    getCurrentVersion: Request<'update:get-current-version'>
    getLinuxPackageType: Request<'update:linux-package-type'>
    downloadLinux: Request<'update:download-linux'>
    installLinux: Request<'update:install-linux'>
    downloadWithProgress: Request<'update:download-with-progress'>
    install: Request<'update:install'>
    installPack: Request<'update:install-pack'>
    clearPack: Request<'update:clear-pack'>
    getPackStatus: Request<'update:get-pack-status'>
    checkForUpdates: Request<'update:check-for-updates'>
    quitAndInstall: Request<'update:quit-and-install'>
    onDownloadProgress(listener: Listener<'update:download-progress'>, source?: DownloadProgress['source']): () => void
    onChecking(listener: Listener<'update:checking'>): void
    onAvailable(listener: Listener<'update:available'>): void
    onNotAvailable(listener: Listener<'update:not-available'>): void
    onDownloaded(listener: Listener<'update:downloaded'>): void
    onError(listener: Listener<'update:error'>): void
    removeDownloadProgressListener(): void
    removeAllListeners(): void
  }
  credentials: {
    get: Request<'credentials:get'>
    set: Request<'credentials:set'>
    remove: Request<'credentials:remove'>
  }
  service: { request: Request<'service:request'> }
}

export type Platform = 'win32' | 'darwin' | 'linux'

/** What a page may hand over as bytes; answers always come as `Uint8Array`. */
export type Bytes = Uint8Array | readonly number[]

export interface DirectoryEntry {
  name: string
  isDirectory: boolean
  path: string
  /** Of a file: another text after every write, so that a long one need not come again to see whether it changed. */
  version?: string
}

export interface MessageBoxOptions {
  type?: 'none' | 'info' | 'error' | 'question' | 'warning'
  title?: string
  message: string
  detail?: string
  buttons?: string[]
  defaultId?: number
  cancelId?: number
}

export interface MessageBoxResult {
  response: number
}

export interface FileFilter {
  name: string
  extensions: string[]
}

export interface SaveFileOptions {
  title?: string
  defaultPath?: string
  filters?: FileFilter[]
}

export interface SaveFileResult {
  canceled: boolean
  filePath?: string
}

export interface OpenFileOptions {
  title?: string
  defaultPath?: string
  filters?: FileFilter[]
  properties?: ('openFile' | 'openDirectory')[]
}

export interface OpenFileResult {
  canceled: boolean
  filePaths: string[]
}

export interface SystemNotification {
  title: string
  body: string
  icon?: string
}

export interface TraySettings {
  autostart: boolean
  openOnCardInsert: boolean
}

/** One web request to one of the configured services, and to no other address. */
export interface ServiceRequest {
  service: ServiceName
  /** Path and query below the service's address, beginning with "/". */
  path: string
  method?: string
  headers?: Record<string, string>
  body?: Bytes
  timeoutMs?: number
  /** A redirect is followed within the service's address only; `error` refuses every one. */
  redirect?: 'follow' | 'error'
}

export interface ServiceResponse {
  status: number
  statusText: string
  headers: Record<string, string>
  body: Uint8Array
}
