/**
 * Photographs what the support, the campaigns and the community show, dark and light:
 * node scripts/run.mjs scripts/captures-support.ts FOLDER [WORD …]; words choose among the pictures.
 */
import { mkdir, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { ecrireFichiers, installation, JEAN } from '../test/installations'
import { demarrerProgramme } from '../test/programme'
import { demarrerService, type ServiceVelmora } from '../test/service/ServiceVelmora'

const [, , dossierImages = 'out/captures', ...choix] = process.argv
const images = resolve(dossierImages)
await mkdir(images, { recursive: true })

interface Scene {
  page: Page
  service: ServiceVelmora
  photographier: (nom: string) => Promise<void>
}

const aller = (page: Page, chemin: string) => page.evaluate((chemin) => location.assign(`#${chemin}`), chemin)

const SCENES: Record<string, (scene: Scene) => Promise<void>> = {
  async support({ page, service, photographier }) {
    await aller(page, '/support')
    await page.getByLabel('Raison du contact').selectOption('question')
    await photographier('formulaire')
    await page.getByText('Problème de lecteur de carte').click()
    await page.getByLabel('Décrivez votre problème').fill('Bonjour, comment exporter mes heures du mois ?')
    await photographier('formulaire-rempli')
    service.humeur = { delaiMs: 3000 }
    await page.getByRole('button', { name: 'Continuer vers le chat' }).click()
    await photographier('connexion')
    service.humeur = {}
    await page.getByText('comment exporter').waitFor()
    service.support.ecrire('Bonjour Jean, avec le bouton Excel de l’accueil.\nEt pour l’année, en janvier.')
    await page.getByText('avec le bouton Excel').hover({ timeout: 10_000 })
    await page.getByTitle('Répondre').last().click()
    await page.getByRole('textbox').fill('Merci, et pour les frais ?')
    await photographier('citation')
    await page.getByRole('textbox').press('Enter')
    service.support.conversation!.messages.at(0)!.status = 'read'
    await attendre(3500)
    await page.getByRole('button', { name: 'Emoji' }).click()
    await attendre(800)
    await photographier('emoji')
    await page.keyboard.press('Escape')
    service.support.changerStatut('closed')
    await page.getByRole('button', { name: 'Ouvrir un nouveau ticket' }).waitFor()
    await photographier('fermee')
    await page.getByRole('button', { name: 'Ouvrir un nouveau ticket' }).click()
    await service.disparaitre()
    await page.getByLabel('Raison du contact').selectOption('bug')
    await page.getByLabel('Décrivez votre problème').fill('Bonjour, plus rien ne marche.')
    await page.getByRole('button', { name: 'Continuer vers le chat' }).click()
    await page.getByText('Déconnecté').waitFor()
    await photographier('deconnectee')
    await service.apparaitre()
  },
}

for (const theme of ['Dark', 'Light']) {
  for (const [nom, jouer] of Object.entries(SCENES)) {
    if (choix.length > 0 && !choix.includes(nom)) continue
    const dossier = await mkdtemp(join(tmpdir(), 'velmora-captures-'))
    await ecrireFichiers(dossier, {
      ...installation(JEAN),
      [`exports/${JEAN.NumeroCarteConduite}/parametres.json`]: { theme },
    })
    const service = await demarrerService()
    const { page, ecran, arreter } = await demarrerProgramme({ dossier, env: service.env, largeur: 1200, hauteur: 800 })
    await page.getByRole('link', { name: 'Tableau de bord' }).waitFor()
    await jouer({
      page,
      service,
      async photographier(etat) {
        await attendre(400)
        await ecran.photographier(join(images, `${nom}-${etat}-${theme}.png`))
      },
    })
    await arreter()
    await service.disparaitre()
    await rm(dossier, { recursive: true, force: true })
    console.log(theme, nom)
  }
}
process.exit()
