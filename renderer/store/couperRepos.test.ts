import { expect, it } from 'vitest'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import { appliquerOverrides } from './corrections'
import { couperRepos } from './couperRepos'
import { obtenirSourceActiviteVehicule } from './sources'

const PARIS = 'Europe/Paris'
const SAMEDI = lireNotation('R24h', '2024-05-25T00:00+02:00')
const travail = (heure: string, minutes: number) => saisirActivite(`2024-05-25 ${heure}`, minutes, 'Travail')

it.each([
  { cas: 'in the evening', ajoutees: [travail('22:00', 120)], attendu: ['00:00 1320'] },
  {
    cas: 'twice, not in order',
    ajoutees: [travail('18:00', 60), travail('12:00', 60)],
    attendu: ['00:00 720', '13:00 300', '19:00 300'],
  },
  { cas: 'all day', ajoutees: [travail('00:00', 1440)], attendu: [] },
  {
    cas: 'on no day of rest',
    ajoutees: [saisirActivite('2024-05-27 08:00', 60, 'Travail')],
    attendu: ['00:00 1440'],
  },
])('the card’s rest gives way to work added $cas', ({ ajoutees, attendu }) => {
  const restes = couperRepos([...SAMEDI, ...ajoutees], PARIS).filter((activite) => !ajoutees.includes(activite))
  expect(restes.map(({ Heure, DureeMinutes }) => `${Heure} ${DureeMinutes}`)).toEqual(attendu)
  // What the driver corrects on a piece is stored for the whole record.
  for (const reste of restes) expect(obtenirSourceActiviteVehicule(reste)).toBe(SAMEDI[0])
})

it('keeps the card’s last rest, whose end nobody knows', () => {
  const [travaille, repos] = lireNotation('T8h R', '2024-05-25T08:00+02:00')
  expect(couperRepos([travaille!, repos!, travail('15:00', 120)], PARIS)).toContain(repos)
})

it('no hour counts twice when the driver has made the rest something else', () => {
  const correction = { id: '1', dateJour: '2024-05-25', minutesDepuisMinuit: 0, dateModification: '' }
  const corrige = appliquerOverrides([...SAMEDI], [{ ...correction, nouvelleActivite: 'Disponibilité' }])
  const coupe = couperRepos([...corrige, travail('22:00', 120)], PARIS)
  expect(coupe.map(({ Activite, DureeMinutes }) => `${Activite} ${DureeMinutes}`)).toEqual([
    'Disponibilité 1320',
    'Saisie manuelle : Travail 120',
  ])
})

it.each([
  {
    cas: 'one in the middle of the other',
    ajoutees: [travail('08:00', 240), saisirActivite('2024-05-25 09:00', 60, 'Conduite')],
    attendu: ['08:00 60 Travail', '10:00 120 Travail', '09:00 60 Conduite'],
  },
  { cas: 'the same twice', ajoutees: [travail('08:00', 240), travail('08:00', 240)], attendu: ['08:00 240 Travail'] },
])('no hour counts twice that the driver has added twice: $cas', ({ ajoutees, attendu }) => {
  const [, , ...coupees] = couperRepos([...SAMEDI, ...ajoutees], PARIS)
  expect(
    coupees.map(({ Heure, DureeMinutes, Activite }) => `${Heure} ${DureeMinutes} ${Activite.split(' : ')[1]}`),
  ).toEqual(attendu)
})

it.each([
  {
    cas: 'put forward',
    dimanche: lireNotation('R23h', '2024-03-31T00:00+01:00'),
    ajoutees: [saisirActivite('2024-03-31 01:00', 240, 'Travail')],
    attendu: ['00:00 60', '05:00 1140', '01:00 180'],
  },
  {
    cas: 'put back',
    dimanche: lireNotation('R25h', '2024-10-27T00:00+02:00'),
    ajoutees: [saisirActivite('2024-10-27 02:00', 240, 'Travail')],
    attendu: ['00:00 120', '06:00 1080', '02:00 300'],
  },
  {
    cas: 'put back, and cut after the four hours that it tells,',
    dimanche: lireNotation('R25h', '2024-10-27T00:00+02:00'),
    ajoutees: [saisirActivite('2024-10-27 02:00', 240, 'Travail'), saisirActivite('2024-10-27 05:00', 30, 'Conduite')],
    attendu: ['00:00 120', '06:00 1080', '02:00 240', '05:30 30', '05:00 30'],
  },
])('work added in the night in which the clock is $cas lasts as long as it did', ({ dimanche, ajoutees, attendu }) => {
  const coupee = couperRepos([...dimanche, ...ajoutees], PARIS)
  expect(coupee.map(({ Heure, DureeMinutes }) => `${Heure} ${DureeMinutes}`)).toEqual(attendu)
})

it('leaves recorded work whole, and a history without additions as it is', () => {
  const historique = [...lireNotation('T8h R16h', '2024-05-25T00:00+02:00')]
  expect(couperRepos(historique, PARIS)).toBe(historique)
  const coupe = couperRepos([...historique, travail('07:00', 120)], PARIS)
  expect(coupe.map(({ Heure, DureeMinutes }) => `${Heure} ${DureeMinutes}`)).toEqual([
    '00:00 480',
    '09:00 900',
    '07:00 120',
  ])
})
