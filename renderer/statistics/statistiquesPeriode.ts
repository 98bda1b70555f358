/*
 * Adds up minutes by category and kilometres for a period. The records come from the caller or
 * from the driver's corrected history. They are measured within the period and summed by cumuler,
 * which the career figures use as well, so both count time in the same way. The distance is worked
 * out separately from the records and joined at the end.
 */
import type { ActiviteCarte } from '../../shared/activiteCarte'
import type { Categorie } from '../../shared/categorie'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { dureeMesure, listerTravailNuit, type Mesure, mesurerPeriode, sommer } from '../duties/mesures'
import { calculerDistancePeriode } from '../store/distances'
import { chargerHistoriqueCorrige } from '../store/historiqueCorrige'
import { HEURE_DEBUT_NUIT_DEFAUT, HEURE_FIN_NUIT_DEFAUT } from '../store/parametres'

/** Minutes and kilometres of a period, whatever its length. */
export interface StatistiquesPeriode {
  /**
   * In this type, the fields ending in Aujourdhui hold totals of the whole period, whatever its
   * length.
   */
  tempsConduiteAujourdhui: number
  tempsAutreTravailAujourdhui: number
  tempsDisponibiliteAujourdhui: number
  /**
   * Driving, other work and availability together, without rest.
   */
  tempsTravailTotal: number
  tempsTravailNuit: number
  aTravailDeNuit: boolean
  distanceAujourdhui: number
}

/**
 * A function rather than a constant, so that callers never share one object.
 */
export const creerStatistiquesVides = (): StatistiquesPeriode => ({
  tempsConduiteAujourdhui: 0,
  tempsAutreTravailAujourdhui: 0,
  tempsDisponibiliteAujourdhui: 0,
  tempsTravailTotal: 0,
  tempsTravailNuit: 0,
  aTravailDeNuit: false,
  distanceAujourdhui: 0,
})

/** What the driver did in a period, between two midnights of this computer. */
export function totaliserPeriode(
  activites: readonly ActiviteCarte[],
  debutPeriode: Date,
  finPeriode: Date,
  heureDebutNuit: number,
  heureFinNuit: number,
): StatistiquesPeriode {
  // cumuler fills every field but the distance, which can't be summed record by record because the
  // card repeats the day's total.
  return {
    ...cumuler(mesurerPeriode(activites, debutPeriode, finPeriode), heureDebutNuit, heureFinNuit),
    distanceAujourdhui: calculerDistancePeriode(activites, debutPeriode, finPeriode),
  }
}

/**
 * The same for a driver, or for the records given.
 *
 * Without `activitesFournies` his own history counts, and one that can't be read gives zeros.
 */
export async function calculerStatistiques(
  debutPeriode: Date,
  finPeriode: Date,
  numeroCarte: NumeroCarte | null | undefined,
  heureDebutNuit = HEURE_DEBUT_NUIT_DEFAUT,
  heureFinNuit = HEURE_FIN_NUIT_DEFAUT,
  activitesFournies?: readonly ActiviteCarte[],
): Promise<StatistiquesPeriode> {
  const totaliser = (activites: readonly ActiviteCarte[]) =>
    totaliserPeriode(activites, debutPeriode, finPeriode, heureDebutNuit, heureFinNuit)
  // An empty list counts as given: it yields zeros and the stored history isn't read. This path
  // lies outside the try, so an error here reaches the caller.
  if (activitesFournies) return totaliser(activitesFournies)
  try {
    return totaliser(await chargerHistoriqueCorrige(numeroCarte))
  } catch (erreur) {
    // Zeros here may mean a failed read or an idle driver. Only the log tells the two apart.
    console.error('Erreur lors du calcul des statistiques:', erreur)
    return creerStatistiquesVides()
  }
}

/** The times of all records of a list. */
export function cumuler(suite: readonly Mesure[], heureDebutNuit: number, heureFinNuit: number) {
  // Rest is summed because it is a category, but it isn't returned.
  const minutes: Record<Categorie, number> = { conduite: 0, travail: 0, disponibilite: 0, repos: 0 }
  // The duration needs the whole list and the rank, since an open record depends on what follows
  // it. Records without a category add nothing, and a negative duration counts as zero.
  for (const [rang, { categorie }] of suite.entries()) {
    if (categorie) minutes[categorie] += Math.max(0, dureeMesure(suite, rang))
  }
  const nuit = sommer(listerTravailNuit(suite, heureDebutNuit, heureFinNuit).map((part) => part.minutes))
  return {
    tempsConduiteAujourdhui: minutes.conduite,
    tempsAutreTravailAujourdhui: minutes.travail,
    tempsDisponibiliteAujourdhui: minutes.disponibilite,
    tempsTravailTotal: minutes.conduite + minutes.travail + minutes.disponibilite,
    tempsTravailNuit: nuit,
    aTravailDeNuit: nuit > 0,
  }
}
