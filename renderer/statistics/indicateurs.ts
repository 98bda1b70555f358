import { sommer } from '../duties/mesures'
import { dixieme, formaterDuree } from './nombres'

/** Keys are those of "pages.stats.indicators" in the interface texts. */
export interface IndicateurStatistique {
  titre: 'distance_total' | 'average_monthly_distance' | 'total_driving_time'
  valeurPrincipale: string
  description: string
  params: { count: number }
  extra?: { key: 'earth_laps'; params: { count: number; value: string } }
}

export interface JourneeMarquante {
  libelle: 'longest_day' | 'shortest_day' | 'last_7_days'
  date: Date
  distance: number
  description: string
  params: { km: number; date?: Date }
}

export interface DistanceJour {
  date: Date
  distance: number
}

export interface DistanceMensuelle {
  annee: number
  mois: number
  distance: number
  /** First day of the month. */
  ordreChronologique: Date
}

export const EARTH_CIRCUMFERENCE_KM = 40_075

export function creerIndicateurs(
  jours: readonly DistanceJour[],
  mois: readonly DistanceMensuelle[],
  minutesConduite: number,
  activitesConduite: number,
): IndicateurStatistique[] {
  const distance = sommer(jours.map((jour) => jour.distance))
  const moyenne = sommer(mois.map((unMois) => unMois.distance)) / mois.length
  return [
    {
      titre: 'distance_total',
      valeurPrincipale: `${dixieme(distance)} km`,
      description: jours.length > 0 ? 'days_with_activity' : 'no_days_activity',
      params: { count: jours.length },
      ...compterToursDeLaTerre(distance),
    },
    {
      titre: 'average_monthly_distance',
      valeurPrincipale: mois.length > 0 ? `${dixieme(moyenne)} km` : '—',
      description: mois.length > 0 ? 'months_analyzed' : 'not_enough_data',
      params: { count: mois.length },
    },
    {
      titre: 'total_driving_time',
      valeurPrincipale: formaterDuree(minutesConduite),
      description: 'driving_activities_count',
      params: { count: activitesConduite },
    },
  ]
}

/** How many times the driver has gone round the Earth, from the first time on. */
export function compterToursDeLaTerre(distance: number): Pick<IndicateurStatistique, 'extra'> {
  const tours = distance / EARTH_CIRCUMFERENCE_KM
  if (tours < 1) return {}
  const count = Math.round(tours)
  const value = tours >= 10 ? String(count) : String(dixieme(tours)).replace('.', ',')
  return { extra: { key: 'earth_laps', params: { count, value } } }
}

/** The longest and the shortest day with a distance, and the last seven days together. */
export function choisirJourneesMarquantes(
  jours: readonly DistanceJour[],
  dernieres: readonly DistanceJour[],
): JourneeMarquante[] {
  const [premier] = jours
  if (!premier) return []
  const longue = jours.reduce((choisi, jour) => (jour.distance > choisi.distance ? jour : choisi), premier)
  const courte = jours.reduce((choisi, jour) => (jour.distance < choisi.distance ? jour : choisi), premier)
  const decrire = (libelle: JourneeMarquante['libelle'], { date, distance }: DistanceJour): JourneeMarquante => ({
    libelle,
    date,
    distance,
    description: 'km_on_date',
    params: { km: dixieme(distance), date },
  })
  const marquantes = [decrire('longest_day', longue), decrire('shortest_day', courte)]
  const derniere = dernieres.at(-1)
  if (derniere) {
    const distance = sommer(dernieres.map((jour) => jour.distance))
    const params = { km: dixieme(distance) }
    marquantes.push({
      libelle: 'last_7_days',
      date: derniere.date,
      distance,
      description: 'km_cumulative_week',
      params,
    })
  }
  return marquantes
}
