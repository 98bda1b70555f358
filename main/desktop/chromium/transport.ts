import { readFile } from 'node:fs/promises'
import { promisify } from 'node:util'
import { gunzipSync, gzip } from 'node:zlib'
import { announceJson, type Base64, besideLongBytes, pack, unpack } from '../../../shared/bridge/packing'
import {
  type BridgeSurroundings,
  COMPRESS_FROM,
  type HostMessage,
  isCompressed,
  type PageMessage,
  read,
  write,
} from '../../../shared/bridge/wire'
import { errorMessage } from '../../../shared/errorMessage'
import { JsonFile } from '../JsonFile'
import type { BridgeEnd, MainWindow, Sender } from '../shell'
import type { DevToolsSession } from './devtools'
import { chooseFile, giveBytes, takeBytes } from './longBytes'

/** The context of the bridge in each document, and the function by which it reaches this process. */
const CONTEXT = 'velmora'
const BINDING = 'velmoraToMain'

const base64: Base64 = {
  encode: (bytes) => Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength).toString('base64'),
  decode: (text) => new Uint8Array(Buffer.from(text, 'base64')),
}

/** A message of the page that concerns its window and no channel. */
export type WindowMessage = Exclude<PageMessage, { kind: 'request' | 'message' }>

type PageRequest = Extract<PageMessage, { kind: 'request' }>

interface Document {
  contextId: number
  isTopFrame: boolean
  frameId: string
}

/** The main process's end of the bridge, for the documents of one page of Chromium. */
export class PageTransport {
  private readonly documents = new Map<number, Document>()
  private readonly addresses = new Map<string, string>()
  /** What is being packed or unpacked on its way through the bridge. */
  private readonly underway = new Set<Promise<unknown>>()

  constructor(
    private readonly session: DevToolsSession,
    private readonly topFrameId: string,
    private readonly profile: string,
    private readonly window: MainWindow,
    private readonly end: BridgeEnd,
    private readonly receiveWindowMessage: (message: WindowMessage) => void,
  ) {}

  /** From the next document on, pages of this origin have the bridge, which is that script; all others have none. */
  async open(script: string, { origin, isDevelopment }: Omit<BridgeSurroundings, 'constants'>): Promise<void> {
    const { session } = this
    session.on('Runtime.executionContextCreated', ({ context: { id, name, origin: from, auxData } }) => {
      if (name !== CONTEXT || from !== origin) return
      const { frameId } = auxData as { frameId: string }
      this.documents.set(id, { contextId: id, frameId, isTopFrame: frameId === this.topFrameId })
    })
    session.on('Runtime.executionContextDestroyed', ({ executionContextId }) => {
      this.documents.delete(executionContextId)
    })
    session.on('Runtime.executionContextsCleared', () => this.documents.clear())
    session.on('Page.frameNavigated', ({ frame }) => this.addresses.set(frame.id, frame.url))
    session.on('Page.navigatedWithinDocument', ({ frameId, url }) => this.addresses.set(frameId, url))
    session.on('Runtime.bindingCalled', ({ name, payload, executionContextId }) => {
      const document = this.documents.get(executionContextId)
      if (name === BINDING && document) this.receive(payload, document)
    })

    const surroundings: BridgeSurroundings = { origin, isDevelopment, constants: this.end.constants }
    const source = `((surroundings, sendToMain) => {${script}})(${JSON.stringify(surroundings)}, globalThis.${BINDING})`
    // Carried out in this order. First among the page's own scripts, then in the bridge's own context: it counts on that.
    await Promise.all([
      session.send('Runtime.enable'),
      session.send('Runtime.addBinding', { name: BINDING, executionContextName: CONTEXT }),
      session.send('Page.addScriptToEvaluateOnNewDocument', { source }),
      session.send('Page.addScriptToEvaluateOnNewDocument', { source, worldName: CONTEXT }),
    ])
  }

  /** Pushes an event to the page in the window's top frame. */
  sendEvent(event: string, payload: unknown): void {
    const document = [...this.documents.values()].findLast(({ isTopFrame }) => isTopFrame)
    if (document) this.pushEvent(document, event, payload)
  }

