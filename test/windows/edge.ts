import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { type AddressInfo, createServer, type Socket } from 'node:net'
import type { Readable, Writable } from 'node:stream'

/** Edge's window as Windows sees it, after each change. */
export interface FenetreEdge {
  visible: boolean
  minimised: boolean
  maximised: boolean
  hasIcon: boolean
  left: number
  top: number
  right: number
  bottom: number
}

/** The real Chromium behind the stand-in for Edge, which runs where Windows is imitated. */
export interface Edge {
  port: number
  /** All states of the window since it was opened. */
  etats: FenetreEdge[]
  /** Called when the user closes the window: a real browser then asks the page. */
  onClose: () => void
  arreter(): void
}

/** Starts a Chromium for each connection of the stand-in. `disques` are the folders of Windows' drives. */
export async function ouvrirEdge(disques: Record<string, string>, env: NodeJS.ProcessEnv): Promise<Edge> {
  const chromiums = new Set<ChildProcess>()
  const serveur = createServer((connexion) => {
    connexion.on('error', () => {})
    lireMessages(connexion, (annonce) => {
      const { args } = JSON.parse(traduireChemins(annonce, disques))
      if (!args) {
        return (message) => {
          const etat = JSON.parse(message)
          if (etat === 'close') edge.onClose()
          else edge.etats.push(etat)
        }
      }
      const chromium = lancerChromium(args, env, connexion)
      chromiums.add(chromium)
      const entree = chromium.stdio[3] as Writable
      return (message) => void entree.write(`${traduireChemins(message, disques)}\0`)
    })
  }).listen(0, '127.0.0.1')
  await once(serveur, 'listening')
  const edge: Edge = {
    port: (serveur.address() as AddressInfo).port,
    etats: [],
    onClose: () => {},
    arreter() {
      serveur.close()
      for (const chromium of chromiums) chromium.kill()
    },
  }
  return edge
}

/** `Z:\tmp\a` is `/tmp/a`; a path inside a text of the page has twice as many backslashes, and stays. */
const traduireChemins = (json: string, disques: Record<string, string>) =>
  json.replace(
    /([CZ]):((?:\\\\[^"\\]+)+)/g,
    (_, disque: string, chemin: string) => disques[disque] + chemin.replaceAll('\\\\', '/'),
  )

/** The first message says what the connection is for, and so who receives the others. */
function lireMessages(connexion: Socket, ouvrir: (annonce: string) => (message: string) => void): void {
  let recevoir: ((message: string) => void) | undefined
  let reste: Buffer[] = []
  connexion.on('data', (donnees: Buffer) => {
    let debut = 0
    for (let fin = donnees.indexOf(0); fin >= 0; fin = donnees.indexOf(0, debut)) {
      const message = Buffer.concat([...reste, donnees.subarray(debut, fin)]).toString()
      reste = []
      debut = fin + 1
      if (recevoir) recevoir(message)
      else recevoir = ouvrir(message)
    }
    reste.push(donnees.subarray(debut))
  })
}

function lancerChromium(args: string[], env: NodeJS.ProcessEnv, connexion: Socket): ChildProcess {
  const voulus = args.filter((arg) => !/^--(window-position|headless|edge-)/.test(arg))
  // An installed program opens no port for tests.
  const ajoutes = ['--headless=new', '--no-sandbox', '--remote-debugging-port=0']
  const chromium = spawn('chromium', [...ajoutes, ...voulus], {
    env,
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
  })
  const sortie = chromium.stdio[4] as Readable
  for (const flux of chromium.stdio.slice(3)) flux!.on('error', () => {})
  sortie.pipe(connexion)
  chromium.on('exit', () => connexion.end())
  connexion.on('close', () => chromium.kill())
  return chromium
}
