import { type ChildProcess, fork } from 'node:child_process'
import { join } from 'node:path'
import { libelleNatif } from '../texts'
import {
  type PcscConnection,
  type PcscContext,
  PcscError,
  type PcscListener,
  type PcscReader,
  type ReaderReport,
  type ReaderStatus,
  SCARD_E_NO_SERVICE,
  SCARD_STATE_UNAVAILABLE,
  sameBytes,
} from './pcsc'
import type { PcscFailure, PcscMessage, PcscRequest } from './pcscProcess'

/** Built beside the main program. */
const PROGRAM = join(import.meta.dirname, 'pcsc.js')

/** Opens a PC/SC context, which follows the readers at once. The signal ends it, also while it is still being opened. */
export type CreatePcscContext = (signal: AbortSignal) => Promise<PcscContext>

export const createPcscContext: CreatePcscContext = (signal) => {
  const child = fork(PROGRAM, {
    signal,
    killSignal: 'SIGKILL',
    execArgv: [],
    serialization: 'advanced',
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  })
  return new Promise<PcscContext>((resolve, reject) => {
    child.once('error', reject)
    child.once('exit', () => reject(processEnded()))
    child.once('message', (message: PcscMessage) => {
      if (message.type === 'readers') {
        child.removeAllListeners()
        resolve(new ProcessContext(child, message.readers))
      } else if (message.type === 'module_missing') {
        reject(new Error(libelleNatif('pcscMissing'), { cause: message.failure.message }))
      } else if (message.type === 'failure') {
        reject(toError(message.failure))
      }
    })
  }).catch((error) => {
    child.kill('SIGKILL')
    throw error
  })
}

const processEnded = () => new PcscError('The PC/SC process has ended', SCARD_E_NO_SERVICE)
const toError = ({ message, code }: PcscFailure) => new PcscError(message, code)

class ProcessContext implements PcscContext {
  private readonly readers = new Map<string, ProcessReader>()
  private readonly requests = new Map<number, { resolve(value: unknown): void; reject(error: Error): void }>()
  private listener: PcscListener | undefined
  private lastId = 0

  constructor(
    private readonly child: ChildProcess,
    private reports: readonly ReaderReport[],
  ) {
    child.on('message', (message: PcscMessage) => this.receive(message))
    child.on('error', () => {}) // what was under way fails when it exits
    child.on('exit', () => {
      this.interrupt()
      this.listener?.contextFailed(processEnded())
    })
  }

  follow(listener: PcscListener): void {
    this.listener = listener
    this.reportChanges()
  }

  close(): void {
    this.listener = undefined
    this.child.kill('SIGKILL')
    this.interrupt()
  }

  private receive(message: PcscMessage): void {
    if (message.type === 'answer') {
      const request = this.requests.get(message.id)
      this.requests.delete(message.id)
      if (message.failure) request?.reject(toError(message.failure))
      else request?.resolve(message.value)
    } else if (message.type === 'readers') {
      this.reports = message.readers
      this.reportChanges()
    } else {
      this.listener?.contextFailed(toError(message.failure))
    }
  }

  private reportChanges(): void {
    const present = new Set(this.reports.map(({ name }) => name))
    for (const reader of this.readers.values()) {
      if (present.has(reader.name)) continue
      this.readers.delete(reader.name)
      this.listener?.readerGone(reader)
    }
    for (const { name, state, atr } of this.reports) {
      const known = this.readers.get(name)
      const reader = known ?? new ProcessReader(name, this.ask)
      if (!known) {
        this.readers.set(name, reader)
        this.listener?.readerArrived(reader)
      }
      if (reader.status && reader.status.state === state && sameBytes(reader.status.atr, atr)) continue
      reader.status = { state, atr }
      this.listener?.readerStatus(reader, reader.status)
      if (state & SCARD_STATE_UNAVAILABLE) this.listener?.readerFailed(reader, new PcscError('Reader unavailable'))
    }
  }

  private readonly ask: Ask = (request) =>
    new Promise((resolve, reject) => {
      if (!this.child.connected) return reject(processEnded())
      const id = ++this.lastId
      this.requests.set(id, { resolve, reject })
      this.child.send({ id, request })
    })

  private interrupt(): void {
    for (const { reject } of this.requests.values()) reject(processEnded())
    this.requests.clear()
  }
}

type Ask = (request: PcscRequest) => Promise<unknown>

class ProcessReader implements PcscReader {
  status: ReaderStatus | undefined

  constructor(
    readonly name: string,
    private readonly ask: Ask,
  ) {}

  async connect(mode: 'shared' | 'exclusive'): Promise<PcscConnection> {
    const { ask, name: reader } = this
    const protocol = await ask({ action: 'connect', reader, exclusive: mode === 'exclusive' })
    return {
      protocol: (protocol as number) || undefined,
      transmit: (command, bufferSize) =>
        ask({ action: 'transmit', reader, command, bufferSize }) as Promise<Uint8Array>,
      async disconnect(disposition) {
        await ask({ action: 'disconnect', reader, reset: disposition === 'reset' })
      },
    }
  }
}
