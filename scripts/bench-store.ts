/** Prints how long the pages work on four years of a busy driver when they load them, or merge and save a card read. */

import { fusionnerHistoriques } from '../renderer/store/fusionHistorique'
import { invaliderCacheActivites } from '../renderer/store/historique'
import { chargerActivitesDepuisJson } from '../renderer/store/lectureHistorique'
import { numeroCarte } from '../test/cartes'
import { historiqueVille } from '../test/demo/historiqueVille'

const historique = historiqueVille(4)
const jours = Object.keys(historique)
const lecture = Object.fromEntries(jours.slice(-28).map((jour) => [jour, historique[jour] ?? []]))
const precedent = Object.fromEntries(jours.slice(0, -7).map((jour) => [jour, historique[jour] ?? []]))
const [texteLecture, textePrecedent, texteEntier] = [lecture, precedent, historique].map((h) => JSON.stringify(h))

async function mesurer(titre: string, action: () => unknown): Promise<void> {
  const durees: number[] = []
  for (let essai = 0; essai < 3; essai++) {
    const debut = performance.now()
    await action()
    durees.push(performance.now() - debut)
  }
  console.log(`${titre.padEnd(52)} ${Math.round(durees.sort((a, b) => a - b)[1] ?? 0)} ms`)
}

const lire = (texte = '') => JSON.parse(texte)
const fusionnerEtEcrire = (a?: string, b?: string) =>
  JSON.stringify(fusionnerHistoriques(lire(a), [lire(b)], 'Europe/Paris').parJour, null, 2)

console.log(`${Object.values(historique).flat().length} records, ${Math.round((texteEntier?.length ?? 0) / 1e6)} MB`)
await mesurer('a card read: parse, merge and write', () => fusionnerEtEcrire(texteLecture, textePrecedent))
await mesurer('a whole history from the cloud: the same', () => fusionnerEtEcrire(texteEntier, textePrecedent))

globalThis.hostBridge = {
  getAppDataPath: async () => '/',
  listFiles: async () => ['activites_traitees_20240522_080000.json'],
  readDirectory: async () => [],
  readJsonFile: async () => lire(texteEntier),
} as unknown as typeof hostBridge
await mesurer('load the history: parse and put in order', () => {
  invaliderCacheActivites()
  return chargerActivitesDepuisJson(numeroCarte('TEST0000000067'))
})
