/*
 * Turns the outcome of an analysis into the French sentences that tell a driver what it leaves
 * open. Each sentence is paired with a condition, and those whose condition holds come back in the
 * order of the table. The service counts them to set the state of the analysis.
 */
import { CODES_SIGNALEMENTS } from './catalogue'
import type { BilanInfractions } from './engine/analyserInfractions'
import { determinerTransport, type ProfilAnalyse } from './engine/profil'
import { estReposJournalier } from './engine/repos'
import { aPlafondHebdomadaire } from './engine/travailHebdomadaire'

/** What the analysis cannot tell, for the driver; the first limit always holds. */
export function listerLimites(
  { historique, evenements, compensations }: BilanInfractions,
  profil: ProfilAnalyse,
  reglesFrancaises: boolean,
): string[] {
  const { cartes } = historique
  const composants = cartes.flatMap((carte) => carte.composants)
  const transport = determinerTransport(profil)
  // The service calls an analysis incomplete when more than one sentence remains. A second entry
  // that is always true would therefore rule out "complete" for good.
  const limites: [boolean, string][] = [
    [true, 'Profil courant appliqué à tout l’historique ; changements historiques non pris en charge.'],
    [
      composants.some(([premier]) => !premier || !estReposJournalier(premier)),
      'Début d’historique sans repos journalier attesté.',
    ],
    [
      cartes.some(({ diagnostics }) => diagnostics.length > 0) ||
        evenements.some(({ CodeEvenement }) => CODES_SIGNALEMENTS.includes(CodeEvenement)),
      'Des périodes ne permettent pas de conclure.',
    ],
    [transport.type === 'hors_perimetre', 'Service voyageurs absent ou hors périmètre.'],
    [
      reglesFrancaises && transport.type === 'marchandises' && !aPlafondHebdomadaire(profil.categorieMarchandises),
      'Catégorie marchandises non définie : temps de service non contrôlé.',
    ],
    [compensations.qualitePartielle, 'Couverture des compensations incomplète.'],
  ]
  // Drops the entries whose condition is false, then keeps the sentence alone.
  return limites.filter(([tient]) => tient).map(([, limite]) => limite)
}
