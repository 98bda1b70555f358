/*
 * Runs PC/SC in a child process and offers it to the main process as a `PcscContext`. Opening
 * waits for the child's first message: a list of readers yields the context, a failure or an early
 * exit rejects. Afterwards requests travel with a number and are settled by the answer bearing it,
 * while new reader lists are compared with the known readers and turned into listener events. When
 * the child exits, pending requests are rejected and a listener still attached is told that the
 * context failed.
 */
import { type ChildProcess, fork } from 'node:child_process'
import { join } from 'node:path'
import { libelleNatif } from '../texts'
import {
  type PcscConnection,
  type PcscContext,
  PcscError,
  type PcscListener,
  type PcscReader,
  type ReaderStatus,
  SCARD_E_NO_SERVICE,
  SCARD_STATE_UNAVAILABLE,
  sameBytes,
} from './pcsc'
import type { DemandePcsc, EchecPcsc, EtatLecteur, MessagePcsc } from './pcscProcess'

/** Built beside the main program. */
const PROGRAMME = join(import.meta.dirname, 'pcsc.js')

/** Opens a PC/SC context, which follows the readers at once. The signal ends it, also while it is still being opened. */
export type CreatePcscContext = (signal: AbortSignal) => Promise<PcscContext>

export const createPcscContext: CreatePcscContext = (signal) => {
  // Aborting the signal kills the child at once. Advanced serialization lets byte arrays cross the
  // channel as such, which JSON would not, and the empty `execArgv` keeps Node flags of the main
  // process from being inherited.
  const processus = fork(PROGRAMME, {
    signal,
    killSignal: 'SIGKILL',
    execArgv: [],
    serialization: 'advanced',
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  })
  return new Promise<PcscContext>((resoudre, rejeter) => {
    processus.once('error', rejeter)
    processus.once('exit', () => rejeter(processusTermine()))
    processus.once('message', (message: MessagePcsc) => {
      if (message.type === 'lecteurs') {
        // The opening listeners go before the context adds its own; otherwise the `once` handlers
        // for exit and error would linger.
        processus.removeAllListeners()
        resoudre(new ContextePcsc(processus, message.lecteurs))
      } else if (message.type === 'module_absent') {
        rejeter(new Error(libelleNatif('pcscMissing'), { cause: message.echec.message }))
      } else if (message.type === 'echec') {
        rejeter(enErreur(message.echec))
      }
    })
  }).catch((erreur) => {
    // A failed opening must not leave a child running, since nobody would hold a context with
    // which to close it.
    processus.kill('SIGKILL')
    throw erreur
  })
}

const processusTermine = () => new PcscError('The PC/SC process has ended', SCARD_E_NO_SERVICE)
const enErreur = ({ message, code }: EchecPcsc) => new PcscError(message, code)

class ContextePcsc implements PcscContext {
  /**
   * By name. A reader keeps the same object as long as it stays in the lists, so the listener can
   * recognise it.
   */
  private readonly lecteurs = new Map<string, Lecteur>()
  private readonly demandes = new Map<number, { resoudre(valeur: unknown): void; rejeter(erreur: Error): void }>()
  private listener: PcscListener | undefined
  private dernierId = 0

  constructor(
    private readonly processus: ChildProcess,
    private etats: readonly EtatLecteur[],
  ) {
    processus.on('message', (message: MessagePcsc) => this.recevoir(message))
    // Node throws an 'error' event that has no listener, and aborting the signal raises one.
    processus.on('error', () => {}) // what was under way fails when it exits
    processus.on('exit', () => {
      this.interrompre()
      this.listener?.contextFailed(processusTermine())
    })
  }

  follow(listener: PcscListener): void {
    this.listener = listener
    this.signalerChangements()
  }

  close(): void {
    // Cleared before the kill, so that the exit caused here is not reported as a failed context.
    this.listener = undefined
    this.processus.kill('SIGKILL')
    this.interrompre()
  }

  private recevoir(message: MessagePcsc): void {
    if (message.type === 'reponse') {
      const demande = this.demandes.get(message.id)
      // An answer whose number is no longer waiting is dropped by the optional calls below.
      this.demandes.delete(message.id)
      if (message.echec) demande?.rejeter(enErreur(message.echec))
      else demande?.resoudre(message.valeur)
    } else if (message.type === 'lecteurs') {
      this.etats = message.lecteurs
      this.signalerChangements()
    } else {
      this.listener?.contextFailed(enErreur(message.echec))
    }
  }

  /**
   * Departures are announced before arrivals and changes of status.
   */
  private signalerChangements(): void {
    const presents = new Set(this.etats.map(({ nom }) => nom))
    for (const lecteur of this.lecteurs.values()) {
      if (presents.has(lecteur.name)) continue
      this.lecteurs.delete(lecteur.name)
      this.listener?.readerGone(lecteur)
    }
    for (const { nom, etat: state, atr } of this.etats) {
      const connu = this.lecteurs.get(nom)
      const lecteur = connu ?? new Lecteur(nom, this.demander)
      if (!connu) {
        this.lecteurs.set(nom, lecteur)
        this.listener?.readerArrived(lecteur)
      }
      // A list describes all readers, so one event may repeat unchanged ones; these are skipped. A
      // new reader has no status yet and is always reported.
      if (lecteur.status && lecteur.status.state === state && sameBytes(lecteur.status.atr, atr)) continue
      lecteur.status = { state, atr }
      this.listener?.readerStatus(lecteur, lecteur.status)
      if (state & SCARD_STATE_UNAVAILABLE) this.listener?.readerFailed(lecteur, new PcscError('Reader unavailable'))
    }
  }

  private readonly demander: Demander = (demande) =>
    new Promise((resoudre, rejeter) => {
      // Without this check a request made after the child's end would wait for an answer that
      // cannot come.
      if (!this.processus.connected) return rejeter(processusTermine())
      const id = ++this.dernierId
      // Stored before sending, so that the answer finds its promise.
      this.demandes.set(id, { resoudre, rejeter })
      this.processus.send({ id, demande })
    })

  private interrompre(): void {
    for (const { rejeter } of this.demandes.values()) rejeter(processusTermine())
    this.demandes.clear()
  }
}

type Demander = (demande: DemandePcsc) => Promise<unknown>

class Lecteur implements PcscReader {
  status: ReaderStatus | undefined

  constructor(
    readonly name: string,
    private readonly demander: Demander,
  ) {}

  async connect(mode: 'shared' | 'exclusive'): Promise<PcscConnection> {
    const { demander, name: lecteur } = this
    // The child is given the reader's name with each request; there is no separate connection
    // handle. A protocol of 0 becomes undefined.
    const protocole = await demander({ action: 'connecter', lecteur, exclusif: mode === 'exclusive' })
    return {
      protocol: (protocole as number) || undefined,
      transmit: (commande, tampon) =>
        demander({ action: 'transmettre', lecteur, commande, tampon }) as Promise<Uint8Array>,
      async disconnect(disposition) {
        await demander({ action: 'deconnecter', lecteur, reinitialiser: disposition === 'reset' })
      },
    }
  }
}
