/*
 * Checks the duties in the driver's zone: where a history is cut, which stored record each piece
 * leads back to, how older records tell their end, and on which day a duty counts. Histories come
 * from a short notation, with `saisirActivite` adding what the driver entered by hand. `resumer`
 * turns the duties into short texts of bounds and record types, so that a whole result can be
 * compared at once.
 */
import { expect, it } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import { obtenirSourceActiviteVueService } from '../store/sources'
import { formaterHeure } from '../texts/dates'
import { construireServicesVueService, servicesFinissantDansPeriode } from './construireServicesVueService'
import type { ServiceSitue } from './service'

const PARIS = 'Europe/Paris'

/** Records that follow each other from a time of 22 May 2024 on. */
const des = (heure: string, notation: string) => lireNotation(notation, `2024-05-22T${heure}+02:00`)

/** "08:00-14:00 C R C": the bounds of a duty, and the types of its records. */
const resumer = (services: readonly ServiceSitue[]) =>
  services.map(({ debut, fin, fuseau, activites }) =>
    [
      `${formaterHeure(debut, fuseau)}-${formaterHeure(fin, fuseau)}`,
      ...activites.map(({ Type }) => 'RDTC?'[Type]),
    ].join(' '),
  )

// In the notation a bare number is minutes, `x` means that the card is out, and a `C` without
// length tells only its start. In the results `?` is type 4, for time that is missing or
// contradictory: driving from 08:00 to 12:00 against work from 10:00 to 11:00 gives `C ? C`. A
// manual activity doesn't contradict the card but replaces it for its length, so work from 07:00
// to 08:00 over driving gives `C T C`.
it.each<{ cas: string; activites: ActiviteCarte[]; attendu: string[] }>([
  { cas: 'nothing', activites: [], attendu: [] },
  { cas: 'only rests', activites: des('08:00', 'R4h R2h'), attendu: [] },
  {
    cas: 'a break of a minute less than three hours',
    activites: des('08:00', 'C2h R179 C61'),
    attendu: ['08:00-14:00 C R C'],
  },
  {
    cas: 'a break of three hours',
    activites: des('08:00', 'C2h R180 C1h'),
    attendu: ['08:00-10:00 C', '13:00-14:00 C'],
  },
  {
    cas: 'an hour without records',
    activites: [...des('08:00', 'C2h'), ...des('11:00', 'T1h')],
    attendu: ['08:00-12:00 C ? T'],
  },
  {
    cas: 'a rest in the vehicle before the card comes out',
    activites: des('08:00', 'C2h R1h R9hx'),
    attendu: ['08:00-11:00 C R'],
  },
  { cas: 'a rest in the vehicle that goes on', activites: des('08:00', 'C2h R9h'), attendu: ['08:00-10:00 C'] },
  { cas: 'a rest after the card went in', activites: des('00:00', 'R6hx R20 C1h'), attendu: ['06:00-07:20 R C'] },
  {
    cas: 'three hours of rest after the card went in',
    activites: des('00:00', 'R6hx R3h C1h'),
    attendu: ['09:00-10:00 C'],
  },
  {
    cas: 'an end in the middle of an activity',
    activites: des('12:00', 'C2h C'),
    attendu: ['12:00-14:00 C'],
  },
  {
    cas: 'an end in the middle of an activity after a long rest',
    activites: des('08:00', 'C2h R4h C'),
    attendu: ['08:00-10:00 C', '14:00-14:00'],
  },
  {
    cas: 'records that contradict each other',
    activites: [...des('08:00', 'C4h'), ...des('10:00', 'T1h')],
    attendu: ['08:00-12:00 C ? C'],
  },
  { cas: 'driving with the card out', activites: des('08:00', 'C2h C1hx C1h'), attendu: ['08:00-12:00 C ? C'] },
  {
    cas: 'a manual activity where the card knows nothing',
    activites: [...des('06:00', 'C6h R12hx'), saisirActivite('2024-05-22 17:00', 90, 'Conduite')],
    attendu: ['06:00-12:00 C', '17:00-18:30 C'],
  },
  {
    cas: 'a manual activity against a rest on the card',
    activites: [...des('06:00', 'C6h R12h'), saisirActivite('2024-05-22 13:00', 60, 'Travail')],
    attendu: ['06:00-14:00 C R T'],
  },
  {
    cas: 'work added over driving',
    activites: [...des('06:00', 'C4h R14h'), saisirActivite('2024-05-22 07:00', 60, 'Travail')],
    attendu: ['06:00-10:00 C T C'],
  },
  {
    cas: 'work added long after the last activity',
    activites: [...des('06:00', 'C4h R14h'), saisirActivite('2024-05-22 18:30', 60, 'Travail')],
    attendu: ['06:00-10:00 C', '18:30-19:30 T'],
  },
  {
    cas: 'one activity added inside another',
    activites: [
      ...des('06:00', 'R14h'),
      saisirActivite('2024-05-22 07:00', 240, 'Travail'),
      saisirActivite('2024-05-22 08:00', 60, 'Conduite'),
    ],
    attendu: ['07:00-11:00 T C T'],
  },
])('cuts a history with $cas', ({ activites, attendu }) => {
  expect(resumer(construireServicesVueService(activites, PARIS))).toEqual(attendu)
  // The order in which records are stored must not matter. `toReversed` makes a new list and
  // leaves the first one as it was.
  expect(resumer(construireServicesVueService(activites.toReversed(), PARIS))).toEqual(attendu)
})

