import { once } from 'node:events'
import { connect, createServer, type Server } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import type { InstanceLock } from './lifecycle'

/** Longer than an instance takes to quit, even when its page and its disk hang. */
export const PATIENCE_MS = 25_000
export const RETRY_MS = 50
const HERE = 'here'

export async function listen(address: string): Promise<Server> {
  const server = createServer().listen(address)
  await once(server, 'listening')
  return server
}

/** Tells every later start that this instance runs. */
export function answerOthers(server: Server, onSecondInstance: () => void): InstanceLock {
  let leaving = false
  server.on('connection', (socket) => {
    socket.on('error', () => {})
    if (leaving) return // the connection ends with this process
    socket.end(HERE)
    onSecondInstance()
  })
  return {
    leave: () => {
      leaving = true
    },
    release: () => new Promise((closed) => server.close(() => closed())),
  }
}

/** Whether an instance listens there and goes on; one that hangs counts as running. */
export async function ask(address: string, patienceMs: number): Promise<'here' | 'leaving' | 'nobody'> {
  const socket = connect(address)
  const answer = once(socket, 'data').then(() => 'here' as const)
  const end = once(socket, 'close').then(() => 'leaving' as const)
  answer.catch(() => {})
  end.catch(() => {})
  try {
    return await Promise.race([answer, end, wait(patienceMs, 'here' as const, { ref: false })])
  } catch {
    return 'nobody'
  } finally {
    socket.destroy()
  }
}
