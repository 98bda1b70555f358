import { TAILLE_IDENTIFICATION } from './fichiersCarte'
import { paysParNation } from './pays'

/** Who issued a card, and its full number with the replacement and renewal indexes. */
export interface IdentiteCarte {
  paysEmission: string
  numeroCarteComplet: string
}

/** Where the content of EF_Identification begins: a card file puts five bytes of section header before it. */
export function offsetIdentification(octets: ArrayLike<number>): 0 | 5 {
  return octets.length >= 5 && octets[0] === 0x05 && octets[1] === 0x20 ? 5 : 0
}

/** The identity in EF_Identification, or null when the bytes are not one whole, well-formed file. */
export function extraireIdentiteCarte(octets: ArrayLike<number>): IdentiteCarte | null {
  const debut = offsetIdentification(octets)
  if (octets.length !== debut + TAILLE_IDENTIFICATION) return null
  if (debut === 5) {
    const [, , type, longueurHaute = 0, longueurBasse = 0] = Array.from({ length: 5 }, (_, i) => octets[i])
    if ((type !== 0 && type !== 2) || longueurHaute * 256 + longueurBasse !== TAILLE_IDENTIFICATION) return null
  }
  const paysEmission = paysParNation[octets[debut] ?? -1]
  const numeroCarteComplet = String.fromCharCode(...Array.from({ length: 16 }, (_, i) => octets[debut + 1 + i] ?? 0))
  return paysEmission && /^[A-Za-z0-9]{16}$/.test(numeroCarteComplet) ? { paysEmission, numeroCarteComplet } : null
}
