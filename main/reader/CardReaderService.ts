import { EventEmitter, once } from 'node:events'
import { setTimeout as attendre } from 'node:timers/promises'
import type { ApduResult, BlockReadResult, ReaderSituation } from '../../shared/bridge/lecteur'
import { errorMessage } from '../../shared/errorMessage'
import { libelleNatif } from '../texts'
import type { CardReadingLogger } from './CardReadingLogger'
import { type CardChannel, lireFichierParBlocs } from './lectureParBlocs'
import {
  eventCounter,
  isOtherCard,
  type PcscConnection,
  type PcscContext,
  PcscError,
  type PcscReader,
  type ReaderStatus,
  SCARD_E_NO_SERVICE,
  SCARD_E_NO_SMARTCARD,
  SCARD_E_SERVICE_STOPPED,
  SCARD_STATE_EMPTY,
  SCARD_STATE_PRESENT,
} from './pcsc'
import type { CreatePcscContext } from './pcscContext'

/**
 * One stay of a card in a reader, told by the status that began it. Only the identity of the object counts: the same
 * card put in again is another insertion.
 */
type Insertion = ReaderStatus

interface ReaderRecord {
  handle: PcscReader
  state?: number
  insertion?: Insertion
  /** Counts the insertions of all readers. */
  insertionNumber?: number
}

interface Connection {
  reader: ReaderRecord
  card: PcscConnection
  /** The card that it was made for. */
  readonly insertion: Insertion | undefined
  /** The last command did not reach the card: only a new connection is sure to. */
  failed: boolean
}

/** Tells whether the card that a page reads is still in its reader. */
export interface ArchiveCardGuard {
  /** The reader's event counter when the guard was made. */
  counter: number
  isCurrent(): boolean
}

/** What the wait for changes fails with when the PC/SC service ends; an invalid handle when another one has begun. */
const SERVICE_LOST = [SCARD_E_NO_SERVICE, SCARD_E_SERVICE_STOPPED, 0x80100013, 0x8010006a, 0x80100003]
/** What a command fails with once its card or the whole reader is out. */
const CARD_LOST = [
  SCARD_E_NO_SMARTCARD,
  SCARD_E_NO_SERVICE,
  SCARD_E_SERVICE_STOPPED,
  0x80100003, // invalid handle
  0x80100017, // reader unavailable
  0x80100069, // card removed
]
const RETRY_MS = 3000
/** Between two tries while a page waits for a reader. */
const REOPEN_MS = 2000
const MAX_RETRIES = 10
/** The PC/SC service notices a card up to half a second after it was put in. */
const NOTICE_LIMIT_MS = 700
/** Another program's transaction can hold up a disconnection for as long as it likes. */
const DISCONNECT_LIMIT_MS = 2000
/** Data and status of one answer. */
const RECEIVE_BUFFER = 256

/**
 * The card reader as the pages use it: they connect to one reader at a time and drive its card command by command.
 *
 * The service follows every reader and raises "card-inserted" with the reader's name.
 */
export class CardReaderService extends EventEmitter<{ 'card-inserted': [reader: string] }> implements CardChannel {
  /** The block size that a reader needs after an input/output error, until the next connection. */
  ioFallbackBlockSize: number | undefined

  private readonly started: Promise<boolean>
  /** The one try to reach the PC/SC service that runs now, and when the last one ended. */
  private opening: Promise<boolean> | undefined
  private lastTry = 0
  private insertions = 0
  private context: PcscContext | undefined
  private initializationError: Error | undefined
  private readonly readers = new Map<string, ReaderRecord>()
  private connection: Connection | undefined
  /** The last successful selections: a reset makes the card forget them. */
  private lastSelectAidApdu: Uint8Array | undefined
  private lastSelectEfApdu: Uint8Array | undefined
  private readonly end = new AbortController()

  constructor(
    readonly log: CardReadingLogger,
    private readonly createContext: CreatePcscContext,
  ) {
    super()
    this.started = this.open()
  }

  private open(): Promise<boolean> {
    this.opening ??= this.tryToOpen().finally(() => {
      this.opening = undefined
      this.lastTry = Date.now()
    })
    return this.opening
  }

  private async tryToOpen(): Promise<boolean> {
    try {
      const context = await this.createContext(this.end.signal)
      this.initializationError = undefined
      this.log.info('Service PC/SC initialisé avec succès')
      this.followContext(context)
      return true
    } catch (error) {
      this.initializationError = error instanceof Error ? error : new Error(String(error))
      this.log.error("Erreur lors de l'initialisation PC/SC", error)
      return false
    }
  }

