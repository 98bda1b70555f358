import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { ShellFacts } from '../desktop/shell'

/** Whether another version has been installed over the one that runs, which may have lived in the tray for weeks. */
export async function isReplaced({ isPackaged, applicationFolder, applicationVersion }: ShellFacts): Promise<boolean> {
  if (!isPackaged) return false
  try {
    const { version } = JSON.parse(await readFile(join(applicationFolder, 'package.json'), 'utf8'))
    return typeof version === 'string' && version !== applicationVersion
  } catch {
    return false // an installation that is just going on: the running program is still whole
  }
}
