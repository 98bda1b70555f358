/**
 * Talks to the PC/SC service, in a process of its own.
 *
 * Its calls block for as long as the service, a reader, a card or another program's transaction does, some of them even
 * the end of the process that made them. Here they hold up nobody else, and whoever started this process can end it.
 */
import { setTimeout as attendre } from 'node:timers/promises'
import type { CardInterface, ContextInterface, ReaderInterface, ReaderState } from 'smartcard'

export type DemandePcsc = { lecteur: string } & (
  | { action: 'connecter'; exclusif: boolean }
  | { action: 'transmettre'; commande: Uint8Array; tampon: number }
  | { action: 'deconnecter'; reinitialiser: boolean }
)

export interface EtatLecteur {
  nom: string
  etat: number
  atr: Uint8Array
}

export interface EchecPcsc {
  message: string
  code?: number
}

export type MessagePcsc =
  | { type: 'module_absent'; echec: EchecPcsc }
  /** All readers, at the start and whenever one of them has changed. */
  | { type: 'lecteurs'; lecteurs: EtatLecteur[] }
  | { type: 'echec'; echec: EchecPcsc }
  | { type: 'reponse'; id: number; valeur?: number | Uint8Array; echec?: EchecPcsc }

type Smartcard = typeof import('smartcard')

/** Waiting on it tells of readers that are plugged in. */
const NOUVEAUX_LECTEURS: ReaderState = { name: '\\\\?PnP?\\Notification', state: 0, changed: false, atr: null }
const SCARD_STATE_CHANGED = 0x02
const SCARD_E_UNKNOWN_READER = 0x80100009
/** A reader that arrives between two waits is only found by looking again. */
const ATTENTE_MS = 1000

const envoyer = (message: MessagePcsc) => process.send?.(message)

// It lives exactly as long as its owner, who also receives the terminal's signals.
process.on('disconnect', () => process.kill(process.pid, 'SIGKILL'))
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => {})

await demarrer()

async function demarrer() {
  let smartcard: Smartcard
  try {
    smartcard = await import('smartcard')
  } catch (erreur) {
    envoyer({ type: 'module_absent', echec: decrire(erreur) })
    return
  }
  try {
    servir(smartcard)
    await suivreLecteurs(new smartcard.Context())
  } catch (erreur) {
    envoyer({ type: 'echec', echec: decrire(erreur) })
  }
}

async function suivreLecteurs(contexte: ContextInterface) {
  let lecteurs = contexte.listReaders().map(decrireLecteur)
  envoyer({ type: 'lecteurs', lecteurs })
  let dernierEchec = ''
  for (;;) {
    try {
      const connus = lecteurs.map(({ nom, etat }) => ({
        ...NOUVEAUX_LECTEURS,
        name: nom,
        state: (etat & ~SCARD_STATE_CHANGED) >>> 0,
      }))
      await contexte.waitForChange([...connus, NOUVEAUX_LECTEURS], ATTENTE_MS).catch((erreur: unknown) => {
        // One of them has just been unplugged.
        if (decrire(erreur).code !== SCARD_E_UNKNOWN_READER) throw erreur
      })
      const actuels = contexte.listReaders().map(decrireLecteur)
      // When one is unplugged meanwhile, the library knows the state of none.
      if (actuels.some(({ etat }) => etat === 0)) continue
      if (empreinte(actuels) !== empreinte(lecteurs)) envoyer({ type: 'lecteurs', lecteurs: actuels })
      lecteurs = actuels
      dernierEchec = ''
    } catch (erreur) {
      const echec = decrire(erreur)
      if (echec.message !== dernierEchec) envoyer({ type: 'echec', echec })
      dernierEchec = echec.message
      await attendre(ATTENTE_MS)
    }
  }
}

function decrireLecteur({ name, state, atr }: ReaderInterface): EtatLecteur {
  return { nom: name, etat: state, atr: Uint8Array.from(atr ?? []) }
}

function empreinte(lecteurs: readonly EtatLecteur[]): string {
  return lecteurs.map(({ nom, etat, atr }) => `${nom}\0${etat}\0${atr}`).join('\n')
}

/** Answers requests one after another: a disconnection would wait for a running command anyway, and hold up this loop. */
function servir(smartcard: Smartcard) {
  const contexte = new smartcard.Context()
  const cartes = new Map<string, CardInterface>()
  let precedente = Promise.resolve()

  async function repondre(demande: DemandePcsc): Promise<number | Uint8Array | undefined> {
    const { lecteur } = demande
    const carte = cartes.get(lecteur)
    switch (demande.action) {
      case 'connecter': {
        cartes.delete(lecteur)
        try {
          carte?.disconnect()
        } catch {
          // A connection that has failed is gone all the same.
        }
        const trouve = contexte.listReaders().find(({ name }) => name === lecteur)
        if (!trouve) throw smartcard.createPCSCError('Unknown reader', SCARD_E_UNKNOWN_READER)
        const mode = demande.exclusif ? smartcard.SCARD_SHARE_EXCLUSIVE : smartcard.SCARD_SHARE_SHARED
        const nouvelle = await trouve.connect(mode, smartcard.SCARD_PROTOCOL_T0 | smartcard.SCARD_PROTOCOL_T1)
        cartes.set(lecteur, nouvelle)
        return nouvelle.protocol
      }
      case 'transmettre': {
        if (!carte) throw new Error('Card is not connected')
        return carte.transmit(Buffer.from(demande.commande), { maxRecvLength: demande.tampon })
      }
      case 'deconnecter': {
        cartes.delete(lecteur)
        carte?.disconnect(demande.reinitialiser ? smartcard.SCARD_RESET_CARD : smartcard.SCARD_LEAVE_CARD)
        return undefined
      }
    }
  }

  process.on('message', ({ id, demande }: { id: number; demande: DemandePcsc }) => {
    precedente = precedente.then(async () => {
      try {
        envoyer({ type: 'reponse', id, valeur: await repondre(demande) })
      } catch (erreur) {
        envoyer({ type: 'reponse', id, echec: decrire(erreur) })
      }
    })
  })
}

function decrire(erreur: unknown): EchecPcsc {
  const { message, code } = erreur as { message?: string; code?: unknown }
  return { message: message ?? String(erreur), ...(typeof code === 'number' && { code }) }
}