it('hears what the driver adds where the card knows nothing', () => {
  const saisie = saisirActivite('2024-05-22 17:00', 90, 'Conduite')
  // The card is out from 12:00 on, so the addition at 17:00 forms the second duty; the first is
  // skipped here.
  const [, service] = construireServicesVueService([...des('06:00', 'C6h R12hx'), saisie], PARIS)
  expect(service?.activites.map(obtenirSourceActiviteVueService)).toEqual([saisie])
})

it('leads from a piece of a duty to the stored record, and to none where records are missing or several', () => {
  const [nuit, ...suite] = des('22:00', 'C4h T1h')
  // The added hour from 23:00 to 00:00 lies over the night driving and cuts it into pieces at
  // 23:00 and 00:00.
  const services = construireServicesVueService([nuit!, ...suite, ...des('23:00', 'C1h')], PARIS)
  // The number is the start in milliseconds: 20:00 UTC, which is 22:00 in Paris.
  expect(services[0]?.id).toBe('service-1716408000000')
  // Between 23:00 and 00:00 both records say driving, so the duty goes on, but neither can be
  // named as the one source.
  expect(services[0]?.activites.map(obtenirSourceActiviteVueService)).toEqual([nuit, null, nuit, ...suite])

  const [conduite, trou] = construireServicesVueService([...des('08:00', 'C2h'), ...des('11:00', 'T1h')], PARIS)[0]!
    .activites
  // The piece has its start in UTC and its end on the clock of Paris, two hours ahead in May.
  expect(conduite).toMatchObject({ DateTimeUTC: '2024-05-22T06:00:00.000Z', HeureFin: '10:00', DureeMinutes: 120 })
  // The hole from 10:00 to 11:00 is shorter than a cut, so the duty bridges it with a record of
  // its own that stands for no stored one.
  expect(trou).toMatchObject({ Activite: 'Période non renseignée', Type: 4, StatutCarte: '', Heure: '10:00' })
  expect(obtenirSourceActiviteVueService(trou!)).toBeNull()
})

/** Records of older histories: no UTC time, and ends that only a clock tells. */
const ancienne = (champs: Partial<ActiviteCarte>): ActiviteCarte[] => {
  const [conduite] = des('08:00', 'C1h')
  // `champs` comes last so that a case can put back what is emptied here, as the midnight copy
  // does with its UTC time.
  return [{ ...conduite!, DateTimeUTC: '', DureeMinutes: null, ...champs }]
}

