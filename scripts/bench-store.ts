/** Prints how long the pages work on four years of a busy driver when they load them, or merge and save a card read. */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fusionnerAvecAncienJson, fusionnerHistoriques } from '../renderer/store/fusionHistorique'
import { invaliderCacheActivites } from '../renderer/store/historique'
import { chargerActivitesDepuisJson } from '../renderer/store/lectureHistorique'
import { nettoyerAnciensJson } from '../renderer/store/nettoyageHistorique'
import { numeroCarte } from '../test/cartes'
import { historiqueVille } from '../test/demo/historiqueVille'
import { creerHostBridgeDirect } from '../test/hostBridgeDirect'
import { ecrireFichiers } from '../test/installations'

const historique = historiqueVille(4)
const jours = Object.keys(historique)
const lecture = Object.fromEntries(jours.slice(-28).map((jour) => [jour, historique[jour] ?? []]))
const precedent = Object.fromEntries(jours.slice(0, -7).map((jour) => [jour, historique[jour] ?? []]))
const [texteLecture, textePrecedent, texteEntier] = [lecture, precedent, historique].map((h) => JSON.stringify(h))

// The stores tell of every step.
const { log } = console
console.log = () => {}

async function mesurer(titre: string, action: () => unknown): Promise<void> {
  const durees: number[] = []
  for (let essai = 0; essai < 3; essai++) {
    const debut = performance.now()
    await action()
    durees.push(performance.now() - debut)
  }
  log(`${titre.padEnd(52)} ${Math.round(durees.sort((a, b) => a - b)[1] ?? 0)} ms`)
}

const lire = (texte = '') => JSON.parse(texte)
const fusionnerEtEcrire = (a?: string, b?: string) =>
  JSON.stringify(fusionnerHistoriques(lire(a), [lire(b)], 'Europe/Paris').parJour, null, 2)

log(`${Object.values(historique).flat().length} records, ${Math.round((texteEntier?.length ?? 0) / 1e6)} MB`)
await mesurer('a card read: parse, merge and write', () => fusionnerEtEcrire(texteLecture, textePrecedent))
await mesurer('a whole history from the cloud: the same', () => fusionnerEtEcrire(texteEntier, textePrecedent))

/** The driver's folder after ten reads, each with its backup. */
const carte = numeroCarte('TEST0000000067')
const dossier = await mkdtemp(join(tmpdir(), 'velmora-bench-'))
const sien = join(dossier, 'exports', carte)
const noms = Array.from({ length: 10 }, (_, i) => `backups/activites_traitees_202405${10 + i}_080000.json`)
await ecrireFichiers(
  sien,
  Object.fromEntries(['activites_traitees_20240519_075958.json', ...noms].map((nom) => [nom, textePrecedent])),
)
globalThis.hostBridge = creerHostBridgeDirect(dossier).hostBridge
await mesurer('a card read in his folder: merge, show and clean up', async () => {
  await fusionnerAvecAncienJson(lire(texteLecture), carte)
  await chargerActivitesDepuisJson(carte)
  await nettoyerAnciensJson(sien)
})
await mesurer('load the history: parse and put in order', () => {
  invaliderCacheActivites()
  return chargerActivitesDepuisJson(carte)
})
await rm(dossier, { recursive: true, force: true })
