import { type ChildProcess, spawn } from 'node:child_process'
import { EventEmitter } from 'node:events'
import type { Duplex } from 'node:stream'
import type { ProtocolMapping } from 'devtools-protocol/types/protocol-mapping'
import { StartFailure } from '../StartFailure'

/** The pipe's own protocol: JSON messages, each ended by a zero byte, on the file descriptors 3 (in) and 4 (out). */
const END_OF_MESSAGE = 0

type Commands = ProtocolMapping.Commands
type DevToolsEvents = ProtocolMapping.Events
type Parameters<M extends keyof Commands> = Commands[M]['paramsType'][0]
type Answer<M extends keyof Commands> = Commands[M]['returnType']

export interface LaunchOptions {
  executable: string
  args: readonly string[]
  env?: NodeJS.ProcessEnv
}

/** One page or worker, as a debugger sees it. */
export interface DevToolsSession {
  send<M extends keyof Commands>(method: M, params?: Parameters<M>): Promise<Answer<M>>
  on<E extends keyof DevToolsEvents>(event: E, listener: (params: DevToolsEvents[E][0]) => void): void
}

/** A running Chromium, driven over its DevTools pipe. */
export interface DevTools {
  attach(targetId: string): Promise<DevToolsSession>
  /** Commands without a session go to the browser itself, the others to the page attached as `sessionId`. */
  send<M extends keyof Commands>(method: M, params?: Parameters<M>, sessionId?: string): Promise<Answer<M>>
  on<E extends keyof DevToolsEvents>(
    event: E,
    listener: (params: DevToolsEvents[E][0], sessionId: string | undefined) => void,
  ): void
  /** Settled when Chromium has ended, for whatever reason; commands still waiting have failed by then. */
  readonly closed: Promise<void>
  /** The browser's own version, such as "156.0.8078.73". */
  version: string
  /** Process id, also that of a wrapper script which Chromium has replaced. */
  readonly pid: number
  /** Ends Chromium at once; `Browser.close` is the polite way. */
  kill(): void
}

interface Message {
  id?: number
  method?: string
  params?: unknown
  sessionId?: string
  result?: unknown
  error?: { message: string }
}

/** The computer's owner lets no program drive this browser. */
export class ForbiddenBrowser extends Error {}

/** With the policy `RemoteDebuggingAllowed` off it writes this to its error output, goes on running and never answers. */
const REFUSAL = 'remote debugging is disallowed'
/** With `DeveloperToolsAvailability` 2 it answers, but gives no page away. */
const NOT_ALLOWED = 'Not allowed'
/** A very slow computer took ten seconds for the first answer. */
const ANSWER_LIMIT_MS = 60_000

export async function launchChromium({ executable, args, env }: LaunchOptions): Promise<DevTools> {
  // What a page saves is for this user alone: the recovery key opens his years.
  const mask = process.umask(0o077)
  const child = spawn(executable, ['--remote-debugging-pipe', ...args], {
    env,
    stdio: ['ignore', 'ignore', 'pipe', 'pipe', 'pipe'],
  })
  process.umask(mask)
  const lastWords = keepLastWords(child)
  const devTools = connect(child, lastWords)
  try {
    const { product } = await Promise.race([devTools.send('Browser.getVersion'), failToAnswer(child, lastWords)])
    devTools.version = /\d[\d.]*/.exec(product)?.[0] ?? ''
  } catch (cause) {
    child.kill('SIGKILL')
    if (cause instanceof ForbiddenBrowser || cause instanceof StartFailure) throw cause
    throw new Error(`Chromium n’a pas pu démarrer (${executable}).`, { cause })
  }
  return devTools
}

/** Fails once nothing more is to be expected of a browser that has just started; settled by nothing else. */
function failToAnswer(child: ChildProcess, lastWords: () => string): Promise<never> {
  return new Promise((_, reject) => {
    child.stderr?.on('data', () => {
      if (lastWords().includes(REFUSAL)) reject(new ForbiddenBrowser(REFUSAL))
    })
    const giveUp = () => reject(new StartFailure('browserSilent', { browser: child.spawnfile }))
    setTimeout(giveUp, ANSWER_LIMIT_MS).unref()
  })
}

