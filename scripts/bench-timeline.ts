/** Prints how long the running program takes to draw a year of a busy driver as a timeline, and how a lasso follows. */
import { rmSync } from 'node:fs'
import { mkdtemp } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { historiqueVille } from '../test/demo/historiqueVille'
import { ecrireFichiers, installation, JEAN } from '../test/installations'
import { demarrerProgramme } from '../test/programme'

const dossier = await mkdtemp(join(tmpdir(), 'velmora-bench-'))
const historique = historiqueVille(1)
const jours = Object.keys(historique)
await ecrireFichiers(dossier, {
  ...installation(JEAN),
  [`exports/${JEAN.NumeroCarteConduite}/activites_traitees_20260628_000000.json`]: historique,
})
const { page, arreter } = await demarrerProgramme({ dossier, largeur: 1600, hauteur: 1000 })
const imprimer = (titre: string, duree: number) => console.log(`${titre.padEnd(52)} ${Math.round(duree)} ms`)

// The score comes last: from then on the program has time for the driver.
await page.locator('text=/\\d XP/').first().waitFor()
await page.getByRole('button', { name: 'Période personnalisée' }).click()
await page.getByLabel('Début').fill(jours[0]!)
await page.getByLabel('Fin').fill(jours.at(-1)!)
// Measured inside the page: looking for elements from outside takes longer than drawing them.
const dessin = await page.evaluate(async (lignes) => {
  const trame = () => new Promise((suite) => requestAnimationFrame(() => setTimeout(suite)))
  const appliquer = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === 'Appliquer')
  const debut = performance.now()
  appliquer?.click()
  while (document.querySelectorAll('[role=listbox]').length < lignes) await trame()
  return { duree: performance.now() - debut, blocs: document.querySelectorAll('[data-activity-id]').length }
}, jours.length)
imprimer(`draw a year with ${dessin.blocs} blocks`, dessin.duree)

const piste = (await page.locator('[role=listbox]').nth(1).boundingBox())!
await page.mouse.move(piste.x + 200, piste.y + 2)
await page.mouse.down()
const trames = page.evaluate(async () => {
  const durees: number[] = []
  let derniere = performance.now()
  while (durees.length < 60) {
    await new Promise(requestAnimationFrame)
    durees.push(performance.now() - derniere)
    derniere = performance.now()
  }
  return durees.sort((a, b) => a - b)[54]!
})
for (let i = 1; i <= 50; i++) await page.mouse.move(piste.x + 200 + i * 15, piste.y + 2 + i * 2.9)
imprimer('nine frames of ten while a lasso grows over three days', await trames)
await page.mouse.up()

await arreter()
rmSync(dossier, { recursive: true, force: true })
