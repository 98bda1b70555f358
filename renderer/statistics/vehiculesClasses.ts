import type { ActiviteCarte } from '../../shared/activiteCarte'
import { dureeMesure, type Mesure, sommer } from '../duties/mesures'
import { obtenirJourDistance } from '../store/distances'
import { dixieme } from './nombres'

export interface VehiculeClasse {
  rang: number
  immatriculation: string
  distanceKm: number
  heuresConduite: number
  /** Percentage of the distance with all vehicles. */
  partDistance: number
  distanceFormatee: string
  heuresFormatees: string
  partFormatee: string
}

/** The three vehicles with the greatest distance. The records are in order of their start. */
export function classerVehicules(triees: readonly Mesure[]): VehiculeClasse[] {
  const vehicules = [...compterParVehicule(triees)]
    .map(([immatriculation, compte]) => ({ immatriculation, ...compte }))
    .filter(({ distance, heures }) => distance > 0 || heures > 0)
    .sort((a, b) => b.distance - a.distance)
  const total = sommer(vehicules.map(({ distance }) => distance))
  return vehicules.slice(0, 3).map(({ immatriculation, distance, heures }, i) => {
    const distanceKm = dixieme(distance)
    const heuresConduite = dixieme(heures)
    const partDistance = total ? dixieme((distance / total) * 100) : 0
    return {
      rang: i + 1,
      immatriculation,
      distanceKm,
      heuresConduite,
      partDistance,
      distanceFormatee: `${distanceKm} km`,
      heuresFormatees: `${heuresConduite} h`,
      partFormatee: `${partDistance}%`,
    }
  })
}

function compterParVehicule(triees: readonly Mesure[]): Map<string, { distance: number; heures: number }> {
  const comptes = new Map<string, { distance: number; heures: number }>()
  const attribuees = new Map<string, number>()
  for (const [rang, { activite, categorie }] of triees.entries()) {
    const immatriculation = activite.Vehicule?.Immatriculation?.trim().toUpperCase()
    if (!immatriculation) continue
    const compte = comptes.get(immatriculation) ?? { distance: 0, heures: 0 }
    comptes.set(immatriculation, compte)
    compte.distance += prendreDistance(activite, attribuees)
    if (categorie === 'conduite') compte.heures += dureeMesure(triees, rang) / 60
  }
  return comptes
}

/**
 * The kilometres of the record's day that no vehicle has yet. The card repeats the day's distance on all its records, and
 * does not tell how two vehicles shared it.
 */
function prendreDistance(activite: ActiviteCarte, attribuees: Map<string, number>): number {
  const distance = activite.DistanceJournee
  const jour = distance > 0 ? obtenirJourDistance(activite) : null
  if (!jour) return 0
  const attribuee = attribuees.get(jour) ?? 0
  attribuees.set(jour, Math.max(distance, attribuee))
  return Math.max(0, distance - attribuee)
}
