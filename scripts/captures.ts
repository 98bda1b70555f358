/**
 * Photographs how the program starts on each prepared user-data folder, dark and light, in the usual and in the smallest
 * window; with addresses such as "#/parametres" also those pages, and with a language code in that language:
 * node scripts/run.mjs scripts/captures.ts FOLDER [de] [ADDRESS …]
 */
import { mkdir, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { sha256 } from '../renderer/store/sha256'
import { langues } from '../shared/langues'
import { ANNA, ecrireFichiers, type Fichiers, INSTALLATIONS } from '../test/installations'
import { demarrerProgramme } from '../test/programme'
import { demarrerService } from '../test/service/ServiceVelmora'

const [, , dossierImages = 'out/captures', ...suite] = process.argv
const langue = langues.find((code) => code === suite[0])
const adresses = langue ? suite.slice(1) : suite
const images = resolve(dossierImages)
await mkdir(images, { recursive: true })

const service = await demarrerService()
service.etat.cartesBannies = [{ hash: await sha256(ANNA.NumeroCarteConduite), publicMessage: 'Carte déclarée volée.' }]

for (const [nom, fichiers] of Object.entries<Fichiers>(INSTALLATIONS)) {
  for (const theme of ['Dark', 'Light']) {
    for (const [largeur, hauteur] of [
      [1200, 800],
      [800, 600],
    ]) {
      await photographier(
        [nom, theme, largeur].join('-'),
        avecReglages(fichiers, { theme, ...(langue && { langue }) }),
        { largeur, hauteur },
      )
    }
  }
}
process.exit()

async function photographier(nom: string, fichiers: Fichiers, taille: { largeur?: number; hauteur?: number }) {
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-captures-'))
  await ecrireFichiers(dossier, fichiers)
  const { page, ecran, arreter } = await demarrerProgramme({ dossier, env: service.env, ...taille })
  await page.locator('h1').first().waitFor()
  await attendre(500)
  await ecran.photographier(join(images, `${nom}.png`))
  for (const adresse of adresses) {
    await page.evaluate((adresse) => location.assign(adresse), adresse)
    await attendre(500)
    await ecran.photographier(join(images, `${nom}${adresse.replace(/\W+/g, '-')}.png`))
  }
  await arreter()
  await rm(dossier, { recursive: true, force: true })
  console.log(nom)
}

/** In every settings file that is not damaged on purpose. */
function avecReglages(fichiers: Fichiers, reglages: object): Fichiers {
  const cartes = Object.keys(fichiers).filter((chemin) => chemin.endsWith('conducteur.json'))
  const chemins = ['parametres.json', ...cartes.map((chemin) => chemin.replace('conducteur.json', 'parametres.json'))]
  const regles = chemins.map((chemin) => {
    const contenu = fichiers[chemin] ?? {}
    return [chemin, typeof contenu === 'string' ? contenu : { ...contenu, ...reglages }]
  })
  return { ...fichiers, ...Object.fromEntries(regles) }
}
