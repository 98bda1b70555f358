/**
 * Photographs what the support, the campaigns and the community show, dark and light:
 * node scripts/run.mjs scripts/captures-support.ts FOLDER [SCENE …]
 */
import { setTimeout as attendre } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { creerCampagne } from '../test/campagnes'
import { historiqueVille } from '../test/demo/historiqueVille'
import { ecrireFichiers, installation, JEAN } from '../test/installations'
import { demarrerService, type ServiceVelmora } from '../test/service/ServiceVelmora'
import { formats, photographier, type Scene } from './photographe'

const [, , images = 'out/captures', ...choix] = process.argv

/** A city driver's four years, as his own card would have given them. */
const HISTORIQUE = JSON.parse(JSON.stringify(historiqueVille(4)).replaceAll('TEST0000000067', JEAN.NumeroCarteConduite))

interface SceneSupport extends Scene {
  service: ServiceVelmora
}

const aller = (page: Page, chemin: string) => page.evaluate((chemin) => location.assign(`#${chemin}`), chemin)

const VISITEUR_REGULIER = {
  firstSeenAt: Date.UTC(2024, 0, 1),
  activeDays: ['2024-01-01', '2024-01-02', '2024-01-03'],
  lastShownAt: null,
  impressions: 0,
  disabled: false,
}

/** The pages as after a restart, with what they remember. */
async function reprendre(page: Page, memoire: Record<string, string> = {}) {
  await page.evaluate((memoire) => {
    localStorage.clear()
    Object.assign(localStorage, memoire)
    location.hash = ''
    location.reload()
  }, memoire)
  await page.getByRole('link', { name: 'Tableau de bord' }).waitFor()
}

