import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { CarteVirtuelle } from '../card/CarteVirtuelle'
import { carteDeTest } from '../card/carteDeTest'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { demarrerProgramme } from '../programme'
import { demarrerLecteurWindows } from './lecteur'

it('comes forward for a card in a reader that was plugged in later, and reads it', async () => {
  const dossier = await creerDossierTest()
  await ecrireFichiers(dossier, installation(JEAN))
  const lecteur = await demarrerLecteurWindows()
  const { page, windows } = await demarrerProgramme({ dossier, env: lecteur.env })
  const attendreFenetre = (visible: boolean) => expect.poll(() => windows!.edge.etats.at(-1)).toMatchObject({ visible })
  const lecteurs = () => page.evaluate(() => hostBridge.cardReader.getAvailableReaders())
  const bouton = (name: string) => page.getByRole('main').getByRole('button', { name, exact: true })
  const carte = new CarteVirtuelle(carteDeTest())

  await attendreFenetre(true)
  // The program follows the readers as soon as its icon is there.
  const journal = () => page.evaluate(async () => (await hostBridge.cardReading.readLogFile())?.content ?? '')
  await expect.poll(journal).toContain('Service PC/SC initialisé avec succès')

  // The card service of Windows starts with the first reader, ends with the last one, and starts again.
  for (const _ of ['first', 'again']) {
    lecteur.debrancher()
    await expect.poll(lecteurs).toEqual([])
    await page.evaluate(() => hostBridge.window.close())
    await attendreFenetre(false)
    lecteur.brancher()
    await expect.poll(lecteurs).toEqual(['Lecteur Łódź 0'])
    lecteur.inserer(carte)
    await attendreFenetre(true)
  }

  await page.getByRole('button', { name: "J'ai compris" }).click()
  carte.pannes = { retraitApres: 20 }
  await bouton('Lire la carte').click()
  await page.getByRole('heading', { name: 'Branchez votre lecteur' }).waitFor()
  expect(await page.getByText('0x8010').count()).toBe(0) // no error number of the card service

  carte.pannes = {}
  lecteur.brancher()
  lecteur.inserer(carte)
  await bouton('Lire la carte').click()
  await page.getByText('Vos activités sont à jour.').waitFor()
  const historiques = join(dossier, 'exports', JEAN.NumeroCarteConduite)
  const [historique] = (await readdir(historiques)).filter((nom) => nom.startsWith('activites_traitees_'))
  const jours = JSON.parse(await readFile(join(historiques, historique!), 'utf8'))
  expect(Object.keys(jours).sort()).toEqual(['2024-05-21', '2024-05-22', '2024-05-23'])
  expect(carte.interdites).toEqual([])
})