  /** Settled once the documents have their answers, and have done and sent what they had begun. */
  async catchUp(): Promise<void> {
    await Promise.allSettled(this.underway)
    const question = { expression: 'catchUp()', awaitPromise: true }
    const asked = [...this.documents.keys()].map((contextId) =>
      this.session.send('Runtime.evaluate', { ...question, contextId }),
    )
    await Promise.allSettled(asked) // a document that is gone sends nothing more
  }

  private receive(text: string, document: Document): void {
    const plain = isCompressed(text) ? gunzipSync(Buffer.from(text, 'base64')).toString() : text
    const { message, packed } = read<PageMessage>(plain)
    switch (message.kind) {
      case 'request':
        void this.answer(message, packed, document)
        return
      case 'message':
        this.end.message(message.channel, unpackArguments(packed, base64), this.senderOf(document))
        return
      default:
        this.receiveWindowMessage(message)
    }
  }

  private async answer({ id, channel, long }: PageRequest, packed: string, document: Document): Promise<void> {
    try {
      // Without long bytes the request is carried out at once, in its turn.
      const received = long && (await this.follow(Promise.all(long.map((address) => this.take(address, document)))))
      const args = unpackArguments(packed, besideLongBytes(base64, received ?? []))
      const value = await this.end.request(channel, args, this.senderOf(document))
      await this.follow(this.give(id, value, document))
    } catch (error) {
      this.deliver(document, write({ kind: 'answer', id, failed: true }, pack(errorMessage(error), base64)))
    }
  }

  private async give(id: number, value: unknown, document: Document): Promise<void> {
    let answer: string
    if (value instanceof JsonFile) {
      const head = write({ kind: 'answer', id, failed: false }, announceJson(value.invalid))
      const text = await value.use(async (path) =>
        (await this.letRead(document, head, path)) ? null : readFile(path, 'utf8'),
      )
      if (text === null) return
      answer = head + text
    } else {
      const longAnswer: Uint8Array[] = []
      const text = pack(value, besideLongBytes(base64, longAnswer))
      const given = await Promise.all(
        longAnswer.map((bytes) => giveBytes(this.session, document.contextId, bytes, this.profile)),
      )
      answer = write({ kind: 'answer', id, failed: false, ...(given.length > 0 && { long: given }) }, text)
    }
    this.deliver(document, answer.length < COMPRESS_FROM ? answer : await compress(answer))
  }

  private async follow<T>(work: Promise<T>): Promise<T> {
    this.underway.add(work)
    try {
      return await work
    } finally {
      this.underway.delete(work)
    }
  }

  private take(address: string, { contextId }: Document): Promise<Uint8Array> {
    return takeBytes(this.session, contextId, address)
  }

  /** The document receives the head and then the file's text; false when it can't read the file. */
  private async letRead({ contextId }: Document, head: string, path: string): Promise<boolean> {
    const { session } = this
    try {
      const { exceptionDetails } = await session.send('Runtime.callFunctionOn', {
        functionDeclaration: 'async function (head) { receiveFromMain(head + (await this.files[0].text())) }',
        arguments: [{ value: head }],
        objectId: await chooseFile(session, contextId, path),
        awaitPromise: true,
      })
      return exceptionDetails === undefined
    } catch {
      return false
    }
  }

  /** Events stay uncompressed: so they arrive in the order in which they were sent. */
  private pushEvent(document: Document, event: string, payload: unknown): void {
    const message = { kind: 'event', event } as HostMessage
    this.deliver(document, write(message, pack(payload, base64)))
  }

  private deliver({ contextId }: Document, text: string): void {
    if (!this.documents.has(contextId)) return
    const call = {
      functionDeclaration: 'function (text) { receiveFromMain(text) }',
      arguments: [{ value: text }],
      executionContextId: contextId,
    }
    // The document can go while the message is on its way: then nobody waits for it any more.
    this.session.send('Runtime.callFunctionOn', call).catch(() => {})
  }

  private senderOf(document: Document): Sender {
    return {
      window: this.window,
      isTopFrame: document.isTopFrame,
      url: this.addresses.get(document.frameId) ?? '',
      isAlive: () => this.documents.has(document.contextId),
      send: (event, payload) => this.pushEvent(document, event, payload),
    }
  }
}

const unpackArguments = (packed: string, bytes: Base64) => Object.assign([], unpack(packed, bytes)) as unknown[]

async function compress(text: string): Promise<string> {
  return (await promisify(gzip)(text, { level: 1 })).toString('base64')
}
