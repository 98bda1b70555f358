import { type ChildProcess, execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import { closeSync, openSync, readFileSync } from 'node:fs'
import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { cheminWindows } from './chemin'
import { type Edge, ouvrirEdge } from './edge'

/** A Windows desktop, as wine imitates it on the screen that the environment names. */
export interface OrdinateurWindows {
  edge: Edge
  /** What its programs find in their environment. */
  env: NodeJS.ProcessEnv
  /** What starts a script of the main process. */
  commande(script: string): [programme: string, ...args: string[]]
  /** Starts a program that writes to the console below: Windows' Node.js cannot write to the pipes of Linux. */
  lancer(programme: string, args: readonly string[]): ChildProcess
  console(): string
  /** Asks a program to end, as an installer does. */
  demanderFin(programme: string): Promise<void>
  /** Wine shows notifications, but never tells that one was clicked: so this does, in the words of Windows. */
  cliquerNotification(): Promise<void>
  /** What starts at login, as Windows lists it. */
  lireDemarrage(): Promise<string>
  /** Logs the user out. */
  fermerSession(): Promise<void>
  arreter(): Promise<void>
}

/** Registry key of what starts when its user logs in. */
export const DEMARRAGE = 'HKCU\\Software\\Microsoft\\Windows\\CurrentVersion\\Run'

/** Programs of Windows' own, such as `reg`. */
export const wine = (args: readonly string[], env: NodeJS.ProcessEnv = process.env) =>
  promisify(execFile)('wine', args, { env })

const CLIC_SUR_NOTIFICATION = `
  const user32 = require('node:module').createRequire(process.env.VELMORA_MODULES)('koffi').load('user32.dll')
  const find = user32.func('uintptr_t __stdcall FindWindowW(str16, str16)')
  const post = user32.func('bool __stdcall PostMessageW(uintptr_t, uint32_t, uintptr_t, intptr_t)')
  post(find('VelmoraTray', null), 0x8002, 1, 0x405)`

export async function demarrerWindows(env: NodeJS.ProcessEnv, journal: string): Promise<OrdinateurWindows> {
  const edge = await ouvrirEdge({ Z: '', C: `${env.WINEPREFIX}/drive_c` }, env)
  const correction = fileURLToPath(new URL('wine.cjs', import.meta.url))
  const sousWindows = {
    ...env,
    VELMORA_OUTSIDE: String(edge.port),
    VELMORA_USER_DATA: cheminWindows(env.VELMORA_USER_DATA!),
    VELMORA_PAGES: env.VELMORA_PAGES && cheminWindows(env.VELMORA_PAGES),
    NODE_OPTIONS: `--require Z:${correction}`,
  }
  const lancer = (programme: string, args: readonly string[]) => {
    const sortie = openSync(journal, 'a')
    try {
      return spawn('wine', [programme, ...args], { env: sousWindows, stdio: ['ignore', sortie, sortie] })
    } finally {
      closeSync(sortie)
    }
  }
  return {
    edge,
    env: sousWindows,
    commande: (script) => [env.VELMORA_WINDOWS_NODE!, '--enable-source-maps', cheminWindows(script)],
    lancer,
    console: () => readFileSync(journal, 'utf8'),
    async demanderFin(programme) {
      await wine(['taskkill', '/IM', basename(programme)], sousWindows)
    },
    async cliquerNotification() {
      await once(lancer(env.VELMORA_WINDOWS_NODE!, ['--eval', CLIC_SUR_NOTIFICATION]), 'exit')
    },
    async lireDemarrage() {
      const { stdout } = await wine(['reg', 'query', DEMARRAGE], sousWindows)
      return stdout
    },
    async fermerSession() {
      await wine(['wineboot', '--end-session'], sousWindows)
    },
    async arreter() {
      edge.arreter()
      await promisify(execFile)('wineserver', ['--kill'], { env }).catch(() => {})
    },
  }
}
