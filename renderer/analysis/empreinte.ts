import { sha256 } from '../store/sha256'

/** Fingerprints of JSON values: equal for equal content, whatever the order of the members. */
export const empreinte = async (valeur: unknown): Promise<string> => sha256(await encoder(valeur))

const MORCEAU = 4000

/** The canonical text in bytes. That of a long history takes more than half a second: the page goes on between its pieces. */
async function encoder(valeur: unknown): Promise<Uint8Array<ArrayBuffer>> {
  const encodeur = new TextEncoder()
  if (!Array.isArray(valeur) || valeur.length <= MORCEAU) return encodeur.encode(canonique(valeur))
  let octets = new Uint8Array()
  let taille = 0
  // Encoding each piece into an array of its own, and joining them at the end, takes four times as long.
  const ajouter = (texte: string) => {
    const necessaire = taille + texte.length * OCTETS_PAR_SIGNE
    if (necessaire > octets.length) {
      const agrandi = new Uint8Array(2 * necessaire)
      agrandi.set(octets)
      octets = agrandi
    }
    taille += encodeur.encodeInto(texte, octets.subarray(taille)).written
  }
  for (let i = 0; i < valeur.length; i += MORCEAU) {
    const liste = canonique(valeur.slice(i, i + MORCEAU)).slice(1, -1)
    ajouter(`${i === 0 ? '[' : ','}${liste}`)
    await new Promise((reprendre) => setTimeout(reprendre))
  }
  ajouter(']')
  return octets.subarray(0, taille)
}

/** At most, in UTF-8. */
const OCTETS_PAR_SIGNE = 3

/** The JSON text with the members of every object in the order of their names. */
export function canonique(valeur: unknown): string {
  // Given the names, the engine itself writes them in this order: twice as fast as any walk of ours.
  return JSON.stringify(valeur, [...listerNoms(valeur)].sort())
}

function listerNoms(valeur: unknown, noms = new Set<string>()): Set<string> {
  if (typeof valeur !== 'object' || valeur === null) return noms
  for (const [nom, membre] of Object.entries(valeur)) {
    if (!Array.isArray(valeur)) noms.add(nom)
    listerNoms(membre, noms)
  }
  return noms
}
