import type { ActiviteCarte } from '../../shared/activiteCarte'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { appliquerOverrides, chargerOverrides } from './corrections'
import { couperSousAjouts } from './couperSousAjouts'
import { chargerActivitesDepuisJson } from './lectureHistorique'
import { chargerFuseauHoraire } from './parametres'

const corriges = new WeakMap<ActiviteCarte[], { cle: string; historique: ActiviteCarte[] }>()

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
  if (!numeroCarte || corrections.length === 0) return activites
  const fuseau = await chargerFuseauHoraire(numeroCarte)
  const cle = JSON.stringify([fuseau, corrections])
  const connu = corriges.get(activites)
  if (connu?.cle === cle) return connu.historique
  const historique = couperSousAjouts(appliquerOverrides(activites, corrections), fuseau)
  corriges.set(activites, { cle, historique })
  return historique
}
