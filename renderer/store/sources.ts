import type { ActiviteCarte } from '../../shared/activiteCarte'

/**
 * Rows draw pieces of records. What the driver changes on a piece is stored for the record it comes from, so each piece
 * leads back to it, for as long as the piece lives.
 */
const sourcesFragments = new WeakMap<ActiviteCarte, ActiviteCarte>()
const sourcesSegments = new WeakMap<ActiviteCarte, ActiviteCarte | null>()

export const lierFragment = (fragment: ActiviteCarte, activite: ActiviteCarte) =>
  sourcesFragments.set(fragment, obtenirSourceActiviteVehicule(activite))

export const lierSegment = (segment: ActiviteCarte, activite: ActiviteCarte | null) =>
  sourcesSegments.set(segment, activite && obtenirSourceActiviteVueService(activite))

/** The stored record of a piece of a day; any other record is its own source. */
export const obtenirSourceActiviteVehicule = (activite: ActiviteCarte): ActiviteCarte =>
  sourcesFragments.get(activite) ?? activite

/** The stored record of a duty's piece; null for time that no record covers, or several. */
export function obtenirSourceActiviteVueService(segment: ActiviteCarte): ActiviteCarte | null {
  const source = sourcesSegments.get(segment)
  return source === undefined ? obtenirSourceActiviteVehicule(segment) : source
}