const SCENES: Record<string, (scene: SceneSupport) => Promise<void>> = {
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

  /** A bad line: a request that cannot leave, an answer that tells nothing, a message that arrived unnoticed. */
  async ligne({ page, service, photographier }) {
    await service.disparaitre()
    await aller(page, '/support')
    await page.getByLabel('Raison du contact').selectOption('bug')
    await page.getByLabel('Décrivez votre problème').fill('Bonjour, mon lecteur ne répond plus.')
    await page.getByRole('button', { name: 'Continuer vers le chat' }).click()
    await page.getByText('Déconnecté').waitFor()
    await photographier('attente')
    await service.apparaitre()
    await page.locator('[data-status=delivered]').waitFor()
    const { id } = service.support.conversation!
    const messages = `/api/support/conversations/${id}/messages`
    const champ = page.getByRole('textbox')
    service.humeurs[`POST ${messages}`] = { reponse: {} }
    await champ.fill('Le voyant est rouge.')
    await champ.press('Enter')
    await page.locator('[data-status=delivered]').nth(1).waitFor()
    await photographier('reponse-vide')
    service.humeurs[`POST ${messages}`] = { coupure: 'apres' }
    service.humeurs[`GET ${messages}`] = { coupure: 'avant' }
    await champ.fill('Il clignote aussi.')
    await champ.press('Enter')
    await page.getByRole('alert').waitFor()
    await champ.press('End')
    await champ.pressSequentially('Et')
    await photographier('message-rendu')
    delete service.humeurs[`GET ${messages}`]
    await page.locator('[data-status=delivered]').nth(2).waitFor()
    await photographier('message-arrive')
  },

  async assistance({ page, service, photographier }) {
    await aller(page, '/support')
    await page.getByLabel('Raison du contact').selectOption('bug')
    await page.getByLabel('Décrivez votre problème').fill('Bonjour, mon lecteur ne répond plus.')
    await page.getByRole('button', { name: 'Continuer vers le chat' }).click()
    await page.getByText('mon lecteur').waitFor()
    await page.getByText('Autorisations et aide').click()
    await photographier('aide')
    await page.getByRole('button', { name: 'Assistance à distance' }).click()
    await page.getByRole('alert').waitFor()
    await photographier('refusee')
    service.support.changerStatut('closed')
  },

  async campagnes({ page, service, photographier }) {
    const sondage = creerCampagne()
    const appel = creerCampagne({
      kind: 'driver_request',
      title: 'Aidez-nous à lire les cartes des autocars',
      description: 'Nous cherchons des conducteurs de voyageurs.\nVos relevés serviront à vérifier les amplitudes.',
    })
    service.support.campagnes = [sondage, appel]
    await reprendre(page)
    await page.getByText('Choisissez une réponse').waitFor({ timeout: 60_000 })
    await page.getByText('Une à trois par semaine').click()
    await photographier('sondage')
    await page.getByRole('button', { name: 'Envoyer ma réponse' }).click()
    await page.getByText('Merci, votre réponse').waitFor()
    await photographier('merci')
    await page.getByRole('button', { name: 'Voir la suivante' }).click()
    await page.getByLabel('Du', { exact: true }).waitFor()
    await photographier('candidature')
    await page.getByLabel('Du', { exact: true }).fill('2024-01-01')
    await photographier('candidature-longue')
    await page.getByLabel('Adresse e-mail').last().fill('jean@example.org')
    service.support.campagnes = []
    await page.evaluate(() => window.dispatchEvent(new Event('online')))
    await page.getByText('Cette campagne est terminée.').waitFor()
    await photographier('terminee')
    await page.getByRole('button', { name: 'Fermer' }).last().click()
    service.support.campagnes = [creerCampagne({ kind: 'driver_request' })]
    await page.evaluate(() => window.dispatchEvent(new Event('online')))
    await page
      .getByText('Choisissez une réponse')
      .or(page.getByLabel('Du', { exact: true }))
      .waitFor()
    await page.keyboard.press('Escape')
    service.support.campagnes = []
  },

  async communaute({ page, photographier }) {
    const CLE = 'velmora:community-invitation:v1'
    await reprendre(page, { [CLE]: JSON.stringify({ ...VISITEUR_REGULIER, visited: [] }) })
    await page.getByText('Et si on échangeait ?').waitFor({ timeout: 60_000 })
    await photographier('deux')
    await reprendre(page, { [CLE]: JSON.stringify({ ...VISITEUR_REGULIER, visited: ['facebook'] }) })
    await page.getByText('Et si on échangeait ?').waitFor({ timeout: 60_000 })
    await photographier('une')
    await aller(page, '/aide')
    await page.getByText('Les communautés').scrollIntoViewIfNeeded()
    await photographier('aide')
  },

  async dons({ page, service, photographier }) {
    service.humeurs['GET /api/donations'] = { delaiMs: 3000 }
    await aller(page, '/soutien')
    await page.getByRole('heading', { name: 'Soutenir Velmora' }).waitFor()
    await photographier('chargement')
    await page.getByText('Soyez le premier').waitFor()
    await photographier('aucun')
    service.support.dons = Array.from({ length: 25 }, (_, id) => ({
      id,
      donatorName: ['Marie Durand', 'Karim', '', 'Piotr Nowak'][id % 4],
      platform: ['paypal', 'buymeacoffee'][id % 2],
      message: id % 3 === 0 ? 'Merci pour ce programme, il me fait gagner des heures chaque mois !' : null,
      donationDate: new Date(Date.UTC(2026, 5, 28 - id)).toISOString(),
    }))
    await aller(page, '/')
    await aller(page, '/soutien')
    await page.getByText('autres dons').waitFor()
    await photographier('25')
    await page.getByText('autres dons').scrollIntoViewIfNeeded()
    await photographier('25-bas')
  },
}

/** The panel for remote help exists on these systems only. */
const PLATEFORMES: Partial<Record<string, string>> = { assistance: 'win32' }

for (const format of formats(1200)) {
  for (const [nom, jouer] of Object.entries(SCENES)) {
    if (choix.length > 0 && !choix.includes(nom)) continue
    const service = await demarrerService()
    await photographier(images, format, {
      preparer: (dossier) =>
        ecrireFichiers(dossier, {
          ...installation(JEAN),
          [`exports/${JEAN.NumeroCarteConduite}/activites_traitees_20260628_200000.json`]: HISTORIQUE,
        }),
      env: { ...service.env, VELMORA_PLATFORM: PLATEFORMES[nom] ?? '' },
      async jouer({ page, photographier }) {
        await page.getByRole('link', { name: 'Tableau de bord' }).waitFor()
        await jouer({ page, service, photographier: (etat) => photographier(`${nom}-${etat}`) })
      },
    })
    await service.disparaitre()
  }
}
process.exit()
