/**
 * Photographs how the program starts on each prepared user-data folder, dark and light, in the usual and in the smallest
 * window; with addresses such as "#/parametres" also those pages, and with a language code in that language:
 * node scripts/run.mjs scripts/captures.ts FOLDER [de] [ADDRESS …]
 */
import { sha256 } from '../renderer/store/sha256'
import { langues } from '../shared/langues'
import { ANNA, ecrireFichiers, type Fichiers, INSTALLATIONS } from '../test/installations'
import { demarrerService } from '../test/service/ServiceVelmora'
import { formats, photographier } from './photographe'

const [, , images = 'out/captures', ...suite] = process.argv
const langue = langues.find((code) => code === suite[0])
const adresses = langue ? suite.slice(1) : suite

const { env, etat } = await demarrerService()
etat.cartesBannies = [{ hash: await sha256(ANNA.NumeroCarteConduite), publicMessage: 'Carte déclarée volée.' }]

for (const [nom, fichiers] of Object.entries<Fichiers>(INSTALLATIONS)) {
  for (const format of formats(1200, 800)) {
    await photographier(images, format, {
      preparer: (dossier) => ecrireFichiers(dossier, fichiers),
      reglages: { langue },
      env,
      async jouer({ page, photographier }) {
        await page.locator('h1').first().waitFor()
        await photographier(nom)
        for (const adresse of adresses) {
          await page.evaluate((adresse) => location.assign(adresse), adresse)
          await photographier(nom, adresse.replace(/\W+/g, '-'))
        }
      },
    })
  }
}
process.exit()
