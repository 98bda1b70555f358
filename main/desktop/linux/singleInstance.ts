import { once } from 'node:events'
import { connect, createServer, type Server } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'

/** Longer than an instance takes to quit. */
const PATIENCE_MS = 10_000
const RETRY_MS = 50
const HERE = 'here'

export interface InstanceLock {
  /** From now on a second start waits for the end of this process, and then runs in its place. */
  leave(): void
}

/**
 * Makes this process the only one of its name, or answers null when another one runs; that one is told.
 *
 * The name is that of a socket without a file: the system frees it with the process, also after a crash.
 */
export async function takeInstanceLock(name: string, onSecondInstance: () => void): Promise<InstanceLock | null> {
  const address = socketAddress(name)
  const end = Date.now() + PATIENCE_MS
  while (Date.now() < end) {
    const server = await listen(address)
    if (server) return answerOthers(server, onSecondInstance)
    if (await isAnswered(address, end - Date.now())) return null
    await wait(RETRY_MS) // the other one was just ending
  }
  return null
}

/** Versions of Node.js differ in how they end a short name, so this one fills all the 108 bytes that the system allows. */
const socketAddress = (name: string) => `\0${`${name}-${process.getuid?.()}`.padEnd(107, '-')}`

function listen(address: string): Promise<Server | null> {
  return new Promise((resolve, reject) => {
    const server = createServer()
    server.once('error', (error: NodeJS.ErrnoException) => {
      if (error.code === 'EADDRINUSE') resolve(null)
      else reject(error)
    })
    server.listen(address, () => resolve(server))
  })
}

function answerOthers(server: Server, onSecondInstance: () => void): InstanceLock {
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
  }
}

/** Whether the instance that holds the name goes on; one that hangs counts as running. */
async function isAnswered(address: string, patienceMs: number): Promise<boolean> {
  const socket = connect(address)
  const answer = once(socket, 'data').then(() => true)
  const end = once(socket, 'close').then(() => false)
  try {
    return await Promise.race([answer, end, wait(patienceMs, true, { ref: false })])
  } catch {
    return false
  } finally {
    socket.destroy()
  }
}
