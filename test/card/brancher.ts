import { connect } from 'node:net'
import { CarteRetiree, type CarteVirtuelle } from './CarteVirtuelle'

export const ATR = { t0: '3b650000' + '5445535431', t1: '3b8501' + '5445535431' + 'a3' }

export interface OptionsBranchement {
  /** What the answer to a command waits for, such as "00 A4 02 0C 02 05 20". */
  attente?: (commande: string) => Promise<unknown> | undefined
}

export interface CarteBranchee {
  /** Takes the card out of the reader. */
  retirer(): void
}

/** Puts the card into a virtual reader (vpcd), which listens on a port or on a local socket. */
export function brancher(
  carte: CarteVirtuelle,
  adresse: number | string,
  { attente }: OptionsBranchement = {},
): Promise<CarteBranchee> {
  const prise = typeof adresse === 'number' ? connect(adresse, '127.0.0.1') : connect(adresse)
  const envoyer = (octets: Uint8Array) => {
    const message = Buffer.alloc(2 + octets.length)
    message.writeUInt16BE(octets.length)
    message.set(octets, 2)
    prise.write(message)
  }
  const recevoir = (message: Buffer) => {
    if (message.length > 1) {
      const reponse = carte.transmettre(message)
      const avant = attente?.(carte.journal.at(-1)!)
      if (avant) void avant.then(() => envoyer(reponse))
      else envoyer(reponse)
    } else if (message[0] === 4) {
      envoyer(Buffer.from(carte.pannes.t0 ? ATR.t0 : ATR.t1, 'hex'))
    } else {
      carte.reinitialiser() // power off, power on, reset
    }
  }

  let recu = Buffer.alloc(0)
  prise.setNoDelay(true)
  prise.on('data', (morceau) => {
    recu = Buffer.concat([recu, morceau])
    try {
      while (recu.length >= 2 && recu.length >= 2 + recu.readUInt16BE()) {
        const fin = 2 + recu.readUInt16BE()
        recevoir(recu.subarray(2, fin))
        recu = recu.subarray(fin)
      }
    } catch (erreur) {
      if (!(erreur instanceof CarteRetiree)) throw erreur
      prise.destroy()
    }
  })
  return new Promise((resoudre, rejeter) => {
    prise.once('error', rejeter)
    prise.once('connect', () => {
      prise.on('error', () => {}) // the reader went away: the card is out
      resoudre({ retirer: () => prise.destroy() })
    })
  })
}
