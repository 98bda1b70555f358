import { expect, it } from 'vitest'
import { catalogues } from '../../renderer/texts/catalogues'
import { langues } from '../../shared/langues'
import { creerDossierTest } from '../dossier'
import { ecrireFichiers, INSTALLATIONS } from '../installations'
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

it('shows every page in every language without a key, and without a word cut off', async () => {
  const dossier = await creerDossierTest()
  await ecrireFichiers(dossier, INSTALLATIONS.unConducteur)
  const service = await demarrerService()
  const { page } = await demarrerProgramme({ dossier, env: service.env, largeur: 1200, hauteur: 800 })
  await page.locator('main h1').first().waitFor()

  const fautes: string[] = []
  for (const [rang, langue] of langues.entries()) {
    await page.evaluate(() => location.assign('#/parametres'))
    await page.locator('main [aria-pressed][lang]').nth(rang).click()
    await page.waitForFunction((code) => document.documentElement.lang.startsWith(code), langue)
    for (const chemin of PAGES) {
      await page.evaluate((chemin) => location.assign(`#${chemin}`), chemin)
      await page.locator('h1').first().waitFor()
      await page.waitForTimeout(200)
      const { textes, coupes } = await page.evaluate(lirePage)
      const cles = textes.filter((texte) => CLE.test(texte))
      fautes.push(...[...cles, ...coupes].map((texte) => `${langue} ${chemin} ${texte}`))
    }
  }
  expect(fautes).toEqual([])
}, 180_000)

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
  return { textes, coupes }
}
