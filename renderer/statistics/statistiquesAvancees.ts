/*
 * Turns a history of records into the figures of a whole career, without reading or keeping
 * anything itself. The records are measured once. Times, nights and vehicles are then drawn from
 * those measures, while distances come from the history day by day and are grouped into months.
 * The full lists feed the indicators before they are cut to the recent part that the page shows.
 */
import { listerTravailNuit, type Mesure, mesurer } from '../duties/mesures'
import { calculerDistancesParJour } from '../store/distances'
import type { Historique } from '../store/parHistorique'
import {
  choisirJourneesMarquantes,
  creerIndicateurs,
  type DistanceJour,
  type DistanceMensuelle,
  type IndicateurStatistique,
  type JourneeMarquante,
} from './indicateurs'
import { dixieme } from './nombres'
import { cumuler } from './statistiquesPeriode'
import { classerVehicules, type VehiculeClasse } from './vehiculesClasses'

/**
 * A driver's whole career in figures. Lists are oldest first, but for the vehicles.
 *
 * The repair of a history compares these records by their JSON texts: the order of the fields is part of them.
 */
export interface StatistiquesAvancees {
  indicateurs: IndicateurStatistique[]
  journeesMarquantes: JourneeMarquante[]
  /**
   * At most the last twelve months that have a distance entry. A month without one is skipped, not
   * shown as zero.
   */
  distancesMensuelles: DistanceMensuelle[]
  dernieresJournees: DistanceJour[]
  /**
   * Hours by day, for at most the last fourteen days with night work.
   */
  minutesNuit: HeuresNuitJour[]
  /**
   * Covers the whole career, not just the days listed in minutesNuit.
   */
  totalMinutesNuit: number
  vehicules: VehiculeClasse[]
  minutesConduite: number
  minutesDisponibilite: number
  minutesTravail: number
  /** Days of the first and of the last record. */
  periode: { debut: Date; fin: Date } | 'vide'
}

export interface HeuresNuitJour {
  date: Date
  heures: number
}

export function calculerStatistiquesAvanceesSansCache(
  activites: Historique,
  heureDebutNuit: number,
  heureFinNuit: number,
): StatistiquesAvancees {
  const mesures = mesurer(activites)
  // Sorting makes a copy: cumuler still gets the measures in the history's own order, while the
  // first and last record, the nights and the vehicles need them by start.
  const triees = mesures.toSorted((a, b) => a.debut - b.debut)
  const [premiere, derniere] = [triees[0], triees.at(-1)]
  const carriere = cumuler(mesures, heureDebutNuit, heureFinNuit)
  const jours = listerDistances(activites)
  const mois = regrouperParMois(jours)
  // Counted back from the day of the last record, not from today.
  const dernieresJournees = derniere ? choisirDerniersJours(jours, minuit(derniere.debut)) : []
  const activitesConduite = triees.filter(({ categorie }) => categorie === 'conduite').length
  return {
    indicateurs: premiere ? creerIndicateurs(jours, mois, carriere.tempsConduiteAujourdhui, activitesConduite) : [],
    journeesMarquantes: choisirJourneesMarquantes(jours, dernieresJournees),
    distancesMensuelles: mois.slice(-12),
    dernieresJournees,
    minutesNuit: listerNuits(triees, heureDebutNuit, heureFinNuit).slice(-14),
    totalMinutesNuit: carriere.tempsTravailNuit,
    vehicules: classerVehicules(triees),
    minutesConduite: carriere.tempsConduiteAujourdhui,
    minutesDisponibilite: carriere.tempsDisponibiliteAujourdhui,
    minutesTravail: carriere.tempsAutreTravailAujourdhui,
    periode: premiere && derniere ? { debut: minuit(premiere.debut), fin: minuit(derniere.debut) } : 'vide',
  }
}

/** Midnight of a wall-clock time's day. */
function minuit(debut: number): Date {
  // Local midnight, so that it equals the dates built from year, month and day elsewhere in this
  // code.
  const date = new Date(debut)
  date.setHours(0, 0, 0, 0)
  return date
}

function listerDistances(activites: Historique): DistanceJour[] {
  // Days written as year-month-day sort in time order as plain text.
  return [...calculerDistancesParJour(activites)]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([jour, distance]) => {
      // Built from its parts to get local midnight. Parsing the text as a date would give midnight
      // in UTC, which can fall on another local day.
      const [annee = 0, mois = 1, date = 1] = jour.split('-').map(Number)
      return { date: new Date(annee, mois - 1, date), distance }
    })
}

function regrouperParMois(jours: readonly DistanceJour[]): DistanceMensuelle[] {
  const mois: DistanceMensuelle[] = []
  for (const { date, distance } of jours) {
    const ordreChronologique = new Date(date.getFullYear(), date.getMonth())
    const courant = mois.at(-1)
    // Looking at the last month is enough because the days come in order. The year is part of the
    // comparison, so May 2023 and May 2024 stay apart.
    if (courant?.ordreChronologique.getTime() === ordreChronologique.getTime()) courant.distance += distance
    else mois.push({ annee: date.getFullYear(), mois: date.getMonth() + 1, distance, ordreChronologique })
  }
  // Rounded only once the month is complete, so that the rounding of single days doesn't add up.
  return mois.map((unMois) => ({ ...unMois, distance: dixieme(unMois.distance) }))
}

/** Seven calendar days, the last one included, also when one of them had 25 hours. */
function choisirDerniersJours(jours: readonly DistanceJour[], dernier: Date): DistanceJour[] {
  // A day of zero or less runs back into the month before: from 3 March 2024 this gives 26
  // February.
  const premier = new Date(dernier.getFullYear(), dernier.getMonth(), dernier.getDate() - 6)
  return jours.filter(({ date }) => premier <= date && date <= dernier)
}

function listerNuits(triees: readonly Mesure[], heureDebutNuit: number, heureFinNuit: number): HeuresNuitJour[] {
  // Several stretches of night work on one day are added up under the midnight of the day they
  // begin on.
  const minutesParJour = new Map<number, number>()
  for (const { debut, minutes } of listerTravailNuit(triees, heureDebutNuit, heureFinNuit)) {
    const jour = minuit(debut).getTime()
    minutesParJour.set(jour, (minutesParJour.get(jour) ?? 0) + minutes)
  }
  return [...minutesParJour]
    .sort(([a], [b]) => a - b)
    .map(([jour, minutes]) => ({ date: new Date(jour), heures: minutes / 60 }))
}
