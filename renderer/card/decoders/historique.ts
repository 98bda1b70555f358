import { fuseauParDefaut } from '../../../shared/fuseaux'
import type { ActiviteParsee, VehiculeCarte } from '../../store/conversionActivites'
import { parserActivites } from './activites'
import { parserUsagesVehiculesCarte } from './vehicules'

/** Two files of one application, as read; absent when the card has none. */
export interface FichiersHistorique {
  activites?: Uint8Array
  vehicules?: Uint8Array
}

/**
 * What a whole card tells: its two applications hold the same days, except those in a vehicle that only knew the first
 * generation.
 */
export function parserHistoriqueCarte(
  gen1: FichiersHistorique,
  gen2: FichiersHistorique = {},
  fuseau = fuseauParDefaut(),
): { activites: ActiviteParsee[]; vehicules: VehiculeCarte[] } {
  const journees = journeesUtc(gen1.activites, fuseau)
  for (const [jour, activites] of journeesUtc(gen2.activites, fuseau)) {
    const connues = journees.get(jour)
    if (!connues || completeLaJournee(connues, activites)) journees.set(jour, activites)
  }
  const jours = [...journees.keys()].sort()
  return {
    activites: jours.flatMap((jour) => journees.get(jour) ?? []),
    vehicules: parserUsagesVehiculesCarte(gen1.vehicules, gen2.vehicules),
  }
}

function journeesUtc(octets: Uint8Array | undefined, fuseau: string): Map<string, ActiviteParsee[]> {
  const journees = new Map<string, ActiviteParsee[]>()
  if (!octets?.length) return journees
  for (const activite of parserActivites(octets, fuseau, true)) {
    const journee = journees.get(activite.date)
    if (journee) journee.push(activite)
    else journees.set(activite.date, [activite])
  }
  return journees
}

/** Whether the second generation says all that the first does about a day, in the same order, and more. */
function completeLaJournee(gen1: readonly ActiviteParsee[], gen2: readonly ActiviteParsee[]): boolean {
  if (gen2.length <= gen1.length) return false
  let trouvees = 0
  for (const activite of gen2) {
    const attendue = gen1[trouvees]
    if (attendue && memeChangement(activite, attendue)) trouvees++
  }
  return trouvees === gen1.length
}

const memeChangement = (a: ActiviteParsee, b: ActiviteParsee) =>
  a.minutesDepuisMinuit === b.minutesDepuisMinuit &&
  a.type === b.type &&
  a.conducteur === b.conducteur &&
  a.statutCarte === b.statutCarte
