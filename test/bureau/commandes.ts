import { mkdir, writeFile } from 'node:fs/promises'
import { createServer } from 'node:net'
import { join } from 'node:path'

type Commande = 'zenity' | 'xdg-open'

interface Reponse {
  /** Exit code. */
  code?: number
  /** What the command prints. */
  sortie?: string
}

/** The desktop's commands, which answer what the test prepared in place of opening anything. */
export interface Commandes {
  /** Every command so far, with its arguments. */
  commandes: { commande: Commande; args: string[] }[]
  /** Prepares the next answer of a command. Without one a dialog is dismissed, and whatever is opened opens. */
  repondre(commande: Commande, reponse: Reponse): void
}

const SANS_REPONSE: Record<Commande, Reponse> = { zenity: { code: 1 }, 'xdg-open': { code: 0 } }

export async function installerCommandes(dossier: string) {
  const chemin = join(dossier, 'bin')
  const socket = join(dossier, 'commandes')
  await mkdir(chemin)
  for (const commande of Object.keys(SANS_REPONSE)) {
    await writeFile(join(chemin, commande), script(commande, socket), { mode: 0o755 })
  }

  const commandes: Commandes['commandes'] = []
  const preparees: { commande: Commande; reponse: Reponse }[] = []
  const serveur = createServer((connexion) => {
    connexion.once('data', (donnees) => {
      const recue = JSON.parse(donnees.toString()) as Commandes['commandes'][number]
      commandes.push(recue)
      const prevue = preparees.findIndex(({ commande }) => commande === recue.commande)
      const reponse = prevue < 0 ? SANS_REPONSE[recue.commande] : preparees.splice(prevue, 1)[0]!.reponse
      connexion.end(JSON.stringify(reponse))
    })
  })
  await new Promise<void>((pret) => serveur.listen(socket, pret))

  return {
    chemin,
    commandes,
    repondre(commande: Commande, reponse: Reponse) {
      preparees.push({ commande, reponse })
    },
    fermer: () => serveur.close(),
  }
}

const script = (commande: string, socket: string) => `#!${process.execPath}
const connexion = require('node:net').connect(${JSON.stringify(socket)})
connexion.write(JSON.stringify({ commande: ${JSON.stringify(commande)}, args: process.argv.slice(2) }))
connexion.once('data', (donnees) => {
  const { code = 0, sortie = '' } = JSON.parse(donnees)
  process.stdout.write(sortie, () => process.exit(code))
})
`
