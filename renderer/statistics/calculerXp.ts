import type { NumeroCarte } from '../../shared/numeroCarte'
import type { EvenementReglementaire } from '../analysis/engine/evenement'
import { getParametres } from '../store/parametres'
import { calculerStatistiquesAvancees } from './calculerStatistiquesAvancees'
import { calculerVelmoScore } from './velmoScore'

/** The points that a card read reports: nights away from home and an exemption from the European rules do not count. */
export async function calculerXp(
  numeroCarte: NumeroCarte,
  evenements: readonly EvenementReglementaire[],
): Promise<number> {
  const { heureDebutNuit, heureFinNuit } = getParametres()
  const statistiques = await calculerStatistiquesAvancees(numeroCarte, heureDebutNuit, heureFinNuit)
  return calculerVelmoScore(statistiques, evenements).totalXP
}
