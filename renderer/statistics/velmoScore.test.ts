/*
 * Checks how a career becomes points, rank and strong points. The careers start from the real
 * result for an empty history, and only the fields that matter to the score are replaced. The
 * cases cover a full sum, the edges of the ranks, days with infractions, and dates that don't
 * count.
 */
import { expect, it } from 'vitest'
import { creerEvenement, type EvenementReglementaire, type TitreEvenement } from '../analysis/engine/evenement'
import { calculerStatistiquesAvanceesSansCache } from './statistiquesAvancees'
import { calculerVelmoScore } from './velmoScore'

/**
 * Has no indicators at all, which also tests a score without any distance.
 */
const VIDES = calculerStatistiquesAvanceesSansCache([], 21, 6)

/** The figures of a career: kilometres, days with a distance, minutes of night, number of vehicles. */
const carriere = (km: number, jours: number, totalMinutesNuit = 0, vehicules = 0): typeof VIDES => ({
  ...VIDES,
  indicateurs: [
    {
      titre: 'distance_total',
      valeurPrincipale: `${km} km`,
      description: 'days_with_activity',
      params: { count: jours },
    },
  ],
  totalMinutesNuit,
  vehicules: Array.from({ length: vehicules }, (_, i) => ({ rang: i + 1 })) as typeof VIDES.vehicules,
})

/**
 * An event at 8:00 UTC on the given day of May 2024.
 */
const evenement = (titre: TitreEvenement, jour: number, mesure = {}): EvenementReglementaire =>
  creerEvenement({ titre, debut: Date.UTC(2024, 4, jour, 8), fuseau: 'Europe/Paris', texte: '', mesure })

it('adds up a career', () => {
  // Service is 85,835 minutes, at 20 points an hour 28,612. Night gives 4,115, and 180 days less 7
  // with an infraction give 17,300. With 48,210 for the distance, 200 for two vehicles and 600 for
  // twelve nights away, the sum is 99,037.
  const stats = {
    ...carriere(48_210.4, 180, 12_345, 2),
    minutesConduite: 60_125,
    minutesTravail: 21_410,
    minutesDisponibilite: 4_300,
  }
  const infractions = [1, 2, 3, 4, 5, 6, 7].map((jour) => evenement('repos 30 min. pour 6 h de travail', jour))
  const decouches = Array.from({ length: 12 }, (_, i) => `2024-05-${String(i + 1).padStart(2, '0')}`)
  const score = calculerVelmoScore(stats, infractions, false, decouches)
  expect(score).toMatchObject({
    totalXP: 99_037,
    level: 'experienced',
    nextLevelXP: 100_000,
    details: {
      distanceXP: 48_210,
      serviceXP: 28_612,
      nuitXP: 4_115,
      disciplineXP: 17_300,
      polyvalenceXP: 200,
      decouchesXP: 600,
    },
    pointsForts: ['versatile_driver', 'veteran_driver'],
  })
  // 49,037 of the 50,000 points between the two thresholds.
  expect(Math.round(score.progress * 100)).toBe(98)
})

// With no active days, the kilometres are the only source of points, so xp is also the total. The
// last two rows show the top rank, where the next goal moves along with the total.
it.each([
  { xp: 0, level: 'beginner', nextLevelXP: 10_000, progress: 0 },
  { xp: 9_999, level: 'beginner', nextLevelXP: 10_000, progress: 0.9999 },
  { xp: 10_000, level: 'apprentice', nextLevelXP: 25_000, progress: 0 },
  { xp: 5_000_000, level: 'roadTitan', nextLevelXP: 5_000_001, progress: 0 },
  { xp: 5_000_001, level: 'roadTitan', nextLevelXP: 5_000_002, progress: 0.5 },
])('reaches $level with $xp points', ({ xp, ...niveau }) => {
  expect(calculerVelmoScore(carriere(xp, 0), [])).toMatchObject(niveau)
})

it('counts each day with an infraction once, and warnings never', () => {
  // Two infractions share the 3rd and one falls on the 9th, while the last two events cost
  // nothing.
  const infractions = [
    evenement('Conduite continue', 3, { DureeConduiteMinutes: 300 }),
    evenement('Conduite journalière > 9h', 3),
    evenement('repos 45 min. pour 9 h de travail', 9),
    evenement('Supplément', 10),
    evenement('Analyse des repos incomplète', 11),
  ]
  const discipline = (exemptRSE: boolean, jours = 30) =>
    calculerVelmoScore(carriere(0, jours), infractions, exemptRSE).details.disciplineXP
  // 30 days less 2 give 2,800, and the exemption takes one of those days off the count. With a
  // single active day the result stops at 0 instead of going below.
  expect([discipline(false), discipline(true), discipline(false, 1)]).toEqual([2800, 2900, 0])
})

it('counts nights away from home for a driver without history, each day that exists once', () => {
  // One date is repeated, one isn't in the calendar and one is written the wrong way round. A
  // single night of 50 points remains.
  const decouches = ['2024-05-01', '2024-05-01', '2024-02-30', '03-05-2024']
  expect(calculerVelmoScore(VIDES, [], false, decouches).totalXP).toBe(50)
})
