import { deuxChiffres } from '../../../shared/deuxChiffres'
import { HEURE, MINUTE } from '../../../shared/fuseaux'

/**
 * Lengths of time, in milliseconds: sums of the card's fractional minutes would drift across a limit.
 */

export interface Segment {
  debut: number
  fin: number
}

export const dureeDe = ({ debut, fin }: Segment) => fin - debut

export const dureeTotale = (segments: readonly Segment[]) =>
  segments.reduce((total, segment) => total + dureeDe(segment), 0)

/** The instant at which the segments together pass a limit; null when they never do. */
export function franchissement(segments: readonly Segment[], limite: number): number | null {
  let reste = limite
  for (const segment of segments) {
    if (dureeDe(segment) > reste) return segment.debut + reste
    reste -= dureeDe(segment)
  }
  return null
}

/** To the second: 56h00, 90h30m15s. */
export function dureeTexte(ms: number): string {
  const secondes = Math.round(ms / 1000) % 60
  return texteDuree(Math.round(ms / 1000) * 1000) + (secondes ? `m${deuxChiffres(secondes)}s` : '')
}

/** To the minute: 9h00. */
export function texteDuree(ms: number): string {
  const { heures, minutes } = enHeures(ms)
  return `${heures}h${deuxChiffres(minutes)}`
}

/** On a clock face: 09:05. */
export function texteHorloge(ms: number): string {
  const { heures, minutes } = enHeures(ms)
  return `${deuxChiffres(heures)}:${deuxChiffres(minutes)}`
}

/** Whole hours and the whole minutes that remain. */
export function enHeures(ms: number): { heures: number; minutes: number } {
  return { heures: Math.floor(ms / HEURE), minutes: Math.floor((ms % HEURE) / MINUTE) }
}
