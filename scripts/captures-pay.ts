/**
 * Photographs every state of the expenses and the pay page, dark and light, in two windows, with the demonstration driver
 * that `npm run seed` wrote: node scripts/run.mjs scripts/captures-pay.ts DATA IMAGES [WORD …]; words choose.
 */
import { cp, mkdir, mkdtemp, readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { demarrerProgramme } from '../test/programme'

const [, , donnees = '', dossierImages = 'out/captures', ...choix] = process.argv
const images = resolve(dossierImages)
await mkdir(images, { recursive: true })

type Geste = (page: Page) => Promise<unknown>

interface Etat {
  nom: string
  adresse: string
  /** Changes a copy of the driver's folder. */
  preparer?: (dossier: string) => Promise<void>
  gestes?: Geste[]
}

const cliquer =
  (nom: string | RegExp): Geste =>
  (page) =>
    page.getByRole('button', { name: nom }).first().click()
const moisDernier = cliquer(/^(Mois|Période) précédente?$/)

const ETATS: Etat[] = [
  { nom: 'frais', adresse: '#/frais', gestes: [moisDernier] },
  { nom: 'frais-vide', adresse: '#/frais?date=2015-01-05' },
  { nom: 'frais-ligne', adresse: '#/frais', gestes: [moisDernier, cliquer(/^Modifier · /)] },
  { nom: 'frais-tarifs', adresse: '#/frais', gestes: [moisDernier, cliquer('Paramètres des frais')] },
  { nom: 'frais-echec', adresse: '#/frais', preparer: abimerHistorique },
  { nom: 'salaire', adresse: '#/salaire', gestes: [moisDernier] },
  {
    nom: 'salaire-profils',
    adresse: '#/salaire',
    gestes: [
      moisDernier,
      (page) => page.getByLabel('Nouveau profil').fill('Commerce alimentaire'),
      cliquer('Enregistrer'),
    ],
  },
  { nom: 'salaire-echec', adresse: '#/salaire', preparer: abimerHistorique },
  { nom: 'conges', adresse: '#/salaire', gestes: [cliquer('Gérer')] },
  {
    nom: 'conges-vide',
    adresse: '#/salaire',
    preparer: (dossier) => writeFile(join(dossier, 'conges.json'), '[]'),
    gestes: [cliquer('Gérer')],
  },
  {
    nom: 'conges-ajout',
    adresse: '#/salaire',
    preparer: (dossier) => writeFile(join(dossier, 'conges.json'), '[]'),
    gestes: [cliquer('Gérer'), cliquer('Déclarer')],
  },
]

for (const theme of ['Dark', 'Light']) {
  for (const [largeur, hauteur] of [
    [1600, 1000],
    [1200, 800],
  ] as const) {
    for (const etat of ETATS) {
      const nom = [etat.nom, theme, largeur].join('-')
      if (choix.every((mot) => nom.includes(mot))) await photographier(nom, etat, theme, { largeur, hauteur })
    }
  }
}
process.exit()

async function photographier(nom: string, etat: Etat, theme: string, taille: { largeur: number; hauteur: number }) {
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-captures-'))
  await cp(resolve(donnees), dossier, { recursive: true })
  const [carte = ''] = await readdir(join(dossier, 'exports'))
  const dossierConducteur = join(dossier, 'exports', carte)
  const reglages = join(dossierConducteur, 'parametres.json')
  await writeFile(reglages, JSON.stringify({ ...JSON.parse(await readFile(reglages, 'utf8')), theme }))
  await etat.preparer?.(dossierConducteur)

  const { page, ecran, arreter } = await demarrerProgramme({ dossier, ...taille })
  await page.locator('h1').first().waitFor()
  await page.evaluate((adresse) => location.assign(adresse), etat.adresse)
  await page.getByRole('heading', { name: /^(Frais|Salaire prévisionnel)$/ }).waitFor()
  await page.getByText('Chargement des frais…').waitFor({ state: 'hidden', timeout: 60_000 })
  for (const geste of etat.gestes ?? []) {
    await geste(page)
    await attendre(400)
  }
  await attendre(800)
  await ecran.photographier(join(images, `${nom}.png`))
  const bas = await page.evaluate(() => {
    const principal = document.querySelector('main')!
    const avant = principal.scrollTop
    principal.scrollTop = 1e6
    return principal.scrollTop > avant
  })
  if (bas) {
    await attendre(200)
    await ecran.photographier(join(images, `${nom}-bas.png`))
  }
  await arreter()
  await rm(dossier, { recursive: true, force: true })
  console.log(nom)
}

async function abimerHistorique(dossier: string) {
  for (const nom of await readdir(dossier)) {
    if (!/^(activites_(traitees|parsees)_|backups$)/.test(nom)) continue
    await rm(join(dossier, nom), { recursive: true })
    if (nom.startsWith('activites_traitees_')) await writeFile(join(dossier, nom), '{"2026-')
  }
}
