/**
 * Photographs every state of the infractions page, dark and light, in two windows, with the demonstration driver that
 * `npm run seed` wrote: node scripts/run.mjs scripts/captures-infractions.ts DATA IMAGES [WORD …]; words choose.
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

const cliquer = (nom: string | RegExp) => (page: Page) => page.getByRole('button', { name: nom }).first().click()
const HISTORIQUE = /^(activites_|backups$)/

interface Etat {
  nom: string
  /** Changes a copy of the driver's folder. */
  preparer?: (dossier: string) => Promise<void>
  gestes?: ((page: Page) => Promise<unknown>)[]
  pause?: number
}

const ETATS: Etat[] = [
  { nom: 'sans-conducteur', preparer: (dossier) => rm(join(dossier, '..'), { recursive: true }) },
  { nom: 'calcul', gestes: [cliquer('Actualiser les compensations')], pause: 0 },
  {
    nom: 'echec',
    preparer: async (dossier) => {
      for (const nom of await readdir(dossier)) {
        if (!HISTORIQUE.test(nom)) continue
        await rm(join(dossier, nom), { recursive: true })
        if (nom.startsWith('activites_traitees_')) await writeFile(join(dossier, nom), '{"2026-')
      }
    },
  },
  {
    nom: 'sans-donnees',
    preparer: async (dossier) => {
      for (const nom of await readdir(dossier)) {
        if (nom.startsWith('activites_traitees_')) await writeFile(join(dossier, nom), '{}')
      }
    },
  },
  { nom: 'mois' },
  { nom: 'jour', gestes: [cliquer('Mois précédent'), cliquer(/, [1-9]\d* infraction/)] },
  { nom: 'signalements', gestes: [cliquer('Mois précédent'), cliquer(/0 infraction.*, [1-9]\d* signalement/)] },
  { nom: 'liste', gestes: [cliquer('Infraction Sérieuse')] },
  { nom: 'liste-vide', gestes: [cliquer('Très Sérieuse')] },
  {
    nom: 'compensations',
    gestes: [
      (page) => page.locator('section summary').first().click(),
      (page) => page.locator('section li summary').first().click(),
      (page) => page.locator('section details').first().scrollIntoViewIfNeeded(),
    ],
  },
  {
    nom: 'exempte',
    preparer: (dossier) => regler(dossier, { exemptRSE: true }),
    gestes: [(page) => page.getByText('Ouvrir les paramètres').scrollIntoViewIfNeeded()],
  },
  {
    nom: 'voyageurs',
    preparer: (dossier) => regler(dossier, { regimeTransport: 'voyageurs', serviceVoyageurs: 'occasionnel' }),
  },
]

for (const theme of ['Dark', 'Light']) {
  for (const [largeur, hauteur] of [
    [1600, 1000],
    [1200, 800],
  ] as const) {
    for (const etat of ETATS) {
      const nom = [etat.nom, theme, largeur].join('-')
      if (choix.every((mot) => nom.includes(mot))) await photographier(nom, etat, { theme, largeur, hauteur })
    }
  }
}
process.exit()

async function photographier(nom: string, etat: Etat, { theme, ...taille }: { theme: string } & Taille) {
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-captures-'))
  // What else lies there belongs to the program that used it.
  for (const nom of ['exports', 'parametres.json']) {
    await cp(join(resolve(donnees), nom), join(dossier, nom), { recursive: true })
  }
  const cartes = await readdir(join(dossier, 'exports'), { withFileTypes: true })
  const conducteur = join(dossier, 'exports', cartes.find((carte) => carte.isDirectory())!.name)
  await regler(conducteur, { theme })
  await regler(dossier, { theme })
  await etat.preparer?.(conducteur)
  const { page, ecran, arreter } = await demarrerProgramme({ dossier, ...taille })
  await page.locator('h1').first().waitFor()
  await attendre(500)
  await page.evaluate(() => location.assign('#/infractions'))
  await page.getByText(/^(Calendrier des Infractions|Aucun conducteur sélectionné)$/).waitFor()
  await page.getByText('Calcul réglementaire en cours…').waitFor({ state: 'detached' })
  for (const geste of etat.gestes ?? []) await geste(page)
  await attendre(etat.pause ?? 600)
  await ecran.photographier(join(images, `${nom}.png`))
  await arreter()
  await rm(dossier, { recursive: true, force: true })
  console.log(nom)
}

interface Taille {
  largeur: number
  hauteur: number
}

async function regler(dossier: string, reglages: object): Promise<void> {
  const fichier = join(dossier, 'parametres.json')
  await writeFile(fichier, JSON.stringify({ ...JSON.parse(await readFile(fichier, 'utf8')), ...reglages }))
}
