import { expect, it } from 'vitest'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import type { Theme } from '../store/parametres'
import { natureActivite, obtenirCouleurActivite, obtenirCouleurDateActivite } from './couleurs'

it.each<[string, number, Theme, string]>([
  ['#FFC107', 0.7, 'Dark', 'rgb(26, 19, 1)'],
  ['#4CAF50', 0.7, 'Dark', 'rgb(237, 247, 238)'],
  ['#4CAF50', 1, 'Dark', 'rgb(8, 18, 8)'],
  ['#dc2626', 0.7, 'Light', 'rgb(22, 4, 4)'],
  ['#0ea5e9', 0.7, 'Amber', 'rgb(231, 246, 253)'],
  ['#0ea5e9', 0.7, 'Light', 'rgb(1, 17, 23)'],
  ['teal', 0.7, 'Light', 'color-mix(in srgb, teal 10%, black)'],
])('text on %s at %s in the theme %s is %s', (couleur, opacite, theme, attendu) => {
  expect(obtenirCouleurDateActivite(couleur, opacite, theme)).toBe(attendu)
})

it('names records by their label, and rests by their whole length', () => {
  const [conduite, repos, horsCarte] = lireNotation('C2h R9h R2hx', '2024-05-22T08:00+02:00')
  const saisie = saisirActivite('2024-05-22 08:00', 60, 'Disponibilité')
  expect([conduite!, repos!, horsCarte!, saisie].map((activite) => natureActivite(activite))).toEqual([
    'conduite',
    'longRepos',
    'inconnu',
    'disponibilite',
  ])
  expect(natureActivite(repos!, 539)).toBe('repos')
  expect(obtenirCouleurActivite(repos!, { repos: '#2196F3' }, 539)).toBe('#2196F3')
})
