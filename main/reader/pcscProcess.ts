/**
 * Talks to the PC/SC service, in a process of its own.
 *
 * Its calls block for as long as the service, a reader, a card or another program's transaction does, some of them even
 * the end of the process that made them. Here they hold up nobody else, and whoever started this process can end it.
 */
import { setTimeout as delay } from 'node:timers/promises'
import { type ReaderReport, SCARD_E_NO_SERVICE, SCARD_E_NO_SMARTCARD, SCARD_E_SERVICE_STOPPED } from './pcsc'
import type { PcscCard, PcscService } from './pcscLibrary'

export type PcscRequest = { reader: string } & (
  | { action: 'connect'; exclusive: boolean }
  | { action: 'transmit'; command: Uint8Array; bufferSize: number }
  | { action: 'disconnect'; reset: boolean }
)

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

type Library = typeof import('./pcscLibrary')

/** A reader that arrives between two waits is only found by looking again. */
const WAIT_MS = 1000

const send = (message: PcscMessage) => process.send?.(message)

// It lives exactly as long as its owner, who also receives the terminal's signals.
process.on('disconnect', () => process.kill(process.pid, 'SIGKILL'))
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => {})

await start()

async function start() {
  let library: Library
  try {
    library = await import('./pcscLibrary')
  } catch (error) {
    send({ type: 'module_missing', failure: describe(error) })
    return
  }
  try {
    const service = await reachService(library)
    serve(await library.PcscService.open(), library)
    await followReaders(service)
  } catch (error) {
    send({ type: 'failure', failure: describe(error) })
  }
}

/** Windows runs its service only while a reader is plugged in: without one there are no readers, and nothing has failed. */
async function reachService({ PcscService }: Library): Promise<PcscService> {
  for (let isFirst = true; ; isFirst = false) {
    try {
      return await PcscService.open()
    } catch (error) {
      const isStopped = [SCARD_E_NO_SERVICE, SCARD_E_SERVICE_STOPPED].includes(describe(error).code ?? 0)
      // Later it may be just starting, and answer with any other error.
      if (process.platform !== 'win32' || (isFirst && !isStopped)) throw error
      if (isFirst) send({ type: 'readers', readers: [] })
      await delay(WAIT_MS)
    }
  }
}

async function followReaders(service: PcscService) {
  let readers = await service.listReaders()
  send({ type: 'readers', readers })
  let lastFailure = ''
  for (;;) {
    try {
      await service.waitForChange(readers, WAIT_MS)
      const current = await service.listReaders()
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

function fingerprint(readers: readonly ReaderReport[]): string {
  return readers.map(({ name, state, atr }) => `${name}\0${state}\0${atr}`).join('\n')
}

/** Answers requests one after another: a disconnection would wait for a running command anyway. */
function serve(service: PcscService, { pcscFailure }: Library) {
  const cards = new Map<string, PcscCard>()
  let previous = Promise.resolve()

  async function answer(request: PcscRequest): Promise<number | Uint8Array | undefined> {
    const { reader } = request
    const card = cards.get(reader)
    switch (request.action) {
      case 'connect': {
        cards.delete(reader)
        await card?.disconnect('leave').catch(() => {}) // a connection that has failed is gone all the same
        const opened = await service.connect(reader, request.exclusive ? 'exclusive' : 'shared')
        cards.set(reader, opened)
        return opened.protocol
      }
      case 'transmit': {
        if (!card) throw pcscFailure(SCARD_E_NO_SMARTCARD)
        return card.transmit(request.command, request.bufferSize)
      }
      case 'disconnect': {
        cards.delete(reader)
        await card?.disconnect(request.reset ? 'reset' : 'leave')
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
