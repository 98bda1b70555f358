import { readdir, rm, stat } from 'node:fs/promises'
import { join } from 'node:path'

/** What a write in progress is called, until it takes the place of the file. */
const TEMPORARY = /^\..+\.[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}\.tmp$/

/** Removes the unfinished files of a program that was killed while it wrote. Those of this one are younger than it. */
export async function removeUnfinishedWrites(dataFolder: string): Promise<void> {
  const folders = [dataFolder, join(dataFolder, 'exports')]
  const drivers = await readdir(join(dataFolder, 'exports')).catch(() => [])
  for (const driver of drivers) folders.push(join(dataFolder, 'exports', driver))
  for (const folder of folders) {
    for (const name of await readdir(folder).catch(() => [])) {
      const file = join(folder, name)
      if (!TEMPORARY.test(name)) continue
      const { mtimeMs } = await stat(file).catch(() => ({ mtimeMs: Number.POSITIVE_INFINITY }))
      if (mtimeMs < performance.timeOrigin) await rm(file, { force: true })
    }
  }
}
