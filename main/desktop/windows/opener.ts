import { access } from 'node:fs/promises'
import { resolve } from 'node:path'
import { promisify } from 'node:util'
import { checkAddress } from '../address'
import { claimForeground, shellExecute } from './win32'

const SHOW_NORMAL = 1
/** Everything above it is no failure. */
const LAST_FAILURE = 32

export async function openPath(path: string): Promise<void> {
  await access(path)
  await open(resolve(path))
}

export async function openAddress(address: string): Promise<void> {
  await open(checkAddress(address))
}

async function open(target: string): Promise<void> {
  claimForeground()
  // Without a verb, as after a double click: where no program is set for a file, Windows asks for one.
  const result = await promisify(shellExecute.async)(0, null, target, null, null, SHOW_NORMAL)
  if (result <= LAST_FAILURE) throw new Error(`Aucun programme de cet ordinateur n’a pu ouvrir ${target}`)
}
