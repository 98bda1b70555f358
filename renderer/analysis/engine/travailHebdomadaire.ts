import { HEURE, MINUTE } from '../../../shared/fuseaux'
import { NON_RENSEIGNE } from '../../../shared/renseignements'
import type { ActiviteDatee } from './activitesSituees'
import { estFerryOuTrain } from './blocs'
import { cumulerParSemaine } from './cumulHebdomadaire'
import { dureeTexte, dureeTotale, franchissement } from './durees'
import { creerEvenement, type EvenementReglementaire, trierEvenements } from './evenement'
import type { HistoriqueAnalyse } from './historique'

/** Weekly service of salaried goods drivers, in hours; the other categories have no limit of their own. */
const PLAFONDS: Partial<Record<string, number>> = { grand_routier: 56, autre_roulant: 52, messagerie_fonds: 48 }

export const aPlafondHebdomadaire = (categorie: string | undefined) => PLAFONDS[categorie ?? ''] !== undefined

export function detecterTravailHebdomadaire(
  { cartes, fuseau }: HistoriqueAnalyse,
  categorie: string | undefined,
): EvenementReglementaire[] {
  const plafond = PLAFONDS[categorie ?? '']
  if (!categorie || !plafond) return []
  const evenements = cartes.flatMap(({ carte, reconstruites }) =>
    [...(cumulerParSemaine(reconstruites, estService, fuseau)?.semaines ?? [])].flatMap(([lundi, tranches]) => {
      const debut = franchissement(tranches, plafond * HEURE)
      if (debut === null) return []
      const total = dureeTotale(tranches)
      return creerEvenement({
        titre: 'Temps de service hebdomadaire marchandises excessif',
        debut,
        fin: tranches.at(-1)?.fin,
        fuseau,
        carte,
        texte: `Minimum enregistré : ${dureeTexte(total)} ; plafond ${plafond}h ; semaine du ${lundi} (${fuseau}). Conduite et autre travail uniquement ; disponibilité non comptée dans ce minimum. R3312-50 ; prolongations exceptionnelles R3312-52 à justifier séparément. Moyennes sur plusieurs mois non contrôlées.`,
        mesure: {
          TravailHebdomadaire: { semaine: lundi, minutes: total / MINUTE, limiteMinutes: plafond * 60, categorie },
        },
      })
    }),
  )
  return trierEvenements(evenements)
}

const estService = ({ activite, coherente }: ActiviteDatee) =>
  (activite.Type === 2 || activite.Type === 3) &&
  coherente &&
  !NON_RENSEIGNE.test(`${activite.StatutCarte} ${activite.Activite}`) &&
  !estFerryOuTrain(activite)
