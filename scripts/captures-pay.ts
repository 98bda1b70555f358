/**
 * Photographs every state of the expenses and the pay page:
 * node scripts/run.mjs scripts/captures-pay.ts DATA IMAGES [WORD …]
 */
import { writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Page } from 'playwright-core'
import { abimerHistorique, bouton, dossiersConducteurs, type Etat, photographierPages } from './photographe'

const cliquer =
  (...noms: (string | RegExp)[]) =>
  async (page: Page) => {
    for (const nom of noms) await bouton(page, nom).click()
  }

const MOIS_DERNIER = /^(Mois|Période) précédente?$/

async function viderConges(dossier: string) {
  for (const sien of await dossiersConducteurs(dossier)) await writeFile(join(sien, 'conges.json'), '[]')
}

const ETATS: Etat[] = [
  { nom: 'frais', adresse: '#/frais', agir: cliquer(MOIS_DERNIER) },
  { nom: 'frais-vide', adresse: '#/frais?date=2015-01-05' },
  { nom: 'frais-ligne', adresse: '#/frais', agir: cliquer(MOIS_DERNIER, /^Modifier · /) },
  { nom: 'frais-tarifs', adresse: '#/frais', agir: cliquer(MOIS_DERNIER, 'Paramètres des frais') },
  { nom: 'frais-echec', adresse: '#/frais', preparer: abimerHistorique },
  { nom: 'salaire', adresse: '#/salaire', agir: cliquer(MOIS_DERNIER) },
  { nom: 'salaire-echec', adresse: '#/salaire', preparer: abimerHistorique },
  { nom: 'conges', adresse: '#/salaire', agir: cliquer('Gérer') },
  { nom: 'conges-vide', adresse: '#/salaire', preparer: viderConges, agir: cliquer('Gérer') },
  { nom: 'conges-ajout', adresse: '#/salaire', preparer: viderConges, agir: cliquer('Gérer', 'Déclarer') },
  // The profile stays: what comes behind it would show it too.
  {
    nom: 'salaire-profils',
    adresse: '#/salaire',
    async agir(page) {
      await cliquer(MOIS_DERNIER)(page)
      await page.getByLabel('Nouveau profil').fill('Commerce alimentaire')
      await bouton(page, 'Enregistrer').click()
      await bouton(page, 'Appliquer').waitFor()
    },
  },
]

await photographierPages(ETATS)
process.exit()
