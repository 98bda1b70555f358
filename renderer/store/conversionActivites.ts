import type { ActiviteCarte, TypeActivite, UsageVehicule } from '../../shared/activiteCarte'
import { instant, MINUTE } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { jourSuivant } from './jourCivil'
import { decouperActiviteSelonVehicules } from './vehicules'

/** One activity change as decoded from a card: day and time of day are UTC. */
export interface ActiviteParsee {
  date: string
  dateTimeUTC: string
  activite: string
  type: TypeActivite
  conducteur: string
  statutCarte: string
  heure: string
  minutesDepuisMinuit: number
  distanceJournee: number
}

/** One use of a vehicle as decoded from a card; the bounds are instants. */
export interface VehiculeCarte {
  immatriculation: string
  premierUsage: number
  dernierUsage: number
  odometreDebut: number
  odometreFin: number
}

/** The stored records of a card's activity changes, in time order, each with its length and vehicle where certain. */
export function convertirActivitesEnJson(
  activites: readonly ActiviteParsee[],
  numeroCarte: NumeroCarte,
  vehicules: readonly VehiculeCarte[],
): ActiviteCarte[] {
  const usages = vehicules.flatMap(convertirUsage)
  const changements = activites
    .map((activite) => ({ activite, debut: instant({ DateTimeUTC: activite.dateTimeUTC }, 'UTC') }))
    .sort((a, b) => a.debut - b.debut)

  return changements.flatMap(({ activite, debut }, i) => {
    const suivant = changements[i + 1]
    const duree = suivant && seSuivent(activite, suivant.activite) ? (suivant.debut - debut) / MINUTE : 0
    const record: ActiviteCarte = {
      Date: activite.date,
      DateUTC: activite.date,
      DateTimeUTC: activite.dateTimeUTC,
      Activite: activite.activite,
      Type: activite.type,
      Conducteur: activite.conducteur,
      StatutCarte: activite.statutCarte,
      Heure: activite.heure,
      MinutesDepuisMinuit: activite.minutesDepuisMinuit,
      DistanceJournee: activite.distanceJournee,
      NumeroCarteConduite: numeroCarte,
      DureeMinutes: duree > 0 ? duree : null,
      HeureFin: suivant && duree > 0 ? suivant.activite.heure : null,
      Vehicule: null,
    }
    return decouperActiviteSelonVehicules(record, usages, 'UTC')
  })
}

/** Between two card days that do not touch nothing was recorded, so the first activity has no known end. */
const seSuivent = (activite: ActiviteParsee, suivante: ActiviteParsee) =>
  suivante.date === activite.date ||
  (suivante.minutesDepuisMinuit === 0 && suivante.date === jourSuivant(activite.date))

function convertirUsage({ immatriculation, premierUsage, dernierUsage }: VehiculeCarte): UsageVehicule[] {
  if (!Number.isFinite(premierUsage) || !Number.isFinite(dernierUsage)) return []
  return [
    {
      Immatriculation: immatriculation,
      PremierUsage: new Date(premierUsage).toISOString(),
      DernierUsage: new Date(dernierUsage).toISOString(),
    },
  ]
}
