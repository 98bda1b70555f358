import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { cleDateCivile } from '../../renderer/period/periode'
import { jourSuivant } from '../../renderer/store/jourCivil'
import { prendreClavier } from '../clavier'
import { creerDossierTest } from '../dossier'
import { ANNA, ecrireFichiers, installation, JEAN } from '../installations'
import { lireNotation } from '../notation'
import { demarrerProgramme } from '../programme'

const maintenant = new Date()
/** Monday and Tuesday of last week; the month on the pages is that of Monday. */
const lundi = cleDateCivile(
  new Date(maintenant.getFullYear(), maintenant.getMonth(), maintenant.getDate() - ((maintenant.getDay() + 6) % 7) - 7),
)
const mardi = jourSuivant(lundi)

/** Two days from 06:00 to 16:00: a midday meal each. */
async function preparer(): Promise<string> {
  const dossier = await creerDossierTest()
  const travailler = (jour: string) => lireNotation('C4h R45 C5h15', new Date(`${jour}T06:00`).toISOString())
  await ecrireFichiers(dossier, {
    ...installation(JEAN, ANNA),
    [`exports/${JEAN.NumeroCarteConduite}/activites_traitees_20240601_000000.json`]: {
      [lundi]: travailler(lundi),
      [mardi]: travailler(mardi),
    },
  })
  return dossier
}

const bouton = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).first()
const aller = async (page: Page, adresse: string) => {
  await page.evaluate((adresse) => location.assign(adresse), adresse)
}
/** The home page follows on the choice, and would take the place of a page asked for before it. */
async function choisirConducteur(page: Page, nom: RegExp): Promise<void> {
  await bouton(page, nom).click()
  await bouton(page, 'Période précédente').waitFor()
}
/** The lines of the expenses page without their dates. */
const lireLignes = (page: Page) =>
  page
    .locator('tbody tr')
    .evaluateAll((rangees) => rangees.map((rangee) => rangee.children[1]?.firstChild?.textContent))
const net = (page: Page) => page.locator('dl > div', { hasText: 'SALAIRE NET' }).locator('dd').textContent()

it('keeps expenses and pay as the driver corrects them', async () => {
  const dossier = await preparer()
  const programme = await demarrerProgramme({ dossier })
  const { page, maison } = programme
  await choisirConducteur(page, /Dupont/i)
  await bouton(page, 'Période précédente').click()
  await page
    .getByRole('listbox')
    .first()
    .click({ button: 'right', position: { x: 20, y: 25 } })
  await page.getByRole('menuitem', { name: 'Marquer découché' }).click()
  await bouton(page, /Nuit hors base/).waitFor()

  await aller(page, `#/frais?date=${lundi}`)
  const repas = ['Découcher marqué hors base', 'Repas du midi', 'Repas du midi']
  await expect.poll(() => lireLignes(page)).toEqual(repas)
  await bouton(page, /^Modifier · Repas du midi/).click()
  await page.getByLabel('Catégorie').selectOption('2 repas + 1 découcher')
  await bouton(page, 'Enregistrer le frais').click()
  await expect.poll(() => lireLignes(page)).toEqual(['2 repas + 1 découcher', 'Repas du midi'])
  await bouton(page, 'Ajouter un frais').click()
  await page.getByLabel('Tarif unitaire (€)').fill('12,345')
  await page.getByLabel('Commentaire (facultatif)').fill('Péage ; "A7"')
  await bouton(page, 'Enregistrer le frais').click()
  await page.getByText('Error: Saisissez un montant positif').waitFor()
  await page.getByLabel('Tarif unitaire (€)').dblclick()
  await page.keyboard.type('12,3')
  await bouton(page, 'Enregistrer le frais').click()
  await expect.poll(async () => (await lireLignes(page)).length).toBe(3)
  await bouton(page, /^Supprimer · Repas du midi/).click()
  await expect.poll(async () => (await lireLignes(page)).toSorted()).toEqual(['2 repas + 1 découcher', 'Péage ; "A7"'])
  await page.getByText('80,97 €').first().waitFor()

  await bouton(page, 'Exporter').click()
  const nom = `Frais-${lundi.slice(0, 7)}.csv`
  await page.getByText(nom).waitFor()
  const telechargements = join(maison, 'Downloads')
  await expect.poll(() => readdir(telechargements).catch(() => [])).toEqual([nom])
  const csv = await readFile(join(telechargements, nom), 'utf8')
  expect(csv.split('\r\n')).toContain(`${lundi};Repas;National;1;"12,30";"12,30";"Péage ; ""A7"""`)

  await aller(page, '#/salaire')
  await page.getByRole('heading', { name: 'Salaire prévisionnel' }).waitFor()
  await page.getByLabel('Taux horaire (€)').fill('12,5')
  // 12.50 € × (152 + 17 × 1.25) × 0.785, and the expenses of Monday's month.
  if (lundi.slice(0, 7) !== cleDateCivile(maintenant).slice(0, 7)) await bouton(page, 'Période précédente').click()
  await expect.poll(() => net(page)).toMatch(/^1\s780,99\s€$/)
  await page.getByRole('button', { name: 'Enregistrer' }).last().click()
  await page.getByText('Enregistré', { exact: true }).waitFor()
  await page.getByLabel('Nouveau profil').fill(' Frigo ')
  await page.keyboard.press('Enter')
  await page.getByLabel('Profil enregistré').waitFor()
  await programme.arreter()

  const { page: relancee } = await demarrerProgramme({ dossier })
  await choisirConducteur(relancee, /Schneider/i)
  await aller(relancee, '#/salaire')
  await expect.poll(() => relancee.getByLabel('Taux horaire (€)').inputValue()).toBe('')
  await aller(relancee, '#/selection-conducteur')
  await choisirConducteur(relancee, /Dupont/i)
  await aller(relancee, '#/salaire')
  await expect.poll(() => relancee.getByLabel('Taux horaire (€)').inputValue()).toBe('12,5')
  await relancee.getByLabel('Profil enregistré').selectOption('Frigo')
  await aller(relancee, `#/frais?date=${lundi}`)
  await expect.poll(async () => (await lireLignes(relancee)).length).toBe(2)
})

