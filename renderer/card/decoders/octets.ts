/** What decoders read from: the bytes of a card file. */
export type Octets = ArrayLike<number>

/** Whether anything was ever written there: a card comes filled with zeros or ones. */
export const estRenseigne = (octets: Uint8Array): boolean => octets.some((octet) => octet !== 0x00 && octet !== 0xff)

/** The unsigned big-endian integer of `taille` bytes. */
export function lireEntier(octets: Octets, debut: number, taille: 1 | 2 | 3 | 4): number {
  let valeur = 0
  for (let i = debut; i < debut + taille; i++) valeur = valeur * 256 + (octets[i] ?? 0)
  return valeur
}
