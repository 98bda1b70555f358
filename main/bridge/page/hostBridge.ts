/*
 * Turns a plain link into the object that pages call. Each request member is bound to one channel
 * and forwards its arguments to the link, whose promise it returns. Events go the other way: the
 * link has one receiver, set while the bridge is built, which hands each event to the listeners
 * kept per event name in one map. The finished object is frozen with all that is nested in it.
 */
import type { Channel, EventName, Events, HostBridge, Messages, Requests } from '../../../shared/bridge/contract'

/** The way to the main process, whatever carries it. */
export interface BridgeLink {
  /**
   * Rejects when the main process fails; the members pass that on to the page unchanged.
   */
  request(channel: Channel, args: unknown[]): Promise<unknown>
  message(channel: keyof Messages, args: unknown[]): void
  /** Hears of every event that the main process pushes to this page. */
  listen(receive: (event: EventName, payload: unknown) => void): void
}

/**
 * Values known when the bridge is built, which a page reads without a request.
 */
export type BridgeConstants = Pick<HostBridge, 'platform' | 'arch' | 'versions'>

type Member<C extends Channel> = (...args: Parameters<Requests[C]>) => Promise<ReturnType<Requests[C]>>
type Listener<E extends EventName> = (payload: Events[E]) => void

/**
 * `removeAllListeners` clears exactly these, so an update event that gets a listener member below
 * has to be listed here too.
 */
const UPDATE_EVENTS: readonly EventName[] = [
  'update:checking',
  'update:available',
  'update:not-available',
  'update:downloaded',
  'update:error',
  'update:download-progress',
]

