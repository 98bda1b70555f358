import { expect, it } from 'vitest'
import { lireNotation } from '../../test/notation'
import { mesurer } from '../duties/mesures'
import { appliquerOverrides } from '../store/corrections'
import { construireLignes, formaterDuree, grouperParJour, totaliserParType } from './lignes'

const COULEURS = { repos: '#2196f3', longRepos: '#252525' }
const lister = (activites: Parameters<typeof mesurer>[0]) =>
  construireLignes(activites, mesurer(activites), COULEURS, ({ Activite }) => Activite)

it.each([
  [60, '1h'],
  [65, '1h 05m'],
  [5, '0h 05m'],
  [1500, '25h'],
  [59.7, '1h'],
])('%d minutes read %s', (minutes, attendu) => {
  expect(formaterDuree(minutes)).toBe(attendu)
})

it.each([
  { repos: 'R5h R4h', couleur: COULEURS.longRepos },
  { repos: 'R5h R3h59', couleur: COULEURS.repos },
])('colours every part of a rest by its whole length: $repos', ({ repos, couleur }) => {
  const lignes = lister(lireNotation(repos, '2024-05-22T08:00+02:00'))
  expect(lignes.map((ligne) => ligne.couleur)).toEqual([couleur, couleur])
})

it('lists a record without length up to the next one of the card, never up to what the driver added', () => {
  const carte = lireNotation('C1h T', '2024-05-21T16:50+02:00')
  const ajoutee = { dateJour: '2024-05-23', minutesDepuisMinuit: 480, dureeMinutes: 60, isManuelle: true }
  const historique = appliquerOverrides(carte, [
    { ...ajoutee, id: 'a', nouvelleActivite: 'Travail', dateModification: '' },
  ])
  const lire = (activites: typeof carte) =>
    lister(activites).map(({ dateDebut, dateFin, dureeFormatee }) =>
      [dateDebut.toTimeString().slice(0, 5), dateFin.toTimeString().slice(0, 5), dureeFormatee].join(' '),
    )
  expect(lire(historique)).toEqual(['16:50 17:50 1h', '08:00 09:00 1h'])
  // Both begin at the same minute.
  expect(lire(lireNotation('T C1h', '2024-05-21T16:50+02:00'))).toEqual(['16:50 17:50 1h'])
  // The last record of all may still tell its end.
  expect(lire([{ ...carte[1]!, HeureFin: '18:20' }])).toEqual(['17:50 18:20 0h 30m'])
})

it('puts the days in order, with their rows and totals, wherever the records stand', () => {
  const [nuit, matin, ajoutee] = [
    lireNotation('C2h', '2024-05-22T23:00+02:00'),
    lireNotation('T1h C1h', '2024-05-23T08:00+02:00'),
    lireNotation('C30', '2024-05-23T05:00+02:00'),
  ]
  const jours = grouperParJour(lister([...nuit, ...matin, ...ajoutee]))
  expect(jours.map(({ dateKey, rows, totalMinutes }) => [dateKey, rows.length, totalMinutes])).toEqual([
    ['2024-05-22', 1, 120],
    ['2024-05-23', 3, 150],
  ])
  expect(jours[1]!.rows.map(({ dateDebut }) => dateDebut.getHours())).toEqual([5, 8, 9])
  expect([...totaliserParType(jours[1]!.rows)].map(([type, { minutes }]) => [type, minutes])).toEqual([
    ['Conduite', 90],
    ['Travail', 60],
  ])
})
