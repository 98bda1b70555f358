/*
 * Runs analyserInfractions over whole schedules in two ways. Generated weeks that keep the limits
 * must give no European infringement, and one schedule that breaks them must give equal events
 * after its records are doubled and shuffled. The schedules are written in the notation that
 * lireNotation turns into activities.
 */
import { expect, it } from 'vitest'
import { creerHasard } from '../../../test/hasard'
import { lireNotation } from '../../../test/notation'
import { obtenirInfoInfraction } from '../catalogue'
import { analyserInfractions } from './analyserInfractions'

const PROFIL = { fuseauHoraire: 'Europe/Paris' }
/**
 * Fixed and later than all the records, so the result doesn't hang on the computer's clock.
 */
const MAINTENANT = Date.UTC(2027, 0, 1)

it('finds nothing in schedules that keep the European rules', () => {
  for (let graine = 0; graine < 100; graine++) {
    const notation = huitSemaines(creerHasard(graine))
    const { evenements } = analyserInfractions(lireNotation(notation, '2023-12-30T08:00Z'), PROFIL, MAINTENANT, false)
    // Events of other kinds may occur; only those marked estRSE fail the test.
    const europeens = evenements.filter((evenement) => obtenirInfoInfraction(evenement).estRSE)
    expect(europeens, `schedule ${graine}`).toEqual([])
  }
})

type Hasard = (min: number, max: number) => number
type Etape = readonly [activite: 'C' | 'T' | 'D' | 'R', minutes: number]

/** From Monday to Friday: two days with 10 hours of driving, three reduced rests, then a weekend of 45 hours or more. */
function huitSemaines(hasard: Hasard): string {
  const semaines = Array.from({ length: 8 }, () => {
    const etapes = [0, 1, 2, 3, 4].flatMap((jour) => [
      ...journee(hasard, jour % 2 ? 600 : 480),
      ['R', jour < 3 ? hasard(540, 780) : hasard(660, 780)] as const,
    ])
    // The fifth rest is replaced by what is left of 10,080 minutes, so each week lasts exactly
    // seven days. Even with every draw at its maximum, 6,685 minutes are used and 3,395 remain,
    // above the 2,700 of 45 hours.
    const duree = etapes.slice(0, -1).reduce((somme, [, minutes]) => somme + minutes, 0)
    return [...etapes.slice(0, -1), ['R', 7 * 24 * 60 - duree] as const]
  })
  return ['R45h', ...semaines.flat().map(([activite, minutes]) => activite + minutes), 'T1h'].join(' ')
}

/** At most 13 hours, with a whole or a split break before 4 and a half hours of driving are over. */
function journee(hasard: Hasard, conduiteMaximale: number): Etape[] {
  // Each stretch gets at most a third: 200 minutes out of 600. It ends with a complete break, so
  // driving never adds up to 270 minutes between two.
  const conduites = Array.from({ length: 3 }, () => hasard(60, conduiteMaximale / 3))
  const etapes = conduites.flatMap((conduite): Etape[] => {
    const avant = hasard(10, conduite - 10)
    return hasard(0, 1)
      ? [
          ['C', avant],
          ['R', hasard(15, 20)],
          ['C', conduite - avant],
          ['R', hasard(30, 35)],
        ]
      : [
          ['C', avant],
          [hasard(0, 1) ? 'T' : 'D', 5],
          ['C', conduite - avant],
          ['R', hasard(45, 50)],
        ]
  })
  return [['T', hasard(5, 15)], ...etapes, ['T', 5]]
}

it('tells the same whatever order the records are stored in, and however often', () => {
  const hasard = creerHasard(1)
  const activites = lireNotation(
    'R45h 3{C5h R45 C4h30 R8h45 T1h} C2h R8hx T1h R45h 2{C5h R45 C5h R13h15} Rx',
    '2024-05-18T07:00Z',
  )
  const { evenements } = analyserInfractions(activites, PROFIL, MAINTENANT)
  // Without this, two empty lists would pass as equal.
  expect(evenements.length).toBeGreaterThan(5)
  // Each record draws its rank once before the sort; a comparator that drew at random would
  // contradict itself.
  const melangees = [...activites, ...activites]
    .map((activite) => ({ activite, rang: hasard(0, 1e9) }))
    .sort((a, b) => a.rang - b.rang)
    .map(({ activite }) => activite)
  expect(analyserInfractions(melangees, PROFIL, MAINTENANT).evenements).toEqual(evenements)
})
