import { describe, expect, it } from 'vitest'
import { extraireIdentiteCarte } from '../../shared/identiteCarte'
import { carteDeTest } from './carteDeTest'
import { octetsC1B, verifierSignatures } from './fichierSigne'

const hex = (octets: Uint8Array | undefined, debut = 0, fin?: number) =>
  Buffer.from(octets?.subarray(debut, fin) ?? [])
    .toString('hex')
    .replaceAll(/..(?=.)/g, '$& ')

describe('test card', () => {
  it.each([
    { carte: 'first generation', options: {}, taille: 12_945, signatures: 11 },
    { carte: 'second generation', options: { generation: 2 }, taille: 67_030, signatures: 24 },
    { carte: 'structure version 2', options: { generation: 2, version: 2 }, taille: 122_934, signatures: 30 },
  ] as const)('$carte: signed card file of $taille bytes', ({ options, taille, signatures }) => {
    const fichier = octetsC1B(carteDeTest(options))
    expect(fichier).toHaveLength(taille)
    expect(verifierSignatures(fichier)).toBe(signatures)
  })

  it('writes what the driver did as a card does', () => {
    const { gen1 } = carteDeTest()
    expect(hex(gen1.get(0x0501))).toBe('01 00 00 06 0c 15 a8 00 54 54')
    expect(hex(gen1.get(0x050e))).toBe('66 4b 03 00')
    expect(extraireIdentiteCarte(gen1.get(0x0520) ?? [])).toEqual({
      paysEmission: 'FR',
      numeroCarteComplet: 'TEST000000001200',
    })
    const activites = gen1.get(0x0504)
    expect(hex(activites, 0, 4)).toBe('15 7c 00 0c')
    // 21 May stands at 5500; 22 May goes on at the start of the buffer after 16 of its 28 bytes; 23 May follows it.
    expect(hex(activites, 4 + 5500)).toBe(
      '00 00 00 1c 66 4b e4 00 01 01 02 08 20 00 10 f0 18 ff 01 ef 1a 1c 0a ee 13 0c 23 2a ' +
        '00 1c 00 1c 66 4d 35 80 01 02 02 62 20 00 70 d2',
    )
    expect(hex(activites, 4, 4 + 38)).toBe(
      '10 f0 18 fa 01 e0 1a 0d 13 1b 03 39 ' +
        '00 1c 00 1a 66 4e 87 00 01 03 01 ae 00 00 11 2c 19 3b 02 3a 1a 67 12 d0 22 e4',
    )
  })

  it('lets the oldest days give way when there are more than the card can hold', () => {
    const journees = Array.from({ length: 300 }, (_, i) => ({
      date: new Date(Date.UTC(2023, 0, 1 + i)).toISOString().slice(0, 10),
      compteur: String(i).padStart(4, '0'),
      distanceKm: i,
      changements: [0x2000, 0x10f0, 0x18ff, 0x232a],
    }))
    const activites = carteDeTest({ journees }).gen1.get(0x0504) ?? new Uint8Array()
    const vue = new DataView(activites.buffer)
    const lire = (position: number) => vue.getUint16(4 + (position % 5544))
    let [position, jours] = [vue.getUint16(0), 1]
    expect(lire(position)).toBe(0)
    for (; position !== vue.getUint16(2); jours++) position = (position + lire(position + 2)) % 5544
    expect(jours).toBe(277)
    expect(lire(position + 10)).toBe(299)
  })
})
