/** Prints how long four years of a busy driver make him wait in the running program; it has to be built. */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { historiqueVille } from '../test/demo/historiqueVille'
import { ecrireFichiers, installation, JEAN } from '../test/installations'
import { demarrerProgramme } from '../test/programme'

const dossier = await mkdtemp(join(tmpdir(), 'velmora-bench-'))
const jours = historiqueVille(4)
for (const activite of Object.values(jours).flat()) activite.NumeroCarteConduite = JEAN.NumeroCarteConduite
await ecrireFichiers(dossier, {
  ...installation(JEAN),
  [`exports/${JEAN.NumeroCarteConduite}/activites_traitees_20260628_200000.json`]: jours,
})

const noter = (titre: string, ms: number) => console.log(`${titre.padEnd(52)} ${Math.round(ms)} ms`)
const depart = performance.now()
const { page, arreter } = await demarrerProgramme({ dossier })
await page.getByRole('button', { name: 'Tous les véhicules' }).and(page.locator(':enabled')).waitFor()
noter('start to the home page with its history', performance.now() - depart)
await page.getByText('Progression Carrière').waitFor()
noter('start to the score', performance.now() - depart)

/** From a click to the next picture on the screen. */
async function mesurer(titre: string, nom: string) {
  const bouton = page.getByRole('button', { name: nom, exact: true }).first()
  const duree = await bouton.evaluate(async (element: HTMLElement) => {
    const clic = performance.now()
    element.click()
    await new Promise((dessine) => requestAnimationFrame(() => setTimeout(dessine)))
    return performance.now() - clic
  })
  noter(titre, duree)
}

async function choisirPeriode(premier: string, dernier: string) {
  await page.getByRole('button', { name: 'Période personnalisée' }).click()
  await page.getByLabel('Début', { exact: true }).fill(premier)
  await page.getByLabel('Fin', { exact: true }).fill(dernier)
}
await choisirPeriode('2026-06-01', '2026-06-28')
await mesurer('four weeks', 'Appliquer')
await mesurer('the four weeks before', 'Période précédente')
await choisirPeriode('2025-06-29', '2026-06-28')
await mesurer('a year, day by day', 'Appliquer')

const ligne = await page.getByRole('listbox').nth(1).boundingBox()
const { x = 0, y = 0 } = ligne ?? {}
await page.mouse.move(x + 2, y + 2)
await page.mouse.down()
const lasso = performance.now()
const PAS = 50
await page.mouse.move(x + 900, y + 145, { steps: PAS })
noter('a step of a lasso over three days of that year', (performance.now() - lasso) / PAS)
await page.mouse.up()

await arreter()
await rm(dossier, { recursive: true, force: true })
process.exit()
