/*
 * Reports, for each card, the weeks with more than 56h of driving and the pairs of consecutive
 * weeks with more than 90h. Type 3 records are first summed by week; each week and pair then goes
 * through the same limit check, which gives one event or none.
 */
import { HEURE, MINUTE } from '../../../shared/fuseaux'
import { cumulerParSemaine } from './cumulHebdomadaire'
import { dureeTexte, dureeTotale, franchissement, type Segment } from './durees'
import { creerEvenement, type EvenementReglementaire, trierEvenements } from './evenement'
import type { HistoriqueAnalyse } from './historique'
import { deplacerSemaine } from './semaines'

const UNE_SEMAINE = {
  titre: 'Conduite hebdomadaire > 56h',
  semaines: 1,
  limiteHeures: 56,
  plusGraveHeures: 70,
  remarque: 'éventuelle dérogation article 12 à justifier séparément',
} as const

const DEUX_SEMAINES = {
  titre: 'Conduite sur deux semaines > 90h',
  semaines: 2,
  limiteHeures: 90,
  plusGraveHeures: 112.5,
  remarque: 'le retour exceptionnel au domicile ne relève pas le plafond de 90h',
} as const

export function detecterConduiteHebdomadaire({ cartes, fuseau }: HistoriqueAnalyse): EvenementReglementaire[] {
  const evenements = cartes.flatMap(({ carte, activites }) => {
    const cumul = cumulerParSemaine(activites, ({ activite }) => activite.Type === 3, fuseau)
    if (!cumul) return []
    const { semaines, premiere, derniere } = cumul
    const conduites = (lundi: string) => semaines.get(lundi) ?? []
    const controler = (regle: Regle, lundi: string, conduite: readonly Segment[]) =>
      controlerLimite(regle, lundi, conduite, fuseau, carte)

    const lundis = [...semaines.keys()]
    // A week with driving can belong to two pairs, one starting a week earlier and one starting
    // with it. The bounds keep pairs whose two weeks both lie within the records: with records in
    // weeks 1 to 3 and driving in 2 and 3, the starts 1, 2, 3 become 1, 2.
    const paires = [...new Set(lundis.flatMap((lundi) => [deplacerSemaine(lundi, -1), lundi]))].filter(
      (lundi) => lundi >= premiere && lundi < derniere,
    )
    return [
      ...lundis.flatMap((lundi) => controler(UNE_SEMAINE, lundi, conduites(lundi))),
      ...paires.flatMap((lundi) =>
        controler(DEUX_SEMAINES, lundi, [...conduites(lundi), ...conduites(deplacerSemaine(lundi, 1))]),
      ),
    ]
  })
  return trierEvenements(evenements)
}

type Regle = typeof UNE_SEMAINE | typeof DEUX_SEMAINES

function controlerLimite(regle: Regle, lundi: string, conduites: readonly Segment[], fuseau: string, carte: string) {
  const { titre, limiteHeures, plusGraveHeures, remarque } = regle
  // The event starts where the limit is passed, not on Monday: segments of 50h and 10h give 6h
  // into the second. Exactly 56h gives null.
  const debut = franchissement(conduites, limiteHeures * HEURE)
  if (debut === null) return []
  // Unlike the limit, the graver threshold includes its own value: exactly 70h in one week is
  // enough.
  const total = dureeTotale(conduites)
  const suite = deplacerSemaine(lundi, regle.semaines)
  return creerEvenement({
    titre,
    debut,
    fin: conduites.at(-1)?.fin,
    fuseau,
    carte,
    texte: [
      `Durée: ${dureeTexte(total)} — limite ${limiteHeures}h`,
      `période du ${lundi} 00:00 au ${suite} 00:00 exclu (${fuseau})`,
      'cumul enregistré, sans extrapolation des données manquantes',
      ...(total >= plusGraveHeures * HEURE ? ['catégorie européenne : infraction la plus grave'] : []),
      remarque,
    ].join(' ; '),
    mesure: { DureeConduiteMinutes: total / MINUTE },
  })
}
