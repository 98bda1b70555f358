/*
 * Pins how raw country values become two-letter codes, and that French rules also cover values
 * without one, such as 'constructor', a name plain objects inherit.
 */
import { expect, it } from 'vitest'
import { appliquerReglesFrancaisesPourPays, normaliserPaysEmission } from './pays'

it.each([
  [' fra ', 'FR', true],
  ['XX11', 'FR', true],
  ['XX33', undefined, true],
  ['xx0d', 'DE', false],
  ['DEU', 'DE', false],
  ['constructor', undefined, true],
  [17, undefined, true],
])('issuing country %j is %s; French rules: %s', (pays, code, regles) => {
  expect(normaliserPaysEmission(pays)).toBe(code)
  expect(appliquerReglesFrancaisesPourPays(pays)).toBe(regles)
})
