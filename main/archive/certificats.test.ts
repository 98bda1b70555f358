import { expect, it } from 'vitest'
import { certificatGen2 } from '../../test/card/certificats'
import { certificateSignatureLength, derFields } from './certificats'

const hex = (texte: string) => Buffer.from(texte.replaceAll(' ', ''), 'hex')

it.each([
  { cas: 'the longer form of a short length', octets: '42 81 05 01 02 03 04 05', message: 'CVC: DER length' },
  { cas: 'a tag twice', octets: '42 01 00 42 01 00', message: 'CVC: DER field' },
  { cas: 'a value that runs past the end', octets: '42 05 00', message: 'CVC: DER field' },
  { cas: 'a length cut off', octets: '42 82 01', message: 'CVC: DER length' },
  { cas: 'an unfinished tag', octets: '7F', message: 'CVC: DER tag' },
])('refuses $cas', ({ octets, message }) => {
  expect(() => derFields(hex(octets))).toThrow(message)
})

it('takes the length of signatures from the curve of the card’s key', () => {
  const certificat = certificatGen2('carte')
  expect(certificateSignatureLength(certificat, 0xc101)).toBe(64)
  expect(certificateSignatureLength(certificat, 0xc108)).toBeUndefined()
  expect(certificateSignatureLength(new Uint8Array(204), 0xc109)).toBeUndefined()

  const point = Buffer.from(certificat).indexOf(hex('86 41 04')) + 2
  certificat[point] = 0x03 // compressed
  expect(() => certificateSignatureLength(certificat, 0xc101)).toThrow('CardSignCertificate: 2a8648ce3d030107')
})
