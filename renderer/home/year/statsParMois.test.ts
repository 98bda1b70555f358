import { expect, it } from 'vitest'
import { lireNotation } from '../../../test/notation'
import { saisirActivite } from '../../../test/saisirActivite'
import { creerEvenement, type TitreEvenement } from '../../analysis/engine/evenement'
import { calculerStatsParMois } from './statsParMois'

it('counts what begins in each month of the year', () => {
  const [derniere] = lireNotation('T', '2024-12-31T08:00+01:00')
  const activites = [
    ...lireNotation('C2h', '2023-12-31T23:30+01:00'),
    ...lireNotation('C2h T1h30 D20 R3h Cx', '2024-03-31T22:00+02:00'),
    // The next reading begins in November.
    ...lireNotation('T', '2024-06-28T08:00+02:00'),
    ...lireNotation('C2h', '2024-11-30T23:00+01:00'),
    // Nobody knows when the last record ended, whatever the driver adds later.
    derniere!,
    saisirActivite('2024-12-31 20:00', 60, 'Conduite'),
  ]
  const distances = lireNotation('C1h', '2024-03-04T08:00+01:00').map((a) => ({ ...a, DistanceJournee: 420 }))
  const evenement = (titre: TitreEvenement, debut: number) =>
    creerEvenement({ titre, debut, fuseau: 'Europe/Paris', texte: '' })
  const infractions = [
    evenement('Conduite continue', Date.UTC(2024, 10, 30, 22)),
    // Midnight has passed where the driver lives.
    evenement('Conduite continue', Date.UTC(2024, 10, 30, 23)),
    evenement('Supplément', Date.UTC(2024, 10, 5)),
    evenement('Conduite continue', Date.UTC(2023, 10, 5)),
  ]
  const mois = calculerStatsParMois(activites, distances, infractions, 2024, false)
  const remplis = mois
    .map((stats, i) => [i + 1, ...Object.values(stats)])
    .filter((stats) => stats.some((v, i) => i && v))
  expect(remplis).toEqual([
    [3, 120, 0, 0, 0, 420],
    [4, 0, 90, 20, 0, 0],
    [11, 120, 0, 0, 1, 0],
    [12, 60, 0, 0, 1, 0],
  ])

  // Night work is checked for every driver, but belongs to the European rules.
  const longueNuit = [
    evenement('Travail de nuit > 10h', Date.UTC(2024, 10, 5)),
    evenement('repos 45 min. pour 9 h de travail', Date.UTC(2024, 10, 5)),
  ]
  const compter = (exemptRSE: boolean) =>
    calculerStatsParMois([], [], longueNuit, 2024, exemptRSE)[10]?.infractionsCount
  expect([compter(false), compter(true)]).toEqual([2, 1])
})