/** The object that the pages see, over any link. The order of its members is part of the contract. */
export function createHostBridge(link: BridgeLink, constants: BridgeConstants): HostBridge {
  // Lists in this map are replaced, not changed in place. A delivery under way therefore goes on
  // with the list it began with: if the first of two listeners removes the second, the second
  // still hears this one event.
  const listeners = new Map<EventName, Listener<EventName>[]>()

  /** Only the arguments that the channel knows go on: a member may be handed over as an event handler. */
  const request =
    <C extends Channel>(channel: C, argumentCount: Parameters<Requests[C]>['length']): Member<C> =>
    (...args) =>
      link.request(channel, args.slice(0, argumentCount)) as ReturnType<Member<C>>

  const add = <E extends EventName>(event: E, listener: Listener<E>) => {
    // Twice the same listener means two calls, so each call adds a function of its own.
    const added = (payload: Events[EventName]) => listener(payload as Events[E])
    listeners.set(event, [...(listeners.get(event) ?? []), added])
    // Removes by the identity of `added`, so of two registrations of the same listener just this
    // one goes. Calling it again, or after `removeAll`, changes nothing for the others.
    return () => {
      listeners.set(
        event,
        (listeners.get(event) ?? []).filter((other) => other !== added),
      )
    }
  }
  // Gives the caller no way to remove a single listener, unlike `add`: what is registered through
  // it stays until `removeAll` clears the event.
  const on =
    <E extends EventName>(event: E) =>
    (listener: Listener<E>) => {
      add(event, listener)
    }
  // Clears the event for everyone, including listeners added with a remover of their own, such as
  // those of `onDownloadProgress`.
  const removeAll =
    (...events: readonly EventName[]) =>
    () => {
      for (const event of events) listeners.delete(event)
    }

  // Nothing is stored for later: an event without listeners at this moment is lost.
  link.listen((event, payload) => {
    for (const listener of listeners.get(event) ?? []) {
      // Caught one by one, so that a listener that throws does not keep the others from hearing
      // the event. `reportError` still shows the error as an uncaught one.
      try {
        listener(payload as Events[EventName])
      } catch (error) {
        reportError(error)
      }
    }
  })

  // The number beside each channel is how many arguments go on. Where arguments are optional the
  // type accepts smaller numbers too, so it has to be the largest: with 2 instead of 3,
  // `readFileByBlocks(undefined, undefined, 4000)` would silently lose the 4000. `versions` is
  // copied because freezing would otherwise reach the caller's object.
  return deepFreeze<HostBridge>({
    startRemoteAssistance: request('assistance:start', 0),
    inspectHistoryRepair: request('history-repair:inspect', 1),
    applyHistoryRepair: request('history-repair:apply', 1),
    restoreHistoryRepair: request('history-repair:restore', 2),
    readJsonFile: request('read-json-file', 1),
    readBinaryFile: request('read-binary-file', 2),
    writeJsonFile: request('write-json-file', 2),
    getAppDataPath: request('get-app-data-path', 0),
    setStatisticsConsent: request('statistics:set-consent', 1),
    checkWindowsAppData: request('check-windows-app-data', 0),
    copyFile: request('copy-file', 3),
    readDirectory: request('read-directory', 1),
    checkPathExists: request('check-path-exists', 1),
    listFiles: request('list-files', 2),
    deleteFile: request('delete-file', 1),
    deletePath: request('delete-path', 1),
    showMessageBox: request('show-message-box', 1),
    showSaveDialog: request('show-save-dialog', 1),
    showOpenDialog: request('show-open-dialog', 1),
    writeBinaryFile: request('write-binary-file', 2),
    openPath: request('open-path', 1),
    openExternalUrl: request('open-external-url', 1),
    cardReader: {
      getAvailableReaders: request('card-reader:get-available-readers', 0),
      connect: request('card-reader:connect', 1),
      disconnect: request('card-reader:disconnect', 0),
      getSituation: request('card-reader:situation', 0),
      isConnected: request('card-reader:is-connected', 1),
      checkCardPresence: request('card-reader:check-card-presence', 0),
      transmitAPDU: request('card-reader:transmit-apdu', 1),
      selectDFByAID: request('card-reader:select-df-by-aid', 1),
      selectEF: request('card-reader:select-ef', 1),
      readBinary: request('card-reader:read-binary', 2),
      readFileByBlocks: request('card-reader:read-file-by-blocks', 3),
      readFileByBlocksVerified: request('card-reader:read-file-by-blocks-verified', 3),
    },
    ddd: {
      async download(paysEmission, reader, onProgress) {
        // Added before the request leaves, so that the first progress is not missed. The callback
        // stays in the page; only the two other arguments travel.
        const remove = add('ddd-progress', onProgress)
        try {
          // The `await` matters: without it `finally` would run as soon as the request was sent,
          // and the progress would reach nobody.
          return await request('download-ddd', 2)(paysEmission, reader)
        } finally {
          remove()
        }
      },
    },
    cardReading: {
      init: request('card-reading:init', 0),
      getLogPath: request('card-reading:get-log-path', 0),
      getSessionId: request('card-reading:get-session-id', 0),
      endSession: request('card-reading:end-session', 0),
      readLogFile: request('card-reading:read-log-file', 0),
    },
    platform: constants.platform,
    arch: constants.arch,
    versions: { ...constants.versions },
    window: {
      minimize: request('window:minimize', 0),
      maximize: request('window:maximize', 0),
      isMaximized: request('window:is-maximized', 0),
      close: request('window:close', 0),
    },
    showSystemNotification: request('show-system-notification', 1),
    generatePdfFromHtml: request('generate-pdf-from-html', 2),
    getIconBase64: request('get-icon-base64', 0),
    // Goes as a one-way message, so the page gets no promise and does not learn of a failure.
    setInterfaceLanguage: (code) => link.message('ui:language', [code]),
    tray: {
      getSettings: request('tray:get-settings', 0),
      setAutostart: request('tray:set-autostart', 1),
      setOpenOnCard: request('tray:set-open-on-card', 1),
      onCardInserted: on('tray:card-inserted'),
      removeCardInsertedListener: removeAll('tray:card-inserted'),
    },
    update: {
      getCurrentVersion: request('update:get-current-version', 0),
      getLinuxPackageType: request('update:linux-package-type', 0),
      downloadLinux: request('update:download-linux', 1),
      installLinux: request('update:install-linux', 1),
      downloadWithProgress: request('update:download-with-progress', 1),
      install: request('update:install', 2),
      installPack: request('update:install-pack', 2),
      clearPack: request('update:clear-pack', 0),
      getPackStatus: request('update:get-pack-status', 0),
      checkForUpdates: request('update:check-for-updates', 0),
      quitAndInstall: request('update:quit-and-install', 0),
      // Returns the remover from `add`. With the source 'manual' a 'native' progress is skipped;
      // without a source both are heard.
      onDownloadProgress: (listener, source) =>
        add('update:download-progress', (progress) => {
          if (!source || progress.source === source) listener(progress)
        }),
      onChecking: on('update:checking'),
      onAvailable: on('update:available'),
      onNotAvailable: on('update:not-available'),
      onDownloaded: on('update:downloaded'),
      onError: on('update:error'),
      removeDownloadProgressListener: removeAll('update:download-progress'),
      removeAllListeners: removeAll(...UPDATE_EVENTS),
    },
    credentials: {
      get: request('credentials:get', 1),
      set: request('credentials:set', 2),
      remove: request('credentials:remove', 1),
    },
    service: { request: request('service:request', 1) },
  })
}

/**
 * Freezes from the inside out. Functions are not of type 'object', so they are passed over, though
 * the members that hold them can no longer be replaced. An object that contained itself would make
 * this recurse without end.
 */
function deepFreeze<T extends object>(value: T): T {
  for (const member of Object.values(value)) if (typeof member === 'object' && member !== null) deepFreeze(member)
  return Object.freeze(value)
}
