/*
 * Checks the duties on the computer's clock: how a history is cut into them, which of them a day
 * shows, and the hour axis drawn around them. It also checks how rests that touch add up.
 * Histories are written in a short notation that `des` turns into records following each other, so
 * the expected times can be worked out from the lengths.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { lireNotation } from '../../test/notation'
import { calculerPlageServicesTimeline } from './axeServices'
import { construireServicesTimeline, selectionnerServicesTimeline } from './construireServicesTimeline'
import { construireServicesVueService } from './construireServicesVueService'
import { calculerDureesReposContinues } from './reposContinus'

// The axis test changes TZ; left in place, it would move the clock for whatever runs after it.
afterEach(() => vi.unstubAllEnvs())

const des = (debut: string, notation: string) => lireNotation(notation, `2024-05-${debut}+02:00`)

// A rest counts only between activities, so 08:00-12:00 shrinks to 09:00-11:00 in the fourth case.
// A `C` without length can borrow its end from a later record only, and here neither finds one.
it.each([
  { cas: 'with a short break', notation: 'C2h R1h C1h', attendu: ['08:00-12:00 CRC'] },
  { cas: 'with a break of three hours', notation: 'C2h R3h C1h', attendu: ['08:00-10:00 C', '13:00-14:00 C'] },
  { cas: 'with five unrecorded minutes', notation: 'C2h R5x C1h', attendu: ['08:00-10:00 C', '10:05-11:05 C'] },
  { cas: 'that ends in a rest', notation: 'R1h C2h R1h', attendu: ['09:00-11:00 C'] },
  { cas: 'with records that tell no end', notation: 'C R1h C', attendu: [] },
])('cuts a history $cas', ({ notation, attendu }) => {
  const services = construireServicesTimeline(des('22T08:00', notation))
  const heure = (date: Date) => date.toTimeString().slice(0, 5)
  expect(
    services.map(
      ({ debut, fin, activites }) =>
        `${heure(debut)}-${heure(fin)} ${activites.map(({ Activite }) => (Activite === 'Pause' ? 'R' : 'C')).join('')}`,
    ),
  ).toEqual(attendu)
})

it('shows on a day what begins on it, else what touches it', () => {
  const services = construireServicesTimeline([
    ...des('22T22:00', 'C8h'),
    ...des('24T06:00', 'C1h'),
    ...des('24T22:00', 'C4h'),
  ])
  const debuts = (jour: number, vueJour: boolean) =>
    selectionnerServicesTimeline(services, new Date(2024, 4, jour), new Date(2024, 4, jour + 1), vueJour).map(
      ({ debut }) => `${debut.getDate()}/${debut.getHours()}`,
    )
  // Nothing begins on the 23rd, so the night duty that ended there at 06:00 is shown instead.
  expect(debuts(23, true)).toEqual(['22/22'])
  expect(debuts(24, true)).toEqual(['24/6', '24/22'])
  expect(debuts(25, true)).toEqual(['24/22'])
  expect(debuts(26, true)).toEqual([])
})

// Minutes run on past midnight, and the bounds widen to whole hours: 22:15 to 05:40 is 1335 to
// 1780, which becomes 1320 to 1800.
it.each([
  {
    cas: 'a day and a night',
    historique: [...des('22T06:00', 'C8h'), ...des('23T22:00', 'C8h')],
    attendu: [360, 1800],
  },
  { cas: 'hours begun', historique: des('22T22:15', 'C7h25'), attendu: [1320, 1800] },
  { cas: 'a duty without length', historique: des('22T06:00', 'C'), attendu: null },
  {
    cas: 'a clock set back within the duty',
    historique: lireNotation('C45 T30 C15', '2024-10-27T02:10+02:00'),
    attendu: [120, 180],
  },
])('draws an axis for $cas', ({ historique, attendu }) => {
  // Civil duties are on this computer's clock, which has to be changed too.
  vi.stubEnv('TZ', 'Europe/Paris')
  for (const services of [
    construireServicesVueService(historique, 'Europe/Paris'),
    construireServicesTimeline(historique),
  ]) {
    const plage = calculerPlageServicesTimeline(services)
    expect(plage && [plage.debutMinutes, plage.finMinutes]).toEqual(attendu)
  }
})

it('adds up rests that touch on the same day under the same name', () => {
  const activites = des('22T10:00', 'R30 R45 R1h R11h45 R2h').map((repos, i) =>
    i === 2 ? { ...repos, Activite: 'Repos' } : repos,
  )
  // 30 + 45 = 75 for the first two. The third has another name, and the fourth lasts until
  // midnight, which keeps the fifth apart.
  expect([...calculerDureesReposContinues(activites).values()]).toEqual([75, 75, 60, 705, 120])
  // Lengths passed in replace those of the first two records, 30 + 10 = 40; the others keep their
  // own.
  expect([...calculerDureesReposContinues(activites, [30, 10]).values()]).toEqual([40, 40, 60, 705, 120])
})
