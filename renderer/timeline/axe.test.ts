import { expect, it } from 'vitest'
import { type Axe, calculerMinuits, calculerNuits, calculerReperes, calculerVides } from './axe'

const DE_22H_A_6H: Axe = { debutMinutes: 1320, finMinutes: 1800, largeurPx: 400 }

it('writes the hours of a night duty, and none over its midnight', () => {
  const heures = calculerReperes(DE_22H_A_6H).map(({ heure }) => heure)
  expect(heures).toEqual(['22:00', '23:00', '01:00', '03:00', '05:00', '06:00'])
  expect(calculerMinuits(DE_22H_A_6H)).toEqual([{ x: 100, jours: 1, ancrage: 'centre' }])
  const serre = { debutMinutes: 1380, finMinutes: 1500, largeurPx: 80 }
  expect(calculerReperes(serre).map(({ heure }) => heure)).toEqual([undefined, undefined])
})

it.each([
  { nuit: [21, 6], axe: [0, 1440], attendu: [0, 360, 1260, 1440] },
  { nuit: [22, 23], axe: [0, 1440], attendu: [1320, 1380] },
  { nuit: [21, 6], axe: [1200, 1800], attendu: [1260, 1800] },
])(
  'shades the night $nuit on the axis $axe',
  ({ nuit: [de = 0, a = 0], axe: [debutMinutes = 0, finMinutes = 0], attendu }) => {
    const bandes = calculerNuits({ debutMinutes, finMinutes, largeurPx: finMinutes - debutMinutes }, de, a)
    expect(bandes.flatMap(({ x, largeur }) => [debutMinutes + x, debutMinutes + x + largeur])).toEqual(attendu)
  },
)

it('finds what no block covers', () => {
  const blocs = [
    { positionX: 200, largeur: 50 },
    { positionX: 10, largeur: 100 },
    { positionX: 50, largeur: 20 },
    { positionX: 110.4, largeur: 50 },
  ]
  expect(calculerVides(blocs, 250).map(({ x, largeur }) => [x, x + largeur])).toEqual([
    [0, 10],
    [160.4, 200],
  ])
})
