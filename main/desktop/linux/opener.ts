import { spawn } from 'node:child_process'
import { access } from 'node:fs/promises'
import { resolve } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { checkAddress } from '../address'
import type { Environment } from './sessionBus'

/** On plain desktops the opener runs for as long as the program that it opened. */
const REFUSAL_LIMIT_MS = 5000

export async function openPath(path: string, environment: Environment): Promise<void> {
  await access(path)
  await open(resolve(path), environment)
}

export async function openAddress(address: string, environment: Environment): Promise<void> {
  await open(checkAddress(address), environment)
}

/** The target begins with "/" or a protocol, so that no opener takes it for an option. */
async function open(target: string, environment: Environment): Promise<void> {
  const code = (await run('xdg-open', [target], environment)) ?? (await run('gio', ['open', target], environment))
  if (code !== 0) throw new Error(`Aucun programme de cet ordinateur n’a pu ouvrir ${target}`)
}

/** Exit code of the command; null when it is not installed. */
function run(command: string, args: string[], env: Environment): Promise<number | null> {
  // Whatever it opens lives on when this program ends.
  const child = spawn(command, args, { env, detached: true, stdio: 'ignore' })
  child.unref()
  const ended = new Promise<number | null>((resolve) => {
    child.once('error', () => resolve(null))
    child.once('exit', (code) => resolve(code ?? 1))
  })
  return Promise.race([ended, wait(REFUSAL_LIMIT_MS, 0, { ref: false })])
}
