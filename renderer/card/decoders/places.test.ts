import { expect, it, vi } from 'vitest'
import { carteDeTest } from '../../../test/card/carteDeTest'
import {
  degresDepuisDdmm,
  lireNombreEnregistrementsGnss,
  lireNombrePlacesGen2,
  parserPlacesGnss,
  parserPlacesSites,
  tailleAttendueGnss,
  tailleAttendueSites,
} from './places'

const carte = carteDeTest({ generation: 2 })
const lire = (application: 'gen1' | 'gen2', fichier: number) => carte[application]!.get(fichier)!

const secondes = (utc: string) => Date.parse(`${utc}:00Z`) / 1000

it('reads the places of both generations', () => {
  const gen1 = parserPlacesSites(lire('gen1', 0x0506), 1)
  // The types 4 and 5 come from newer vehicles: the time was taken without the driver.
  expect(gen1.map(({ timestamp, type, odometre }) => [timestamp, type, odometre])).toEqual([
    [secondes('2024-05-21T04:00'), 0, 100000],
    [secondes('2024-05-21T13:30'), 1, 100520],
    [secondes('2024-05-22T04:00'), 0, 200000],
    [secondes('2024-05-22T13:45'), 1, 200610],
    [secondes('2024-05-23T05:00'), 0, 200610],
    [secondes('2024-05-23T12:20'), 1, 201040],
  ])
  const gen2 = parserPlacesSites(lire('gen2', 0x0506), 2)
  // 48°51.4' N 2°21.3' E; two had no satellite fix.
  expect(gen2[0]).toMatchObject({ latitude: 48 + 51.4 / 60, longitude: 2 + 21.3 / 60 })
  expect(gen2.map((site) => 'latitude' in site)).toEqual([true, true, false, true, true, false])
  expect(
    gen2.map(({ timestamp, type, pays, region, odometre }) => ({ timestamp, type, pays, region, odometre })),
  ).toEqual(gen1)
})

it('reads positions, and says how many it had to leave out', () => {
  const avertir = vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const positions = parserPlacesGnss(lire('gen2', 0x0524))
  expect(positions.map(({ timestamp, odometre }) => [timestamp, odometre])).toEqual([
    [secondes('2024-05-22T07:05'), 200190],
    [secondes('2024-05-22T12:10'), 200530],
  ])
  expect(avertir).toHaveBeenCalledExactlyOnceWith(
    '[parserPlacesGnss] 1 enregistrement(s) écarté(s) : position ou horodatage hors plage',
  )
  expect(parserPlacesGnss(lire('gen2', 0x0524).slice(0, 19))).toEqual([])
})

it('knows the sizes of the files from the application identification', () => {
  const identification = lire('gen2', 0x0501)
  expect(tailleAttendueSites(lireNombrePlacesGen2(identification), 2)).toBe(2354)
  expect(tailleAttendueGnss(lireNombreEnregistrementsGnss(identification))).toBe(6050)
  expect(tailleAttendueSites(84, 1)).toBe(841)
  expect(lireNombreEnregistrementsGnss(identification.slice(0, 12))).toBe(0)
})

it.each([
  [-1234, -(1 + 23.4 / 60)],
  [0, 0],
  [179599, 179 + 59.9 / 60],
])('coordinate %i is %d degrees', (valeur, degres) => {
  expect(degresDepuisDdmm(valeur)).toBe(degres)
})