// An end that can't be read, or that falls in the hour skipped on 31 March 2024, leaves a duty of
// no length at its start. On 27 October 2024 the clock shows 02:30 twice in Paris, so the start is
// not one instant and no duty comes out. Minute 605 is 10:05. The midnight copy has a UTC time
// that means 23:00 the day before, yet its duty has to begin at 00:00.
it.each([
  { cas: 'at midnight', champs: { DateTimeLocal: '2024-05-22 22:00:00', HeureFin: '24:00' }, attendu: '22:00-00:00 C' },
  {
    cas: 'the next morning',
    champs: { DateTimeLocal: '2024-05-22 22:00:00', HeureFin: '05:30' },
    attendu: '22:00-05:30 C',
  },
  {
    cas: 'at no time that exists',
    champs: { DateTimeLocal: '2024-05-22 22:00:00', HeureFin: '25:00' },
    attendu: '22:00-22:00',
  },
  {
    cas: 'in the skipped hour',
    champs: { DateTimeLocal: '2024-03-31 01:00:00', HeureFin: '02:30' },
    attendu: '01:00-01:00',
  },
  {
    cas: 'before its start in the repeated hour',
    champs: { DateTimeLocal: '2024-10-27 02:30:00', HeureFin: '02:10' },
    attendu: undefined,
  },
  {
    cas: 'with its minutes as only start',
    champs: { DateTimeLocal: '', MinutesDepuisMinuit: 605, HeureFin: '11:00' },
    attendu: '10:05-11:00 C',
  },
  {
    cas: 'of the copy with which a day begins',
    champs: {
      Date: '2024-05-21',
      DateTimeUTC: '2024-05-21 21:00:00 UTC +02:00',
      DateTimeLocal: '2024-05-22 00:00:00',
      MinutesDepuisMinuit: 0,
      HeureFin: '01:00',
    },
    attendu: '00:00-01:00 C',
  },
])('reads an end $cas', ({ champs, attendu }) => {
  // Without any duty the first entry is undefined, which is what the repeated hour expects.
  expect(resumer(construireServicesVueService(ancienne(champs), PARIS))[0]).toBe(attendu)
})

it('lets a record without any end last until the next one, if that comes within three hours', () => {
  const debuts = ['08:00', '10:59', '14:00'].flatMap((heure) =>
    ancienne({ DateTimeLocal: `2024-05-22 ${heure}:00`, HeureFin: null, DateUTC: undefined }),
  )
  // From 08:00 to 10:59 is 179 minutes, so the first record lasts until the second. From 10:59 to
  // 14:00 is 181, so the second gets no end and adds nothing. The last has no successor and leaves
  // a duty of no length.
  expect(resumer(construireServicesVueService(debuts, PARIS))).toEqual(['08:00-10:59 C', '14:00-14:00'])
})

it('counts a duty on the day on which it ends, in the zone of the driver', () => {
  // An unknown zone must not fail: the duties fall back to the clock of Paris. This one runs from
  // 22:00 to 06:00, with its rest of 45 minutes inside.
  const services = construireServicesVueService(des('22:00', 'C4h R45 C3h15'), 'Mars/Olympus')
  expect(services[0]?.fuseau).toBe(PARIS)
  // The dates are built on the computer's clock, but only their calendar days are compared with
  // the day of the end in `fuseau`.
  const duJour = (jour: number, fuseau = PARIS) =>
    servicesFinissantDansPeriode(services, new Date(2024, 4, jour), new Date(2024, 4, jour + 1), fuseau).length
  expect([duJour(22), duJour(23)]).toEqual([0, 1])
  // 06:00 in Paris is exactly 00:00 on the 23rd in New York, and midnight belongs to the day it
  // begins.
  expect([duJour(22, 'America/New_York'), duJour(23, 'America/New_York')]).toEqual([0, 1])
  // In Honolulu the same instant is still 18:00 on the 22nd.
  expect([duJour(22, 'Pacific/Honolulu'), duJour(23, 'Pacific/Honolulu')]).toEqual([1, 0])
})
