import { type ChildProcess, execFile, spawn } from 'node:child_process'
import { once } from 'node:events'
import type { Readable } from 'node:stream'
import { setTimeout as attendre } from 'node:timers/promises'
import { promisify } from 'node:util'
import { XServer } from '../main/desktop/linux/xServer'

/** A screen that nobody sees, with a window manager, for one test. */
export interface Ecran {
  env: { DISPLAY: string }
  /** The whole screen as a PNG file, with whatever stands in front of the program. */
  photographier(fichier: string): Promise<void>
  /** Moves the real pointer and presses real keys, such as `'key', 'ctrl+plus'` or `'mousemove', '600', '16', 'click', '1'`. */
  xdotool(...args: string[]): Promise<void>
  /** Titles of the windows that can be seen, the minimised ones included. */
  fenetres(): Promise<string[]>
  /** Minimises a window as the task bar would. */
  minimiserFenetre(titre: string): Promise<void>
  /** Closes a window as its title bar or Alt+F4 would. */
  fermerFenetre(titre: string): Promise<void>
  arreter(): Promise<void>
}

export async function demarrerEcran({ largeur = 1600, hauteur = 1000 } = {}): Promise<Ecran> {
  const taille = `${largeur}x${hauteur}x24`
  const options = ['-displayfd', '3', '-screen', '0', taille, '-nolisten', 'tcp', '-noreset']
  const xvfb = spawn('Xvfb', options, { stdio: ['ignore', 'ignore', 'ignore', 'pipe'] })
  const numero = await Promise.race([once(xvfb.stdio[3] as Readable, 'data'), echec(xvfb)])
  const env = { DISPLAY: `:${String(numero).trim()}` }
  const openbox = spawn('openbox', [], { env: { ...process.env, ...env }, stdio: 'ignore' })
  const arretUrgent = () => {
    openbox.kill('SIGKILL')
    xvfb.kill('SIGKILL')
  }
  process.once('exit', arretUrgent)
  const serveur = await XServer.open(env.DISPLAY)
  while ((await serveur.readNumbers(serveur.root, '_NET_SUPPORTING_WM_CHECK')).length === 0) await attendre(10)

  const lister = async () => {
    const fenetres = await serveur.readNumbers(serveur.root, '_NET_CLIENT_LIST')
    return Promise.all(fenetres.map(async (id) => ({ id, titre: await serveur.readText(id, '_NET_WM_NAME') })))
  }
  const demander = async (voulue: string, message: string, donnees: number[]) => {
    const fenetre = (await lister()).find(({ titre }) => titre === voulue)
    if (!fenetre) throw new Error(`No window "${voulue}" on the screen`)
    await serveur.askWindowManager(fenetre.id, message, donnees)
  }
  const executer = async (commande: string, args: string[]) => {
    await promisify(execFile)(commande, args, { env: { ...process.env, ...env } })
  }
  return {
    env,
    photographier: (fichier) => executer('import', ['-window', 'root', fichier]),
    xdotool: (...args) => executer('xdotool', args),
    fenetres: async () => (await lister()).map(({ titre }) => titre),
    minimiserFenetre: (titre) => demander(titre, 'WM_CHANGE_STATE', [3]),
    fermerFenetre: (titre) => demander(titre, '_NET_CLOSE_WINDOW', [0, 2]),
    async arreter() {
      process.removeListener('exit', arretUrgent)
      serveur.close()
      openbox.kill()
      xvfb.kill()
      if (xvfb.exitCode === null) await once(xvfb, 'exit')
    },
  }
}

const echec = async (processus: ChildProcess): Promise<never> => {
  const [code] = await once(processus, 'exit')
  throw new Error(`Xvfb ended with code ${code}`)
}
