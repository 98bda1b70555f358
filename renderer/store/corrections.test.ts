import { readFile, writeFile } from 'node:fs/promises'
import { expect, it, vi } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { CARTE } from '../../test/cartes'
import { installerHostBridge } from '../../test/hostBridge'
import {
  appliquerOverrides,
  type CorrectionActivite,
  chargerOverrides,
  sauvegarderActiviteManuelle,
  sauvegarderOverride,
  supprimerOverride,
} from './corrections'

const repos = (jour: string, jourUtc: string, minute = 0): ActiviteCarte => ({
  Date: jour,
  DateUTC: jourUtc,
  DateTimeUTC: '',
  DateTimeLocal: `${jour} 00:00:00`,
  Activite: 'Pause',
  Type: 0,
  Conducteur: 'Conducteur principal',
  StatutCarte: 'Carte insérée (Conducteur seul)',
  Heure: '00:00',
  HeureFin: '06:00',
  MinutesDepuisMinuit: minute,
  DureeMinutes: 360,
  DistanceJournee: 0,
  NumeroCarteConduite: CARTE,
  Vehicule: null,
})

const correction = (champs: Partial<CorrectionActivite>): CorrectionActivite => ({
  id: 'c1',
  dateJour: '2024-05-21',
  minutesDepuisMinuit: 0,
  nouvelleActivite: 'Travail',
  dateModification: '2024-05-25T10:00:00.000Z',
  ...champs,
})

/** In summer every French day starts with a record that the card keeps under the UTC day before. */
const ETE = [repos('2024-05-20', '2024-05-19'), repos('2024-05-21', '2024-05-20'), repos('2024-05-22', '2024-05-21')]

it.each([
  { cas: 'the local day alone', jour: '2024-05-21', corriges: ['2024-05-21'] },
  { cas: 'the same minute, though it names a second', jour: '2024-05-21', minute: 0.75, corriges: ['2024-05-21'] },
  { cas: 'the UTC day, when no block has that local day', jour: '2024-05-19', corriges: ['2024-05-20'] },
  { cas: 'nothing, when the block is gone', jour: '2024-06-01', corriges: [] },
])('a correction changes the block of $cas', ({ jour, minute = 0, corriges }) => {
  const vues = appliquerOverrides(ETE, [correction({ dateJour: jour, minutesDepuisMinuit: minute })])
  expect(vues.filter(({ IsOverride }) => IsOverride).map((activite) => activite.Date)).toEqual(corriges)
  expect(vues.filter((activite, i) => activite === ETE[i])).toHaveLength(3 - corriges.length)
})

it.each([
  ['Conduite', 3],
  ['Travail', 2],
  ['Repos', 0],
  ['Disponibilité', 1],
])('"%s" becomes type %i', (nouvelleActivite, type) => {
  const [, corrigee] = appliquerOverrides(ETE, [correction({ nouvelleActivite })])
  expect(corrigee).toMatchObject({ Activite: nouvelleActivite, Type: type, DureeMinutes: 360 })
})

it('puts manual activities behind the records, also beside a correction of the same minute', () => {
  const manuelle = correction({ isManuelle: true, minutesDepuisMinuit: 1380, dureeMinutes: 120 })
  const vues = appliquerOverrides(ETE, [manuelle, correction({ minutesDepuisMinuit: 1380 })])
  expect(vues.slice(0, 3)).toEqual(ETE)
  expect(vues[3]).toMatchObject({
    Activite: 'Saisie manuelle : Travail',
    DateTimeLocal: '2024-05-21T23:00:00',
    DateTimeUTC: '2024-05-21T23:00:00Z',
    HeureFin: '25:00',
    IsOverride: true,
  })
  expect(appliquerOverrides(ETE, [])).toBe(ETE)
  // The figures would look at every hour of it.
  expect(appliquerOverrides([], [{ ...manuelle, dureeMinutes: 1e9 }])).toEqual([])
})

it('keeps a manual activity when the record of the same minute is corrected', async () => {
  await installerHostBridge()
  const enregistrees = async () =>
    (await chargerOverrides(CARTE)).map(({ nouvelleActivite, dureeMinutes }) => [nouvelleActivite, dureeMinutes])

  await sauvegarderActiviteManuelle(CARTE, '2024-05-21', 480, 90, 'Travail')
  await sauvegarderOverride(CARTE, '2024-05-21', 480.75, 'Repos')
  await sauvegarderOverride(CARTE, '2024-05-21', 480, 'Conduite')
  expect(await enregistrees()).toEqual([
    ['Travail', 90],
    ['Conduite', undefined],
  ])

  await sauvegarderOverride(CARTE, '2024-05-21', 480, 'Disponibilité', true)
  await supprimerOverride(CARTE, '2024-05-21', 480, false)
  expect(await enregistrees()).toEqual([['Disponibilité', 90]])

  await supprimerOverride(CARTE, '2024-05-21', 480)
  expect(await enregistrees()).toEqual([])
})

it('changes and removes the manual activity that shows, where several start at one minute', async () => {
  await installerHostBridge()
  const enregistrees = async () =>
    (await chargerOverrides(CARTE)).map(({ nouvelleActivite, dureeMinutes }) => [nouvelleActivite, dureeMinutes])
  for (const duree of [240, 240, 60]) await sauvegarderActiviteManuelle(CARTE, '2024-05-21', 480, duree, 'Travail')

  await sauvegarderOverride(CARTE, '2024-05-21', 480, 'Conduite', true, 240)
  expect(await enregistrees()).toEqual([
    ['Travail', 240],
    ['Conduite', 240],
    ['Travail', 60],
  ])
  await supprimerOverride(CARTE, '2024-05-21', 480, true, 240)
  expect(await enregistrees()).toEqual([
    ['Travail', 240],
    ['Travail', 60],
  ])
  // One that is alike would take its place, as if nothing had happened.
  await sauvegarderActiviteManuelle(CARTE, '2024-05-21', 480, 60, 'Travail')
  await supprimerOverride(CARTE, '2024-05-21', 480, true, 60)
  expect(await enregistrees()).toEqual([['Travail', 240]])
})

it('refuses what the synchronisation would refuse', async () => {
  await installerHostBridge()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await expect(sauvegarderOverride(CARTE, '2024-02-30', 480, 'Repos')).rejects.toThrow('jour')
  await expect(sauvegarderOverride(CARTE, '2024-05-21', 1440, 'Repos')).rejects.toThrow('heure')
  await expect(sauvegarderActiviteManuelle(CARTE, '2024-05-21', 480, 0, 'Repos')).rejects.toThrow('finir')
  expect(await chargerOverrides(CARTE)).toEqual([])
})

it('never replaces corrections that it could not read', async () => {
  const { dossier, echouer } = await installerHostBridge()
  const fichier = `${dossier}/exports/${CARTE}/activites_modifiees.json`
  await sauvegarderOverride(CARTE, '2024-05-21', 480, 'Repos')
  vi.spyOn(console, 'error').mockImplementation(() => {})

  echouer('read-json-file', fichier)
  await expect(sauvegarderOverride(CARTE, '2024-05-22', 0, 'Repos')).rejects.toThrow('Corrections locales invalides')
  expect(await chargerOverrides(CARTE)).toHaveLength(1)

  await writeFile(fichier, '{}')
  await expect(supprimerOverride(CARTE, '2024-05-21', 480)).rejects.toThrow('Corrections locales invalides')
  expect(await readFile(fichier, 'utf8')).toBe('{}')
})
