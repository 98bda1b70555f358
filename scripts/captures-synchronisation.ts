/**
 * Photographs the account's page with a prepared user-data folder as a driver goes through it, dark and light:
 * node scripts/run.mjs scripts/captures-synchronisation.ts DATA [IMAGES]
 */
import { cp } from 'node:fs/promises'
import { resolve } from 'node:path'
import { demarrerService, type ServiceVelmora } from '../test/service/ServiceVelmora'
import { formats, photographier, type Scene } from './photographe'

const [, , donnees = '', images = 'out/captures'] = process.argv

const CLE_INCONNUE = 'BwcHBwcHBwcHBwcHBwcHBwcHBwcHBwcHBwcHBwcHBwc='

for (const format of formats(1200, 800)) {
  const service = await demarrerService()
  service.comptes.ajouter({ email: 'paul.durand@example.org', password: 'Velmora-2026!', firstName: 'Paul' })
  await photographier(images, format, {
    preparer: (dossier) => cp(resolve(donnees), dossier, { recursive: true }),
    env: service.env,
    jouer: (scene) => parcourir(scene, service),
  })
}
process.exit()

async function parcourir({ page, photographier }: Scene, service: ServiceVelmora) {
  let numero = 0
  const prendre = (titre: string) => photographier(`synchronisation-${String(++numero).padStart(2, '0')}-${titre}`)
  const bouton = (name: string) => page.getByRole('button', { name, exact: true })

  await page.evaluate(() => location.assign('#/synchronisation'))
  const email = page.getByLabel('Email')
  await email.waitFor()
  await prendre('connexion')
  await bouton('Inscription').click()
  await prendre('inscription')
  await bouton('Connexion').click()
  await email.fill('paul.durand@example.org')
  await bouton('Mot de passe oublié ?').click()
  await prendre('mot-de-passe-oublie')
  await bouton('Envoyer le lien').click()
  await bouton('Retour à la connexion').waitFor()
  await prendre('lien-envoye')
  await bouton('Retour à la connexion').click()
  await page.getByLabel('Mot de passe').fill('mauvais')
  await page.keyboard.press('Enter')
  await page.getByRole('alert').waitFor()
  await prendre('mauvais-mot-de-passe')
  await page.getByLabel('Mot de passe').fill('Velmora-2026!')
  await page.keyboard.press('Enter')
  const automatique = page.getByRole('checkbox', { name: 'Synchronisation automatique' })
  await automatique.waitFor()
  await prendre('connecte')
  await automatique.click({ force: true })
  await prendre('sauvegarde-obligatoire')
  await bouton('Enregistrer ma clé de secours').click()
  await prendre('cle-enregistree')
  await bouton('Activer la synchronisation').click()
  await prendre('activee')
  await bouton('Synchroniser maintenant').click()
  await prendre('en-cours')
  await page.getByText('Dernier échange manuel réussi').waitFor()
  await bouton('Voir le détail des données').click()
  await prendre('terminee')
  await bouton('Importer une ancienne clé (Récupération)').click()
  await page.getByPlaceholder('Collez votre clé ici').fill(CLE_INCONNUE)
  await prendre('import')
  await bouton('Importer la clé').click()
  await page.getByRole('alert').waitFor()
  await prendre('import-refuse')
  await bouton('Annuler').click()
  const synchroniser = async (titre: string) => {
    await page.reload()
    await bouton('Synchroniser maintenant').click()
    await page.getByText('Synchronisation à vérifier').waitFor()
    await prendre(titre)
  }
  service.humeur = { statut: 401 }
  await synchroniser('mot-de-passe-change')
  await service.disparaitre()
  await synchroniser('sans-reseau')
  // Nobody can try the key now: the first exchange refuses it.
  await bouton('Importer une ancienne clé (Récupération)').click()
  await page.getByPlaceholder('Collez votre clé ici').fill(CLE_INCONNUE)
  await bouton('Importer la clé').click()
  await page.getByText('Clé importée').waitFor()
  service.humeur = {}
  await service.apparaitre()
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await page.getByText("La clé fournie n'est pas valide.").waitFor()
  await prendre('cle-refusee-apres-coup')
  for (const compte of service.comptes.comptes.values()) {
    for (const copie of compte.dossiers.values()) {
      copie.octets = copie.octets.toReversed()
      copie.lastModifiedUtc = new Date().toISOString()
    }
  }
  await bouton('Réessayer').click()
  await page.getByText('Aucune clé de cet ordinateur').waitFor()
  await prendre('aucune-cle')
  await automatique.click({ force: true })
  await page.getByRole('heading', { name: 'Synchronisation désactivée' }).waitFor()
  await prendre('desactivee')
  await bouton('Se déconnecter').click()
  await prendre('deconnecte')
}
