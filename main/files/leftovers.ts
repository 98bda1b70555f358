import { readdir, rm, stat } from 'node:fs/promises'
import { basename, join } from 'node:path'

/** What a write or a copy in progress is called, until it takes the place of the file. */
const TEMPORARY = /^\.(.+\.)?[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}\.tmp$/

/** Removes the unfinished files of a program that was killed while it wrote. Those of this one are younger than it. */
export async function removeUnfinishedWrites(dataFolder: string): Promise<void> {
  const exports = join(dataFolder, 'exports')
  const files = [
    ...(await readdir(dataFolder).catch(() => [])).map((name) => join(dataFolder, name)),
    ...(await readdir(exports, { recursive: true }).catch(() => [])).map((path) => join(exports, path)),
  ]
  for (const file of files.filter((path) => TEMPORARY.test(basename(path)))) {
    const { mtimeMs } = await stat(file).catch(() => ({ mtimeMs: Number.POSITIVE_INFINITY }))
    if (mtimeMs < performance.timeOrigin) await rm(file, { force: true })
  }
}
