import type { NumeroCarte } from '../../shared/numeroCarte'
import type { LigneFrais } from '../store/expenses/modele'
import { revisionsFraisActives } from '../store/expenses/registre'
import { chargerRegistreFrais } from '../store/extras/stockage'

/** The driver's expenses from the first to the last day, in the order of their days. */
export async function chargerFraisPeriode(
  carte: NumeroCarte,
  premierJour: string,
  dernierJour: string,
): Promise<LigneFrais[]> {
  const { lignes } = await chargerRegistreFrais(carte)
  return Object.values(lignes)
    .map((historique) => historique[revisionsFraisActives(historique)[0] ?? '']?.valeur)
    .filter((ligne) => ligne != null)
    .filter(({ date }) => premierJour <= date && date <= dernierJour)
    .sort((a, b) => (a.date < b.date ? -1 : 1))
}
