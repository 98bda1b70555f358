import axe from 'axe-core'
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { cleDateCivile } from '../../renderer/period/periode'
import type { SiteCarte } from '../../renderer/store/places'
import { catalogues } from '../../renderer/texts/catalogues'
import { langues } from '../../shared/langues'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { lireNotation, parJour } from '../notation'
import { demarrerProgramme } from '../programme'
import { demarrerService } from '../service/ServiceVelmora'

const PAGES = [
  '/',
  '/activites',
  '/infractions',
  '/lecture-carte',
  '/carte',
  '/statistiques',
  '/frais',
  '/salaire',
  '/soutien',
  '/synchronisation',
  '/aide',
  '/support',
  '/parametres',
  '/selection-conducteur',
]
/** A text that was looked up and not found shows its key. */
const CLE = new RegExp(`\\b(${Object.keys(catalogues.fr).join('|')})(\\.\\w+)+\\b`)

/** The spoken names are longer than the written ones on purpose. */
const ACCESSIBILITE: axe.RunOptions = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
  rules: { 'label-content-name-mismatch': { enabled: false } },
}

/** Enough for every chart, the podium and the map: the last three days, each with another vehicle, then leave. */
function ecrireHistorique() {
  const matins = [3, 2, 1].map((jours) => new Date(Date.now() - jours * 86_400_000).setUTCHours(7, 0, 0))
  const activites = matins.flatMap((matin, rang) =>
    lireNotation('C4h R45 C2h T30 D15', new Date(matin).toISOString()).map((activite) => ({
      ...activite,
      DistanceJournee: 400 - rang,
      Vehicule: { Immatriculation: `AB-12${rang}-CD`, PremierUsage: '', DernierUsage: '' },
    })),
  )
  const sites = matins.flatMap((matin, rang): SiteCarte[] => [
    { timestamp: matin, type: 0, pays: 17, region: 0, odometre: rang * 400 },
    { timestamp: matin + 27_000_000, type: 1, pays: 17, region: 0, odometre: (rang + 1) * 400 },
  ])
  const aujourdhui = cleDateCivile(new Date())
  const conge = { id: '1', type: 'CONGES', dateDebut: aujourdhui, dateFin: aujourdhui, heuresParJour: 7 }
  const dossier = `exports/${JEAN.NumeroCarteConduite}`
  return {
    [`${dossier}/conges.json`]: [conge],
    [`${dossier}/activites_traitees_20240601_000000.json`]: parJour(activites),
    [`${dossier}/places_sites.json`]: sites,
  }
}

it('shows every page in every language without a key or a word cut off, and to those who see little', async () => {
  const dossier = await creerDossierTest()
  await ecrireFichiers(dossier, { ...installation(JEAN), ...ecrireHistorique() })
  const service = await demarrerService()
  const { page } = await demarrerProgramme({ dossier, env: service.env, largeur: 1000, hauteur: 800 })
  await page.locator('main h1').first().waitFor()
  await page.evaluate(axe.source)

  const fautes: string[] = []
  for (const [rang, langue] of langues.entries()) {
    await page.evaluate(() => location.assign('#/parametres'))
    await page.locator('main [aria-pressed][lang]').nth(rang).click()
    await page.waitForFunction((code) => document.documentElement.lang.startsWith(code), langue)
    // What they look like does not depend on the language: one for each theme is enough, once all was loaded before.
    const theme = ['dark', 'light'][rang - 1]
    if (theme) await page.evaluate((theme) => document.documentElement.setAttribute('class', theme), theme)
    for (const chemin of PAGES) {
      await page.evaluate((chemin) => location.assign(`#${chemin}`), chemin)
      await page.locator('h1').first().waitFor()
      await page.waitForTimeout(200)
      const { textes, coupes } = await page.evaluate(lirePage)
      const cles = textes.filter((texte) => CLE.test(texte))
      const obstacles = theme ? await chercherObstacles(page) : []
      fautes.push(...[...cles, ...coupes, ...obstacles].map((texte) => `${langue} ${chemin} ${texte}`))
    }
  }
  expect(fautes).toEqual([])
}, 300_000)

/** Runs in the page: all that is written on it, and the texts that do not fit into their place. */
function lirePage() {
  const textes: string[] = []
  const coupes: string[] = []
  for (const element of document.querySelectorAll<HTMLElement>('body *')) {
    const nombres = ['aria-label', 'title', 'placeholder'].map((nom) => element.getAttribute(nom) ?? '')
    const propre = [...element.childNodes].filter(({ nodeType }) => nodeType === Node.TEXT_NODE)
    const texte = propre
      .map(({ textContent }) => textContent)
      .join('')
      .trim()
    textes.push(...nombres, texte)
    const { overflowX, visibility } = getComputedStyle(element)
    const deborde = element.scrollWidth > element.clientWidth + 1 && element.clientWidth > 1
    // Names and numbers of the driver may be longer than any place; their whole text stands in a tooltip.
    if (texte && deborde && overflowX === 'hidden' && visibility === 'visible' && !element.closest('[title]')) {
      coupes.push(`cut: ${texte}`)
    }
  }
  const { scrollHeight, clientHeight } = document.documentElement
  if (scrollHeight > clientHeight) coupes.push('the window scrolls, and its title bar with it')
  return { textes, coupes }
}

/** What keeps a driver from using the page who sees little, or works without a mouse. */
async function chercherObstacles(page: Page): Promise<string[]> {
  const chercher = () =>
    page.evaluate(async (options) => {
      const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(options)
      return violations.flatMap(({ id, nodes }) =>
        nodes.map(({ html, any }) => [id, html, any[0]?.message].filter(Boolean).join(' ')),
      )
    }, ACCESSIBILITE)
  let trouves = await chercher()
  // A page that still loads changes under the checker: only what lasts counts.
  for (let essai = 0; trouves.length > 0 && essai < 3; essai++) {
    await page.waitForTimeout(500)
    trouves = await chercher()
  }
  return trouves
}
