import { expect, onTestFinished } from 'vitest'
import {
  type PcscConnection,
  type PcscContext,
  PcscError,
  type PcscListener,
  type PcscReader,
} from '../../main/reader/pcsc'
import type { CreatePcscContext } from '../../main/reader/pcscContext'
import { CarteRetiree, type CarteVirtuelle } from './CarteVirtuelle'

export const CARTE_RETIREE = () => new PcscError('Card was removed', 0x80100069)
export const TRANSACTION_ECHOUEE = () => new PcscError('Transaction failed', 0x80100016)

/**
 * A PC/SC service in memory, for one test: readers come and go, cards are put in and taken out, commands fail on demand.
 *
 * The test fails when a card was sent anything but what reads it.
 */
export class PcscFactice {
  readonly lecteurs = new Map<string, LecteurFactice>()
  private readonly suiveurs = new Set<Suiveur>()
  /** What opening a context fails with. */
  panne: Error | undefined
  /** Runs while a context is being opened. */
  avantContexte: () => void | Promise<void> = () => {}

  readonly creerContexte: CreatePcscContext = async () => {
    await this.avantContexte()
    if (this.panne) throw this.panne
    const suiveur = new Suiveur(this)
    this.suiveurs.add(suiveur)
    return suiveur
  }

  get contextesOuverts(): number {
    return this.suiveurs.size
  }

  brancherLecteur(nom = 'Virtual PCD 00 00'): LecteurFactice {
    const lecteur = new LecteurFactice(nom, () => this.signaler())
    this.lecteurs.set(nom, lecteur)
    this.signaler()
    return lecteur
  }

  debrancherLecteur(nom = 'Virtual PCD 00 00'): void {
    const lecteur = this.lecteurs.get(nom)
    this.lecteurs.delete(nom)
    lecteur?.retirer()
  }

  /** Every open context fails, as when the service ends. */
  echouer(erreur: Error): void {
    for (const suiveur of this.suiveurs) suiveur.listener?.contextFailed(erreur)
  }

  fermer(suiveur: Suiveur): void {
    this.suiveurs.delete(suiveur)
  }

  private signaler(): void {
    for (const suiveur of this.suiveurs) suiveur.signaler()
  }
}

export class LecteurFactice {
  etat = 0x12
  atr: readonly number[] = []
  carte: CarteVirtuelle | undefined
  /** Runs before each command reaches the card; what it throws is the failure of the transmission. */
  avantCommande: (commande: Uint8Array) => void | Promise<void> = () => {}
  avantConnexion: () => void = () => {}
  refusDeconnexion: Error | undefined
  protocole: number | undefined = 2
  exclusif = false

  constructor(
    readonly nom: string,
    private readonly signaler: () => void,
  ) {}

  inserer(carte: CarteVirtuelle): void {
    onTestFinished(() => expect(carte.interdites).toEqual([]))
    carte.reinitialiser()
    this.carte = carte
    this.atr = [0x3b, 0x85]
    this.changer(0x22)
  }

  /** As some cards do, this one answers a reset with another ATR than when it is powered on. */
  reinitialiser(): void {
    this.carte?.reinitialiser()
    this.atr = [0x3b, 0x95]
    this.signaler()
  }

  retirer(): void {
    this.carte = undefined
    this.atr = []
    this.changer(0x12)
  }

  /** The event counter: it moves on at each insertion and removal. */
  get insertion(): number {
    return this.etat >>> 16
  }

  private changer(drapeaux: number): void {
    this.etat = ((this.insertion + 1) * 0x10000 + drapeaux) >>> 0
    this.signaler()
  }
}

class Suiveur implements PcscContext {
  listener: PcscListener | undefined
  private readonly connus = new Map<string, { lecteur: LecteurFactice; handle: PcscReader; dernier?: string }>()

  constructor(private readonly service: PcscFactice) {}

  follow(listener: PcscListener): void {
    this.listener = listener
    this.signaler()
  }

  close(): void {
    this.listener = undefined
    this.service.fermer(this)
  }

  signaler(): void {
    for (const [nom, { lecteur, handle }] of this.connus) {
      if (this.service.lecteurs.get(nom) === lecteur) continue
      this.connus.delete(nom)
      this.listener?.readerGone(handle)
    }
    for (const [nom, lecteur] of this.service.lecteurs) {
      const connu = this.connus.get(nom) ?? { lecteur, handle: { name: nom, connect: connecter(lecteur) } }
      if (!this.connus.has(nom)) {
        this.connus.set(nom, connu)
        this.listener?.readerArrived(connu.handle)
      }
      const { etat: state, atr } = lecteur
      const actuel = `${state} ${atr}`
      if (connu.dernier === actuel) continue
      connu.dernier = actuel
      this.listener?.readerStatus(connu.handle, { state, atr: Uint8Array.from(atr) })
    }
  }
}

const connecter =
  (lecteur: LecteurFactice): PcscReader['connect'] =>
  async (mode) => {
    lecteur.avantConnexion()
    if (lecteur.exclusif) throw new PcscError('Sharing violation', 0x8010000b)
    const { carte, protocole } = lecteur
    if (!carte && protocole !== undefined) throw new PcscError('No smart card present', 0x8010000c)
    lecteur.exclusif = mode === 'exclusive'
    const insertion = lecteur.insertion
    let ouverte = true
    const connexion: PcscConnection = {
      protocol: protocole,
      async transmit(commande, tampon) {
        await lecteur.avantCommande(commande)
        // Once its card has been out, a connection reaches none any more.
        if (!ouverte || !carte || lecteur.insertion !== insertion) throw CARTE_RETIREE()
        try {
          const reponse = carte.transmettre(commande)
          if (reponse.length > tampon) throw new PcscError('Insufficient buffer', 0x80100008)
          return reponse
        } catch (erreur) {
          if (!(erreur instanceof CarteRetiree)) throw erreur
          lecteur.retirer()
          throw CARTE_RETIREE()
        }
      },
      async disconnect(disposition) {
        ouverte = false
        lecteur.exclusif = false
        if (disposition === 'reset') lecteur.reinitialiser()
        if (lecteur.refusDeconnexion) throw lecteur.refusDeconnexion
      },
    }
    return connexion
  }
