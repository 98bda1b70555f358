/**
 * Talks to the PC/SC service, in a process of its own.
 *
 * Its calls block for as long as the service, a reader, a card or another program's transaction does, some of them even
 * the end of the process that made them. Here they hold up nobody else, and whoever started this process can end it.
 */
import { setTimeout as delay } from 'node:timers/promises'
import type { CardInterface, ContextInterface, ReaderInterface, ReaderState } from 'smartcard'

export type PcscRequest = { reader: string } & (
  | { action: 'connect'; exclusive: boolean }
  | { action: 'transmit'; command: Uint8Array; bufferSize: number }
  | { action: 'disconnect'; reset: boolean }
)

export interface ReaderReport {
  name: string
  state: number
  atr: Uint8Array
}

export interface PcscFailure {
  message: string
  code?: number
}

export type PcscMessage =
  | { type: 'module_missing'; failure: PcscFailure }
  /** All readers, at the start and whenever one of them has changed. */
  | { type: 'readers'; readers: ReaderReport[] }
  | { type: 'failure'; failure: PcscFailure }
  | { type: 'answer'; id: number; value?: number | Uint8Array; failure?: PcscFailure }

type Smartcard = typeof import('smartcard')

/** Waiting on it tells of readers that are plugged in. */
const NEW_READERS: ReaderState = { name: '\\\\?PnP?\\Notification', state: 0, changed: false, atr: null }
const SCARD_STATE_CHANGED = 0x02
const SCARD_E_UNKNOWN_READER = 0x80100009
const SCARD_E_NO_SMARTCARD = 0x8010000c
/** A reader that arrives between two waits is only found by looking again. */
const WAIT_MS = 1000

const send = (message: PcscMessage) => process.send?.(message)

// It lives exactly as long as its owner, who also receives the terminal's signals.
process.on('disconnect', () => process.kill(process.pid, 'SIGKILL'))
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => {})

await start()

async function start() {
  let smartcard: Smartcard
  try {
    smartcard = await import('smartcard')
  } catch (error) {
    send({ type: 'module_missing', failure: describe(error) })
    return
  }
  try {
    serve(smartcard)
    await followReaders(new smartcard.Context())
  } catch (error) {
    send({ type: 'failure', failure: describe(error) })
  }
}

async function followReaders(context: ContextInterface) {
  let readers = context.listReaders().map(describeReader)
  send({ type: 'readers', readers })
  let lastFailure = ''
  for (;;) {
    try {
      const known = readers.map(({ name, state }) => ({
        ...NEW_READERS,
        name,
        state: (state & ~SCARD_STATE_CHANGED) >>> 0,
      }))
      await context.waitForChange([...known, NEW_READERS], WAIT_MS).catch((error: unknown) => {
        // One of them has just been unplugged.
        if (describe(error).code !== SCARD_E_UNKNOWN_READER) throw error
      })
      const current = context.listReaders().map(describeReader)
      // When one is unplugged meanwhile, the library knows the state of none.
      if (current.some(({ state }) => state === 0)) continue
      if (fingerprint(current) !== fingerprint(readers)) send({ type: 'readers', readers: current })
      readers = current
      lastFailure = ''
    } catch (error) {
      const failure = describe(error)
      if (failure.message !== lastFailure) send({ type: 'failure', failure })
      lastFailure = failure.message
      await delay(WAIT_MS)
    }
  }
}

function describeReader({ name, state, atr }: ReaderInterface): ReaderReport {
  return { name, state, atr: Uint8Array.from(atr ?? []) }
}

function fingerprint(readers: readonly ReaderReport[]): string {
  return readers.map(({ name, state, atr }) => `${name}\0${state}\0${atr}`).join('\n')
}

/** Answers requests one after another: a disconnection would wait for a running command anyway, and hold up this loop. */
function serve(smartcard: Smartcard) {
  const context = new smartcard.Context()
  const cards = new Map<string, CardInterface>()
  let previous = Promise.resolve()

  async function answer(request: PcscRequest): Promise<number | Uint8Array | undefined> {
    const { reader } = request
    const card = cards.get(reader)
    switch (request.action) {
      case 'connect': {
        cards.delete(reader)
        try {
          card?.disconnect()
        } catch {
          // A connection that has failed is gone all the same.
        }
        const found = context.listReaders().find(({ name }) => name === reader)
        if (!found) throw smartcard.createPCSCError('Unknown reader', SCARD_E_UNKNOWN_READER)
        const mode = request.exclusive ? smartcard.SCARD_SHARE_EXCLUSIVE : smartcard.SCARD_SHARE_SHARED
        const opened = await found.connect(mode, smartcard.SCARD_PROTOCOL_T0 | smartcard.SCARD_PROTOCOL_T1)
        cards.set(reader, opened)
        return opened.protocol
      }
      case 'transmit': {
        if (!card) throw smartcard.createPCSCError('Card is not connected', SCARD_E_NO_SMARTCARD)
        return card.transmit(Buffer.from(request.command), { maxRecvLength: request.bufferSize })
      }
      case 'disconnect': {
        cards.delete(reader)
        card?.disconnect(request.reset ? smartcard.SCARD_RESET_CARD : smartcard.SCARD_LEAVE_CARD)
        return undefined
      }
    }
  }

  process.on('message', ({ id, request }: { id: number; request: PcscRequest }) => {
    previous = previous.then(async () => {
      try {
        send({ type: 'answer', id, value: await answer(request) })
      } catch (error) {
        send({ type: 'answer', id, failure: describe(error) })
      }
    })
  })
}

function describe(error: unknown): PcscFailure {
  const { message, code } = error as { message?: string; code?: unknown }
  return { message: message ?? String(error), ...(typeof code === 'number' && { code }) }
}
