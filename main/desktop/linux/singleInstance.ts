import { once } from 'node:events'
import { openSync } from 'node:fs'
import { link, rename, rm } from 'node:fs/promises'
import { connect, createServer, type Server } from 'node:net'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { InstanceLock } from '../lifecycle'

/** Longer than an instance takes to quit. */
const PATIENCE_MS = 10_000
const RETRY_MS = 50
const HERE = 'here'

/**
 * Makes this process the only one on a user-data folder, or answers null when another one runs; that one is told.
 *
 * The running instance listens on a socket in the folder, which only its owner can enter.
 */
export async function takeInstanceLock(folder: string, onSecondInstance: () => void): Promise<InstanceLock | null> {
  const socket = join(folder, 'instance')
  const own = `${socket}-${process.pid}`
  await rm(own, { force: true })
  const server = await listen(own)
  const end = Date.now() + PATIENCE_MS
  try {
    while (Date.now() < end) {
      // A second name for a file is given to one process only, even when two ask at once.
      if (await isGiven(link(own, socket))) return answerOthers(server, onSecondInstance)
      const answer = await ask(socket, end - Date.now())
      if (answer === 'here') break
      if (answer === 'nobody') await removeLeftover(socket, own)
      else await wait(RETRY_MS) // the other one is just ending
    }
    server.close()
    return null
  } finally {
    await rm(own, { force: true })
  }
}

/** A crash leaves the socket behind. Another start may have taken its place meanwhile: that one gets its name back. */
async function removeLeftover(socket: string, own: string): Promise<void> {
  const leftover = `${own}-old`
  if (!(await isGiven(rename(socket, leftover)))) return
  if ((await ask(leftover, RETRY_MS)) !== 'nobody') await isGiven(link(leftover, socket))
  await rm(leftover, { force: true })
}

const isGiven = (change: Promise<void>) =>
  change.then(
    () => true,
    (error: NodeJS.ErrnoException) => {
      if (error.code === 'EEXIST' || error.code === 'ENOENT') return false
      throw error
    },
  )

/** The system takes no more than 107 characters for a socket, and folders can be longer. */
function shorten(path: string): string {
  const [folder = '', name = ''] = [path.slice(0, path.lastIndexOf('/')), path.slice(path.lastIndexOf('/') + 1)]
  if (!folders.has(folder)) folders.set(folder, openSync(folder, 'r'))
  return `/proc/self/fd/${folders.get(folder)}/${name}`
}
const folders = new Map<string, number>()

async function listen(path: string): Promise<Server> {
  const server = createServer().listen(shorten(path))
  await once(server, 'listening')
  return server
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
    release: () => new Promise((closed) => server.close(() => closed())),
  }
}

/** Whether an instance holds the socket and goes on; one that hangs counts as running. */
async function ask(path: string, patienceMs: number): Promise<'here' | 'leaving' | 'nobody'> {
  const socket = connect(shorten(path))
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
