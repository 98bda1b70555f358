import { mesurer } from '../duties/mesures'
import { cleDateCivile } from '../period/periode'
import { estActiviteManuelle } from '../store/activiteManuelle'
import { parHistorique } from '../store/parHistorique'

/** The first and the last day on which the card recorded something, as YYYY-MM-DD. */
export interface JoursLus {
  premier: string
  dernier: string
}

export const lireJoursLus = parHistorique((historique): JoursLus => {
  let [premier, dernier] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY]
  for (const { activite, debut } of mesurer(historique)) {
    if (estActiviteManuelle(activite)) continue
    premier = Math.min(premier, debut)
    dernier = Math.max(dernier, debut)
  }
  if (premier > dernier) return { premier: '', dernier: '9999' }
  return { premier: cleDateCivile(new Date(premier)), dernier: cleDateCivile(new Date(dernier)) }
})

/** Whether the card was not read for that day: a report must not call it a day off. */
export function estHorsLecture(date: Date, joursLus: JoursLus | undefined): boolean {
  const jour = cleDateCivile(date)
  return joursLus !== undefined && (jour < joursLus.premier || joursLus.dernier < jour)
}
