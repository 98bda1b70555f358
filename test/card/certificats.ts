import { createPublicKey, generateKeyPairSync, type KeyObject, sign } from 'node:crypto'
import { texte, u8, u16, u32 } from './octets'

/** The keys of the test card and of the authority that certifies it: made anew in each process, stored nowhere. */
interface Cles {
  gen1: KeyObject
  gen2: KeyObject
  autorite: KeyObject
}

let cles: Cles | undefined

function clesDeTest(): Cles {
  const courbe = () => generateKeyPairSync('ec', { namedCurve: 'P-256' }).privateKey
  cles ??= {
    gen1: generateKeyPairSync('rsa', { modulusLength: 1024 }).privateKey,
    gen2: courbe(),
    autorite: courbe(),
  }
  return cles
}

const signerP256 = (cle: KeyObject, octets: Uint8Array) =>
  sign('sha256', octets, { key: cle, dsaEncoding: 'ieee-p1363' })

/** What the card answers when it has to sign a file. */
export const signerFichier = (generation: 1 | 2, octets: Uint8Array): Uint8Array =>
  generation === 1 ? sign('sha1', octets, clesDeTest().gen1) : signerP256(clesDeTest().gen2, octets)

/**
 * A first-generation certificate. A real one hides its key in a signature that only the authority's key opens; this one
 * begins with the modulus, so that whoever holds the card file can verify it.
 */
export function certificatGen1(): Uint8Array {
  const module = Buffer.from(clesDeTest().gen1.export({ format: 'jwk' }).n ?? '', 'base64url')
  return Uint8Array.from([...module, ...texte('VELMORA TEST CARD', 58), ...texte('TESTAUTH', 8)])
}

/** A second-generation certificate (card verifiable, P-256) of 204 bytes. */
export function certificatGen2(titulaire: 'carte' | 'autorite'): Uint8Array {
  const { x = '', y = '' } = clesDeTest()[titulaire === 'carte' ? 'gen2' : 'autorite'].export({ format: 'jwk' })
  const point = [0x04, ...Buffer.from(x, 'base64url'), ...Buffer.from(y, 'base64url')]
  const corps = champ(0x7f4e, [
    ...champ(0x5f29, [0]),
    ...champ(0x42, texte('TESTAUTH', 8)),
    ...champ(0x5f4c, [0xff, ...texte('SMRDT', 5), 1]),
    ...champ(0x7f49, [...champ(0x06, [...Buffer.from('2a8648ce3d030107', 'hex')]), ...champ(0x86, point)]),
    ...champ(0x5f20, texte(titulaire === 'carte' ? 'TESTCARD' : 'TESTAUTH', 8)),
    ...champ(0x5f25, u32(Date.UTC(2021, 2, 1) / 1000)),
    ...champ(0x5f24, u32(Date.UTC(2036, 2, 1) / 1000)),
  ])
  const signature = signerP256(clesDeTest().autorite, Uint8Array.from(corps))
  return Uint8Array.from(champ(0x7f21, [...corps, ...champ(0x5f37, [...signature])]))
}

/** The public key in a card certificate of this file. */
export function clePublique(generation: 1 | 2, certificat: Uint8Array): KeyObject {
  const base64 = (debut: number, longueur: number) =>
    Buffer.from(certificat.subarray(debut, debut + longueur)).toString('base64url')
  if (generation === 1) {
    return createPublicKey({ key: { kty: 'RSA', n: base64(0, 128), e: 'AQAB' }, format: 'jwk' })
  }
  const point = Buffer.from(certificat).indexOf(Buffer.from('864104', 'hex')) + 3
  return createPublicKey({
    key: { kty: 'EC', crv: 'P-256', x: base64(point, 32), y: base64(point + 32, 32) },
    format: 'jwk',
  })
}

/** One DER field, its length in the shortest form. */
function champ(etiquette: number, valeur: readonly number[]): number[] {
  const longueur = valeur.length < 128 ? u8(valeur.length) : [0x81, ...u8(valeur.length)]
  return [...(etiquette > 0xff ? u16(etiquette) : u8(etiquette)), ...longueur, ...valeur]
}
