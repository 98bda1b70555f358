import { homedir } from 'node:os'
import { expect, it } from 'vitest'
import { instanceName } from '../programFacts'
import { readFacts } from './facts'

it.each([
  { variables: { LANG: 'fr_FR.UTF-8' }, locale: 'fr-FR' },
  { variables: { LANG: 'fr_FR.UTF-8', LC_ALL: 'pt_BR' }, locale: 'pt-BR' },
  { variables: { LANG: 'de_DE@euro', LC_ALL: '' }, locale: 'de-DE' },
  { variables: { LANG: 'C.UTF-8' }, locale: 'en-US' },
  { variables: {}, locale: 'en-US' },
])('$variables speaks $locale', ({ variables, locale }) => {
  expect(readFacts(variables).locale).toBe(locale)
})

it('keeps programs on a folder of their own apart from the one that the user runs', () => {
  const usual = readFacts({})
  const demonstration = readFacts({ VELMORA_USER_DATA: '/tmp/demo' })
  expect(usual.userData).toBe(`${homedir()}/.config/Velmora`)
  expect(demonstration.userData).toBe('/tmp/demo')
  const names = [usual, demonstration, readFacts({ VELMORA_USER_DATA: '/tmp/other' })].map(instanceName)
  expect(new Set(names).size).toBe(3)
})
