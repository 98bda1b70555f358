import { ID_CERTIFICAT_CARTE, ID_CERTIFICAT_LIEN } from './fichiers'

/** Length of a signature by the curve of its key (object identifier): twice the size of the curve's field. */
const signatureLengths: Readonly<Record<string, number>> = {
  '2a8648ce3d030107': 64, // NIST P-256
  '2b2403030208010107': 64, // brainpoolP256r1
  '2b81040022': 96, // NIST P-384
  '2b240303020801010b': 96, // brainpoolP384r1
  '2b240303020801010d': 128, // brainpoolP512r1
  '2b81040023': 132, // NIST P-521
}

const CHAMPS_DU_CORPS = [
  { etiquette: 0x5f29, longueur: 1 },
  { etiquette: 0x42, longueur: 8 },
  { etiquette: 0x5f4c, longueur: 7 },
  { etiquette: 0x5f20, longueur: 8 },
  { etiquette: 0x5f25, longueur: 4 },
  { etiquette: 0x5f24, longueur: 4 },
]

export const CERTIFICAT_MIN = 204
export const CERTIFICAT_MAX = 341

/** Checks a second-generation certificate; the one with which the card signs tells how long its signatures are. */
export function certificateSignatureLength(octets: Uint8Array, fichier: number): number | undefined {
  if (octets.length < CERTIFICAT_MIN || octets.length > CERTIFICAT_MAX) throw new Error('CVC: length')
  if (fichier === ID_CERTIFICAT_LIEN && octets.every((octet) => octet === 0)) return undefined // not needed yet

  const exterieur = derFields(octets)
  const certificat = exterieur.get(0x7f21)
  if (!certificat || exterieur.size !== 1) throw new Error('CVC: 7F21')
  const parties = derFields(certificat)
  const contenuCorps = parties.get(0x7f4e)
  const longueurSignature = parties.get(0x5f37)?.length ?? 0
  if (!contenuCorps || parties.size !== 2 || ![64, 96, 128, 132].includes(longueurSignature)) {
    throw new Error('CVC: 7F4E / 5F37')
  }

  const corps = derFields(contenuCorps)
  for (const { etiquette, longueur } of CHAMPS_DU_CORPS) {
    if (corps.get(etiquette)?.length !== longueur) throw new Error(`CVC: ${etiquette.toString(16)}`)
  }
  const contenuCle = corps.get(0x7f49)
  if (!contenuCle) throw new Error('CVC: 7F49')
  const cle = derFields(contenuCle)
  const [courbe, point] = [cle.get(0x06), cle.get(0x86)]
  if (!courbe?.length || !point?.length) throw new Error('CVC: 06 / 86')
  if (fichier !== ID_CERTIFICAT_CARTE) return undefined

  const identifiant = Buffer.from(courbe).toString('hex')
  const longueur = signatureLengths[identifiant]
  const pointEntier = point[0] === 0x04 && point.length === 1 + (longueur ?? 0)
  if (!longueur || !pointEntier) throw new Error(`CardSignCertificate: ${identifiant}`)
  return longueur
}

/** One level of DER: tag to value. Only the shortest form of each length passes, and each tag once. */
export function derFields(octets: Uint8Array): Map<number, Uint8Array> {
  const champs = new Map<number, Uint8Array>()
  let position = 0
  const lire = (faute: string) => {
    const octet = octets[position++]
    if (octet === undefined) throw new Error(faute)
    return octet
  }

  while (position < octets.length) {
    let etiquette = lire('CVC: DER tag')
    if (etiquette === 0) throw new Error('CVC: DER tag')
    if ((etiquette & 0x1f) === 0x1f) {
      const suite = lire('CVC: DER tag')
      if (suite < 0x1f || suite > 0x7f) throw new Error('CVC: DER tag')
      etiquette = etiquette * 256 + suite
    }

    let longueur = lire('CVC: DER length')
    if (longueur >= 0x80) {
      const octetsDeLongueur = longueur - 0x80
      if (octetsDeLongueur !== 1 && octetsDeLongueur !== 2) throw new Error('CVC: DER length')
      longueur = lire('CVC: DER length')
      if (octetsDeLongueur === 2) longueur = longueur * 256 + lire('CVC: DER length')
      if (longueur < (octetsDeLongueur === 1 ? 0x80 : 0x100)) throw new Error('CVC: DER length')
    }

    if (position + longueur > octets.length || champs.has(etiquette)) throw new Error('CVC: DER field')
    champs.set(etiquette, octets.subarray(position, position + longueur))
    position += longueur
  }
  return champs
}
