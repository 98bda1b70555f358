/*
 * Groups each card's driving into periods split by long rests, gaps or unknown time, and reports
 * the periods that exceed 10h, or 9h once the week's two extensions are used. Records are first
 * normalised into segments, then grouped, then ranked by week. The ranking relies on periods
 * arriving in time order.
 */
import { HEURE, semaine } from '../../../shared/fuseaux'
import type { ActiviteDatee } from './activitesSituees'
import { dureeDe, dureeTexte, dureeTotale, franchissement, type Segment } from './durees'
import { creerEvenement, type EvenementReglementaire, trierEvenements } from './evenement'
import type { HistoriqueAnalyse } from './historique'

/** Two daily driving times are already told apart by this rest, shorter than any daily rest. */
export const REPOS_SEPARANT_CONDUITES = 7 * HEURE

const LIMITE = 9 * HEURE
const LIMITE_PROLONGEE = 10 * HEURE
const PROLONGATIONS_PAR_SEMAINE = 2

interface PeriodeConduite {
  conduites: Segment[]
  /** Whether a separating rest was seen right before it. */
  debutAtteste: boolean
  /** Records overlap in it: its driving time is not known. */
  conflit: boolean
}

export function detecterConduiteJournaliere({ cartes, fuseau }: HistoriqueAnalyse): EvenementReglementaire[] {
  const evenements = cartes.flatMap(({ carte, activites }) => {
    const prolongations = new Map<string, number>()
    return separerConduites(activites).flatMap(({ conduites, debutAtteste, conflit }) => {
      const neuviemeHeure = franchissementNeufHeures(conduites)
      if (conflit || neuviemeHeure === null) return []
      // An extension belongs to the week in which the ninth hour ends.
      const lundi = semaine(neuviemeHeure, fuseau)
      // Rank 0 means that the start was not seen: such a period is held to 10h and uses up no
      // extension. Otherwise, with three attested periods of 9h30 in one week, ranks 1 and 2 pass
      // under 10h, while rank 3 is reported against 9h.
      const rang = debutAtteste ? (prolongations.get(lundi) ?? 0) + 1 : 0
      if (debutAtteste) prolongations.set(lundi, rang)
      const limite = rang > PROLONGATIONS_PAR_SEMAINE ? LIMITE : LIMITE_PROLONGEE
      const total = dureeTotale(conduites)
      if (total <= limite) return []
      return creerEvenement({
        titre: limite === LIMITE ? 'Conduite journalière > 9h' : 'Conduite journalière > 10h',
        debut: conduites[0]?.debut ?? neuviemeHeure,
        fin: conduites.at(-1)?.fin ?? neuviemeHeure,
        fuseau,
        carte,
        texte: [
          `Durée: ${dureeTexte(total)} — limite ${limite / HEURE}h`,
          ...(limite === LIMITE ? [`prolongation n°${rang} de la semaine du ${lundi} (2 autorisées)`] : []),
          ...(debutAtteste ? [] : ['cumul minimal observé, début de période incomplet']),
          'éventuelle dérogation article 12 à justifier séparément',
        ].join(' ; '),
      })
    })
  })
  return trierEvenements(evenements)
}

/** The instant at which driving passes 9 hours; null when it never does. */
export const franchissementNeufHeures = (conduites: readonly Segment[]) => franchissement(conduites, LIMITE)

/** The driving between two separating rests. */
function separerConduites(activites: readonly ActiviteDatee[]): PeriodeConduite[] {
  const periodes: PeriodeConduite[] = []
  // Driving before the first separating rest may have begun before the records, so its start is
  // not attested.
  let periode: PeriodeConduite = { conduites: [], debutAtteste: false, conflit: false }
  const ouvrir = (debutAtteste: boolean) => {
    periodes.push(periode)
    periode = { conduites: [], debutAtteste, conflit: false }
  }
  // Comparisons with NaN are false, so the first segment counts neither as a gap nor as an
  // overlap.
  let finConnue = Number.NaN
  for (const segment of lireSegments(activites)) {
    const { type, debut, fin } = segment
    // A hole in the records could hide a rest, so driving is not added up across it.
    if (debut > finConnue) ouvrir(false)
    const chevauche = debut < finConnue
    if (chevauche) periode.conflit = true
    // Type 4 splits without attesting a start. A rest attests one only if it lasts 7h and overlaps
    // nothing recorded before it.
    if (type === 4) ouvrir(false)
    else if (type === 0 && dureeDe(segment) >= REPOS_SEPARANT_CONDUITES && !chevauche) ouvrir(true)
    else if (type === 3) periode.conduites.push(segment)
    // The maximum keeps a short record inside a longer one from moving the known end back and
    // creating a false gap.
    finConnue = Number.isNaN(finConnue) ? fin : Math.max(finConnue, fin)
  }
  // Stores the last period, which no later segment closes.
  ouvrir(false)
  return periodes
}

function lireSegments(activites: readonly ActiviteDatee[]): (Segment & { type: number })[] {
  const segments: (Segment & { type: number })[] = []
  for (const { activite, debut, fin } of activites) {
    const precedent = segments.at(-1)
    const type = Number.isNaN(fin) ? 4 : activite.Type
    // Touching rests are joined so that two of 4h count as one of 8h and reach the 7h threshold.
    // Only the copy made here is changed, not the activity.
    if (type === 0 && precedent?.type === 0 && precedent.fin === debut) precedent.fin = fin
    else segments.push({ debut, fin: type === 4 ? debut : fin, type })
  }
  return segments
}
