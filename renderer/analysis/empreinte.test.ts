import { createHash } from 'node:crypto'
import { expect, it } from 'vitest'
import { canonique, empreinte } from './empreinte'

it('is that of the whole text, however long the list', async () => {
  const liste = Array.from({ length: 9001 }, (_, i) => ({
    minute: i,
    ...(i % 2 && { Activite: 'Disponibilité' }),
    a: null,
  }))
  // Letters of three bytes, more of them than of any other.
  liste.splice(4000, 0, { minute: 0, Activite: '€'.repeat(2_000_000), a: null })
  expect(canonique(liste.slice(0, 2))).toBe('[{"a":null,"minute":0},{"Activite":"Disponibilité","a":null,"minute":1}]')
  expect(await empreinte(liste)).toBe(createHash('sha256').update(canonique(liste)).digest('hex'))
})
