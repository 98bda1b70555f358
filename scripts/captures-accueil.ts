/**
 * Photographs the home page in every period, by days and by duties:
 * node scripts/run.mjs scripts/captures-accueil.ts DATA IMAGES [WORD …]
 */
import { bouton, type Etat, photographierPages } from './photographe'

/** The last two have no duties to show. */
const PERIODES = {
  Jour: ['Jour', 'Service'],
  Semaine: ['Jour', 'Service'],
  Mois: ['Jour', 'Service'],
  Année: ['Jour'],
  Personnalisée: ['Jour'],
}

const ETATS = Object.entries(PERIODES).flatMap(([periode, affichages]) =>
  affichages.map(
    (affichage): Etat => ({
      nom: `accueil-${periode}-${affichage}`,
      adresse: '#/',
      async agir(page) {
        await bouton(page, 'Période précédente').click()
        if (periode === 'Personnalisée') {
          await bouton(page, 'Période personnalisée').click()
          await bouton(page, 'Appliquer').click()
        } else {
          await bouton(page, periode).click()
        }
        const timeline = page.getByRole('group', { name: 'Affichage de la timeline' })
        if (affichages.length > 1) await timeline.getByRole('button', { name: affichage }).click()
      },
    }),
  ),
)

await photographierPages(ETATS)
process.exit()
