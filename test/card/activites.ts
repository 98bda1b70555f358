import type { Journee } from './description'
import { bcd, u16, u32 } from './octets'

type JourneeEcrite = Omit<Journee, 'date' | 'gen2'> & { jour: number }

/**
 * EF_Driver_Activity_Data: days written one after another into a buffer without end.
 *
 * Records may wrap, and when the buffer is full the oldest days give way; what the new ones leave of them stays behind.
 */
export function fichierActivites(journees: readonly JourneeEcrite[], taille: number, remplissage: number): Uint8Array {
  const tampon = new Uint8Array(taille).fill(remplissage)
  const ecrire = (position: number, octets: readonly number[]) => {
    for (const [i, octet] of octets.entries()) tampon[(position + i) % taille] = octet
  }

  const presentes: { position: number; longueur: number }[] = []
  // The second day of a card begins in the last bytes of the buffer and goes on at its start.
  let position = taille - 44
  for (const { jour, compteur, distanceKm, changements } of journees) {
    const longueur = 12 + 2 * changements.length
    while (presentes.reduce((somme, ecrite) => somme + ecrite.longueur, longueur) > taille) presentes.shift()
    ecrire(position, [
      ...u16(presentes.at(-1)?.longueur ?? 0),
      ...u16(longueur),
      ...u32(jour),
      ...bcd(compteur),
      ...u16(distanceKm),
      ...changements.flatMap(u16),
    ])
    presentes.push({ position, longueur })
    position = (position + longueur) % taille
  }

  const premiere = presentes[0]
  if (premiere) ecrire(premiere.position, u16(0))
  return Uint8Array.from([...u16(premiere?.position ?? 0), ...u16(presentes.at(-1)?.position ?? 0), ...tampon])
}
