/**
 * Photographs the home page of a prepared user-data folder in every period, by days and by duties, dark and light, in two
 * windows: node scripts/run.mjs scripts/captures-accueil.ts DATA IMAGES [WORD …]; words choose among the pictures.
 */
import { mkdir, rm } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { demarrerProgramme } from '../test/programme'
import { copierDonnees } from './copierDonnees'

const [, , donnees = '', dossierImages = 'out/captures', ...choix] = process.argv
const images = resolve(dossierImages)
await mkdir(images, { recursive: true })

const voulue = (nom: string) => choix.every((mot) => nom.includes(mot))
const PERIODES = ['Jour', 'Semaine', 'Mois', 'Année', 'Personnalisée']
/** Those that have no duties to show. */
const SANS_SERVICES = ['Année', 'Personnalisée']

for (const theme of ['Dark', 'Light']) {
  for (const [largeur, hauteur] of [
    [1600, 1000],
    [1200, 800],
  ] as const) {
    const suite = PERIODES.flatMap((periode) => ['Jour', 'Service'].map((affichage) => ({ periode, affichage })))
      .filter(({ periode, affichage }) => affichage === 'Jour' || !SANS_SERVICES.includes(periode))
      .map((vue) => ({ ...vue, nom: [theme, largeur, vue.periode, vue.affichage].join('-') }))
      .filter(({ nom }) => voulue(nom))
    if (suite.length === 0) continue
    const dossier = await copierDonnees(donnees, theme)
    const { page, ecran, arreter } = await demarrerProgramme({ dossier, largeur, hauteur })
    await page.getByRole('button', { name: 'Période précédente' }).click()
    for (const { periode, affichage, nom } of suite) {
      if (periode === 'Personnalisée') {
        await page.getByRole('button', { name: 'Période personnalisée' }).click()
        await page.getByRole('button', { name: 'Appliquer' }).click()
      } else {
        await page.getByRole('button', { name: periode, exact: true }).first().click()
      }
      if (!SANS_SERVICES.includes(periode)) {
        const timeline = page.getByRole('group', { name: 'Affichage de la timeline' })
        await timeline.getByRole('button', { name: affichage }).click()
      }
      await attendre(900)
      await ecran.photographier(join(images, `${nom}.png`))
      const bas = await page.evaluate(() => {
        const principal = document.querySelector('main')!
        principal.scrollTop = 1e6
        return principal.scrollTop
      })
      if (bas > 0) {
        await attendre(200)
        await ecran.photographier(join(images, `${nom}-bas.png`))
        await page.evaluate(() => document.querySelector('main')?.scrollTo(0, 0))
      }
      console.log(nom)
    }
    await arreter()
    await rm(dossier, { recursive: true, force: true })
  }
}
process.exit()
