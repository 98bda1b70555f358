import type { ActiviteCarte } from '../../shared/activiteCarte'
import { type Instant, locale, utcAffiche } from '../../shared/fuseaux'
import { horairesMorceau } from './horaires'

/**
 * Pages draw pieces of records. What the driver changes on a piece is stored for the record it comes from, so each piece
 * leads back to it, for as long as the piece lives.
 */
const origines = new WeakMap<ActiviteCarte, ActiviteCarte>()
const sourcesSegments = new WeakMap<ActiviteCarte, ActiviteCarte | null>()

/** The part of a record between two instants. */
export function creerFragment(activite: ActiviteCarte, debut: Instant, fin: Instant, fuseau: string): ActiviteCarte {
  const debutLocal = locale(debut, fuseau)
  const fragment = {
    ...activite,
    ...horairesMorceau(debut, fin, debutLocal, locale(fin, fuseau)),
    DateTimeUTC: utcAffiche(debut, fuseau),
    DateTimeLocal: debutLocal.replace('T', ' '),
    Vehicule: activite.Vehicule && { ...activite.Vehicule },
  }
  origines.set(fragment, activite)
  return fragment
}

export const lierSegment = (segment: ActiviteCarte, activite: ActiviteCarte | null) =>
  sourcesSegments.set(segment, activite && obtenirSourceActiviteVueService(activite))

/** A record or piece, then what it was cut from, up to the stored record. */
export function* remonterOrigines(activite: ActiviteCarte): Generator<ActiviteCarte, void> {
  for (let origine: ActiviteCarte | undefined = activite; origine; origine = origines.get(origine)) yield origine
}

/** The stored record of a piece of a day; any other record is its own source. */
export function obtenirSourceActiviteVehicule(activite: ActiviteCarte): ActiviteCarte {
  let source = activite
  for (const origine of remonterOrigines(activite)) source = origine
  return source
}

/** The stored record of a duty's piece; null for time that no record covers, or several. */
export function obtenirSourceActiviteVueService(segment: ActiviteCarte): ActiviteCarte | null {
  const source = sourcesSegments.get(segment)
  return source === undefined ? obtenirSourceActiviteVehicule(segment) : source
}
