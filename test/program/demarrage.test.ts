import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { demarrerProgramme } from '../programme'
import { demarrerService } from '../service/ServiceVelmora'

const dansUnMois = new Date(Date.now() + 30.5 * 86_400_000).toISOString()

async function preparer(parametres: object) {
  const dossier = await creerDossierTest()
  const conducteur = { ...JEAN, DateExpirationCarte: dansUnMois, DateDernierTelechargement: new Date().toISOString() }
  await ecrireFichiers(dossier, { ...installation(conducteur), 'parametres.json': parametres })
  return dossier
}

it('says once a day which card expires, and tells a service that comes late how long it ran', async () => {
  const service = await demarrerService()
  service.humeur = { muet: true }
  const dossier = await preparer({ questionnaireRempli: true, accepteStatistiques: true })
  const { page, bureau, arreter } = await demarrerProgramme({ dossier, env: service.env })
  await page.getByRole('link', { name: 'Tableau de bord' }).and(page.locator('[aria-current]')).waitFor()
  service.humeur = {}
  await expect
    .poll(() => bureau.notifications, { timeout: 20_000 })
    .toMatchObject([{ titre: 'Velmora — Expiration carte', texte: expect.stringContaining('Jean Dupont (30j)') }])

  await page.evaluate(() => {
    const maintenant = Date.now
    Date.now = () => maintenant() + 8 * 60_000
  })
  await arreter()
  const evenements = service.corpsDe('POST /api/tracking/events')
  expect(evenements.at(-1)).toMatchObject({ eventName: 'session', payload: { durationMinutes: 8 } })
})

it('keeps every setting', async () => {
  const dossier = await preparer({ questionnaireRempli: true })
  const { page, arreter } = await demarrerProgramme({ dossier })
  const ouvrir = (onglet: string) => page.getByRole('tab', { name: onglet }).click()
  const cliquer = async (...textes: string[]) => {
    for (const texte of textes) await page.getByText(texte, { exact: true }).click()
  }
  await ouvrirParametres(page)

  await cliquer('Heures en centièmes', 'Inclure les frais dans le relevé')
  await cliquer('Démarrage automatique', "Ouvrir à l'insertion de carte")
  await page.getByLabel('Fuseau horaire du conducteur').selectOption('Europe/Lisbon')
  await ouvrir('Réglementation')
  await cliquer('Transport de voyageurs', 'Exemption RSE (Collecte de lait, etc.)')
  await cliquer('Pause 30 min exigée avant la 6e heure')
  await page.getByLabel('Service voyageurs habituel').selectOption('occasionnel')
  await page.getByLabel('Début de nuit').fill('22')
  await page.getByLabel('Fin de nuit').fill('5')
  await ouvrir('Apparence')
  await cliquer('Mode sombre', 'Autocar')
  await page.getByLabel('Conduite').fill('#123456')
  await ouvrir('Confidentialité')
  await cliquer('Partager les statistiques d’utilisation')
  await ouvrir('Général')
  await cliquer('Polski')
  await expect.poll(() => page.evaluate(() => document.documentElement.lang)).toBe('pl')
  const montres = await lireReglages(page)
  await arreter()

  const lire = (chemin: string) => JSON.parse(readFileSync(join(dossier, chemin), 'utf8'))
  expect(lire(`exports/${JEAN.NumeroCarteConduite}/parametres.json`)).toMatchObject({
    exportHeuresDecimales: true,
    exportInclureFrais: true,
    fuseauHoraire: 'Europe/Lisbon',
    regimeTransport: 'voyageurs',
    exemptRSE: true,
    interpretationPause6h: 'avant6h',
    serviceVoyageurs: 'occasionnel',
    heureDebutNuit: 22,
    heureFinNuit: 5,
    theme: 'Light',
    couleurs: { conduite: '#123456' },
    langue: 'pl',
  })
  expect(lire('parametres.json')).toMatchObject({ accepteStatistiques: true, iconeVehicule: 'bus' })
  expect(lire('tray-settings.json')).toEqual({ autostart: true, openOnCardInsert: false })

  const suivant = await demarrerProgramme({ dossier })
  await ouvrirParametres(suivant.page)
  expect(await lireReglages(suivant.page)).toEqual(montres)
  expect(await suivant.page.locator('html.light').getAttribute('lang')).toBe('pl')
})

it('has a text for everything on every page', async () => {
  const dossier = await preparer({ questionnaireRempli: true })
  const { page } = await demarrerProgramme({ dossier })
  const liens = page.locator('header, aside').getByRole('link')
  await liens.first().waitFor()
  for (const lien of await liens.all()) {
    // Choosing a driver has no frame, and so no way on.
    if ((await lien.getAttribute('aria-label')) === 'Changer de conducteur') continue
    // A page may have opened a dialog over the links.
    await lien.dispatchEvent('click')
    await lien.and(page.locator('[aria-current]')).waitFor()
    expect(await page.locator('body').innerText()).not.toMatch(/\b[a-z]\w+\.\w+\.\w+/)
  }
})

async function ouvrirParametres(page: Page): Promise<void> {
  await page.getByRole('link', { name: /Paramètres|Ustawienia/ }).click()
  await page.getByRole('tab').first().waitFor()
  // The main process has told its own settings.
  await expect.poll(() => page.locator('main input:disabled').count()).toBe(0)
}

/** What every control of the settings page shows, those of the hidden tabs included. */
const lireReglages = (page: Page) =>
  page.locator('main').evaluate((main) => {
    const controles = main.querySelectorAll<HTMLInputElement>('input, select, button[aria-pressed]')
    return Array.from(controles, (controle) => controle.ariaPressed ?? (controle.checked || controle.value))
  })
