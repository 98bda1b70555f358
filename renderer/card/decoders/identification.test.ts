import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { carteDeTest } from '../../../test/card/carteDeTest'
import {
  delivranceConnue,
  extraireTailleFichierDepuisFCI,
  parserApplicationIdentification,
  parserIdentificationConducteur,
} from './identification'

const identification = carteDeTest().gen1.get(0x0520)!

/** The identification of the test card with other bytes at one place. */
function modifier(debut: number, octets: number[]): Uint8Array {
  const copie = identification.slice()
  copie.set(octets, debut)
  return copie
}

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2024, 5, 2, 0, 30) })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
})
afterEach(() => void vi.useRealTimers())

describe('driver of a card', () => {
  it('is the same with and without the header of a card file', () => {
    const conducteur = {
      Id: 0,
      NumeroCarteConduite: 'TEST0000000012',
      Nom: 'DUPONT',
      Prenom: 'JEAN',
      DateNaissance: '1985-07-14',
      PaysEmission: 'FR',
      DateDelivranceCarte: '2021-03-01',
      DateExpirationCarte: '2026-02-28',
      DateCreation: '2024-06-01T22:30:00.000Z',
      DateModification: '2024-06-01T22:30:00.000Z',
    }
    expect(parserIdentificationConducteur(identification)).toEqual(conducteur)
    expect(parserIdentificationConducteur([0x05, 0x20, 0, 0, 0x8f, ...identification])).toEqual(conducteur)
  })

  it.each([
    { cas: 'nation without a country', octets: [0xab], debut: 0, champ: { PaysEmission: 'XXab' } },
    { cas: 'number of 11 characters', octets: [0], debut: 12, champ: { NumeroCarteConduite: 'TEST0000000' } },
    { cas: 'no expiry date', octets: [0, 0, 0, 0], debut: 61, champ: { DateExpirationCarte: '2024-06-02' } },
    {
      cas: 'expiry in 2051',
      octets: [0x98, 0x5b, 0xa9, 0x80],
      debut: 61,
      champ: { DateExpirationCarte: '2024-06-02' },
    },
    { cas: 'no birth date', octets: [0, 0, 0, 0], debut: 137, champ: { DateNaissance: '0-00-00' } },
    { cas: 'letter outside ASCII', octets: [0xc9], debut: 66, champ: { Nom: 'ÉUPONT' } },
    { cas: 'Polish letters', octets: [2, 0xa3, 0xca], debut: 65, champ: { Nom: 'ŁĘPONT' } },
    { cas: 'Greek letters', octets: [7, 0xc4], debut: 65, champ: { Nom: 'ΔUPONT' } },
    {
      cas: 'a Cyrillic letter with the number of an unused byte, and unused bytes',
      octets: [80, 0xf0, 0xff, 0xf2, ...Array<number>(32).fill(0xff)],
      debut: 65,
      champ: { Nom: 'ПЪР' },
    },
    { cas: 'a code page that does not exist', octets: [12, 0xd1], debut: 65, champ: { Nom: 'ÑUPONT' } },
    { cas: 'code page 0', octets: [0], debut: 65, champ: { Nom: '' } },
    { cas: 'code page of Bulgarian, also a P', octets: [80], debut: 65, champ: { Nom: 'DUPONT' } },
  ])('$cas', ({ octets, debut, champ }) => {
    expect(parserIdentificationConducteur(modifier(debut, octets))).toMatchObject(champ)
  })

  it('needs ten characters of the card number, and nothing else', () => {
    expect(parserIdentificationConducteur(modifier(10, [0x20]))).toBeNull()
    expect(parserIdentificationConducteur([])).toBeNull()
    expect(parserIdentificationConducteur(identification.slice(0, 70))).toMatchObject({
      Nom: 'DUPO',
      Prenom: '',
      DateNaissance: '2024-06-02',
    })
  })

  it('tells an issue date from one that is made up', () => {
    expect(delivranceConnue(identification)).toBe(true)
    expect(delivranceConnue(modifier(53, [0, 0, 0, 0]))).toBe(false)
  })
})

it('knows the room on a card of both generations', () => {
  const { gen1, gen2 } = carteDeTest({ generation: 2 })
  const dimensions = {
    typeOfTachographCardId: 1,
    noOfEventsPerType: 12,
    noOfFaultsPerType: 24,
    activityStructureLength: 13776,
    noOfCardVehicleRecords: 200,
  }
  expect(parserApplicationIdentification(gen1.get(0x0501)!)).toEqual({ ...dimensions, noOfCardPlaceRecords: 112 })
  expect(parserApplicationIdentification(gen2!.get(0x0501)!)).toMatchObject(dimensions)
  expect(parserApplicationIdentification(gen1.get(0x0501)!.slice(0, 9))).toBeNull()
})

it.each([
  ['62 04 80 02 00 8f', 143],
  ['62 08 83 02 05 20 81 02 01 00', 256],
  ['62 03 80 02 00', 0],
  ['6f 04 80 02 00 8f', 0],
  ['', 0],
])('the answer %s to a selection announces %i bytes', (hex, taille) => {
  expect(extraireTailleFichierDepuisFCI(Buffer.from(hex.replaceAll(' ', ''), 'hex'))).toBe(taille)
})
