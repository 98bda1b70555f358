/*
 * Plays a smart card in memory: transmettre takes a command as bytes and returns data followed by
 * a two-byte status. Selecting an application and then a file sets the state that reading, hashing
 * and signing depend on. A signature needs a selected file, the hash command and then the signing
 * command, with no change of application in between. The faults in pannes bend single answers, and
 * commands that the card does not recognise are noted as well as refused.
 */
import type { CarteDeTest, Fichiers } from './carteDeTest'
import { signerFichier } from './certificats'
import { u8, u16 } from './octets'

/** How this card differs from a well-behaved one. */
export interface Pannes {
  /** The file ends after so many bytes, whatever the card announces elsewhere. */
  coupe?: { fichier: number; octets: number }
  /** Status of the selection of a file, or of an application (1 or 2). */
  refus?: Readonly<Record<number, number>>
  /** The card leaves the reader after so many commands. */
  retraitApres?: number
  /** Signatures are fetched with GET RESPONSE, as over T=0. */
  t0?: boolean
  /**
   * Selecting the master file fails, with 0x6a82 for the full command and 0x6700 for the bare
   * four-byte header.
   */
  sansMf?: boolean
  /** Applications are only selected with their control information. */
  selectionAvecReponse?: boolean
  /** What a read at the very end of a file answers. */
  finDeFichier?: 0x6b00 | 0x6700 | 0x6c00 | 0x6282
  signature?: 'nulle' | 'courte'
}

/** The card is no longer in the reader. */
export class CarteRetiree extends Error {
  constructor() {
    super('The test card has left the reader')
  }
}

/**
 * Application identifiers in hex, mapped to the number that also picks the files: 1 for gen1, 2
 * for gen2. The master file is 0.
 */
const APPLICATIONS: Readonly<Record<string, 1 | 2>> = { ff544143484f: 1, ff534d524454: 2 }
const SELECTION_MF = '00a4000c023f00'

/** A test card that answers commands. It is only ever read: whatever else it is asked ends up in `interdites`. */
export class CarteVirtuelle {
  /** Every command so far, as in "00 A4 02 0C 02 05 20". */
  readonly journal: string[] = []
  readonly interdites: string[] = []
  private application: 0 | 1 | 2 = 0
  private selection: { id: number; octets: Uint8Array } | undefined
  /**
   * The file that the hash command was given, whole and not as a digest; signerFichier receives
   * its bytes. Selecting another file afterwards does not change it.
   */
  private empreinte: { id: number; octets: Uint8Array } | undefined
  /**
   * A signature that waits for GET RESPONSE; only set with the t0 fault.
   */
  private enAttente: Uint8Array | undefined

  constructor(
    readonly carte: CarteDeTest,
    public pannes: Pannes = {},
  ) {}

  /** Power on or reset: nothing is selected. */
  reinitialiser(): void {
    this.application = 0
    this.selection = this.empreinte = this.enAttente = undefined
  }

  /** The answer to one command: data and status. */
  transmettre(apdu: ArrayLike<number>): Uint8Array {
    const commande = Uint8Array.from(apdu)
    // With retraitApres at 3, three commands are answered; the fourth throws and does not enter
    // the journal.
    if (this.pannes.retraitApres !== undefined && this.journal.length >= this.pannes.retraitApres) {
      throw new CarteRetiree()
    }
    this.journal.push(enTexte(commande))
    const reponse = this.repondre(commande)
    return typeof reponse === 'number' ? Uint8Array.from(u16(reponse)) : reponse
  }

  private repondre(commande: Uint8Array): Uint8Array | number {
    const [cla, ins, p1 = 0, p2 = 0, p3 = 0] = commande
    const enTete = hex(commande.subarray(0, 4))
    if (cla === 0x00 && ins === 0xa4) return this.selectionner(commande)
    if (cla === 0x00 && ins === 0xb0 && p1 < 0x80 && commande.length === 5) {
      return this.lire(p1 * 256 + p2, p3 || 256, (octets) => octets)
    }
    if (enTete === '00b10000' && hex(commande.subarray(4, 7)) === '045402' && commande.length === 10) {
      // Here the expected length also covers the tag 0x53 and a length byte, hence the 2 taken
      // off: 102 asks for 100 bytes of the file. A zero stands for 256.
      const [haut = 0, bas = 0, le = 0] = commande.subarray(7)
      return this.lire(haut * 256 + bas, (le || 256) - 2, (octets) => [
        0x53,
        ...(octets.length < 128 ? [] : [0x81]),
        ...u8(octets.length),
        ...Array.from(octets),
      ])
    }
    if (enTete === '802a9000' && commande.length === 4) {
      this.empreinte = this.selection
      return this.selection ? 0x9000 : 0x6985
    }
    if (enTete === '002a9e9a' && commande.length === 5) return this.signer(p3 || 256)
    // What waits can be fetched once; a shorter request loses the rest, and a second one counts as
    // forbidden.
    if (enTete === '00c00000' && commande.length === 5 && this.enAttente) {
      const octets = this.enAttente.subarray(0, p3 || 256)
      this.enAttente = undefined
      return reussite(octets)
    }
    this.interdites.push(enTexte(commande))
    return commande.length > 5 && p3 === 0 ? 0x6700 : 0x6d00
  }

