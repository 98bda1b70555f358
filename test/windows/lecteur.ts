import { once } from 'node:events'
import { type AddressInfo, createServer } from 'node:net'
import { ATR } from '../card/brancher'
import { CarteRetiree, type CarteVirtuelle } from '../card/CarteVirtuelle'
import { arreterAvecLeTest } from '../finDeTest'

/** The only card reader of a program under Windows. At first it is not plugged in. */
export interface LecteurWindows {
  /** With it in its environment, a program finds this reader. */
  env: { VELMORA_CARD: string }
  brancher(): void
  /** Whatever card is in it goes with it. */
  debrancher(): void
  /** A card that leaves during a command takes the reader along. */
  inserer(carte: CarteVirtuelle): void
}

/** Answers what `winscard.c` asks, on a connection for each question. */
export async function demarrerLecteurWindows(): Promise<LecteurWindows> {
  let branche = false
  let carte: CarteVirtuelle | undefined
  let insertions = 0
  const debrancher = () => {
    branche = false
    carte = undefined
  }
  const repondre = (question: Uint8Array): Iterable<number> => {
    if (!branche) return []
    if (question.length === 1) return [insertions, ...(carte ? Buffer.from(ATR.t1, 'hex') : [])]
    try {
      return carte?.transmettre(question) ?? []
    } catch (erreur) {
      if (!(erreur instanceof CarteRetiree)) throw erreur
      debrancher()
      return []
    }
  }
  const serveur = createServer((connexion) => {
    connexion.on('error', () => {})
    connexion.on('data', (question) => connexion.end(Uint8Array.from(repondre(question))))
  }).listen(0, '127.0.0.1')
  await once(serveur, 'listening')
  await arreterAvecLeTest(async () => void serveur.close())
  return {
    env: { VELMORA_CARD: String((serveur.address() as AddressInfo).port) },
    brancher() {
      branche = true
    },
    debrancher,
    inserer(nouvelle) {
      carte = nouvelle
      insertions++
    },
  }
}
