import { readdir, readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import type { OptionsBranchement } from '../card/brancher'
import { CarteVirtuelle } from '../card/CarteVirtuelle'
import { carteDeTest } from '../card/carteDeTest'
import { verifierSignatures } from '../card/fichierSigne'
import { demarrerLecteurVirtuel } from '../card/lecteurVirtuel'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation } from '../installations'
import { demarrerProgramme } from '../programme'

/** The program of a new driver with a card in the reader: it begins on the card-reading page, and connects by itself. */
async function preparer(carte: CarteVirtuelle, options?: OptionsBranchement) {
  const dossier = await creerDossierTest()
  await ecrireFichiers(dossier, installation())
  const lecteur = await demarrerLecteurVirtuel()
  await lecteur.inserer(carte, options)
  const programme = await demarrerProgramme({ dossier, env: lecteur.env })
  const { page } = programme
  const bouton = (name: string) => page.getByRole('main').getByRole('button', { name, exact: true })
  return {
    ...programme,
    lecteur,
    bouton,
    titre: (name: string) => page.getByRole('heading', { name, exact: true }),
    historique: async () => {
      const dossierConducteur = join(dossier, 'exports/TEST0000000012')
      const noms = (await readdir(dossierConducteur)).filter((nom) => nom.startsWith('activites_traitees_'))
      expect(noms).toHaveLength(1)
      return Object.keys(JSON.parse(await readFile(join(dossierConducteur, noms[0]!), 'utf8'))).sort()
    },
  }
}

const JOURS = ['2024-05-21', '2024-05-22', '2024-05-23']
/** Selects the file of the days: by then the driver is known. */
const ACTIVITES = '00 A4 02 0C 02 05 04'

it('reads a card to its end while the driver looks elsewhere, and again after it has been out', async () => {
  const carte = new CarteVirtuelle(carteDeTest())
  let repondre = () => {}
  const ailleurs = new Promise<void>((resoudre) => {
    repondre = resoudre
  })
  const { page, lecteur, bouton, titre, historique } = await preparer(carte, {
    attente: (commande) => (commande === ACTIVITES ? ailleurs : undefined),
  })
  await bouton('Lire la carte').click()
  await titre('Lecture en cours').waitFor()

  await page.getByRole('link', { name: 'Tableau de bord' }).click()
  await titre('Lecture de carte').waitFor({ state: 'detached' })
  await page.getByRole('link', { name: 'Lire la carte' }).first().click()
  await titre('Lecture en cours').waitFor()
  expect(await bouton('Lire la carte').count()).toBe(0)
  expect(await bouton('Générer mon C1B').isDisabled()).toBe(true)
  await page.getByRole('link', { name: 'Tableau de bord' }).click()
  const sansPoints = page.getByText(/^0\s+XP$/)
  await sansPoints.waitFor()
  repondre()
  await page.getByText('Vos activités sont à jour.').waitFor()
  await sansPoints.waitFor({ state: 'detached' })
  expect(await historique()).toEqual(JOURS)
  expect(carte.journal).toHaveLength(54)

  await page.getByRole('link', { name: 'Lire la carte' }).first().click()
  await titre('Prêt à lire').waitFor()
  lecteur.retirer()
  await titre('Insérez votre carte').waitFor()
  await lecteur.inserer(carte)
  await titre('Prêt à lire').waitFor()
  await bouton('Lire la carte').click()
  await expect.poll(() => carte.journal.length).toBe(2 * 54)
  await titre('Prêt à lire').waitFor()
  expect(await historique()).toEqual(JOURS)
  expect(carte.interdites).toEqual([])
})

it('downloads a signed file, imports the copy that the driver keeps, and shows when it cannot be kept', async () => {
  const carte = new CarteVirtuelle(carteDeTest())
  const { page, bouton, titre, bureau, maison, historique } = await preparer(carte)
  await titre('Prêt à lire').waitFor()
  const copie = join(maison, 'ma carte.c1b')
  bureau.repondre('zenity', { sortie: `${copie}\n` })
  await bouton('Générer mon C1B').click()
  await titre('Prêt à lire').waitFor()
  await expect.poll(() => readFile(copie).then(verifierSignatures, () => 0)).toBe(11)
  await expect.poll(() => bureau.notifications).toMatchObject([{ texte: 'Fichier .c1b généré avec succès.' }])

  bureau.repondre('zenity', { sortie: `${copie}\n` })
  await bouton('Sélectionner un fichier C1B').click()
  await page.getByText('Vos activités sont à jour.').waitFor()
  expect(await historique()).toEqual(JOURS)

  // Nothing can be written there, like on a locked stick.
  bureau.repondre('zenity', { sortie: '/proc/ma carte.c1b\n' })
  await bouton('Générer mon C1B').click()
  await page.getByText("Impossible d'enregistrer la copie : Impossible d’écrire dans ce dossier.").waitFor()
})
