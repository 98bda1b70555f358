// @vitest-environment jsdom
import { readdirSync, readFileSync } from 'node:fs'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { HostBridge } from '../../shared/bridge/contract'

const setInterfaceLanguage = vi.fn()

beforeEach(() => {
  vi.resetModules()
  setInterfaceLanguage.mockClear()
  globalThis.hostBridge = { setInterfaceLanguage } as unknown as HostBridge
  document.documentElement.lang = 'fr'
})
afterEach(() => {
  localStorage.clear()
  vi.restoreAllMocks()
})

async function demarrer(...languesSysteme: string[]) {
  vi.spyOn(navigator, 'languages', 'get').mockReturnValue(languesSysteme)
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(languesSysteme[0] ?? '')
  return (await import('./index')).default
}

describe('first language', () => {
  it.each([
    { systeme: ['pt-BR'], retenue: undefined, page: 'pt-PT', principal: 'pt' },
    { systeme: ['en-US'], retenue: undefined, page: 'en', principal: 'en' },
    { systeme: ['it-IT', 'de-AT'], retenue: undefined, page: 'de', principal: 'de' },
    { systeme: ['it-IT'], retenue: undefined, page: 'fr', principal: 'fr' },
    { systeme: ['es-ES'], retenue: 'de', page: 'de', principal: 'de' },
  ])('system $systeme, remembered $retenue', async ({ systeme, retenue, page, principal }) => {
    if (retenue) localStorage.setItem('i18nextLng', retenue)
    const i18n = await demarrer(...systeme)
    expect(i18n.language).toBe(page)
    expect(document.documentElement.lang).toBe(page)
    expect(setInterfaceLanguage.mock.calls).toEqual([[principal]])
    expect(localStorage.getItem('i18nextLng')).toBe(page)
  })
})

describe('lookup', () => {
  it('writes a date in the language on screen, and values unescaped', async () => {
    const i18n = await demarrer('fr')
    const date = new Date(2025, 2, 3)
    expect(i18n.t('pages.stats.indicators.km_on_date', { km: '<b>', date })).toBe('<b> km le 3 mars 2025')
    await i18n.changeLanguage('en')
    expect(i18n.t('none', { defaultValue: '{{date, day_month_year}}', date })).toBe('3 March 2025')
  })

  it.each([
    [0, '0 infraction détectée'],
    [2, '2 infractions détectées'],
    [1_000_000, '1000000 infractions détectées'],
  ])('counts %i', async (count, attendu) => {
    const i18n = await demarrer('fr')
    expect(i18n.t('pages.infractions.details.count', { count })).toBe(attendu)
  })
})

it('has a French text for every key that the pages look up', async () => {
  const { catalogues } = await import('./catalogues')
  const cles = new Set<string>()
  const parcourir = (noeud: object, prefixe: string) => {
    for (const [cle, valeur] of Object.entries(noeud)) {
      cles.add(prefixe + cle).add((prefixe + cle).replace(/_(one|other)$/, ''))
      if (typeof valeur === 'object' && !Array.isArray(valeur)) parcourir(valeur, `${prefixe + cle}.`)
    }
  }
  parcourir(catalogues.fr, '')

  const sections = Object.keys(catalogues.fr).join('|')
  // A literal key, or the beginning of one that ends in a value: `pages.help.categories.${categorie}.label`.
  const recherche = new RegExp(`['"\`]((?:${sections})(?:\\.\\w+)+)(?:['"\`]|\\.?\\$\\{)`, 'g')
  const absentes: string[] = []
  for (const fichier of readdirSync('renderer', { recursive: true, encoding: 'utf8' })) {
    if (!/\.tsx?$/.test(fichier) || /^texts|\.test\./.test(fichier)) continue
    for (const [, cle = ''] of readFileSync(`renderer/${fichier}`, 'utf8').matchAll(recherche)) {
      if (!cles.has(cle)) absentes.push(`${fichier}: ${cle}`)
    }
  }
  expect(absentes).toEqual([])
})
