import type { ActiviteCarte } from '../../shared/activiteCarte'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { appliquerOverrides, chargerOverrides } from './corrections'
import { chargerActivitesDepuisJson } from './lectureHistorique'

const corriges = new WeakMap<ActiviteCarte[], { corrections: string; historique: ActiviteCarte[] }>()

/**
 * A driver's history as he corrected it. It is the same list until the history or a correction changes, so that what was
 * computed from it still holds.
 */
export async function chargerHistoriqueCorrige(
  numeroCarte: NumeroCarte | null | undefined,
  { strict = false }: { strict?: boolean } = {},
): Promise<ActiviteCarte[]> {
  const [activites, corrections] = await Promise.all([
    chargerActivitesDepuisJson(numeroCarte, { strict }),
    numeroCarte ? chargerOverrides(numeroCarte) : [],
  ])
  const texte = JSON.stringify(corrections)
  const connu = corriges.get(activites)
  if (connu?.corrections === texte) return connu.historique
  const historique = appliquerOverrides(activites, corrections)
  corriges.set(activites, { corrections: texte, historique })
  return historique
}
