import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import type { Shell } from '../desktop/shell'

/** Opens a file or folder with the program that the system has for it. */
export async function openFile(shell: Shell, chemin: string): Promise<void> {
  if (shell.facts.platform === 'darwin' && /\.xlsx$/i.test(chemin)) {
    await promisify(execFile)('open', ['-a', 'Numbers', chemin])
  } else {
    await shell.openPath(chemin)
  }
}
