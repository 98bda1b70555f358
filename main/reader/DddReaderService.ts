import { setTimeout as attendre } from 'node:timers/promises'
import type { DddProgress } from '../../shared/bridge/lecteur'
import { errorMessage } from '../../shared/errorMessage'
import { extraireIdentiteCarte, type IdentiteCarte } from '../../shared/identiteCarte'
import { DddCardProtocol, type Transmit } from '../archive/DddCardProtocol'
import { DriverArchive } from '../archive/DriverArchive'
import { saveArchive } from '../archive/saveArchive'
import { pendingWrites } from '../files/pendingWork'
import { libelleNatif } from '../texts'
import type { ArchiveCardGuard } from './CardReaderService'
import {
  eventCounter,
  isOtherCard,
  type PcscConnection,
  type PcscContext,
  type PcscListener,
  type PcscReader,
  type ReaderStatus,
  SCARD_STATE_PRESENT,
} from './pcsc'
import type { CreatePcscContext } from './pcscContext'

export interface ArchiveRequest {
  readerName: string
  /** Decides the kind of file when the card does not name its nation. */
  paysEmission: string | null | undefined
  /** Stands for the card that the page was connected to. */
  guard: ArchiveCardGuard
}

export interface SavedArchive {
  path: string
  identiteCarte: IdentiteCarte | null
}

const READER_LIMIT_MS = 5000
/** Reading fails in all sorts of ways just before the reader tells that its card is out. */
const EXPLANATION_LIMIT_MS = 1000
const RECEIVE_BUFFER = 4096

/**
 * One signed download, on a PC/SC context of its own and with the card for itself alone.
 *
 * It reads the very card that the page was connected to, and no other. What happens to reader and card meanwhile ends it
 * at the next command; the first such event is the one that is told.
 */
export class DddReaderService implements PcscListener {
  private readonly interruption = new AbortController()
  private wait: { resolve(reader: PcscReader): void; reject(error: Error): void } | undefined
  private active: PcscReader | undefined
  private status: ReaderStatus | undefined
  private context: PcscContext | undefined
  private readonly end = new AbortController()

  constructor(
    private readonly dataFolder: string,
    private readonly createContext: CreatePcscContext,
    private readonly progress: (progress: DddProgress) => void,
    private readonly demande: ArchiveRequest,
  ) {}

  async startDownload(): Promise<SavedArchive> {
    this.progress({ step: 'init', message: libelleNatif('checkCards') })
    try {
      const { bytes, identity } = await this.download(await this.waitForCard())
      this.assertCard()
      const path = await pendingWrites.track(saveArchive(this.dataFolder, bytes, identity, this.demande.paysEmission))
      this.progress({ step: 'done', message: libelleNatif('completed'), progress: 100 })
      return { path, identiteCarte: extraireIdentiteCarte(identity) }
    } finally {
      this.end.abort()
      this.context?.close()
    }
  }

  private async waitForCard(): Promise<PcscReader> {
    const { readerName: name } = this.demande
    let timer: NodeJS.Timeout | undefined
    try {
      return await new Promise<PcscReader>((resolve, reject) => {
        this.wait = { resolve, reject }
        timer = setTimeout(() => reject(new Error(libelleNatif('readerNotFound', { name }))), READER_LIMIT_MS)
        this.createContext(this.end.signal).then((context) => {
          this.context = context
          context.follow(this)
        }, reject)
      })
    } finally {
      clearTimeout(timer)
    }
  }

  private async download(reader: PcscReader): Promise<{ bytes: Uint8Array; identity: Uint8Array }> {
    let connection: PcscConnection | undefined
    try {
      connection = await reader.connect('exclusive')
      const archive = new DriverArchive(new DddCardProtocol(this.transmitOver(connection)), (file, progress) =>
        this.progress({ step: 'reading', message: libelleNatif('readingFile', { file }), file, progress }),
      )
      const lue = await archive.read()
      await connection.disconnect('leave')
      return lue
    } catch (erreur) {
      await connection?.disconnect('leave').catch(() => {})
      throw await this.explain(erreur)
    }
  }

  private transmitOver(connection: PcscConnection): Transmit {
    return async (commande) => {
      this.assertCard()
      const reponse = await connection.transmit(commande, RECEIVE_BUFFER).catch((erreur) => {
        throw this.transportError(erreur)
      })
      this.assertCard()
      return reponse
    }
  }

  private assertCard(): void {
    this.interruption.signal.throwIfAborted()
    if (!this.demande.guard.isCurrent()) throw new Error(libelleNatif('dddCardChanged'))
  }

  /** What happened to reader or card, when that becomes known soon; else the failure itself. */
  private async explain(erreur: unknown): Promise<unknown> {
    const { signal } = this.interruption
    await attendre(EXPLANATION_LIMIT_MS, undefined, { signal }).catch(() => {})
    return signal.reason ?? erreur
  }

  readerArrived(): void {}

  readerStatus(reader: PcscReader, status: ReaderStatus): void {
    if (reader.name !== this.demande.readerName) return
    const previous = this.status
    this.status = status
    const present = (status.state & SCARD_STATE_PRESENT) !== 0
    if (!this.active) {
      const { counter, isCurrent } = this.demande.guard
      if (!present) {
        this.fail(new Error(libelleNatif('dddCardAbsent', { reader: reader.name })))
      } else if (counter !== eventCounter(status.state) || !isCurrent()) {
        this.fail(new Error(libelleNatif('dddCardChanged')))
      } else {
        this.active = reader
        this.wait?.resolve(reader)
      }
    } else if (!present) {
      this.fail(new Error(libelleNatif('dddCardRemoved', { reader: reader.name })))
    } else if (previous && isOtherCard(previous, status)) {
      this.fail(new Error(libelleNatif('dddCardChanged')))
    }
  }

  readerGone({ name }: PcscReader): void {
    if (name === this.demande.readerName) this.fail(new Error(libelleNatif('dddReaderLost', { reader: name })))
  }

  readerFailed({ name }: PcscReader, erreur: Error): void {
    if (name === this.demande.readerName) this.contextFailed(erreur)
  }

  contextFailed(erreur: Error): void {
    this.fail(this.active ? this.transportError(erreur) : erreur)
  }

  private transportError(erreur: unknown): Error {
    const valeurs = { reader: this.demande.readerName, reason: errorMessage(erreur) }
    return new Error(libelleNatif('dddTransport', valeurs), { cause: erreur })
  }

  private fail(erreur: Error): void {
    if (this.active) this.interruption.abort(erreur)
    else this.wait?.reject(erreur)
  }
}
