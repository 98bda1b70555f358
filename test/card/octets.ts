/** How a driver card writes values: big-endian integers, seconds since 1970, padded Latin-1 texts. */

export const u8 = (valeur: number): number[] => [valeur & 0xff]
export const u16 = (valeur: number): number[] => [...u8(valeur >> 8), ...u8(valeur)]
export const u24 = (valeur: number): number[] => [...u8(valeur >> 16), ...u16(valeur)]
export const u32 = (valeur: number): number[] => [...u16(valeur >>> 16), ...u16(valeur)]

/** Decimal digits, two a byte. */
export const bcd = (chiffres: string): number[] => [...Buffer.from(chiffres, 'hex')]

export const texte = (valeur: string, longueur: number): number[] => [
  ...Buffer.from(valeur.padEnd(longueur), 'latin1').subarray(0, longueur),
]

const LATIN_1 = 1

export const nom = (valeur: string): number[] => [LATIN_1, ...texte(valeur, 35)]
export const plaque = (nation: number, immatriculation: string): number[] => [
  nation,
  LATIN_1,
  ...texte(immatriculation, 13),
]

/** The bytes, followed by the filler up to the size of the file. */
export function remplir(octets: readonly number[], taille: number, remplissage: number): Uint8Array {
  if (octets.length > taille) throw new RangeError(`${octets.length} bytes do not fit into ${taille}`)
  const fichier = new Uint8Array(taille).fill(remplissage)
  fichier.set(octets)
  return fichier
}
