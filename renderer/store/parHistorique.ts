import type { ActiviteCarte } from '../../shared/activiteCarte'

export type Historique = readonly ActiviteCarte[]

/**
 * Keeps what was computed from a whole history for as long as that list lives, so that the next period costs nothing.
 * Loaded lists are replaced, never changed in place.
 */
export function parHistorique<Reglages extends readonly (string | number)[], T>(
  calculer: (historique: Historique, ...reglages: Reglages) => T,
): (historique: Historique, ...reglages: Reglages) => T {
  const resultats = new WeakMap<Historique, Map<string, T>>()
  return (historique, ...reglages) => {
    const siens = resultats.get(historique) ?? new Map<string, T>()
    resultats.set(historique, siens)
    const cle = reglages.join()
    const connu = siens.get(cle)
    if (connu !== undefined) return connu
    const resultat = calculer(historique, ...reglages)
    siens.set(cle, resultat)
    return resultat
  }
}
