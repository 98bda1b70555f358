import { expect, it } from 'vitest'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { demarrerProgramme } from '../programme'
import { demarrerService } from '../service/ServiceVelmora'

it('carries a question to the support and the answers to the driver, wherever he is', async () => {
  const service = await demarrerService()
  const dossier = await creerDossierTest()
  await ecrireFichiers(dossier, installation(JEAN))
  const { page, bureau } = await demarrerProgramme({ dossier, env: service.env })
  const ouvrir = (nom: string) => page.getByRole('link', { name: nom }).first().click()

  await ouvrir('Support')
  await page.getByLabel('Raison du contact').selectOption('bug')
  await page.getByLabel('Décrivez votre problème').fill('Bonjour, mon lecteur est muet.')
  await page.getByRole('button', { name: 'Continuer vers le chat' }).click()
  await page.getByText('mon lecteur est muet').waitFor()

  // A dead zone: what he wrote comes back, and leaves once when the network does.
  const champ = page.getByRole('textbox')
  await service.disparaitre()
  await champ.fill('Le voyant est rouge.')
  await champ.press('Enter')
  await page.getByText('Le service de Velmora est injoignable').waitFor()
  expect(await champ.inputValue()).toBe('Le voyant est rouge.')
  await service.apparaitre()
  await champ.press('Enter')
  await page.getByRole('listitem').filter({ hasText: 'Le voyant est rouge.' }).waitFor()
  const recus = service.support.conversation!.messages.map(({ message }) => message.split('\n').at(-1))
  expect(recus).toEqual(['Bonjour, mon lecteur est muet.', 'Le voyant est rouge.'])

  // Closed to the tray, the page is still the support's: the driver is told all the same, the support is not.
  await page.getByRole('button', { name: 'Fermer', exact: true }).first().click()
  await expect.poll(() => page.evaluate(() => document.visibilityState)).toBe('hidden')
  const reponse = service.support.ecrire('Débranchez-le une minute.')
  const annonces = () => bureau.notifications.filter(({ titre }) => titre === 'Nouveau message du support')
  await expect.poll(annonces, { timeout: 15_000 }).toMatchObject([{ texte: 'Débranchez-le une minute.' }])
  expect(reponse.read).toBe(false)
  await bureau.zone.cliquer()
  await expect.poll(() => reponse.read, { timeout: 15_000 }).toBe(true)
  // He writes on where he was: the space bar closes nothing.
  await page.keyboard.type(' Merci')
  expect(await champ.inputValue()).toBe(' Merci')

  await ouvrir('Tableau de bord')
  service.support.ecrire('Est-ce réparé ?')
  await page.getByRole('link', { name: 'Support (1)' }).waitFor()
  await page.getByRole('status').filter({ hasText: 'Est-ce réparé ?' }).waitFor()
})
