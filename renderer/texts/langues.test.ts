import { expect, it } from 'vitest'
import { ADRESSES } from '../../shared/adresses'
import { langueInterface, langueSupportee, localeAffichage, notesDansLaLangue, urlSiteVelmora } from './langues'

it.each([
  ['pt_BR', 'pt', 'pt-PT', 'pt-PT'],
  ['EN-us', 'en', 'en-GB', 'EN-us'],
  ['zz', 'fr', 'fr-FR', 'zz'],
  ['ptx', 'fr', 'fr-FR', 'ptx'],
  ['', 'fr', 'fr-FR', ''],
])('code %j', (code, langue, locale, codeInterface) => {
  expect([langueSupportee(code), localeAffichage(code), langueInterface(code)]).toEqual([langue, locale, codeInterface])
})

it('takes anything that is not text for French', () => {
  expect([langueSupportee(42), localeAffichage(undefined)]).toEqual(['fr', 'fr-FR'])
})

it.each([
  ['pt', '/boutique', '/boutique'],
  ['en', '/#download', '/en/#download'],
  ['it', '/x', '/fr/x'],
])('web site in %s: %s', (code, chemin, attendu) => {
  expect(urlSiteVelmora(code, chemin)).toBe(ADRESSES.site + attendu)
})

it.each([
  [{ de: ['neu'], fr: ['nouveau'] }, ['neu']],
  [{ de: [], fr: ['nouveau'] }, ['nouveau']],
  [{ fr: [] }, ['par défaut']],
  [undefined, ['par défaut']],
])('German release notes of %j', (traductions, attendues) => {
  expect(notesDansLaLangue('de-AT', traductions, ['par défaut'])).toEqual(attendues)
})
