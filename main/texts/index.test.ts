import { describe, expect, it } from 'vitest'
import { langues } from '../../shared/langues'
import { fr } from './fr'
import { choisirLangueNative, libelleNatif } from './index'
import type { CleTexte } from './types'

const marques = (texte: string) => (texte.match(/\{\{\w+\}\}/g) ?? []).sort()

it.each(langues)('every text keeps its placeholders: %s', (langue) => {
  choisirLangueNative(langue)
  const avecMarques = (cle: string) => libelleNatif(cle as CleTexte, PLACEHOLDERS)
  for (const [cle, texte] of Object.entries(fr)) {
    expect(marques(avecMarques(cle)), cle).toEqual(marques(texte))
    expect(avecMarques(cle), cle).toMatch(/\S/)
  }
})

/** Each placeholder stands for itself, so that a text comes out as it is stored. */
const PLACEHOLDERS = new Proxy({}, { get: (_cible, nom) => `{{${String(nom)}}}` })

describe('values in the text', () => {
  it.each([
    { cle: 'readerNotFound', valeurs: {}, attendu: 'Lecteur  introuvable' },
    { cle: 'readerNotFound', valeurs: { name: null }, attendu: 'Lecteur  introuvable' },
    {
      cle: 'apduFailure',
      valeurs: { offset: 512, sw: '6A82', attempts: 3 },
      attendu: 'Erreur APDU répétée à l’offset 512 (SW=6A82, tentatives : 3)',
    },
    { cle: 'selectFile', valeurs: { file: '{{sw}} $& $1' }, attendu: 'Échec de la sélection de {{sw}} $& $1' },
  ] as const)('$attendu', ({ cle, valeurs, attendu }) => {
    choisirLangueNative('fr')
    expect(libelleNatif(cle, valeurs)).toBe(attendu)
  })
})

it.each([
  { code: 'pt-BR', attendu: 'Sair' },
  { code: 'en_GB', attendu: 'Quit' },
  { code: 'DE', attendu: 'Beenden' },
  { code: 'zh-CN', attendu: 'Quitter' },
  { code: '', attendu: 'Quitter' },
])('the language of "$code"', ({ code, attendu }) => {
  choisirLangueNative(code)
  expect(libelleNatif('quit')).toBe(attendu)
})
