import { beforeEach, expect, it, vi } from 'vitest'
import { carteDeTest } from '../../../test/card/carteDeTest'
import type { VehiculeCarte } from '../../store/conversionActivites'
import { parserUsagesVehiculesCarte, parserVehicules } from './vehicules'

beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(() => {}))

const decrire = ({ immatriculation, premierUsage, dernierUsage }: VehiculeCarte) =>
  [immatriculation, ...[premierUsage, dernierUsage].map((ms) => new Date(ms).toISOString().slice(0, 16))].join(' ')

const USAGES = [
  'AB-123-CD 2024-05-21T04:00 2024-05-21T13:30',
  'EF-456-GH 2024-05-22T04:00 2024-05-22T23:59',
  'EF-456-GH 2024-05-23T00:00 2024-05-23T12:20',
]

it('counts a use that both generations hold once', () => {
  const { gen1, gen2 } = carteDeTest({ generation: 2 })
  const vehicules = parserUsagesVehiculesCarte(gen1.get(0x0505), gen2!.get(0x0505))
  expect(vehicules.map(decrire)).toEqual(USAGES)
  expect(vehicules[0]).toMatchObject({ odometreDebut: 100000, odometreFin: 100520 })
  expect(parserVehicules(gen2!.get(0x0505)!, 2).map(decrire)).toEqual(USAGES.slice(1))
})

it('compares plates whatever their blanks and hyphens', () => {
  const usage = { debut: '2024-05-21 04:00', fin: '2024-05-21 13:30', kmDebut: 1, kmFin: 2, numeroChassis: 'VLMTEST' }
  const lire = (immatriculation: string) => carteDeTest({ generation: 2, vehicules: [{ ...usage, immatriculation }] })
  const vehicules = parserUsagesVehiculesCarte(lire('AB-123-CD').gen1.get(0x0505), lire('ab 123 cd').gen2!.get(0x0505))
  expect(vehicules.map(({ immatriculation }) => immatriculation)).toEqual(['AB-123-CD'])
})

it('reads records where they stand, even when one byte earlier looks like another', () => {
  const debut = Buffer.from('0010049410049540664D6E74664E0F78110141422D3132332D4344', 'hex')
  const section = Buffer.concat([debut, Buffer.alloc(2606 - debut.length)])
  expect(parserVehicules(section).map(decrire)).toEqual(['AB-123-CD 2024-05-22T04:03 2024-05-22T15:30'])
})

it('finds records that stray bytes have moved', () => {
  const fichier = carteDeTest().gen1.get(0x0505)!
  expect(parserVehicules(Uint8Array.from([0, 0, 0, ...fichier])).map(decrire)).toEqual(USAGES)
  expect(parserVehicules(fichier.slice(0, 30))).toEqual([])
})

it('knows the vehicle that the card is still in', () => {
  const fichier = carteDeTest().gen1.get(0x0505)!
  fichier.fill(0xff, 2 + 2 * 31 + 3, 2 + 2 * 31 + 6)
  fichier.fill(0xff, 2 + 2 * 31 + 10, 2 + 2 * 31 + 14)
  expect(parserUsagesVehiculesCarte(fichier).map(decrire)).toEqual([
    ...USAGES.slice(0, 2),
    'EF-456-GH 2024-05-23T00:00 2024-05-23T23:59',
  ])
})

it.each([
  { cas: 'ends in 2033-05-18 03:33:20', debut: 10, octets: [0x77, 0x35, 0x94, 0x00] },
  { cas: 'begins in 1999', debut: 6, octets: [0x38, 0x6d, 0x43, 0x7f] },
  { cas: 'ends before it begins', debut: 10, octets: [0x66, 0x00, 0x00, 0x00] },
  { cas: 'was never closed, though others follow', debut: 10, octets: [0xff, 0xff, 0xff, 0xff] },
  { cas: 'turns the odometer back', debut: 3, octets: [0, 0, 1] },
  { cas: 'has a plate of three characters', debut: 16, octets: [...Buffer.from('ABC'.padEnd(13))] },
])('skips a use that $cas', ({ debut, octets }) => {
  const fichier = carteDeTest().gen1.get(0x0505)!
  fichier.set(octets, 2 + debut)
  expect(parserUsagesVehiculesCarte(fichier).map(decrire)).toEqual(USAGES.slice(1))
})
