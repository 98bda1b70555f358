import { openSync } from 'node:fs'
import { link, rename, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { answerOthers, ask, listen, PATIENCE_MS, RETRY_MS } from '../instancePipe'
import type { InstanceLock } from '../lifecycle'

/**
 * Makes this process the only one on a user-data folder, or answers null when another one runs; that one is told.
 *
 * The running instance listens on a socket in the folder, which only its owner can enter.
 */
export async function takeInstanceLock(folder: string, onSecondInstance: () => void): Promise<InstanceLock | null> {
  const socket = join(folder, 'instance')
  const own = `${socket}-${process.pid}`
  await rm(own, { force: true })
  const server = await listen(shorten(own))
  const end = Date.now() + PATIENCE_MS
  try {
    while (Date.now() < end) {
      // A second name for a file is given to one process only, even when two ask at once.
      if (await isGiven(link(own, socket))) return answerOthers(server, onSecondInstance)
      const answer = await ask(shorten(socket), end - Date.now())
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
  if ((await ask(shorten(leftover), RETRY_MS)) !== 'nobody') await isGiven(link(leftover, socket))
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
