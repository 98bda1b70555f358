import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { obtenirSourceActiviteVueService } from '../../store/sources'

const identites = new WeakMap<ActiviteCarte, string>()
let derniere = 0

/** One name for all blocks that show the same stored record, in days and in duties; none where no record stands behind. */
export function identifierTransition(activite: ActiviteCarte): string | undefined {
  const source = obtenirSourceActiviteVueService(activite)
  if (!source) return undefined
  let identite = identites.get(source)
  if (!identite) {
    identite = String(++derniere)
    identites.set(source, identite)
  }
  return identite
}
