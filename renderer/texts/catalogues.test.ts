import { describe, expect, it } from 'vitest'
import { catalogues, type Textes } from './catalogues'
import { langues } from './langues'

/** The texts of a catalogue by dotted key. */
function feuilles(textes: Textes, prefixe = ''): Map<string, string> {
  return new Map(
    Object.entries(textes).flatMap(([cle, texte]) => {
      const chemin = prefixe + cle
      if (typeof texte === 'string') return [[chemin, texte] as const]
      if (!Array.isArray(texte)) return [...feuilles(texte as Textes, `${chemin}.`)]
      return texte.flatMap(({ q, a }, i) => [[`${chemin}.${i}.q`, q] as const, [`${chemin}.${i}.a`, a] as const])
    }),
  )
}

const fr = feuilles(catalogues.fr)
const FORMES = { fr: [], en: [], de: [], pl: ['few', 'many'], pt: ['many'], es: ['many'] }
const marques = (texte = '') => (texte.match(/\{\{[^}]+\}\}|<\/?\w+[^>]*>/g) ?? []).sort()
const bords = (texte = '') => [/^\s*/.exec(texte)?.[0], /\s*$/.exec(texte)?.[0]]
const nombres = (texte = '') => (texte.match(/\d+/g) ?? []).sort()

describe.each(langues.filter((langue) => langue !== 'fr'))('%s', (langue) => {
  const textes = feuilles(catalogues[langue])
  const ecarts = (comparer: (texte?: string) => unknown, concerne = (_cle: string) => true) =>
    [...textes]
      .filter(([cle]) => concerne(cle))
      .filter(([cle, texte]) => {
        const source = fr.get(cle) ?? fr.get(cle.replace(/_(few|many)$/, '_other'))
        return JSON.stringify(comparer(texte)) !== JSON.stringify(comparer(source))
      })
      .map(([cle]) => cle)

  it('has the keys of the French texts, and its own plural forms', () => {
    const formes = [...fr.keys()].filter((cle) => cle.endsWith('_other'))
    const propres = formes.flatMap((cle) => FORMES[langue].map((forme) => cle.replace(/other$/, forme)))
    expect([...textes.keys()].sort()).toEqual([...fr.keys(), ...propres].sort())
  })

  it('keeps placeholders, tags and the blanks at which texts are joined', () => {
    expect(ecarts(marques)).toEqual([])
    expect(ecarts(bords)).toEqual([])
  })

  it('names the same limits in the rules and advice about infractions', () => {
    const estRegle = (cle: string) => /^pages\.infractions\.content\.\w+\.(regle|conseil)$/.test(cle)
    expect([...fr.keys()].filter(estRegle)).toHaveLength(50)
    expect(ecarts(nombres, estRegle)).toEqual([])
  })
})
