import { verify } from 'node:crypto'
import type { CarteDeTest, Fichiers } from './carteDeTest'
import { clePublique, signerFichier } from './certificats'
import { u16 } from './octets'

const FICHIERS_CONDUCTEUR = [0x0520, 0x0521, 0x0502, 0x0503, 0x0504, 0x0505, 0x0506, 0x0507, 0x0508]
const ORDRE_GEN1 = [0xc100, 0xc108, 0x0501, ...FICHIERS_CONDUCTEUR, 0x0522]
const ORDRE_GEN2 = [0xc101, 0xc108, 0xc109, 0x0501, ...FICHIERS_CONDUCTEUR, 0x0522, 0x0523, 0x0524]
const ORDRE_GEN2_V2 = [0x0525, 0x0526, 0x0527, 0x0528, 0x0529, 0x0530]

/** The card as a signed card file (C1B, DDD). */
export function octetsC1B({ mf, gen1, gen2 }: CarteDeTest): Uint8Array {
  return Uint8Array.from([
    ...[0x0002, 0x0005].flatMap((id) => bloc(id, 0, mf.get(id))),
    ...application(1, gen1, ORDRE_GEN1),
    ...(gen2 ? application(2, gen2, [...ORDRE_GEN2, ...ORDRE_GEN2_V2]) : []),
  ])
}

function application(generation: 1 | 2, fichiers: Fichiers, ordre: readonly number[]): number[] {
  const type = generation === 1 ? 0 : 2
  return ordre.flatMap((id) => {
    const contenu = fichiers.get(id)
    if (!contenu || id >= 0xc100) return bloc(id, type, contenu)
    return [...bloc(id, type, contenu), ...bloc(id, type + 1, signerFichier(generation, contenu))]
  })
}

const bloc = (id: number, type: number, contenu: Uint8Array | undefined): number[] =>
  contenu ? [...u16(id), type, ...u16(contenu.length), ...contenu] : []

export interface Bloc {
  id: number
  type: number
  contenu: Uint8Array
}

/** The blocks of a card file. Fails when one is cut off. */
export function lireBlocs(octets: Uint8Array): Bloc[] {
  const blocs: Bloc[] = []
  const vue = new DataView(octets.buffer, octets.byteOffset, octets.byteLength)
  for (let i = 0; i < octets.length; ) {
    const fin = i + 5 + vue.getUint16(i + 3)
    if (fin > octets.length) throw new Error(`Block cut off at byte ${i}`)
    blocs.push({ id: vue.getUint16(i), type: vue.getUint8(i + 2), contenu: octets.subarray(i + 5, fin) })
    i = fin
  }
  return blocs
}

/** How many signatures the file holds; fails at the first that the card's own key did not make for the block before it. */
export function verifierSignatures(octets: Uint8Array): number {
  const blocs = lireBlocs(octets)
  let signatures = 0
  for (const [i, { id, type, contenu }] of blocs.entries()) {
    if (type !== 1 && type !== 3) continue
    const generation = type === 1 ? 1 : 2
    const certificat = blocs.find((bloc) => bloc.id === (generation === 1 ? 0xc100 : 0xc101) && bloc.type === type - 1)
    const signe = blocs[i - 1]
    if (!certificat || signe?.id !== id) throw new Error(`Signature of ${id.toString(16)} without its file`)
    const cle = clePublique(generation, certificat.contenu)
    const algorithme = generation === 1 ? 'sha1' : 'sha256'
    if (!verify(algorithme, signe.contenu, { key: cle, dsaEncoding: 'ieee-p1363' }, contenu)) {
      throw new Error(`The signature of ${id.toString(16)} is wrong`)
    }
    signatures++
  }
  return signatures
}
