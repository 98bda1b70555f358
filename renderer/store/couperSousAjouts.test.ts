import { expect, it } from 'vitest'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import { appliquerOverrides } from './corrections'
import { couperSousAjouts } from './couperSousAjouts'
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
  const restes = couperSousAjouts([...SAMEDI, ...ajoutees], PARIS).filter((activite) => !ajoutees.includes(activite))
  expect(restes.map(({ Heure, DureeMinutes }) => `${Heure} ${DureeMinutes}`)).toEqual(attendu)
  // What the driver corrects on a piece is stored for the whole record.
  for (const reste of restes) expect(obtenirSourceActiviteVehicule(reste)).toBe(SAMEDI[0])
})

it('keeps the card’s last rest, whose end nobody knows', () => {
  const [travaille, repos] = lireNotation('T8h R', '2024-05-25T08:00+02:00')
  expect(couperSousAjouts([travaille!, repos!, travail('15:00', 120)], PARIS)).toContain(repos)
})

it('a record that lasted no time does not grow when the next one gives way', () => {
  const ajoutee = travail('07:00', 120)
  const [conduite, ...suite] = couperSousAjouts([...lireNotation('D C4h', '2024-05-25T08:00+02:00'), ajoutee], PARIS)
  expect(conduite).toMatchObject({ Activite: 'Conduite', Heure: '09:00', DureeMinutes: 180 })
  expect(suite).toEqual([ajoutee])
})

it('no hour counts twice when the driver has made the rest something else', () => {
  const correction = { id: '1', dateJour: '2024-05-25', minutesDepuisMinuit: 0, dateModification: '' }
  const corrige = appliquerOverrides([...SAMEDI], [{ ...correction, nouvelleActivite: 'Disponibilité' }])
  const coupe = couperSousAjouts([...corrige, travail('22:00', 120)], PARIS)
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
  const [, , ...coupees] = couperSousAjouts([...SAMEDI, ...ajoutees], PARIS)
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
  const coupee = couperSousAjouts([...dimanche, ...ajoutees], PARIS)
  expect(coupee.map(({ Heure, DureeMinutes }) => `${Heure} ${DureeMinutes}`)).toEqual(attendu)
})

it('the card’s work gives way, too; a history without additions stays as it is', () => {
  const [travaille, repos] = lireNotation('T8h R16h', '2024-05-25T00:00+02:00')
  // In older histories some records bear the UTC time of another day.
  const historique = [{ ...travaille!, DateTimeUTC: '2024-05-23 22:00:00 UTC +02:00' }, repos!]
  expect(couperSousAjouts(historique, PARIS)).toBe(historique)
  const vendredi = saisirActivite('2024-05-24 02:00', 60, 'Travail')
  const coupe = couperSousAjouts([...historique, vendredi, travail('07:00', 120)], PARIS)
  expect(coupe.map(({ Date: jour, Heure, DureeMinutes }) => `${jour} ${Heure} ${DureeMinutes}`)).toEqual([
    '2024-05-25 00:00 420',
    '2024-05-25 09:00 900',
    '2024-05-24 02:00 60',
    '2024-05-25 07:00 120',
  ])
})
