/**
 * Photographs the pages that explain the past in each of their states, dark and light, in two windows:
 * node scripts/run.mjs scripts/captures-passe.ts DATA IMAGES [WORD …]; words choose among the pictures. DATA is a folder
 * that `npm run seed` wrote.
 */
import { mkdir, readdir, rm, writeFile } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { demarrerProgramme } from '../test/programme'
import { copierDonnees } from './copierDonnees'

const [, , donnees = '', dossierImages = 'out/captures', ...choix] = process.argv
const images = resolve(dossierImages)
await mkdir(images, { recursive: true })

interface Etat {
  nom: string
  adresse: string
  /** Changes the files of the driver before the program starts. */
  preparer?: (dossier: string) => Promise<void>
  agir?: (page: Page) => Promise<void>
}

const bouton = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).first()

const ETATS: Etat[] = [
  { nom: 'activites-semaine', adresse: '#/activites', agir: (page) => bouton(page, 'Période précédente').click() },
  { nom: 'activites-annee', adresse: '#/activites', agir: (page) => bouton(page, 'Année').click() },
  {
    nom: 'activites-defilees',
    adresse: '#/activites',
    async agir(page) {
      await bouton(page, 'Année').click()
      await page.locator('main').evaluate((main) => main.scrollTo(0, 4210))
    },
  },
  {
    nom: 'activites-par-jour',
    adresse: '#/activites',
    async agir(page) {
      await bouton(page, 'Période précédente').click()
      await bouton(page, 'Groupé par jour').click()
      await page.locator('button[aria-expanded=false][aria-controls]').nth(1).click()
    },
  },
  {
    nom: 'activites-details',
    adresse: '#/activites',
    async agir(page) {
      await bouton(page, 'Période précédente').click()
      await page.locator('main button[aria-haspopup=dialog]').nth(4).click()
    },
  },
  {
    nom: 'activites-filtrees-a-vide',
    adresse: '#/activites',
    async agir(page) {
      await page.getByLabel("Type d'activité").selectOption('Inconnu')
      await bouton(page, 'Jour').click()
    },
  },
  { nom: 'activites-en-echec', adresse: '#/activites', preparer: abimerHistorique },
]

for (const theme of ['Dark', 'Light']) {
  for (const [largeur, hauteur] of [
    [1600, 1000],
    [1200, 800],
  ] as const) {
    const suite = ETATS.map((etat) => ({ ...etat, image: `${etat.nom}-${theme}-${largeur}` })).filter(({ image }) =>
      choix.every((mot) => image.includes(mot)),
    )
    // States that need files of their own need a start of their own.
    for (const preparer of new Set(suite.map((etat) => etat.preparer))) {
      const dossier = await copierDonnees(donnees, theme)
      await preparer?.(dossier)
      const { page, ecran, arreter } = await demarrerProgramme({ dossier, largeur, hauteur })
      for (const { image, adresse, agir } of suite.filter((etat) => etat.preparer === preparer)) {
        await page.evaluate((adresse) => {
          location.assign(adresse)
          location.reload()
        }, adresse)
        await page.waitForLoadState()
        await page.locator('main h1').waitFor()
        await attendre(600)
        await agir?.(page)
        await attendre(900)
        await ecran.photographier(join(images, `${image}.png`))
        console.log(image)
      }
      await arreter()
      await rm(dossier, { recursive: true, force: true })
    }
  }
}
process.exit()

/** Leaves no copy that could stand in for it. */
async function abimerHistorique(dossier: string) {
  await modifierConducteurs(dossier, async (sien) => {
    await rm(join(sien, 'backups'), { recursive: true, force: true })
    for (const nom of await readdir(sien)) {
      if (nom.startsWith('activites_')) await writeFile(join(sien, nom), '{"2024-05-')
    }
  })
}

async function modifierConducteurs(dossier: string, modifier: (sien: string) => Promise<void>) {
  for (const entree of await readdir(join(dossier, 'exports'), { withFileTypes: true })) {
    if (entree.isDirectory()) await modifier(join(dossier, 'exports', entree.name))
  }
}
