// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { apparier } from './animerBlocs'
import type { BlocMesure } from './capturerBlocs'

const bloc = (id: string, left: number, top = 100) => {
  const rect = { left, top, right: left + 50, bottom: top + 35, width: 50, height: 35 } as DOMRect
  return { id, rect, element: {} } as BlocMesure
}

it('leads pieces of a record from the block that they come from, and the others to where they went', () => {
  const [entier, autre, parti] = [bloc('a', 0), bloc('b', 400), bloc('c', 200)]
  const [premiere, seconde] = [bloc('a', 10), bloc('a', 300)]
  const { sources, restants } = apparier([entier!, autre!, parti!], [premiere!, seconde!, bloc('b', 500), bloc('d', 0)])
  expect([...sources.values()]).toEqual([entier, entier, autre])
  expect([...restants]).toEqual([[parti, parti!.rect]])

  const retour = apparier([premiere!, seconde!], [entier!])
  expect([...retour.restants]).toEqual([[seconde, entier!.rect]])
})
