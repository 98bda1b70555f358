import { existsSync } from 'node:fs'
import { Message, type MessageBus, type MessageLike, sessionBus } from 'dbus-next'

/** A service of the desktop that hangs must not hold up the program. */
const PATIENCE_MS = 5000

export type Environment = Readonly<Record<string, string | undefined>>

/** A connection of its own to the desktop's message bus; null on a desktop without one. */
export async function connectSessionBus(environment: Environment): Promise<MessageBus | null> {
  const busAddress = environment.DBUS_SESSION_BUS_ADDRESS || usualAddress(environment)
  if (!busAddress) return null
  return new Promise((resolve) => {
    try {
      const bus = sessionBus({ busAddress })
      ignoreLateAnswers(bus)
      bus.on('connect', () => resolve(bus))
      // Stays for as long as the connection: without a listener the end of the bus would end the program too.
      bus.on('error', () => resolve(null))
      setTimeout(() => resolve(null), PATIENCE_MS).unref()
    } catch {
      resolve(null)
    }
  })
}

/** Others may still ask something while the connection closes: an answer that no longer leaves is no failure. */
function ignoreLateAnswers(bus: MessageBus) {
  const send = bus.send.bind(bus)
  bus.send = (message) => {
    try {
      send(message)
    } catch {}
  }
}

function usualAddress({ XDG_RUNTIME_DIR }: Environment) {
  const socket = `${XDG_RUNTIME_DIR}/bus`
  return XDG_RUNTIME_DIR && existsSync(socket) ? `unix:path=${socket}` : null
}

/** Calls a method of another program on the bus, and answers what it returns. */
export async function callMethod(bus: MessageBus, call: MessageLike): Promise<unknown[]> {
  let timer: NodeJS.Timeout | undefined
  const silence = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`${call.destination} does not answer ${call.member}`)), PATIENCE_MS)
  })
  try {
    const reply = await Promise.race([bus.call(new Message(call)), silence])
    return reply?.body ?? []
  } finally {
    clearTimeout(timer)
  }
}

/** Follows one signal of the service that holds a well-known name. */
export async function followSignal(
  bus: MessageBus,
  signal: { sender: string; interface: string; member: string },
  listener: (...values: never[]) => void,
): Promise<void> {
  bus.on('message', (message) => {
    if (message.interface === signal.interface && message.member === signal.member) {
      listener(...(message.body as never[]))
    }
  })
  const rule = Object.entries({ type: 'signal', ...signal }).map(([key, value]) => `${key}='${value}'`)
  await callMethod(bus, { ...BUS, member: 'AddMatch', signature: 's', body: [rule.join(',')] })
}

/** The bus itself, as the receiver of a call. */
const BUS = { destination: 'org.freedesktop.DBus', path: '/org/freedesktop/DBus', interface: 'org.freedesktop.DBus' }
