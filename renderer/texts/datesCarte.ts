import { JOUR } from '../../shared/fuseaux'
import i18n, { localeAffichage } from './index'

const TRENTE_JOURS_MS = 30 * JOUR

/** A date of a driver's card in the language on screen. A calendar day is the same day in every time zone. */
export function formatDateString(texte: string | null | undefined): string {
  if (!texte) return 'N/A'
  const instant = Date.parse(texte)
  if (!Number.isNaN(instant)) return ecrire(new Date(instant), /^\d{4}-\d\d-\d\d$/.test(texte) ? 'UTC' : undefined)
  const [annee, mois, jour] = (texte.split('T')[0] ?? '').split('-').map(Number)
  return annee && mois && jour ? ecrire(new Date(annee, mois - 1, jour)) : texte
}

const ecrire = (date: Date, timeZone?: string) =>
  date.toLocaleDateString(localeAffichage(i18n.language), {
    day: '2-digit',
    month: '2-digit',
    year: 'numeric',
    timeZone,
  })

/** A date that cannot be read has not expired, nor will it soon. */
export const isDateExpired = (texte: string | null | undefined) => tempsRestant(texte) < 0

export function isDateExpiringSoon(texte: string | null | undefined): boolean {
  const reste = tempsRestant(texte)
  return reste > 0 && reste < TRENTE_JOURS_MS
}

const tempsRestant = (texte: string | null | undefined) => Date.parse(texte ?? '') - Date.now()
