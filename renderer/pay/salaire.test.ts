import { expect, it } from 'vitest'
import { lireNotation } from '../../test/notation'
import type { GrilleSalaire } from '../store/salaire'
import { calculerSalaire } from './calculerSalaire'
import { calculerDonneesPeriode, compterHeuresConges, type DonneesPeriode } from './donneesPeriode'

const GRILLE = {
  tauxHoraire: 12,
  heuresBase: 152,
  heuresEquivalence: 17,
  majorationEquivalence: 25,
  seuilHeuresSupp50: 186,
  primeNuitParHeure: 3.1075,
  primeDimancheMoins3h: 12.45,
  primeDimanchePlus3h: 28,
  autresPrimes: 50,
} as GrilleSalaire

const DONNEES = { heuresTravaillees: 200, heuresNuit: 10, heuresParDimanche: [4] } as DonneesPeriode
const FRAIS = { mode: 'registre', national: 12_345, international: 0 } as const
const BLOQUE = { mode: 'bloque', national: 0, international: 0, erreur: 'Chargement des frais…' } as const

it.each([
  { cas: 'overtime in both bands', grille: {}, donnees: {}, brut: 2645.075, net: 2249.833875 },
  {
    cas: 'the long-distance driver, whose guaranteed hours end where the second band begins',
    grille: { heuresEquivalence: 34 },
    donnees: {},
    brut: 2645.075,
    net: 2249.833875,
  },
  {
    cas: 'the same with the hours that his payslip tells to the hundredth',
    grille: { heuresBase: 151.67, heuresEquivalence: 34.67 },
    donnees: {},
    brut: 2645.045,
    net: 2249.810325,
  },
  {
    cas: 'a grid without night bonus',
    grille: { primeNuitParHeure: undefined },
    donnees: {},
    brut: 2614,
    net: 2225.44,
  },
  {
    cas: 'overtime taken as time off',
    grille: { heuresSupEnRecup: true },
    donnees: {},
    brut: 2138.075,
    net: 1851.838875,
  },
  { cas: 'no second band', grille: { seuilHeuresSupp50: 0 }, donnees: {}, brut: 2603.075, net: 2216.863875 },
  {
    cas: 'neither guaranteed hours nor a second band',
    grille: { heuresBase: 0, heuresEquivalence: 0, seuilHeuresSupp50: 0 },
    donnees: {},
    brut: 3059.075,
    net: 2574.823875,
  },
  {
    cas: 'a short Sunday, and less than the guaranteed hours',
    grille: {},
    donnees: { heuresTravaillees: 160, heuresParDimanche: [2.99] },
    brut: 2122.525,
    net: 1839.632125,
  },
  {
    cas: 'a Sunday of three hours like a long one',
    grille: {},
    donnees: { heuresParDimanche: [3] },
    brut: 2645.075,
    net: 2249.833875,
  },
])('pays $cas', ({ grille, donnees, brut, net }) => {
  const resultat = calculerSalaire({ ...GRILLE, ...grille } as GrilleSalaire, { ...DONNEES, ...donnees }, FRAIS)
  expect(resultat.salaireBrut).toBeCloseTo(brut, 9)
  expect(resultat.salaireNetApproximatif).toBeCloseTo(net, 9)
})

it('gives no net pay without the expenses', () => {
  const { salaireBrut, salaireNetApproximatif } = calculerSalaire(GRILLE, DONNEES, BLOQUE)
  expect([salaireBrut, salaireNetApproximatif]).toEqual([expect.closeTo(2645.075), NaN])
})

const MARS = [new Date(2026, 2, 1), new Date(2026, 3, 1)] as const

it('gives an activity whole to the period in which it starts', () => {
  // Saturday 28 February, then Sunday 1 March, then the last evening of March.
  const activites = [
    ...lireNotation('C5h', '2026-02-28T22:00+01:00'),
    ...lireNotation('T2h59 R5h T1', '2026-03-01T10:00+01:00'),
    ...lireNotation('D59', '2026-03-02T10:00+01:00'),
    ...lireNotation('C3h', '2026-03-31T22:30+02:00'),
  ]
  expect(calculerDonneesPeriode(activites, ...MARS)).toMatchObject({
    heuresTravaillees: expect.closeTo(3 + 59 / 60 + 3),
    joursTravailleurs: 2,
    heuresNuit: 3,
    heuresParDimanche: [3],
  })
})

it.each([
  { de: 21, a: 6, heures: 2.5 },
  { de: 20, a: 22, heures: 1.5 },
  { de: 21, a: 21, heures: 0 },
])('counts the night from $de to $a', ({ de, a, heures }) => {
  const activites = lireNotation('C3h', '2026-03-10T20:30+01:00')
  expect(calculerDonneesPeriode(activites, ...MARS, [], de, a).heuresNuit).toBe(heures)
})

it('lets the night of an endless record run to the next one, but not for days', () => {
  const activites = [
    ...lireNotation('C', '2026-03-10T22:00+01:00'),
    ...lireNotation('R30', '2026-03-10T23:00+01:00'),
    ...lireNotation('C1h', '2026-03-11T01:00+01:00'),
    ...lireNotation('C', '2026-03-12T22:00+01:00'),
    ...lireNotation('C1h', '2026-03-20T12:00+01:00'),
  ]
  expect(calculerDonneesPeriode(activites, ...MARS)).toMatchObject({ heuresTravaillees: 2, heuresNuit: 2 })
})

it('counts leave by calendar days, also when the clocks change', () => {
  const conge = (dateDebut: string, dateFin: string, heuresParJour: number, type: string) => ({
    id: '',
    dateDebut,
    dateFin,
    heuresParJour,
    type,
  })
  const conges = [
    conge('2026-03-28', '2026-04-02', 0, 'CONGES'),
    conge('2026-02-27', '2026-03-01', 6.5, 'FORMATION'),
    conge('2026-03-10', '2026-03-09', 7, 'CONGES'),
  ]
  expect(compterHeuresConges(conges, ...MARS)).toEqual({ conges: 28, formations: 6.5 })
})
