/*
 * Converts the figures of a career into points, then the points into a rank, the progress within
 * it and a list of strong points. Six partial scores are worked out first. Their sum sets the
 * rank, and the strong points compare single parts with that sum or with a fixed minimum.
 * Everything is computed from the arguments, with no state kept between calls.
 */
import { dateValide } from '../../shared/fuseaux'
import { estInfraction } from '../analysis/catalogue'
import type { EvenementReglementaire } from '../analysis/engine/evenement'
import { sommer } from '../duties/mesures'
import { estJourCivil } from '../store/jourCivil'
import type { StatistiquesAvancees } from './statistiquesAvancees'

/** Keys of the rank names; thresholds in points. */
export const NIVEAUX = [
  { titre: 'beginner', seuil: 0 },
  { titre: 'apprentice', seuil: 10_000 },
  { titre: 'journeyman', seuil: 25_000 },
  { titre: 'experienced', seuil: 50_000 },
  { titre: 'professional', seuil: 100_000 },
  { titre: 'expert', seuil: 250_000 },
  { titre: 'veteran', seuil: 500_000 },
  { titre: 'master', seuil: 1_000_000 },
  { titre: 'legend', seuil: 2_000_000 },
  { titre: 'roadTitan', seuil: 5_000_000 },
] as const

/**
 * Taken from the table, so a rank added there becomes part of the type.
 */
export type Niveau = (typeof NIVEAUX)[number]['titre']
export type PointFort = 'night_expert' | 'exemplary_driving' | 'versatile_driver' | 'veteran_driver'

export interface VelmoScore {
  totalXP: number
  level: Niveau
  nextLevelXP: number
  /** From 0 at the level's threshold to 1 at the next one. */
  progress: number
  /**
   * The parts whose sum is totalXP.
   */
  details: DetailsScore
  pointsForts: PointFort[]
  pointsAmelioration: string[]
}

export interface DetailsScore {
  distanceXP: number
  serviceXP: number
  nuitXP: number
  disciplineXP: number
  polyvalenceXP: number
  decouchesXP: number
}

/**
 * A career as points: its kilometres, hours of service and of night, days without infraction, vehicles, and nights away
 * from home.
 */
export function calculerVelmoScore(
  stats: StatistiquesAvancees,
  infractions: readonly EvenementReglementaire[],
  exemptRSE = false,
  decouches: Iterable<string> = [],
): VelmoScore {
  // Distance and active days are read back from an indicator meant for display. Its text has to
  // begin with a plain number, as in '48210.4 km', because parsing stops at the first character
  // that doesn't fit. Without the indicator both are 0.
  const distance = stats.indicateurs.find(({ titre }) => titre === 'distance_total')
  const joursActifs = distance?.params.count ?? 0
  const minutesService = stats.minutesConduite + stats.minutesTravail + stats.minutesDisponibilite
  // A kilometre gives 1 point and an hour of service 20. Night work earns another 20 an hour on
  // top of its service points. Discipline can't go below 0, vehicles bring at most 300 because the
  // career lists no more than three, and a night away counts once per valid date.
  const details: DetailsScore = {
    distanceXP: Math.round(Number.parseFloat(distance?.valeurPrincipale ?? '0')),
    serviceXP: Math.round((minutesService / 60) * 20),
    nuitXP: Math.round((stats.totalMinutesNuit / 60) * 20),
    disciplineXP: 100 * Math.max(0, joursActifs - compterJoursInfraction(infractions, exemptRSE)),
    polyvalenceXP: 100 * stats.vehicules.length,
    decouchesXP: 50 * new Set([...decouches].filter(estJourCivil)).size,
  }
  // Sums every field of the details, so a new field there counts at once towards the rank.
  const totalXP = sommer(Object.values(details))
  return {
    totalXP,
    ...situerNiveau(totalXP),
    details,
    pointsForts: listerPointsForts(details, totalXP),
    pointsAmelioration: [],
  }
}

/**
 * Event codes that can cost a day. An event outside this list never does, even if estInfraction
 * accepts it.
 */
const CODES_INFRACTIONS = [1, 2, 3, 4, 6, 7, 8, 15, 16, 17, 18, 20, 22, 24, 25]

function compterJoursInfraction(evenements: readonly EvenementReglementaire[], exemptRSE: boolean): number {
  // Both tests must pass. The set then keeps one entry for each local date, so three infractions
  // on one day cost 100 points, not 300.
  const comptes = evenements.filter(
    (evenement) => CODES_INFRACTIONS.includes(evenement.CodeEvenement) && estInfraction(evenement, exemptRSE),
  )
  // Events whose start can't be read share one day.
  return new Set(comptes.map(({ DateHeureDebutLocale: debut }) => (dateValide(debut) ? debut.slice(0, 10) : ''))).size
}

function situerNiveau(totalXP: number): Pick<VelmoScore, 'level' | 'nextLevelXP' | 'progress'> {
  // Relies on the thresholds rising through the table: 99,037 points find 'experienced' at 50,000
  // as the last one reached, and 100,000 as the next.
  const niveau = NIVEAUX.findLast(({ seuil }) => seuil <= totalXP) ?? NIVEAUX[0]
  // Above the last level there is always one more point to earn.
  const nextLevelXP = NIVEAUX.find(({ seuil }) => seuil > totalXP)?.seuil ?? totalXP + 1
  // Never divides by zero, since the next threshold lies above the total and the total isn't below
  // the current one.
  const progress = (totalXP - niveau.seuil) / (nextLevelXP - niveau.seuil)
  return { level: niveau.titre, nextLevelXP, progress }
}

function listerPointsForts(details: DetailsScore, totalXP: number): PointFort[] {
  // The first two are shares of the total and must be exceeded, so a score of 0 earns neither. At
  // 100 points a vehicle, 150 means at least two vehicles.
  const conditions: Record<PointFort, boolean> = {
    night_expert: details.nuitXP > 0.2 * totalXP,
    exemplary_driving: details.disciplineXP > 0.4 * totalXP,
    versatile_driver: details.polyvalenceXP >= 150,
    veteran_driver: details.distanceXP > 30_000,
  }
  // Keeps the order in which the conditions are written.
  return (Object.keys(conditions) as PointFort[]).filter((point) => conditions[point])
}