it('can be worked with the keyboard alone', async () => {
  const { page } = await demarrerProgramme({ dossier: await preparer() })
  await choisirConducteur(page, /Dupont/i)
  const { actif, touches, allerA } = prendreClavier(page)

  await aller(page, `#/frais?date=${lundi}`)
  await expect.poll(() => lireLignes(page)).toEqual(['Repas du midi', 'Repas du midi'])
  await allerA('Ajouter un frais')
  await touches('Enter')
  await allerA('Enregistrer le frais')
  await touches('Enter')
  await expect.poll(() => lireLignes(page)).toEqual(['Repas', 'Repas du midi'])
  await expect.poll(actif).toBe('Ajouter un frais')

  await allerA(/^Modifier · Repas du midi/)
  await touches('Enter')
  await allerA('Annuler')
  await touches('Enter')
  await expect.poll(actif).toMatch(/^Modifier · Repas du midi/)
  await touches('Shift+Tab', 'Enter')
  await expect.poll(() => lireLignes(page)).toEqual(['Repas du midi', 'Repas du midi'])
  await expect.poll(actif).toMatch(/^Supprimer · Repas du midi/)
  // The page follows a line to its month.
  await allerA('Ajouter un frais')
  await touches('Enter')
  await page.keyboard.type('1/12/30')
  await touches('Enter')
  await expect.poll(() => lireLignes(page)).toEqual(['Repas'])

  await aller(page, '#/salaire')
  await allerA(/^Gérer$/)
  await touches('Enter')
  await allerA('Déclarer')
  await touches('Enter')
  await page.keyboard.type('2/3/26')
  await touches('Tab', 'Tab')
  await page.keyboard.type('1.3.2026')
  await touches('Enter')
  await page.getByText('Choisissez une date de fin').waitFor()
  await touches('Shift+Tab', 'Shift+Tab')
  await page.keyboard.type('06')
  await touches('Enter')
  await page.getByText('Du 02/03/2026 au 06/03/2026').waitFor()
  await expect.poll(actif).toBe('Déclarer')
  await allerA(/^Supprimer · Congés Payés/)
  await touches('Enter')
  await page.getByText('Aucune période de congés').waitFor()
})
