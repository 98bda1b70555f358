/*
 * Exercises the analysis service against a folder on disk that the test bridge provides. Tests
 * write a history and settings there, ask for an analysis, and look at the result, the files left
 * behind and the requests the bridge recorded. The clock moves on by itself, so an unchanged
 * `evalueLe` shows that a result came from the cache.
 */
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { CARTE, numeroCarte } from '../../test/cartes'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { lireNotation } from '../../test/notation'
import { chargerAnalyseReglementaire, invaliderAnalysesReglementaires } from './service'

/**
 * Five hours of driving without a break give exactly one event, of continuous driving.
 */
const HISTOIRE = { '2024-05-18': lireNotation('R45h C5h R45h T1h', '2024-05-18T07:00Z') }

let bridge: BridgeDeTest
/**
 * Months count from zero, so this is 1 June 2024. The clock is not set back between tests; it only
 * has to move forward.
 */
let heure = Date.UTC(2024, 5, 1)

beforeEach(async () => {
  bridge = await installerHostBridge()
  await mkdir(`${bridge.dossier}/exports/${CARTE}`, { recursive: true })
  // Each analysis tells when it was made.
  vi.spyOn(Date, 'now').mockImplementation(() => (heure += 60_000))
})
// The service keeps its cache at module level, so without this a result could pass from one test
// to the next for the same card.
afterEach(() => {
  invaliderAnalysesReglementaires()
  vi.restoreAllMocks()
})

const chemin = (nom: string) => `${bridge.dossier}/exports/${CARTE}/${nom}`
/**
 * Writes with Node directly, so these writes neither appear in `bridge.requetes` nor set off
 * `avantRequete`.
 */
const ecrire = (nom: string, contenu: unknown) => writeFile(chemin(nom), JSON.stringify(contenu))
const lire = async (nom: string) => JSON.parse(await readFile(chemin(nom), 'utf8'))
const HISTORIQUE = 'activites_traitees_20240601_120000.json'
const ecrireHistoire = (contenu: unknown) => ecrire(HISTORIQUE, contenu)

it('analyses the newest history and leaves the result in the driver’s folder', async () => {
  // The older history is empty. Had it been chosen, the state would be "sans_donnees" and the
  // event below would be missing.
  await ecrire('activites_traitees_20240101_120000.json', {})
  await ecrireHistoire(HISTOIRE)
  await ecrire('parametres.json', { fuseauHoraire: 'Europe/Paris' })
  const analyse = await chargerAnalyseReglementaire(CARTE)
  expect(analyse.evenements).toMatchObject([{ TypeEvenement: 'Conduite continue', NumeroCarteConduite: CARTE }])
  expect(analyse).toMatchObject({
    etat: 'incomplete',
    limites: [
      'Profil courant appliqué à tout l’historique ; changements historiques non pris en charge.',
      'Catégorie marchandises non définie : temps de service non contrôlé.',
    ],
  })
  expect(await lire('regulatory_analysis.json')).toEqual(analyse)
  expect(await lire('infractions_calcul.json')).toEqual(analyse.evenements)

  // It asks three times whether the history is still the same: years of it must not come three times.
  await chargerAnalyseReglementaire(CARTE)
  // Two analyses look at the inputs four times, three for the first and one for the cached second,
  // yet the history may be read from disk only once.
  const lectures = bridge.requetes.filter(
    ({ canal, args }) => canal === 'read-json-file' && args[0] === chemin(HISTORIQUE),
  )
  expect(lectures).toHaveLength(1)
})

it('computes again only when something that matters has changed', async () => {
  await ecrireHistoire(HISTOIRE)
  // Calls for one card queue up, so the second finds the result of the first. Had it computed
  // anew, its `evalueLe` would be later and the two would differ.
  const [premiere, seconde] = await Promise.all([
    chargerAnalyseReglementaire(CARTE),
    chargerAnalyseReglementaire(CARTE),
  ])
  expect(seconde).toEqual(premiere)

  // Whoever changes his copy does not change the next one.
  premiere.evenements.length = 0
  // The theme has no part in the fingerprint: the old result is reused with its old time, but
  // carries the new settings. Its one event is still there although the first copy was emptied.
  await ecrire('parametres.json', { theme: 'Light' })
  const troisieme = await chargerAnalyseReglementaire(CARTE)
  expect(troisieme).toMatchObject({ evalueLe: seconde.evalueLe, profil: { theme: 'Light' }, evenements: [{}] })

  // The category changes the fingerprint, which forces a new computation. It also removes the
  // second limit, so the state becomes "complete".
  await ecrire('parametres.json', { categorieMarchandises: 'grand_routier' })
  const quatrieme = await chargerAnalyseReglementaire(CARTE)
  expect(quatrieme.evalueLe).not.toBe(troisieme.evalueLe)
  expect(quatrieme.etat).toBe('complete')
})

it('has nothing to tell of a driver without a folder', async () => {
  expect(await chargerAnalyseReglementaire(numeroCarte('TEST0000000099'))).toMatchObject({
    etat: 'sans_donnees',
    evenements: [],
  })
  // Even an analysis without data is saved, so both result files now exist.
  const fichiers = await hostBridge.listFiles(`${bridge.dossier}/exports/TEST0000000099`, '*.json')
  expect(fichiers.sort()).toEqual(['infractions_calcul.json', 'regulatory_analysis.json'])
})

it('keeps no result of data that changed meanwhile', async () => {
  let version = 0
  // Each call writes another driving time, 4h31, then 4h32 and so on, so no two versions are
  // alike.
  const changer = () =>
    hostBridge.writeJsonFile(chemin(HISTORIQUE), {
      '2024-05-18': lireNotation(`R45h C4h${30 + ++version} R45h`, '2024-05-18T07:00Z'),
    })
  await changer()
  // Changes the history just before each read, so the check after the computation fails in every
  // attempt. The channel test keeps the write inside `changer` from triggering itself.
  bridge.avantRequete = async (canal, [fichier]) => {
    if (canal === 'read-json-file' && String(fichier).includes('activites_traitees_')) await changer()
  }
  await expect(chargerAnalyseReglementaire(CARTE)).rejects.toThrow('Les données changent pendant le calcul')
  // The check comes before saving, so nothing may have been written.
  expect(await hostBridge.listFiles(chemin(''), 'infractions*')).toEqual([])

  // With the data at rest the last version counts: if `version` is 9, the history says 4h39, which
  // is 270 + 9 = 279 minutes.
  bridge.avantRequete = () => {}
  expect(await chargerAnalyseReglementaire(CARTE)).toMatchObject({
    evenements: [{ DureeConduiteMinutes: 270 + version }],
  })
})

it.each([
  ['a list as history', HISTORIQUE, [], 'Historique réglementaire illisible'],
  ['a record without type', HISTORIQUE, { jour: [{}] }, 'Historique réglementaire illisible'],
  [
    'a zone that does not exist',
    'parametres.json',
    { fuseauHoraire: 'Europe/Nantes' },
    'Fuseau réglementaire invalide',
  ],
])('refuses %s', async (_, fichier, contenu, message) => {
  await ecrire(fichier, contenu)
  await expect(chargerAnalyseReglementaire(CARTE)).rejects.toThrow(message)
})

// The space fails the pattern for card numbers, and that check comes before the first request to
// the bridge.
it('touches no file for what is no card number', async () => {
  await expect(chargerAnalyseReglementaire(numeroCarte('TEST 12'))).rejects.toThrow('Carte invalide')
  expect(bridge.requetes).toEqual([])
})
