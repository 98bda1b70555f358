/**
 * Photographs the account's page with a prepared user-data folder as a driver goes through it, dark and light:
 * node scripts/run.mjs scripts/captures-synchronisation.ts DATA [IMAGES]
 */
import { cp, mkdir, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { demarrerProgramme } from '../test/programme'
import { demarrerService } from '../test/service/ServiceVelmora'

const [, , donnees = '', dossierImages = 'out/captures'] = process.argv
const images = resolve(dossierImages)
await mkdir(images, { recursive: true })

for (const { theme, largeur, hauteur } of [
  { theme: 'dark', largeur: 1200, hauteur: 800 },
  { theme: 'light', largeur: 800, hauteur: 600 },
]) {
  const service = await demarrerService()
  service.comptes.ajouter({ email: 'paul.durand@example.org', password: 'Velmora-2026!', firstName: 'Paul' })
  const dossier = await mkdtemp(join(tmpdir(), 'velmora-captures-'))
  await cp(resolve(donnees), dossier, { recursive: true })
  const {
    page,
    ecran,
    console: journal,
    arreter,
  } = await demarrerProgramme({ dossier, largeur, hauteur, env: service.env })
  let numero = 0
  const photographier = async (titre: string) => {
    await attendre(500)
    const fichier = join(images, `synchronisation-${theme}-${String(++numero).padStart(2, '0')}-${titre}.png`)
    await ecran.photographier(fichier)
    console.log(fichier)
  }
  const bouton = (name: string) => page.getByRole('button', { name, exact: true })

  await page.evaluate((theme) => {
    document.documentElement.className = theme
    location.assign('#/synchronisation')
  }, theme)
  const email = page.getByLabel('Email')
  await email.waitFor()
  await photographier('connexion')
  await bouton('Inscription').click()
  await photographier('inscription')
  await bouton('Connexion').click()
  await email.fill('paul.durand@example.org')
  await bouton('Mot de passe oublié ?').click()
  await photographier('mot-de-passe-oublie')
  await bouton('Envoyer le lien').click()
  await bouton('Retour à la connexion').waitFor()
  await photographier('lien-envoye')
  await bouton('Retour à la connexion').click()
  await page.getByLabel('Mot de passe').fill('mauvais')
  await page.keyboard.press('Enter')
  await page.getByRole('alert').waitFor()
  await photographier('mauvais-mot-de-passe')
  await page.getByLabel('Mot de passe').fill('Velmora-2026!')
  await page.keyboard.press('Enter')
  const automatique = page.getByRole('checkbox', { name: 'Synchronisation automatique' })
  await automatique.waitFor()
  await photographier('connecte')
  await automatique.click({ force: true })
  await photographier('sauvegarde-obligatoire')
  await bouton('Enregistrer ma clé de secours').click()
  await photographier('cle-enregistree')
  await bouton('Activer la synchronisation').click()
  await photographier('activee')
  await bouton('Synchroniser maintenant').click()
  await photographier('en-cours')
  await page.getByText('Dernier échange manuel réussi').waitFor()
  await bouton('Voir le détail des données').click()
  await photographier('terminee')
  await bouton('Importer une ancienne clé (Récupération)').click()
  await page.getByPlaceholder('Collez votre clé ici').fill('BwcHBwcHBwcHBwcHBwcHBwcHBwcHBwcHBwcHBwcHBwc=')
  await photographier('import')
  await bouton('Importer la clé').click()
  await page.getByRole('alert').waitFor()
  await photographier('import-refuse')
  await bouton('Annuler').click()
  await service.disparaitre()
  await bouton('Actualiser le détail').click()
  await page.getByText('Certains échanges ont échoué').or(page.getByText('Non vérifié')).first().waitFor()
  await photographier('sans-reseau')
  await bouton('Se déconnecter').click()
  await photographier('deconnecte')
  if (process.env.JOURNAL) console.log(journal())
  await arreter()
  await rm(dossier, { recursive: true, force: true })
}
process.exit()
