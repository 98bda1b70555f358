import { cp, mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { demarrerProgramme } from '../test/programme'

export interface Format {
  theme: string
  largeur: number
  hauteur: number
}

const HAUTEURS = { 800: 600, 1200: 800, 1600: 1000 }

/** Dark and light, in windows of these widths. */
export const formats = (...largeurs: (keyof typeof HAUTEURS)[]): Format[] =>
  ['Dark', 'Light'].flatMap((theme) => largeurs.map((largeur) => ({ theme, largeur, hauteur: HAUTEURS[largeur] })))

const nommer = (nom: string, { theme, largeur }: Format) => `${nom}-${theme}-${largeur}`

/** One start of the program, for any number of pictures. */
export interface Depart {
  /** Writes the user-data folder. */
  preparer: (dossier: string) => Promise<unknown>
  /** Holds for every driver, beside the theme. */
  reglages?: object
  env?: Record<string, string>
  jouer: (scene: Scene) => Promise<unknown>
}

export interface Scene {
  page: Page
  /** Takes the whole screen; `suite` ends the picture's name. */
  photographier: (nom: string, suite?: string) => Promise<void>
}

/** Starts the program in this theme and window, and lets the scene take its pictures. */
export async function photographier(
  dossierImages: string,
  format: Format,
  { preparer, reglages, env, jouer }: Depart,
): Promise<void> {
  const images = resolve(dossierImages)
  await mkdir(images, { recursive: true })
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-captures-'))
  await preparer(dossier)
  await regler(dossier, { theme: format.theme, ...reglages })
  const { largeur, hauteur } = format
  const { page, ecran, arreter } = await demarrerProgramme({ dossier, largeur, hauteur, env })
  // A busy machine is slow.
  page.setDefaultTimeout(180_000)
  await jouer({
    page,
    async photographier(nom, suite = '') {
      const image = nommer(nom, format) + suite
      await attendre(500)
      await ecran.photographier(join(images, `${image}.png`))
      console.log(image)
    },
  })
  await arreter()
  await rm(dossier, { recursive: true, force: true })
}

/** Changes the settings of the installation and of all its drivers; a file that is damaged on purpose stays so. */
export async function regler(dossier: string, reglages: object): Promise<void> {
  for (const proprietaire of [dossier, ...(await dossiersConducteurs(dossier))]) {
    const fichier = join(proprietaire, 'parametres.json')
    const texte = await readFile(fichier, 'utf8').catch(() => '{}')
    if (texte !== '{') await writeFile(fichier, JSON.stringify({ ...JSON.parse(texte), ...reglages }))
  }
}

export async function dossiersConducteurs(dossier: string): Promise<string[]> {
  const exports = join(dossier, 'exports')
  const entrees = await readdir(exports, { withFileTypes: true }).catch(() => [])
  return entrees.filter((entree) => entree.isDirectory()).map(({ name }) => join(exports, name))
}

/** A page of the demonstration driver, as it stands after some clicks. */
export interface Etat {
  nom: string
  adresse: string
  /** Changes the driver's files before the program starts. States that share it share one start. */
  preparer?: (dossier: string) => Promise<unknown>
  agir?: (page: Page) => Promise<unknown>
}

interface OptionsPages {
  env?: Record<string, string>
  /** Called once after each start. */
  ouvrir?: (page: Page) => Promise<unknown>
}

/**
 * Photographs each state of a table, in two windows, and its lower end where the page scrolls. The command line names the
 * folder that `npm run seed` wrote, the one for the pictures, and words that choose among them: DATA IMAGES [WORD …].
 */
export async function photographierPages(etats: readonly Etat[], { env, ouvrir }: OptionsPages = {}): Promise<void> {
  const [, , donnees = '', images = 'out/captures', ...choix] = process.argv
  for (const format of formats(1600, 1200)) {
    const suite = etats.filter(({ nom }) => choix.every((mot) => nommer(nom, format).includes(mot)))
    for (const preparer of new Set(suite.map((etat) => etat.preparer))) {
      await photographier(images, format, {
        async preparer(dossier) {
          await cp(resolve(donnees), dossier, { recursive: true })
          await preparer?.(dossier)
        },
        env,
        async jouer(scene) {
          await ouvrir?.(scene.page)
          for (const etat of suite) if (etat.preparer === preparer) await photographierEtat(etat, scene)
        },
      })
    }
  }
}

async function photographierEtat({ nom, adresse, agir }: Etat, { page, photographier }: Scene): Promise<void> {
  await page.evaluate((adresse) => {
    location.assign(adresse)
    location.reload()
  }, adresse)
  await page.waitForLoadState()
  await page.locator('main h1').waitFor()
  await page.locator('main img[src*=loading]').waitFor({ state: 'detached' })
  await agir?.(page)
  await attendre(400)
  await photographier(nom)
  const reste = await page.locator('main').evaluate((main) => {
    const avant = main.scrollTop
    main.scrollTop = 1e6
    return main.scrollTop > avant
  })
  if (reste) await photographier(nom, '-bas')
}

export const bouton = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).first()

/** Leaves no copy that could stand in for it. */
export async function abimerHistorique(dossier: string): Promise<void> {
  for (const sien of await dossiersConducteurs(dossier)) {
    await rm(join(sien, 'backups'), { recursive: true, force: true })
    for (const nom of await readdir(sien)) {
      if (nom.startsWith('activites_')) await writeFile(join(sien, nom), '{"2024-05-')
    }
  }
}
