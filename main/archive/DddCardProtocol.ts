import { libelleNatif } from '../texts'
import { CERTIFICAT_MIN } from './certificats'
import { type FichierCarte, hex4 } from './fichiers'

/** Sends one command to the card and brings its whole answer: data, then two status bytes. */
export type Transmit = (commande: Uint8Array) => Promise<Uint8Array>

interface Reponse {
  data: Uint8Array
  sw: number
}

/** `certificate`: the card tells where the file ends; `prefix`: only the beginning of the file. */
type ReadMode = 'exact' | 'certificate' | 'prefix'

const OK = 0x9000
/** The file ended before all the bytes that were asked for. */
const EOF = 0x6282
const NOMS_APPLICATIONS = {
  1: [0xff, 0x54, 0x41, 0x43, 0x48, 0x4f],
  2: [0xff, 0x53, 0x4d, 0x52, 0x44, 0x54],
} as const

/** From here on a command carries the offset as data: its highest bit would name another file. */
const OFFSET_LONG = 0x8000
const BLOC = 128
const BLOC_LONG = 120

const SELECT_MF = [0x00, 0xa4, 0x00, 0x0c, 0x02, 0x3f, 0x00]
const PERFORM_HASH_OF_FILE = [0x80, 0x2a, 0x90, 0x00]
const COMPUTE_DIGITAL_SIGNATURE = [0x00, 0x2a, 0x9e, 0x9a]

/**
 * The commands of a signed download. The card is only read, and every answer is checked strictly: an archive is proof.
 *
 * Selections live on the card, so the order of calls counts: select a file, read it, have it signed.
 */
export class DddCardProtocol {
  constructor(private readonly transmit: Transmit) {}

  /** Answers false when the card has no master file. */
  async selectRoot(): Promise<boolean> {
    let { sw } = await this.exchange(SELECT_MF, 0, false)
    if (sw === 0x6a82 || sw === 0x6a86) {
      sw = (await this.exchange(SELECT_MF.slice(0, 4), 0, false)).sw
      if (sw === 0x6a82 || sw === 0x6a86 || sw === 0x6700) return false
    }
    if (sw !== OK) throw new Error(`SELECT MF (SW=${hex4(sw)})`)
    return true
  }

  /** Answers false when the card has no second-generation application. */
  async selectApplication(generation: 1 | 2): Promise<boolean> {
    const nom = NOMS_APPLICATIONS[generation]
    let { sw } = await this.exchange([0x00, 0xa4, 0x04, 0x0c, nom.length, ...nom], 0, false)
    if (sw === 0x6700 || sw === 0x6a86) {
      sw = (await this.exchange([0x00, 0xa4, 0x04, 0x00, nom.length, ...nom, 0x00], 256)).sw
    }
    if (sw === OK) return true
    if (generation === 2 && sw === 0x6a82) return false
    throw new Error(libelleNatif('selectApp', { app: `G${generation} (SW=${hex4(sw)})` }))
  }

  /** Answers false when the card lacks a file that it may lack. */
  async selectFile({ id, name, optional = false }: FichierCarte, peutManquer = optional): Promise<boolean> {
    const { sw } = await this.exchange([0x00, 0xa4, 0x02, 0x0c, 0x02, id >> 8, id & 0xff], 0, false)
    if (sw === OK) return true
    if (peutManquer && sw === 0x6a82) return false
    throw new Error(libelleNatif('selectFile', { file: `${name} (SW=${hex4(sw)})` }))
  }

  /** Reads the selected file. */
  async readFile(taille: number, mode: ReadMode = 'exact'): Promise<Uint8Array> {
    const morceaux: Uint8Array[] = []
    let offset = 0
    while (offset < taille) {
      const { data, sw } = await this.readChunk(offset, taille - offset)
      const fin = sw === 0x6700 || sw === 0x6c00 || sw === 0x6b00
      if (mode === 'certificate' && data.length === 0 && fin) break
      if (sw !== OK && sw !== EOF) throw new Error(libelleNatif('readOffset', { offset, sw: hex4(sw) }))
      if (data.length === 0 && sw === OK) throw new Error(libelleNatif('emptyResponse', { offset }))
      morceaux.push(data)
      offset += data.length
      if (sw === EOF) break
    }
    const attendus = mode === 'certificate' ? CERTIFICAT_MIN : taille
    if (mode === 'certificate' ? offset < attendus : offset !== attendus) {
      throw new Error(libelleNatif('dddLength', { read: offset, expected: attendus }))
    }
    if (mode !== 'prefix') await this.requireEnd(offset)
    return Buffer.concat(morceaux)
  }

  private async readChunk(offset: number, reste: number): Promise<Reponse> {
    let longueur = offset < OFFSET_LONG ? Math.min(reste, BLOC, OFFSET_LONG - offset) : Math.min(reste, BLOC_LONG)
    for (;;) {
      const reponse = await this.readAt(offset, longueur)
      const tropLong = reponse.data.length === 0 && (reponse.sw === 0x6700 || reponse.sw === 0x6c00)
      if (!tropLong || longueur <= 1) return reponse
      longueur >>= 1
    }
  }

