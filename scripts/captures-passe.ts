/**
 * Photographs the pages that explain the past in each of their states:
 * node scripts/run.mjs scripts/captures-passe.ts DATA IMAGES [WORD …]
 */
import { readdir, readFile, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { FICHIER_GNSS, FICHIER_SITES } from '../renderer/store/places'
import { demarrerService } from '../test/service/ServiceVelmora'
import { abimerHistorique, bouton, dossiersConducteurs, type Etat, photographierPages, regler } from './photographe'

const { env, support } = await demarrerService()
support.classement = { percentile: 4, rank: 128 }

/** Whether the map has its ground, until the next start. */
let avecFond = true

/**
 * The map's provider gets no request: each tile is a square that tells its place. Playwright's own routes would also hold
 * up the program's pages.
 */
async function repondreTuiles(page: Page) {
  avecFond = true
  const session = await page.context().newCDPSession(page)
  session.on('Fetch.requestPaused', ({ requestId, request: { url } }) => {
    const fond = url.includes('Dark') ? '#222' : '#eee'
    const dessin = `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256"><rect width="256" height="256" fill="${fond}" stroke="#888"/><text x="8" y="20" fill="#888">${url.split('/tile/')[1]}</text></svg>`
    const reponse = {
      requestId,
      responseCode: avecFond ? 200 : 404,
      responseHeaders: [{ name: 'Content-Type', value: 'image/svg+xml' }],
      body: avecFond ? Buffer.from(dessin).toString('base64') : '',
    }
    // The page that asked may have moved on.
    void session.send('Fetch.fulfillRequest', reponse).catch(() => {})
  })
  await session.send('Fetch.enable', { patterns: [{ urlPattern: '*/tile/*' }] })
}

const choisirSession = (page: Page, nom: RegExp, rang = 0) =>
  page.locator('main li button').filter({ hasText: nom }).nth(rang).click()

const attendreScore = (page: Page) => page.getByText('Analyse Velmo-Score').waitFor()

const attendreAnalyse = (page: Page) => page.locator('main .bg-red-600 ~ .tabular-nums').waitFor()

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
  { nom: 'carte-session', adresse: '#/carte', agir: (page) => choisirSession(page, /[1-9] positions?$/) },
  { nom: 'carte-sans-position', adresse: '#/carte', agir: (page) => choisirSession(page, /0 position$/, 1) },
  {
    nom: 'carte-sans-fond',
    adresse: '#/carte',
    async agir(page) {
      avecFond = false
      await page.reload()
      await choisirSession(page, /[1-9] positions?$/)
      await page.locator('.leaflet-marker-icon').last().hover()
    },
  },
  {
    nom: 'carte-sans-coordonnees',
    adresse: '#/carte',
    async preparer(dossier) {
      for (const sien of await dossiersConducteurs(dossier)) {
        const sites: Record<string, unknown>[] = JSON.parse(await readFile(join(sien, FICHIER_SITES), 'utf8'))
        const sansPosition = sites.map(({ latitude, longitude, ...site }) => site)
        await writeFile(join(sien, FICHIER_SITES), JSON.stringify(sansPosition))
        await writeFile(join(sien, FICHIER_GNSS), '[]')
      }
    },
  },
  {
    nom: 'carte-sans-session',
    adresse: '#/carte',
    async preparer(dossier) {
      for (const sien of await dossiersConducteurs(dossier)) await rm(join(sien, FICHIER_SITES))
    },
  },
  { nom: 'statistiques', adresse: '#/statistiques', agir: attendreScore },
  { nom: 'statistiques-en-echec', adresse: '#/statistiques', preparer: abimerHistorique },
  { nom: 'infractions-mois', adresse: '#/infractions', agir: attendreAnalyse },
  {
    nom: 'infractions-calcul',
    adresse: '#/infractions',
    async agir(page) {
      await attendreAnalyse(page)
      // The picture comes before a new analysis of this length ends.
      await page.evaluate(() =>
        setTimeout(() => document.querySelector<HTMLElement>('section h2 + button')?.click(), 850),
      )
    },
  },
  ...(
    [
      ['jour', /, [1-9]\d* infraction/],
      ['signalements', /0 infraction.*, [1-9]\d* signalement/],
    ] as const
  ).map(([nom, jour]) => ({
    nom: `infractions-${nom}`,
    adresse: '#/infractions',
    async agir(page: Page) {
      await attendreAnalyse(page)
      await bouton(page, 'Mois précédent').click()
      await page.getByRole('button', { name: jour }).first().click()
    },
  })),
  ...['Infraction Sérieuse', 'Très Sérieuse'].map((gravite) => ({
    nom: `infractions-liste-${gravite.split(' ')[0]}`,
    adresse: '#/infractions',
    async agir(page: Page) {
      await attendreAnalyse(page)
      await page.getByRole('button', { name: gravite }).click()
    },
  })),
  {
    nom: 'infractions-compensations',
    adresse: '#/infractions',
    async agir(page) {
      await attendreAnalyse(page)
      await page.locator('section summary').first().click()
      await page.locator('section li summary').first().click()
    },
  },
  { nom: 'infractions-en-echec', adresse: '#/infractions', preparer: abimerHistorique },
  { nom: 'infractions-sans-donnees', adresse: '#/infractions', preparer: effacerHistorique },
  ...[{ exemptRSE: true }, { regimeTransport: 'voyageurs', serviceVoyageurs: 'occasionnel' }].map((reglages) => ({
    nom: `infractions-${Object.keys(reglages)[0]}`,
    adresse: '#/infractions',
    preparer: (dossier: string) => regler(dossier, reglages),
    async agir(page: Page) {
      await attendreAnalyse(page)
      await page.locator('section').last().scrollIntoViewIfNeeded()
    },
  })),
  ...['activites', 'infractions', 'statistiques'].map((nom) => ({
    nom: `${nom}-sans-conducteur`,
    adresse: `#/${nom}`,
    preparer: oublierConducteurs,
    // The start-up leads to the card reader first.
    async agir(page: Page) {
      await page.locator('h1', { hasText: 'Lecture de carte' }).waitFor()
      await page.keyboard.press('Escape')
      await page.evaluate((nom) => location.assign(`#/${nom}`), nom)
    },
  })),
  {
    nom: 'statistiques-avec-classement',
    adresse: '#/statistiques',
    preparer: (dossier) => regler(dossier, { accepteStatistiques: true }),
    agir: (page) => page.getByText('Classement: #128').waitFor(),
  },
]

await photographierPages(ETATS, { env, ouvrir: repondreTuiles })
process.exit()

/** Neither a history nor a copy that could stand in for it. */
async function effacerHistorique(dossier: string) {
  for (const sien of await dossiersConducteurs(dossier)) {
    const noms = await readdir(sien)
    for (const nom of noms.filter((nom) => nom.startsWith('activites_') || nom === 'backups')) {
      await rm(join(sien, nom), { recursive: true })
    }
  }
}

async function oublierConducteurs(dossier: string) {
  await rm(join(dossier, 'exports'), { recursive: true })
}
