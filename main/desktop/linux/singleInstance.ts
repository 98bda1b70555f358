import { openSync } from 'node:fs'
import { link, readdir, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { answerOthers, ask, listen, PATIENCE_MS, RETRY_MS } from '../instancePipe'
import type { InstanceLock } from '../lifecycle'

/**
 * Makes this process the only one on a user-data folder, or answers null when another one runs; that one is told.
 *
 * The running instance listens on a socket in the folder, which only its owner can enter. The socket stays behind when it
 * ends. The next one takes the next number: were the old name free again for a moment, two starts could each get it.
 */
export async function takeInstanceLock(folder: string, onSecondInstance: () => void): Promise<InstanceLock | null> {
  const own = join(folder, `instance-${process.pid}`)
  // Earlier versions had one name, without a number.
  const socket = (number: number) => join(folder, number ? `instance.${number}` : 'instance')
  await rm(own, { force: true })
  const lock = answerOthers(await listen(shorten(own)), onSecondInstance)
  const end = Date.now() + PATIENCE_MS
  try {
    while (Date.now() < end) {
      const taken = await listNumbers(folder)
      const last = Math.max(0, ...taken)
      const answer = await ask(shorten(socket(last)), end - Date.now())
      if (answer === 'here') break
      if (answer === 'leaving') await wait(RETRY_MS)
      // A second name for a file is given to one process only, even when several ask at once.
      else if (await isGiven(link(own, socket(last + 1)))) {
        for (const number of taken) await rm(socket(number), { force: true })
        return lock
      }
    }
    await lock.release()
    return null
  } finally {
    await rm(own, { force: true })
  }
}

const listNumbers = async (folder: string) =>
  (await readdir(folder)).flatMap((name) => (/^instance(\.\d+)?$/.test(name) ? Number(name.slice(9)) : []))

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
