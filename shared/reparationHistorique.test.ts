/*
 * Runs reconstruireHistorique on short chains of records and compares the whole history that comes
 * back, along with the number of reported details. Each record pairs a local start with a UTC
 * stamp, so a case can combine a right local time with a wrong stamp. The table mixes starts that
 * the neighbours or a saved reading prove with near misses that must stay as they are.
 */
import { expect, it } from 'vitest'
import type { ActiviteCarte } from './activiteCarte'
import { reconstruireHistorique } from './reparationHistorique'

const CARTE = 'TEST0000000012'

/** A rest; `local` is its start, `utc` the UTC stamp as the history holds it. */
function activite(local: string, utc: string, DureeMinutes: number, champs: Partial<ActiviteCarte> = {}) {
  const [heures = 0, minutes = 0] = local.slice(11).split(':').map(Number)
  return {
    Date: local.slice(0, 10),
    DateTimeUTC: utc,
    Activite: 'Pause',
    Type: 0,
    Conducteur: 'Conducteur principal',
    StatutCarte: 'Carte insérée',
    Heure: local.slice(11),
    MinutesDepuisMinuit: heures * 60 + minutes,
    DistanceJournee: 0,
    NumeroCarteConduite: CARTE,
    DureeMinutes,
    HeureFin: null,
    Vehicule: null,
    DateTimeLocal: `${local}:00`,
    ...champs,
  } as ActiviteCarte
}

const travail = { Type: 2, Activite: 'Travail' } as const
const repos = activite('2024-05-21 22:00', '2024-05-21 20:00:00 UTC +02:00', 600)
const suite = activite('2024-05-22 10:00', '2024-05-22 08:00:00 UTC +02:00', 60, travail)
/**
 * The rest ends at 06:00 UTC on the 22nd, 600 minutes after 20:00, and 120 minutes of driving lead
 * exactly to suite at 08:00 UTC. The stamp here says the 21st. With 119 minutes the chain no
 * longer closes.
 */
const conduite = (duree: number, champs: Partial<ActiviteCarte> = {}) =>
  activite('2024-05-22 08:00', '2024-05-21 06:00:00 UTC +02:00', duree, { Type: 3, Activite: 'Conduite', ...champs })

/** The night on which the clocks go forward: an older version counted the hours that they showed. */
const avantPrintemps = activite('2024-03-30 20:00', '2024-03-30 19:00:00 UTC +01:00', 240)
/**
 * The clocks show 480 minutes from midnight to 08:00, but only 420 pass between 23:00 UTC, where
 * the record before it ends, and 06:00 UTC.
 */
const printemps = activite('2024-03-31 00:00', '2024-03-31 00:00:00 UTC +01:00', 480)
const apresPrintemps = activite('2024-03-31 08:00', '2024-03-31 06:00:00 UTC +02:00', 60, travail)

/** A midnight that the records around it do not explain, but the saved reading does. */
const soir = activite('2024-05-21 20:00', '2024-05-21 18:00:00 UTC +02:00', 240, travail)
/**
 * The stamp is almost four days early: soir ends at 22:00 UTC on the 21st, and 420 minutes from
 * there lead to matin at 05:00 UTC.
 */
const minuit = activite('2024-05-22 00:00', '2024-05-18 00:00:00 UTC +02:00', 420)
const matin = activite('2024-05-22 07:00', '2024-05-22 05:00:00 UTC +02:00', 60, travail)

