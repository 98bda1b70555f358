/** Prints how long four years of a busy driver make him wait for the home page and its views. */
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

await page.getByRole('button', { name: 'Mois', exact: true }).click()
// The history ends in June 2026.
for (let mois = new Date(); mois > new Date(2026, 5, 30); mois.setMonth(mois.getMonth() - 1)) {
  await page.getByRole('button', { name: 'Période précédente' }).click()
}
await mesurer('another month by days', 'Période précédente')
await mesurer('the same month by duties', 'Service')
await mesurer('the year', 'Année')
await page.getByRole('button', { name: 'Période précédente' }).click()

/** From a click on its link to the first picture that shows what the page is for. */
async function ouvrir(titre: string, nom: string, attendu: string) {
  const lien = page.getByRole('link', { name: nom, exact: true })
  const duree = await lien.evaluate(async (element: HTMLElement, attendu) => {
    const clic = performance.now()
    element.click()
    while (!document.querySelector(attendu)) await new Promise(requestAnimationFrame)
    await new Promise((dessine) => requestAnimationFrame(() => setTimeout(dessine)))
    return performance.now() - clic
  }, attendu)
  noter(titre, duree)
}

const LIGNE = 'section [aria-haspopup=dialog]'
await ouvrir('a year of activities', 'Activités', LIGNE)
const lignes = () => page.locator(LIGNE).count()
const debut = performance.now()
for (let avant = 0, apres = await lignes(); apres > avant; ) {
  await new Promise((suite) => setTimeout(suite, 300))
  ;[avant, apres] = [apres, await lignes()]
}
noter(`  until all its ${await lignes()} rows are drawn, at most`, performance.now() - debut)
const filtrer = (type: string) =>
  page.getByLabel("Type d'activité").evaluate(async (liste: HTMLSelectElement, type) => {
    const clic = performance.now()
    liste.value = [...liste.options].find(({ text }) => text === type)!.value
    liste.dispatchEvent(new Event('change', { bubbles: true }))
    await new Promise((dessine) => requestAnimationFrame(() => setTimeout(dessine)))
    return performance.now() - clic
  }, type)
noter('  a filter', await filtrer('Conduite'))
noter('  no filter', await filtrer('Tous'))
await ouvrir('the statistics', 'Statistiques', 'main .recharts-surface')

const infractions = page.getByRole('link', { name: 'Infractions' })
const attente = await infractions.evaluate(async (lien: HTMLElement) => {
  const clic = performance.now()
  lien.click()
  // The legend counts the infractions beside their colours.
  while (!document.querySelector('main .bg-red-600 ~ .tabular-nums')) {
    await new Promise((dessine) => requestAnimationFrame(() => setTimeout(dessine)))
  }
  return performance.now() - clic
})
noter('the infractions with their figures', attente)

await arreter()
await rm(dossier, { recursive: true, force: true })
