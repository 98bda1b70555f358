import { execFile } from 'node:child_process'
import { promisify } from 'node:util'
import type { Shell } from '../desktop/shell'

/** Opens a file or folder with the program that the system has for it. */
export async function ouvrirChemin(shell: Shell, chemin: string): Promise<void> {
  if (shell.facts.platform === 'darwin' && /\.xlsx$/i.test(chemin)) {
    await promisify(execFile)('open', ['-a', 'Numbers', chemin])
  } else {
    await shell.openPath(chemin)
  }
}

const PROTOCOLES = ['http:', 'https:', 'mailto:']

/** Addresses also come from the network: one that names a local program or an option must not reach the system. */
export async function ouvrirAdresse(shell: Shell, adresse: string): Promise<void> {
  const lue = URL.canParse(adresse) ? new URL(adresse) : null
  if (!lue || !PROTOCOLES.includes(lue.protocol)) throw new Error(`Cette adresse ne peut pas être ouverte : ${adresse}`)
  await shell.openAddress(lue.href)
}
