import { expect, it } from 'vitest'
import { debutJour, decalageMinutes, fuseauValide, instant, locale, semaine, utcAffiche } from './fuseaux'

it.each([
  { DateTimeLocal: '2024-03-31 02:30:00', attendu: null },
  { DateTimeLocal: '2024-10-27 01:59:00', attendu: '2024-10-26T23:59:00.000Z' },
  { DateTimeLocal: '2024-10-27 02:00:00', attendu: null },
  { DateTimeLocal: '2024-10-27 03:00:00', attendu: '2024-10-27T02:00:00.000Z' },
  { DateTimeUTC: '2024-05-22 04:00:00 UTC +02:00', attendu: '2024-05-22T04:00:00.000Z' },
  { DateTimeUTC: '2024-05-22 04:00:00 UTC', attendu: '2024-05-22T04:00:00.000Z' },
  { DateTimeUTC: '2024-05-22 04:00:00.250 UTC +02:00', attendu: '2024-05-22T04:00:00.250Z' },
  { DateTimeUTC: '2024-05-22T04:00:00Z', attendu: '2024-05-22T04:00:00.000Z' },
  { DateTimeUTC: '2024-05-22T04:00:00+02:00', attendu: '2024-05-22T02:00:00.000Z' },
  { DateTimeUTC: '2024-02-30 10:00:00 UTC +01:00', DateTimeLocal: '2024-03-01 10:00:00', attendu: null },
])('start of a record: $DateTimeUTC $DateTimeLocal', ({ attendu, ...activite }) => {
  const ms = instant(activite, 'Europe/Paris')
  expect(Number.isNaN(ms) ? null : new Date(ms).toISOString()).toBe(attendu)
})

it('tells offsets right on the days on which they change, whatever was asked before', () => {
  const changement = Date.UTC(2024, 9, 27, 1)
  const decalages = [-25, -1, -0.001, 0, 1, 25].map((heures) =>
    decalageMinutes(changement + heures * 3_600_000, 'Europe/Paris'),
  )
  expect(decalages).toEqual([120, 120, 120, 60, 60, 60])
})

it.each([
  ['Europe/Paris', '2024-03-31', '2024-03-30T23:00:00.000Z'],
  // Midnight is skipped in spring and comes twice in autumn.
  ['Atlantic/Azores', '2024-03-31', '2024-03-31T01:00:00.000Z'],
  ['Atlantic/Azores', '2024-10-27', '2024-10-27T00:00:00.000Z'],
])('in %s the day %s begins at %s', (fuseau, jour, attendu) => {
  expect(new Date(debutJour(jour, fuseau)).toISOString()).toBe(attendu)
})

it('writes instants in a zone', () => {
  expect(locale(Date.UTC(2024, 4, 21, 22, 30), 'Europe/Paris')).toBe('2024-05-22T00:30:00')
  expect(utcAffiche(Date.UTC(2024, 0, 1, 2), 'America/St_Johns')).toBe('2024-01-01 02:00:00 UTC -03:30')
  // The night from Sunday to Monday on which summer time began.
  expect(semaine(Date.UTC(2024, 2, 31, 21, 59), 'Europe/Paris')).toBe('2024-03-25')
  expect(semaine(Date.UTC(2024, 2, 31, 22), 'Europe/Paris')).toBe('2024-04-01')
})

it('takes the computer’s zone for one that does not exist', () => {
  expect([fuseauValide('Europe/Paris'), fuseauValide('Mars/Olympus'), fuseauValide(''), fuseauValide()]).toEqual([
    true,
    false,
    false,
    true,
  ])
  expect(decalageMinutes(Date.UTC(2024, 6, 1), 'Mars/Olympus')).toBe(120)
})
