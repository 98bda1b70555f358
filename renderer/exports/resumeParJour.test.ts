import { expect, it } from 'vitest'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import { construireServicesVueService } from '../duties/construireServicesVueService'
import { cleDateCivile } from '../period/periode'
import { listerActivites } from './listeActivites'
import { calculerResumeParJour } from './resumeParJour'

/** Driving on Tuesday and on Thursday; then, as histories have it, the work that was added to the Tuesday. */
const SEMAINE = [
  ...lireNotation('C2h', '2024-06-04T08:00+02:00'),
  ...lireNotation('C2h', '2024-06-06T08:00+02:00'),
  saisirActivite('2024-06-04 10:30', 90, 'Travail'),
]

it('counts what was added by hand on its own day', () => {
  const jours = calculerResumeParJour(SEMAINE)
  expect(jours.map(({ date, amplitude, totalTravail }) => [cleDateCivile(date), amplitude, totalTravail])).toEqual([
    ['2024-06-04', 240, 90],
    ['2024-06-06', 120, 0],
  ])
  const { lignes } = listerActivites(SEMAINE, ({ Activite }) => Activite)
  expect(lignes.map(({ debut }) => debut.getDate())).toEqual([4, 4, 6])
})

it.each([
  { cas: 'a gap of 179 minutes', notation: 'C1h R2h59 C1h', amplitude: 299, repos: 179 },
  { cas: 'a gap of 180 minutes', notation: 'C1h R3h C1h', amplitude: 60, repos: 180 },
  { cas: 'a rest of 181 minutes in two records', notation: 'C1h R1h R2h01 C1h', amplitude: 60, repos: 0 },
])('$cas', ({ notation, amplitude, repos }) => {
  const [jour] = calculerResumeParJour(lireNotation(notation, '2024-06-04T06:00+02:00'))
  expect([jour?.amplitude, jour?.totalRepos]).toEqual([amplitude, repos])
})

it('counts the breaks and spans of the duties that it is given', () => {
  const historique = lireNotation('R13h T4h R45 T3h35 R2h40', '2024-06-04T00:00+02:00')
  const services = construireServicesVueService(historique, 'Europe/Paris')
  const [jour] = calculerResumeParJour(historique, 21, 6, historique, undefined, undefined, services)
  expect(jour).toMatchObject({ amplitude: 500, totalRepos: 45, totalTravail: 455 })
})

it('gives a day to kilometres without a record, within the period', () => {
  const historique = lireNotation('C1h', '2024-06-04T08:00+02:00').map((activite) => ({
    ...activite,
    DistanceJournee: 80,
  }))
  const resumer = (debut: number) =>
    calculerResumeParJour([], 21, 6, historique, new Date(2024, 5, debut), new Date(2024, 5, 30))
  expect(resumer(1)).toMatchObject([{ distance: 80, totalConduite: 0 }])
  expect(resumer(5)).toEqual([])
})