// The keys of attendu are indexes into activites; an empty one means that nothing may change. In
// the London case the stamps already join up (22:00 plus 90 minutes is 23:30 UTC), so neither the
// zone nor the missing offset is a reason to move them.
it.each([
  {
    cas: 'a day too early',
    activites: [repos, conduite(120), suite],
    attendu: { 1: '2024-05-22 06:00:00 UTC +02:00' },
  },
  { cas: 'a day too early, with a gap of a minute', activites: [repos, conduite(119), suite], attendu: {} },
  {
    cas: 'a midnight stamped as if it were UTC',
    activites: [
      activite('2024-05-21 22:00', '2024-05-21 20:00:00 UTC +02:00', 120),
      activite('2024-05-22 00:00', '2024-05-22 00:00:00 UTC +02:00', 600),
      suite,
    ],
    attendu: { 1: '2024-05-21 22:00:00 UTC +02:00' },
  },
  {
    cas: 'a first midnight, proved by the two records behind it',
    activites: [
      activite('2024-05-22 00:00', '2024-05-22 00:00:00 UTC +02:00', 600),
      suite,
      activite('2024-05-22 11:00', '2024-05-22 09:00:00 UTC +02:00', 30),
    ],
    attendu: { 0: '2024-05-21 22:00:00 UTC +02:00' },
  },
  {
    cas: 'the hour lost in spring',
    activites: [avantPrintemps, printemps, apresPrintemps],
    attendu: { 1: '2024-03-30 23:00:00 UTC +01:00' },
    duree: 420,
  },
  {
    cas: 'what only the saved reading knows',
    activites: [soir, minuit, matin],
    lecture: [soir, matin],
    attendu: { 1: '2024-05-21 22:00:00 UTC +02:00' },
    libelle: 'Travail',
  },
  {
    cas: 'a saved reading that contradicts itself',
    activites: [soir, minuit, matin],
    lecture: [soir, matin, { ...matin, Type: 3 as const }],
    attendu: {},
  },
  {
    cas: 'sound records, cut by vehicle in another zone',
    fuseau: 'Europe/London',
    activites: [
      activite('2024-07-23 20:00', '2024-07-23 18:00:00 UTC +02:00', 240),
      activite('2024-07-24 00:00', '2024-07-23 22:00:00 UTC', 90, { Type: 3, Activite: 'Conduite' }),
      activite('2024-07-24 01:30', '2024-07-23 23:30:00 UTC +02:00', 510),
      activite('2024-07-24 10:00', '2024-07-24 08:00:00 UTC +02:00', 60, travail),
    ],
    attendu: {},
  },
  {
    cas: 'the card of another driver',
    activites: [repos, conduite(120), suite].map((a) => ({ ...a, NumeroCarteConduite: 'AUTRE000000001' })),
    attendu: {},
  },
])('moves only proved starts: $cas', ({ activites, fuseau = 'Europe/Paris', lecture, attendu, duree, libelle }) => {
  // The later day comes first and the records are split by position, whatever their dates, so
  // sorting the days or regrouping the records would fail the test. Flattening restores the order
  // of activites, which keeps the indexes of attendu valid.
  const parJour = { '2024-05-22': activites.slice(0, 2), '2024-05-21': activites.slice(2) }
  const { activities, details } = reconstruireHistorique(parJour, CARTE, fuseau, lecture)
  const apres: Record<number, string | undefined> = attendu
  expect(Object.keys(activities)).toEqual(Object.keys(parJour))
  expect(Object.values(activities).flat()).toEqual(
    activites.map((source, i) => {
      // An unproved record must equal its source, without even a DateTimeUTCOriginal added to it.
      if (!apres[i]) return source
      const { DureeMinutes, Type, Activite, StatutCarte } = source
      return {
        ...source,
        DateTimeUTC: apres[i],
        DateTimeUTCOriginal: source.DateTimeUTC,
        ...(duree && { DureeMinutes: duree }),
        ...(libelle && { Activite: libelle, Type: 2 }),
        ...((duree || libelle) && { ReparationOriginale: { DureeMinutes, Type, Activite, StatutCarte } }),
      }
    }),
  )
  expect(details).toHaveLength(Object.keys(apres).length)
})

it('remembers through a second repair what the card said first', () => {
  // This record was repaired before: its stamp is of the 21st, its kept original of the 20th. The
  // original must survive, while avant in the detail is the stamp that this repair replaces.
  const deja = conduite(120, { DateTimeUTCOriginal: '2024-05-20 06:00:00 UTC +02:00' })
  const { activities, details } = reconstruireHistorique({ '2024-05-22': [repos, deja, suite] }, CARTE, 'Europe/Paris')
  expect(activities['2024-05-22']?.[1]).toMatchObject({ DateTimeUTCOriginal: '2024-05-20 06:00:00 UTC +02:00' })
  expect(details).toMatchObject([{ avant: deja.DateTimeUTC, motif: 'decalage_un_jour' }])
})