  private selectionner(commande: Uint8Array): Uint8Array | number {
    const { refus, sansMf, selectionAvecReponse } = this.pannes
    const texte = hex(commande)
    if (texte === SELECTION_MF || texte === SELECTION_MF.slice(0, 8)) {
      if (sansMf) return texte === SELECTION_MF ? 0x6a82 : 0x6700
      return this.ouvrir(0)
    }

    const application = APPLICATIONS[hex(commande.subarray(5, 11))]
    const forme = hex(commande.subarray(0, 5))
    if (application && (forme === '00a4040c06' || forme === '00a4040006')) {
      const avecReponse = forme === '00a4040006'
      if (selectionAvecReponse && !avecReponse) return 0x6a86
      if (!this.fichiers(application)) return 0x6a82
      // A refused application is not opened, so the one before it and its file stay selected.
      if (refus?.[application]) return refus[application]
      this.ouvrir(application)
      return avecReponse ? reussite([0x6f, 0x04, 0x84, 0x02, 0xff, application]) : 0x9000
    }

    if (forme === '00a4020c02' && commande.length === 7) {
      const [haut = 0, bas = 0] = commande.subarray(5)
      const id = haut * 256 + bas
      if (refus?.[id]) return refus[id]
      // The id is looked up in the current application only, and a failed selection leaves the
      // previous file selected.
      const octets = this.fichiers(this.application)?.get(id)
      if (!octets) return 0x6a82
      const { coupe } = this.pannes
      this.selection = { id, octets: coupe?.fichier === id ? octets.subarray(0, coupe.octets) : octets }
      return 0x9000
    }
    this.interdites.push(enTexte(commande))
    return 0x6a86
  }

  private ouvrir(application: 0 | 1 | 2): 0x9000 {
    // Must come first, since it also sets the application back to 0. It drops the selected file,
    // the hash and any waiting signature.
    this.reinitialiser()
    this.application = application
    return 0x9000
  }

  private fichiers(application: 0 | 1 | 2): Fichiers | undefined {
    return [this.carte.mf, this.carte.gen1, this.carte.gen2][application]
  }

  /**
   * In a plain read of a 10-byte file, 5 bytes from offset 8 exceed the 2 that are left: by
   * default the answer is 0x6c02, the length to ask for. With finDeFichier at 0x6282 the 2 bytes
   * come with that status. Offset 10 answers finDeFichier, and anything beyond it 0x6b00. The
   * count includes what presenter adds around the bytes.
   */
  private lire(debut: number, longueur: number, presenter: (octets: ArrayLike<number>) => ArrayLike<number>) {
    if (!this.selection) return 0x6986
    const { finDeFichier = 0x6b00 } = this.pannes
    const reste = this.selection.octets.length - debut
    if (reste < 0) return 0x6b00
    if (reste === 0) return finDeFichier === 0x6c00 ? 0x6c00 + presenter([]).length : finDeFichier
    const octets = this.selection.octets.subarray(debut, debut + longueur)
    if (longueur <= reste) return reussite(presenter(octets))
    if (finDeFichier === 0x6282) return Uint8Array.from([...Array.from(presenter(octets)), 0x62, 0x82])
    return finDeFichier === 0x6700 ? 0x6700 : 0x6c00 + presenter(octets).length
  }

  private signer(longueur: number): Uint8Array | number {
    const { empreinte, application, pannes } = this
    // Cleared before any check, so even a failed attempt uses up the hash and the file must be
    // hashed again.
    this.empreinte = undefined
    if (!empreinte || application === 0) return 0x6985
    let signature = signerFichier(application, empreinte.octets)
    if (pannes.signature === 'nulle') signature = new Uint8Array(signature.length)
    if (pannes.signature === 'courte') signature = signature.subarray(1)
    if (longueur < signature.length) return 0x6700
    if (!pannes.t0) return reussite(signature)
    this.enAttente = signature
    // The low byte announces the length to fetch: 64 bytes give 0x6140.
    return 0x6100 + signature.length
  }
}

const reussite = (octets: ArrayLike<number>) => Uint8Array.from([...Array.from(octets), 0x90, 0x00])

const hex = (octets: Uint8Array) => Buffer.from(octets).toString('hex')

/** "00 A4 02 0C 02 05 20" */
export const enTexte = (octets: Uint8Array) =>
  hex(octets)
    .toUpperCase()
    .replaceAll(/..(?=.)/g, '$& ')