  /**
   * Readers and cards as they are now. An open page asks every second: some systems start the PC/SC service only when a
   * reader is plugged in, so a service that could not be reached is tried again.
   */
  async getSituation(): Promise<ReaderSituation[]> {
    // An empty list before the service has answered would tell the driver to plug in the reader that he has.
    await withinLimit(this.started, REOPEN_MS).catch(() => {})
    const isClosed = !this.context && !this.opening && !this.end.signal.aborted
    if (isClosed && Date.now() - this.lastTry >= REOPEN_MS) void this.open()
    return [...this.readers].map(([name, { insertion, insertionNumber = 0 }]) => ({
      name,
      insertion: insertion ? insertionNumber : null,
      connected: insertion !== undefined && this.holdsCurrentCard(name),
    }))
  }

  get connectedReaderName(): string | undefined {
    return this.connection?.reader.handle.name
  }

  getIsAvailable(): boolean {
    return this.context !== undefined
  }

  isConnected(reader?: string): boolean {
    return this.connection !== undefined && (reader === undefined || reader === this.connectedReaderName)
  }

  /** Whether the connection to this reader still reaches the card in it; an empty reader has nothing better to offer. */
  holdsCurrentCard(readerName: string): boolean {
    if (!this.connection || this.connectedReaderName !== readerName) return false
    const { reader, card, insertion, failed } = this.connection
    if (!reader.insertion) return true
    return reader.insertion === insertion && card.protocol !== undefined && !failed
  }

  async getAvailableReaders(): Promise<string[]> {
    await this.started
    if (this.initializationError) throw this.initializationError
    this.log.startOperation('getAvailableReaders')
    if (!this.context) {
      this.log.warn('PC/SC non disponible, aucun lecteur retourné')
      return []
    }
    const readers = [...this.readers.keys()]
    this.log.info(`Lecteurs disponibles: ${readers.length}`, { readers })
    this.log.endOperation('getAvailableReaders', { count: readers.length })
    return readers
  }

  async connect(readerName: string): Promise<boolean> {
    this.log.startOperation('connect', { readerName })
    await this.started
    if (!this.context) {
      const error = this.initializationError ?? new Error(libelleNatif('pcscUnavailable'))
      this.log.error('PC/SC non disponible', error)
      throw error
    }
    try {
      if (this.holdsCurrentCard(readerName)) {
        this.log.info(`Déjà connecté au lecteur ${readerName}`)
        this.log.endOperation('connect', { success: true, readerName, alreadyConnected: true })
        return true
      }
      const { protocol } = await this.openConnection(readerName)
      this.log.endOperation('connect', { success: true, readerName, hasCard: protocol !== undefined })
      return true
    } catch (error) {
      this.log.error('Erreur lors de la connexion', error, { readerName })
      this.log.endOperation('connect', { success: false, error: errorMessage(error) })
      return false
    }
  }

  private async openConnection(readerName: string): Promise<PcscConnection> {
    const reader = this.readers.get(readerName)
    if (!reader) {
      const error = new Error(libelleNatif('readerNotFound', { name: readerName }))
      this.log.error(`Lecteur ${readerName} non trouvé`, error)
      throw error
    }
    if (this.connection) {
      this.log.info(`Déconnexion du lecteur précédent: ${this.connectedReaderName}`)
      await this.disconnect()
    }

    this.log.info(`Connexion au lecteur ${readerName}...`)
    let card: PcscConnection
    try {
      card = await this.connectCard(reader)
    } catch (error) {
      this.log.error(`Erreur lors de la connexion au lecteur ${readerName}`, error)
      throw error
    }
    const { protocol } = card
    if (protocol === undefined) {
      this.log.warn(`Connexion au lecteur ${readerName} réussie mais aucune carte présente`, { readerName, protocol })
    } else {
      this.log.success(`Connecté au lecteur ${readerName}`, { protocol })
    }
    this.connection = { reader, card, insertion: reader.insertion, failed: false }
    this.ioFallbackBlockSize = undefined
    return card
  }

  /** Waits for a card that was only just put in. */
  private async connectCard({ handle }: ReaderRecord): Promise<PcscConnection> {
    try {
      return await handle.connect('shared')
    } catch (error) {
      if (!(error instanceof PcscError && error.code === SCARD_E_NO_SMARTCARD)) throw error
      await once(this, 'card-inserted', { signal: AbortSignal.timeout(NOTICE_LIMIT_MS) }).catch(() => {})
      return handle.connect('shared')
    }
  }

