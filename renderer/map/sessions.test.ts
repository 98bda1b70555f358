import { expect, it } from 'vitest'
import { sessionCartographiable } from '../store/sessionsTravail'
import { formaterDuree, listerSessions } from './sessions'

const site = (timestamp: number, type: number) => ({ timestamp, type, pays: 17, region: 0, odometre: timestamp })
const position = (timestamp: number) => ({ timestamp, latitude: 48, longitude: 2, odometre: timestamp })

/** Each session as its start, its end and the times of its positions. */
const lire = (sites: readonly unknown[], positions: readonly unknown[] = []) =>
  listerSessions(sites, positions).map(({ debut, fin, positions }) =>
    [debut.timestamp, fin?.timestamp ?? '…', ...positions.map(({ timestamp }) => timestamp)].join(' '),
  )

it.each([
  {
    cas: 'an end without a begin stands alone, the newest session is open',
    sites: [site(10, 0), site(20, 1), site(30, 1), site(40, 0)],
    positions: [position(50), position(15)],
    attendu: ['40 … 50', '30 30', '10 20 15'],
  },
  {
    cas: 'a forgotten end takes no position of the next session',
    sites: [site(10, 0), site(30, 0), site(50, 1)],
    positions: [position(20), position(30), position(40)],
    attendu: ['30 50 30 40', '10 … 20'],
  },
  {
    cas: 'records that are none, or tell no time, are left out',
    sites: [null, site(10, 0), { ...site(0, 1), timestamp: '20' }],
    positions: [null, { ...position(0), timestamp: undefined }],
    attendu: ['10 …'],
  },
])('$cas', ({ sites, positions, attendu }) => {
  expect(lire(sites, positions)).toEqual(attendu)
})

it('knows no position where an earlier version stored 0/0', () => {
  const [session] = listerSessions([{ ...site(10, 0), latitude: 0, longitude: 0 }], [])
  expect(sessionCartographiable(session!)).toBe(false)
})

it.each([
  [95, 'fr', '1 h 35 min'],
  [30 * 60, 'fr', '1 j 6 h'],
  [30 * 60, 'en', '1 day 6 hrs'],
])('%d minutes in %s: %s', (minutes, langue, attendu) => {
  expect(formaterDuree(minutes * 60, langue).replaceAll(/\s/g, ' ')).toBe(attendu)
})