  /** Proves that the selected file ends exactly there: a longer one would be cut off silently. */
  async requireEnd(offset: number): Promise<void> {
    const { data, sw } = await this.readAt(offset, 1)
    if (data.length === 0) {
      if (sw === 0x6b00 || sw === 0x6700 || sw === EOF) return
      if (sw === 0x6c00 || (sw === 0x6c02 && offset >= OFFSET_LONG)) {
        const dernier = offset === 0xffff
        const suivant = await (dernier ? this.readAt(offset, 0) : this.readAt(offset + 1, 1))
        const fins = dernier ? [0x6b00, 0x6700, 0x6c00, 0x6c02, EOF] : [0x6b00]
        if (suivant.data.length === 0 && fins.includes(suivant.sw)) return
      }
    }
    throw new Error(libelleNatif('dddBoundary', { offset, sw: hex4(sw) }))
  }

  async readAt(offset: number, longueur: number): Promise<Reponse> {
    const position = [offset >> 8, offset & 0xff]
    if (offset < OFFSET_LONG) return this.exchange([0x00, 0xb0, ...position, longueur], longueur)
    const le = longueur === 0 ? 0 : longueur + 2
    const reponse = await this.exchange([0x00, 0xb1, 0x00, 0x00, 0x04, 0x54, 0x02, ...position, le], le || 256)
    if (reponse.data.length === 0 && reponse.sw !== OK) return reponse
    return { data: unwrap(reponse), sw: reponse.sw }
  }

  /** The card's signature of the file that was selected and read just before. */
  async sign(longueur: number): Promise<Uint8Array> {
    const empreinte = await this.exchange(PERFORM_HASH_OF_FILE, 0, false)
    if (empreinte.sw !== OK) throw new Error(`${libelleNatif('hashFailed')} (SW=${hex4(empreinte.sw)})`)
    const { data, sw } = await this.exchange([...COMPUTE_DIGITAL_SIGNATURE, longueur], longueur)
    if (sw !== OK || data.length !== longueur || isEmpty(data)) {
      throw new Error(`PSO (SW=${hex4(sw)}, ${data.length}/${longueur})`)
    }
    return data
  }

  /**
   * Sends a command until its answer is complete: once more with the length that the card corrects (6C xx), then
   * GET RESPONSE for what is pending (61 xx). `maximum` is the most data that it may bring in all.
   */
  async exchange(commande: readonly number[], maximum: number, avecLe = true): Promise<Reponse> {
    const morceaux: Uint8Array[] = []
    let [total, courante, suite] = [0, commande, false]
    for (;;) {
      let reponse = await this.send(courante)
      let attendus = avecLe || suite ? courante.at(-1) || 256 : maximum
      if ((avecLe || suite) && reponse.sw >> 8 === 0x6c && reponse.data.length === 0) {
        const corrige = reponse.sw & 0xff || 256
        const minimum = courante[1] === 0xb1 ? 2 : 0
        if (corrige > minimum && corrige !== attendus && corrige <= maximum - total) {
          attendus = corrige
          courante = [...courante.slice(0, -1), corrige & 0xff]
          reponse = await this.send(courante)
        }
      }
      const { data, sw } = reponse
      total += data.length
      if (total > maximum || data.length > attendus) throw new Error(libelleNatif('dddResponse'))
      morceaux.push(data)
      if (sw >> 8 !== 0x61) return { data: Buffer.concat(morceaux), sw }
      if (total === maximum || (suite && data.length === 0)) throw new Error(libelleNatif('dddResponse'))
      courante = [0x00, 0xc0, 0x00, 0x00, Math.min(sw & 0xff || 256, maximum - total) & 0xff]
      suite = true
    }
  }

  async send(commande: readonly number[]): Promise<Reponse> {
    const reponse = await this.transmit(Uint8Array.from(commande))
    if (reponse.length < 2) throw new Error(libelleNatif('dddResponse'))
    const [sw1 = 0, sw2 = 0] = reponse.subarray(-2)
    return { data: reponse.subarray(0, -2), sw: sw1 * 256 + sw2 }
  }
}

/** The file's bytes inside the data object (tag 53) in which a read with a long offset brings them. */
function unwrap({ data, sw }: Reponse): Uint8Array {
  const [etiquette, premier = 0, second = 0] = data
  const longue = premier === 0x81
  const [debut, longueur] = longue ? [3, second] : [2, premier]
  const bienForme =
    etiquette === 0x53 && (longue ? longueur >= 128 : longueur < 128) && data.length === debut + longueur
  if (!bienForme || (sw !== OK && sw !== EOF)) throw new Error(libelleNatif('dddResponse'))
  return data.subarray(debut)
}

/** Only 00 or only FF: nothing was ever written there. */
export const isEmpty = (octets: Uint8Array): boolean =>
  octets.every((octet) => octet === 0x00) || octets.every((octet) => octet === 0xff)