  /** Leaves the card powered. Never fails: whatever happens, the reader is free for another connection. */
  async disconnect(): Promise<void> {
    const readerName = this.connectedReaderName
    this.log.startOperation('disconnect', { readerName: readerName ?? null })
    const { connection } = this
    this.forgetConnection()
    if (connection) {
      this.log.info(`Déconnexion du lecteur ${readerName}...`)
      try {
        await withinLimit(connection.card.disconnect('leave'), DISCONNECT_LIMIT_MS)
        this.log.success(`Déconnecté du lecteur ${readerName}`)
      } catch (error) {
        this.log.error('Erreur lors de la déconnexion', error)
      }
    }
    this.log.endOperation('disconnect', { success: true })
  }

  private forgetConnection(): void {
    this.connection = undefined
    this.ioFallbackBlockSize = undefined
    this.forgetSelections()
  }

  private forgetSelections(): void {
    this.lastSelectAidApdu = undefined
    this.lastSelectEfApdu = undefined
  }

  checkCardPresence(): boolean {
    if (!this.context || !this.connection) {
      this.log.debug('Vérification présence carte: lecteur non disponible ou non connecté')
      return false
    }
    this.log.debug(`Vérification présence carte dans le lecteur ${this.connectedReaderName}...`)
    const { state = 0 } = this.connection.reader
    const present = (state & SCARD_STATE_PRESENT) !== 0
    this.log.debug(`État carte (stocké): ${present ? 'présente' : 'absente'}`, { state })
    return present
  }

  async transmitAPDU(command: Uint8Array): Promise<ApduResult> {
    if (!this.context) throw new Error(libelleNatif('pcscUnavailable'))
    if (!this.connection) throw new Error(libelleNatif('noReader'))
    const { connection } = this
    const { card } = connection
    if (card.protocol === undefined) {
      this.log.error('Protocole non défini lors de la transmission APDU')
      throw new Error(`[VELMO_NO_PROTOCOL] ${libelleNatif('noProtocol')}`)
    }

    if (command.length >= 4) this.log.logAPDUSent(command)
    let response: Uint8Array
    try {
      response = await card.transmit(command, RECEIVE_BUFFER)
      connection.failed = false
    } catch (error) {
      connection.failed = true
      this.log.error('Erreur lors de la transmission APDU', error)
      const isLost = error instanceof PcscError && CARD_LOST.includes(error.code ?? 0)
      throw isLost ? new Error(libelleNatif('cardLost'), { cause: error }) : error
    }
    if (response.length < 2) {
      this.log.warn('Réponse APDU trop courte', { length: response.length })
      return { data: new Uint8Array(), sw1: 0, sw2: 0, success: false }
    }

    const [sw1 = 0, sw2 = 0] = response.subarray(-2)
    const result = { data: response.slice(0, -2), sw1, sw2, success: sw1 === 0x90 && sw2 === 0x00 }
    this.log.logAPDUResponse(result)
    if (result.success) this.rememberSelection(command)
    return result
  }

  private rememberSelection(command: Uint8Array): void {
    const [, ins, p1] = command
    if (ins !== 0xa4) return
    if (p1 === 0x04) {
      this.lastSelectAidApdu = command.slice()
      this.lastSelectEfApdu = undefined
    } else if (p1 === 0x02) {
      this.lastSelectEfApdu = command.slice()
    }
  }

  /** Resets a card whose channel is out of step, and selects again what was selected. Never fails. */
  async recoverCardChannel(): Promise<boolean> {
    const { connection } = this
    if (!connection) return false
    const { reader, insertion } = connection
    this.log.warn('Récupération du canal carte : disconnect(RESET) + reconnect')
    try {
      await connection.card.disconnect('reset')
    } catch (error) {
      this.log.warn('Erreur lors du disconnect(RESET) recovery (ignorée)', { error: errorMessage(error) })
    }

    try {
      const card = await reader.handle.connect('shared')
      if (card.protocol === undefined) {
        this.log.warn('Protocole non défini après reconnect — carte probablement absente')
        return false
      }
      // Another card must not go on with the file of the first one. Only the counter tells: a reset can change the ATR.
      const sameCard = insertion && eventCounter(insertion.state) === eventCounter(reader.state ?? 0)
      if (this.connection !== connection || !sameCard) {
        await card.disconnect('leave')
        return false
      }
      connection.card = card
      if (!(await this.selectAgain())) return false
      this.log.info('Canal carte récupéré avec succès')
      return true
    } catch (error) {
      this.log.error('Echec recoverCardChannel', error)
      return false
    }
  }

