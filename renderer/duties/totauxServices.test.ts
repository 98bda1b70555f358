import { expect, it, vi } from 'vitest'
import { creerConducteurDemo } from '../../test/demo/conducteurDemo'
import { lireNotation } from '../../test/notation'
import { convertirActivitesEnJson } from '../store/conversionActivites'
import { regrouperParJourLocal } from '../store/postTraitement'
import { formaterHeure } from '../texts/dates'
import { construireServicesVueService } from './construireServicesVueService'
import { preparerRecapVueService } from './recapVueService'
import { calculerTotauxVueService, dureesRecapVueService } from './totauxServices'

const PARIS = 'Europe/Paris'
const couper = (notation: string, debut: string) => construireServicesVueService(lireNotation(notation, debut), PARIS)

it.each([
  {
    cas: 'in the night when the clocks go back',
    debut: '2024-10-26T22:00+02:00',
    notation: 'T9h',
    attendu: [540, 540, 540],
  },
  {
    cas: 'in the night when they go forward',
    debut: '2024-03-30T22:00+01:00',
    notation: 'T7h',
    attendu: [420, 420, 420],
  },
  { cas: 'in the evening', debut: '2024-05-22T20:00+02:00', notation: 'T3h', attendu: [180, 180, 120] },
  { cas: 'around a break', debut: '2024-05-22T21:00+02:00', notation: 'T1h R1h T1h', attendu: [180, 120, 120] },
])('adds up work $cas', ({ debut, notation, attendu }) => {
  const { amplitude, totalTravail, totalNuit } = dureesRecapVueService(couper(notation, debut), PARIS, 21, 6)
  expect([amplitude, totalTravail, totalNuit]).toEqual(attendu)
})

it('knows no night between equal hours', () => {
  const services = couper('C2h', '2024-05-22T23:00+02:00')
  expect(calculerTotauxVueService(services, PARIS, 0, 0)).toMatchObject({ tempsTravailNuit: 0, aTravailDeNuit: false })
  expect(calculerTotauxVueService(services, PARIS, 23, 1)).toMatchObject({
    tempsTravailNuit: 120,
    aTravailDeNuit: true,
  })
})

it('gives each duty a line on the day of its end, and each day its distance once', () => {
  const nuit = lireNotation('C6h', '2024-05-22T20:00+02:00').map((a) => ({ ...a, DistanceJournee: 250 }))
  const courtes = ['05', '09', '17'].flatMap((heure) => lireNotation('C10', `2024-05-23T${heure}:00+02:00`))
  const historique = [...nuit, ...courtes.map((a) => ({ ...a, DureeMinutes: 10.5, DistanceJournee: 80 }))]
  const services = construireServicesVueService(historique, PARIS)
  const recap = preparerRecapVueService(
    services,
    historique,
    new Date(2024, 4, 22),
    new Date(2024, 4, 25),
    PARIS,
    21,
    6,
  )
  expect(
    recap.lignes.map(({ date, amplitude, distance, donneesDuJour, service }) => [
      date.getDate(),
      amplitude,
      distance,
      donneesDuJour,
      service && formaterHeure(service.fin, PARIS),
    ]),
  ).toEqual([
    [22, 0, 250, true, undefined],
    [23, 360, 80, true, '02:00'],
    [23, 10, 0, false, '05:10'],
    [23, 10, 0, false, '09:10'],
    [23, 10, 0, false, '17:10'],
    [24, 0, 0, true, undefined],
  ])
  expect(recap.totaux).toMatchObject({ amplitude: 391, distance: 330 })
})

it('counts five night duties of eight hours in each of the weeks in which the clocks change', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const demo = creerConducteurDemo('2026-12-21')
  const records = convertirActivitesEnJson(demo.activites, demo.fiche.NumeroCarteConduite, demo.vehicules)
  const historique = Object.values(regrouperParJourLocal({ '2026-12-21': records }, PARIS)).flat()
  const services = construireServicesVueService(historique, PARIS)
  for (const [annee, mois, jour] of [
    [2025, 9, 20],
    [2026, 2, 23],
  ] as const) {
    const [lundi, suivant] = [new Date(annee, mois, jour), new Date(annee, mois, jour + 7)]
    const { lignes, totaux } = preparerRecapVueService(services, historique, lundi, suivant, PARIS, 21, 6)
    expect(lignes.map(({ amplitude }) => amplitude)).toEqual([0, 0, 480, 480, 480, 480, 480])
    // Each night: 15 minutes of work, 4 hours at the wheel, 45 of break, two and a half hours, and 30 minutes of work.
    expect(totaux).toMatchObject({ totalConduite: 1950, totalTravail: 225, totalRepos: 225, totalNuit: 2175 })
  }
})
