import type { ActiviteCarte } from '../../../shared/activiteCarte'
import type { Historique } from '../../store/parHistorique'
import { normaliserImmatriculation } from '../../store/vehicules'

/** The registrations of some records as drivers write them, one for each vehicle. */
export function listerPlaques(activites: readonly ActiviteCarte[], langue: string): string[] {
  const plaques = new Map<string, string>()
  for (const { Vehicule } of activites) {
    const plaque = Vehicule?.Immatriculation?.trim().toUpperCase()
    if (plaque) plaques.set(normaliserImmatriculation(plaque), plaque)
  }
  return [...plaques.values()].sort(new Intl.Collator(langue).compare)
}

/** The registration behind a filter, also when the period does not have the vehicle. */
export function nommerVehicule(filtre: string, plaques: readonly string[], historique: Historique): string {
  const connue = plaques.find((plaque) => normaliserImmatriculation(plaque) === filtre)
  if (connue) return connue
  const activite = historique.find(({ Vehicule }) => normaliserImmatriculation(Vehicule?.Immatriculation) === filtre)
  return activite?.Vehicule?.Immatriculation ?? filtre
}