  private async selectAgain(): Promise<boolean> {
    const { lastSelectAidApdu, lastSelectEfApdu } = this
    try {
      for (const [nom, selection] of [
        ['AID', lastSelectAidApdu],
        ['EF', lastSelectEfApdu],
      ] as const) {
        if (!selection) continue
        const { success, sw1, sw2 } = await this.transmitAPDU(selection)
        if (success) continue
        this.log.warn(`Echec replay SELECT ${nom} après reset`, { sw1, sw2 })
        return false
      }
      return true
    } finally {
      // Selecting the application made it forgotten; after a failure the next attempt needs it.
      this.lastSelectEfApdu = lastSelectEfApdu
    }
  }

  /** Reads the selected file. Never fails: the answer tells what is missing, and why. */
  readFileByBlocks(offset?: number, maxSize?: number, fileSize?: number): Promise<BlockReadResult> {
    return lireFichierParBlocs(this, offset, maxSize, fileSize)
  }

  getArchiveCardGuard(readerName: string): ArchiveCardGuard {
    if (!this.connection || this.connectedReaderName !== readerName) {
      throw new Error(libelleNatif('readerNotFound', { name: readerName }))
    }
    const { reader } = this.connection
    const { insertion, state } = reader
    if (!insertion || state === undefined) throw new Error(libelleNatif('dddCardAbsent', { reader: readerName }))
    return {
      counter: eventCounter(state),
      isCurrent: () => this.readers.get(readerName) === reader && reader.insertion === insertion,
    }
  }

  /** Before the program ends. */
  async cleanup(): Promise<void> {
    if (this.connection) await this.disconnect()
    this.end.abort()
    this.context?.close()
    this.context = undefined
  }

  private followContext(context: PcscContext): void {
    this.context = context
    context.follow({
      readerArrived: (handle) => {
        this.log.info(`Lecteur détecté: ${handle.name}`)
        this.readers.set(handle.name, { handle })
      },
      readerStatus: (handle, status) => this.updateStatus(handle.name, status),
      readerFailed: ({ name }, error) => {
        this.log.error(`Erreur lecteur ${name}`, error)
        const reader = this.readers.get(name)
        if (reader) reader.insertion = undefined
      },
      readerGone: ({ name }) => {
        this.log.warn(`Lecteur ${name} déconnecté`)
        this.readers.delete(name)
        if (this.connectedReaderName === name) this.forgetConnection()
      },
      contextFailed: (error) => {
        this.log.error('Erreur PC/SC', error)
        if (error instanceof PcscError && SERVICE_LOST.includes(error.code ?? 0)) void this.handlePcscServiceStopped()
      },
    })
  }

  private updateStatus(name: string, status: ReaderStatus): void {
    const { state } = status
    const reader = this.readers.get(name)
    if (!reader) return
    const changes = (reader.state ?? 0) ^ state
    reader.state = state

    if (!(state & SCARD_STATE_PRESENT)) reader.insertion = undefined
    else if (!reader.insertion || isOtherCard(reader.insertion, status)) {
      reader.insertion = status
      reader.insertionNumber = ++this.insertions
    }

    if (changes & state & SCARD_STATE_EMPTY) {
      this.log.info(`Carte retirée du lecteur ${name}`)
      if (this.connectedReaderName === name) this.forgetSelections()
    }
    if (changes & state & SCARD_STATE_PRESENT) {
      this.log.success(`Carte insérée dans le lecteur ${name}`)
      this.emit('card-inserted', name)
    }
  }

  /** Everything known came from the service that has ended; it may be back soon. */
  private async handlePcscServiceStopped(): Promise<void> {
    this.log.warn('Service PC/SC arrêté. Réinitialisation en cours...')
    this.context?.close()
    this.context = undefined
    this.readers.clear()
    this.connection = undefined

    for (let failures = 0; failures < MAX_RETRIES; ) {
      await attendre(RETRY_MS)
      if (this.end.signal.aborted) return
      if (this.context || (await this.open())) return
      failures++
      this.log.warn(
        `Réinitialisation PC/SC échouée (tentative ${failures}/${MAX_RETRIES}), retry dans ${RETRY_MS / 1000}s`,
      )
    }
    await attendre(RETRY_MS)
    this.log.error('Service PC/SC indisponible après plusieurs tentatives', new Error('Max retries exceeded'))
  }
}

async function withinLimit(action: Promise<unknown>, ms: number): Promise<void> {
  const limit = new AbortController()
  const tooLong = attendre(ms, undefined, { signal: limit.signal }).then(() => {
    throw new Error(`No answer within ${ms} ms`)
  })
  try {
    await Promise.race([action, tooLong])
  } finally {
    limit.abort()
  }
}
