import { beforeEach, describe, expect, it, vi } from 'vitest'
import { carteDeTest } from '../../../test/card/carteDeTest'
import { octetsC1B } from '../../../test/card/fichierSigne'
import { u16 } from '../../../test/card/octets'
import { decoderFichierC1B } from './fichierC1B'
import { estCarteConducteur, extraireSectionsTLV, validerFichierC1B } from './sections'

const avertir = vi.spyOn(console, 'warn').mockImplementation(() => {})
vi.spyOn(console, 'log').mockImplementation(() => {})
beforeEach(() => void avertir.mockClear())

const section = (tag: number, type: number, data: ArrayLike<number>) => [
  ...u16(tag),
  type,
  ...u16(data.length),
  ...Array.from(data),
]
const fichier = (...sections: number[][]) => Uint8Array.from(sections.flat())
const identification = carteDeTest().gen1.get(0x0520)!

describe('card file', () => {
  it('tells what the card tells, its signatures stepped over', () => {
    const octets = octetsC1B(carteDeTest())
    expect(validerFichierC1B(octets)).toBeNull()
    const { conducteur, identiteCarte, activites, vehicules, sections } = decoderFichierC1B(octets, 'Europe/Paris')
    expect(conducteur).toMatchObject({ Nom: 'DUPONT', NumeroCarteConduite: 'TEST0000000012' })
    expect(identiteCarte).toEqual({ paysEmission: 'FR', numeroCarteComplet: 'TEST000000001200' })
    expect([sections.length, activites.length, vehicules.length]).toEqual([13, 23, 3])
    expect(avertir).not.toHaveBeenCalled()
  })

  it('takes the second generation only where the first says nothing', () => {
    const carte = carteDeTest({ generation: 2 })
    const generationActivites = () =>
      extraireSectionsTLV(octetsC1B(carte)).find(({ tag }) => tag === 0x0504)?.generation
    expect(generationActivites()).toBe(1)
    carte.gen1.get(0x0504)!.fill(0)
    expect(generationActivites()).toBe(2)
  })

  it('takes the identification that names a card', () => {
    const sansNumero = identification.slice().fill(0x20, 1, 15)
    const octets = fichier(section(0x0520, 0, sansNumero), section(0x0520, 0, identification))
    expect(decoderFichierC1B(octets, 'UTC').conducteur?.NumeroCarteConduite).toBe('TEST0000000012')
  })

  it('still names the holder of another card than a driver’s', () => {
    const octets = fichier(section(0x0501, 0, [2, ...Array(9).fill(0)]), section(0x0520, 0, identification))
    const { conducteur, identiteCarte, sections } = decoderFichierC1B(octets, 'UTC')
    expect([conducteur?.Nom, identiteCarte, estCarteConducteur(sections)]).toEqual(['DUPONT', null, false])
  })
})

it.each([
  { cas: 'nine bytes', octets: new Uint8Array(9), refus: 'readerMessages.shortCardFile' },
  { cas: 'no section', octets: fichier(section(0x0520, 4, [1, 2, 3, 4, 5])), refus: 'readerMessages.noTlv' },
  {
    cas: 'no identification',
    octets: fichier(section(0x0501, 0, Array(10).fill(1))),
    refus: 'readerMessages.missingEf',
  },
  { cas: '99 bytes of it', octets: fichier(section(0x0520, 0, Array(99).fill(1))), refus: 'readerMessages.invalidEf' },
  { cas: '100 bytes of it', octets: fichier(section(0x0520, 0, Array(100).fill(1))), refus: null },
  {
    cas: 'a last section cut off',
    octets: fichier(section(0x0520, 0, identification), section(0x0504, 0, [1, 2, 3])).slice(0, -1),
    refus: null,
  },
])('validation of a file with $cas', ({ octets, refus }) => {
  expect(validerFichierC1B(octets)).toBe(refus)
})
