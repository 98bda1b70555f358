import type { ActiviteCarte } from '../../shared/activiteCarte'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { chargerHistoriqueCorrige } from '../store/historiqueCorrige'
import { HEURE_DEBUT_NUIT_DEFAUT, HEURE_FIN_NUIT_DEFAUT } from '../store/parametres'
import { parHistorique } from '../store/parHistorique'
import { calculerStatistiquesAvanceesSansCache, type StatistiquesAvancees } from './statistiquesAvancees'

/** Several pages ask for the same figures: they are kept until the history, a correction or the night hours change. */
const statistiquesEnMemoire = parHistorique(calculerStatistiquesAvanceesSansCache)

/**
 * The career of a driver, or of the records given.
 *
 * A history that can't be read counts as empty, unless `strict` asks to fail.
 */
export async function calculerStatistiquesAvancees(
  numeroCarte: NumeroCarte | null | undefined,
  heureDebutNuit = HEURE_DEBUT_NUIT_DEFAUT,
  heureFinNuit = HEURE_FIN_NUIT_DEFAUT,
  activitesFournies?: readonly ActiviteCarte[],
  strict = false,
): Promise<StatistiquesAvancees> {
  if (activitesFournies) {
    return calculerStatistiquesAvanceesSansCache(activitesFournies, heureDebutNuit, heureFinNuit)
  }
  const historique = await chargerHistoriqueCorrige(numeroCarte, { strict })
  return statistiquesEnMemoire(historique, heureDebutNuit, heureFinNuit)
}