interface Waiting {
  resolve: (result: never) => void
  reject: (error: Error) => void
  method: string
  sessionId: string | undefined
}

function connect(child: ChildProcess, lastWords: () => string): DevTools {
  const toBrowser = child.stdio[3] as Duplex
  const fromBrowser = child.stdio[4] as Duplex
  const waiting = new Map<number, Waiting>()
  const events = new EventEmitter().setMaxListeners(0)
  let lastId = 0
  let ended = false

  const receive = ({ id, method, params, sessionId, result, error }: Message) => {
    if (method === 'Target.detachedFromTarget') giveUp(params as { sessionId: string })
    if (method) {
      events.emit(method, params, sessionId)
      return
    }
    const request = waiting.get(id ?? 0)
    if (!request) return
    waiting.delete(id ?? 0)
    if (error) request.reject(new Error(`${request.method}: ${error.message}`))
    else request.resolve(result as never)
  }

  /** Chromium never answers what a page was still asked when it went away. */
  const giveUp = ({ sessionId }: { sessionId: string }) => {
    for (const [id, request] of waiting) {
      if (request.sessionId !== sessionId) continue
      waiting.delete(id)
      request.reject(new Error(`${request.method}: the page is gone.`))
    }
  }

  const closed = new Promise<void>((resolve) => {
    const end = () => {
      ended = true
      for (const { reject, method } of waiting.values())
        reject(new Error(`${method}: Chromium has ended. ${lastWords()}`))
      waiting.clear()
      resolve()
    }
    child.once('error', end)
    child.once('exit', end)
  })

  // Writing to a Chromium that is just ending fails; `closed` tells it to everyone who waits.
  toBrowser.on('error', () => {})
  fromBrowser.on('error', () => {})
  readMessages(fromBrowser, receive)

  const devTools: DevTools = {
    async attach(targetId) {
      const attaching = devTools.send('Target.attachToTarget', { targetId, flatten: true })
      const { sessionId } = await attaching.catch((error: Error) => {
        throw error.message.endsWith(NOT_ALLOWED) ? new ForbiddenBrowser(error.message) : error
      })
      return {
        send: (method, params) => devTools.send(method, params, sessionId),
        on: (event, listener) =>
          devTools.on(event, (params, session) => {
            if (session === sessionId) listener(params)
          }),
      }
    },
    closed,
    version: '',
    pid: child.pid ?? 0,
    send: (method, params, sessionId) =>
      new Promise((resolve, reject) => {
        if (ended) {
          reject(new Error(`${method}: Chromium has ended.`))
          return
        }
        const id = ++lastId
        waiting.set(id, { resolve, reject, method, sessionId })
        toBrowser.write(`${JSON.stringify({ id, method, params, sessionId })}\0`)
      }),
    on: (event, listener) => {
      events.on(event, listener)
    },
    kill: () => {
      child.kill('SIGKILL')
    },
  }
  return devTools
}

function readMessages(stream: Duplex, receive: (message: Message) => void) {
  let parts: Buffer[] = []
  stream.on('data', (chunk: Buffer) => {
    let start = 0
    for (let end = chunk.indexOf(END_OF_MESSAGE); end >= 0; end = chunk.indexOf(END_OF_MESSAGE, start)) {
      parts.push(chunk.subarray(start, end))
      const text = Buffer.concat(parts).toString()
      parts = []
      start = end + 1
      receive(JSON.parse(text))
    }
    if (start < chunk.length) parts.push(chunk.subarray(start))
  })
}

/** Why it ended, as far as it said: its error output is the only hint when it refuses to start. */
function keepLastWords(child: ChildProcess) {
  let text = ''
  child.once('error', ({ message }) => {
    text = message
  })
  child.stderr?.setEncoding('utf8').on('data', (written: string) => {
    text = (text + written).slice(-2000)
  })
  return () => text.trim()
}
