import { lstat, readdir, rm } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import type { ShellFacts } from '../desktop/shell'
import { STAGING } from './linuxInstall'
import { downloadFolder } from './NativeUpdater'

const DAY_MS = 24 * 3600_000

/** Removes the packages of a program that was killed during an update. `apt` may still be reading younger ones. */
export async function removeUpdateLeftovers(facts: ShellFacts): Promise<void> {
  const { temporary, environment } = facts
  const leftovers = [downloadFolder(facts)]
  for (const folder of [temporary, environment.APPIMAGE && dirname(environment.APPIMAGE)]) {
    const names = folder ? await readdir(folder).catch(() => []) : []
    leftovers.push(...names.filter((name) => name.startsWith(STAGING)).map((name) => join(folder!, name)))
  }
  for (const path of leftovers) {
    const found = await lstat(path).catch(() => null)
    // The temporary folder is everybody's: another user's could lead the removal to files of this one.
    const isOwn = found?.uid === (process.getuid?.() ?? found?.uid)
    if (!found || !isOwn || Date.now() - found.mtimeMs < DAY_MS) continue
    await rm(path, { recursive: true, force: true }).catch((failure) => console.error('Update leftovers:', failure))
  }
}
