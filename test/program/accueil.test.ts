import type { Locator, Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { cleDateCivile } from '../../renderer/period/periode'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { prendreClavier } from '../clavier'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { lireNotation } from '../notation'
import { demarrerProgramme } from '../programme'

const maintenant = new Date()
/** Days of last week; Monday is 0. */
const jour = (rang: number) =>
  new Date(
    maintenant.getFullYear(),
    maintenant.getMonth(),
    maintenant.getDate() - ((maintenant.getDay() + 6) % 7) - 7 + rang,
  )

/** A driver who drove six hours a day, from Monday to Friday of last week. */
async function preparer(): Promise<string> {
  const dossier = await creerDossierTest()
  const jours = [0, 1, 2, 3, 4].map((rang) => {
    const matin = new Date(jour(rang).setHours(8)).toISOString()
    return [cleDateCivile(jour(rang)), lireNotation('C4h R45 C2h R30', matin)] as const
  })
  await ecrireFichiers(dossier, {
    ...installation(JEAN),
    [`exports/${JEAN.NumeroCarteConduite}/activites_traitees_20240601_000000.json`]: Object.fromEntries(
      jours,
    ) satisfies Record<string, ActiviteCarte[]>,
  })
  return dossier
}

/** The home page on last week. */
async function ouvrir(dossier: string) {
  const programme = await demarrerProgramme({ dossier })
  await programme.page.getByRole('button', { name: 'Période précédente' }).click()
  return programme
}

/** The figures below the timeline, by their labels. */
const lireCartes = (page: Page) =>
  page
    .locator('dl > div:has(> dt + dd)')
    .evaluateAll((cartes) => Object.fromEntries(cartes.map((carte) => [...carte.children].map((c) => c.textContent))))

const lignes = (page: Page) => page.getByRole('listbox')
const noter = (page: Page) => page.getByPlaceholder('Écrivez une note pour cette journée...')
const bouton = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** What both displays show of last week. */
async function lireSemaine(page: Page) {
  const lire = async () => ({
    blocs: await lignes(page).evaluateAll((toutes) =>
      toutes.map((ligne) => [...ligne.querySelectorAll<HTMLElement>('[data-type]')].map((bloc) => bloc.dataset.type)),
    ),
    nuits: await page.getByRole('button', { name: /Nuit hors base/ }).count(),
    notes: await page.getByRole('button', { name: /^Modifier la note/ }).allTextContents(),
    cartes: await lireCartes(page),
  })
  const jours = await lire()
  await bouton(page, 'Service').click()
  await page.getByText('Temps de service').waitFor()
  const services = await lire()
  await bouton(page, 'Jour').last().click()
  return { jours, services }
}

it('keeps what a driver changes with the mouse, and counts it at once', async () => {
  const dossier = await preparer()
  const premier = await ouvrir(dossier)
  const { page } = premier
  const menu = async (ou: Locator, entree: string, position?: { x: number; y: number }) => {
    await ou.click({ button: 'right', position })
    await page.getByRole('menuitem', { name: entree }).click()
  }
  await expect.poll(() => lireCartes(page)).toMatchObject({ Conduite: '30h00', 'Travail Total': '30h00' })

  await menu(lignes(page).nth(1).getByRole('option').first(), "Modifier l'activité")
  await page.getByRole('dialog').getByText('Repos').click()
  await bouton(page, 'Enregistrer').click()
  await expect.poll(() => lireCartes(page)).toMatchObject({ Conduite: '26h00', 'Travail Total': '26h00' })

  await menu(lignes(page).nth(5), 'Ajouter une activité manuelle', { x: 300, y: 25 })
  await page.getByLabel('Fin').fill('10:30')
  await bouton(page, 'Ajouter').click()
  await expect.poll(() => lireCartes(page)).toMatchObject({ 'Autre travail': '2h30', 'Travail Total': '28h30' })

  await menu(lignes(page).nth(2), 'Ajouter / Modifier la note', { x: 20, y: 25 })
  await noter(page).fill('Quai fermé')
  await bouton(page, '+ Incident').click()
  await bouton(page, 'Enregistrer la note').click()
  await page.getByText('Quai fermé - Incident').waitFor()
  // Whoever double-clicks it does not delete it with the second click. Here no time passes between the two.
  const arret = await page.addStyleTag({ content: '* { animation-play-state: paused }' })
  await page.getByRole('button', { name: /^Modifier la note/ }).click()
  await bouton(page, 'Supprimer la note').click({ force: true })
  await arret.evaluate((style: Element) => style.remove())
  await bouton(page, 'Annuler').click()
  await menu(lignes(page).nth(3), 'Marquer découché', { x: 20, y: 25 })
  await bouton(page, 'Période personnalisée').dblclick()
  await page.locator('[role=dialog] input:focus').waitFor()
  await page.keyboard.press('Escape')
  await bouton(page, 'Augmenter le zoom').dblclick()
  await page.getByText('200%').waitFor()

  await expect.poll(async () => (await lireSemaine(page)).jours.nuits).toBe(1)
  const avant = await lireSemaine(page)
  expect(avant.jours.blocs[1]).toEqual(['Repos', 'Pause', 'Conduite', 'Pause'])
  expect(avant.jours.notes).toEqual([expect.stringContaining('Quai fermé - Incident')])
  expect(avant.services.cartes).toMatchObject({ Conduite: '26h00', 'Temps de service': '28h30' })
  // Whoever clicks twice, with a moving hand, does not open the activity beneath the button that closes this one.
  await page.getByRole('link', { name: 'Activités' }).click()
  await page
    .getByRole('button', { name: /, Conduite, / })
    .first()
    .click()
  const fermer = page.getByRole('dialog').getByText('Fermer')
  await fermer.hover()
  const { x, y } = (await fermer.boundingBox())!
  for (const pas of [8, 12]) await page.mouse.click(x + pas, y + pas)
  expect(await page.getByRole('dialog').count()).toBe(0)
  await premier.arreter()

  const second = await ouvrir(dossier)
  await expect.poll(() => lireSemaine(second.page)).toEqual(avant)
})

it('can be worked with the keyboard alone', async () => {
  const { page } = await ouvrir(await preparer())
  const { actif, touches, allerA } = prendreClavier(page)

  await allerA(/^Conduite, .* 08:00/)
  await touches('ArrowRight', 'ArrowRight', 'Space')
  await page.getByText('1 sélectionné(s)').waitFor()
  await touches('Shift+F10', 'Enter', 'ArrowDown')
  await allerA('Enregistrer')
  await touches('Enter')
  await expect.poll(() => lireCartes(page)).toMatchObject({ Conduite: '28h00', 'Autre travail': '2h00' })
  expect(await actif()).toMatch(/^Autre travail, .* 12:45/)

  await touches('Shift+F10', 'End', 'Enter')
  await page.getByRole('button', { name: /Nuit hors base/ }).waitFor()
  await touches('Shift+F10', 'End', 'ArrowUp', 'Enter')
  await page.keyboard.type('Au clavier')
  await allerA('Enregistrer la note')
  await touches('Enter')
  await page.getByText('Au clavier', { exact: true }).waitFor()

  await page.reload()
  await allerA('Choisir l’année')
  await touches('ArrowDown', 'Enter')
  await page.getByRole('heading', { name: `Janvier ${maintenant.getFullYear()}` }).waitFor()
  expect(await actif()).toBe('Choisir l’année')
  // The link goes with its page; the Tab key goes on in the next one.
  await allerA(/^Frais$/)
  await touches('Enter')
  await page.getByRole('heading', { name: 'Frais', exact: true }).waitFor()
  await touches('Tab')
  expect(await actif()).toBe('Mois précédent')
})
