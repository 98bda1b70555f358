import { expect, it } from 'vitest'
import type { Bloc } from './blocs'
import { attraper, type Dessin, totaliser } from './dessin'

const bloc = (champs: Partial<Bloc>) => ({ positionX: 0, largeur: 100, dureeMinutes: 30, ...champs }) as Bloc

/** Two days of 50 pixels, with blocks from 7.5 to 42.5 in each. */
const dessin: Dessin = new Map(
  [0, 50].map((offsetTop, i) => [
    `jour${i}`,
    {
      element: { offsetTop, offsetHeight: 50 } as HTMLElement,
      blocs: [
        bloc({ id: `pause${i}`, nature: 'repos' }),
        bloc({ id: `repos${i}`, nature: 'longRepos', positionX: 100 }),
        bloc({ id: `inconnu${i}`, nature: 'inconnu', positionX: 200 }),
        bloc({ id: `conduite${i}`, nature: 'conduite', positionX: 300 }),
      ],
    },
  ]),
)

it('catches blocks that reach out of the lasso by no more than five pixels', () => {
  const attrapes = (gauche: number, bas: number) =>
    [...attraper(dessin, { gauche, haut: 0, droite: 420, bas }).values()].flatMap((ids) => [...ids])
  expect(attrapes(124, 42)).toEqual(['pause0', 'repos0', 'inconnu0'])
  expect(attrapes(126, 42)).toEqual(['repos0', 'inconnu0'])
  expect(attrapes(220, 89)).toEqual(['repos0', 'inconnu0', 'repos1', 'inconnu1'])
  expect(attrapes(220, 87)).toEqual(['repos0', 'inconnu0'])
})

it('counts driving as work and undetermined time as nothing', () => {
  const tout = attraper(dessin, { gauche: 0, haut: 0, droite: 600, bas: 50 })
  expect(totaliser(dessin, tout)).toEqual({ travail: 30, repos: 60, nombre: 4 })
})
