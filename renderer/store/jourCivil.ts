import { jourValide } from './distances'

/** Whether a value has the form YYYY-MM-DD; the calendar is not asked. */
export const dateKey = (valeur: unknown): valeur is string =>
  typeof valeur === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(valeur)

/** Whether a value is the text YYYY-MM-DD of a day that exists. */
export const estJourCivil = (valeur: unknown): valeur is string => dateKey(valeur) && jourValide(valeur) === valeur

/** The calendar day before or after; an empty text for what is no day. */
export const jourSuivant = (jour: string): string => decalerJour(jour, 1)
export const jourPrecedent = (jour: string): string => decalerJour(jour, -1)

export function decalerJour(jour: string, jours: number): string {
  const date = new Date(`${jour}T00:00:00Z`)
  date.setUTCDate(date.getUTCDate() + jours)
  return Number.isNaN(date.getTime()) ? '' : date.toISOString().slice(0, 10)
}
