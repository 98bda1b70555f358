import { deuxChiffres } from '../../shared/deuxChiffres'
import { JOUR } from '../../shared/fuseaux'
import { langueSupportee, localeAffichage } from '../texts'
import { ecrireDate } from '../texts/dates'
import { ecrireMontant } from '../texts/ecrireMontant'

/** How reports write numbers, lengths and dates. */

const nombres = new Map<string, Intl.NumberFormat>()

/** A number as the language writes it. Its formatter is kept: a report holds thousands. */
export function formaterNombre(nombre: number, lang: string | undefined, options: Intl.NumberFormatOptions): string {
  const cle = localeAffichage(lang) + JSON.stringify(options)
  let format = nombres.get(cle)
  if (!format) {
    format = new Intl.NumberFormat(localeAffichage(lang), options)
    nombres.set(cle, format)
  }
  return format.format(nombre)
}

const DEUX_DECIMALES = { minimumFractionDigits: 2, maximumFractionDigits: 2, useGrouping: false }

/** Minutes as hours and minutes, or as hours with two decimals. */
export function formaterHeuresExport(minutes: number, decimal = false, lang?: string): string {
  if (decimal) return `${formaterNombre(minutes / 60, lang, DEUX_DECIMALES)} h`
  const entieres = Math.round(minutes)
  const [heures, reste] = [Math.floor(entieres / 60), entieres % 60]
  const mm = deuxChiffres(reste)
  switch (langueSupportee(lang)) {
    case 'pt':
    case 'es':
      return reste > 0 ? `${heures} h ${mm} min` : `${heures} h`
    case 'de':
    case 'pl':
      return `${heures}:${mm} h`
    default:
      return reste > 0 ? `${heures}h${mm}` : `${heures}h`
  }
}

export const formaterEuros = (centimes: number, lang = 'fr') => ecrireMontant(centimes / 100, lang)

const JOUR_MOIS_ANNEE = { day: '2-digit', month: '2-digit', year: 'numeric' } as const

/** The day of a wall-clock date-time, such as 05/03/2024. */
export const formaterDate = (date: Date, locale: string) => ecrireDate(date, locale, JOUR_MOIS_ANNEE)

/** A day YYYY-MM-DD, which is the same on every computer. */
export const formaterDateFrais = (jour: string, lang?: string) =>
  ecrireDate(new Date(`${jour}T12:00:00Z`), localeAffichage(lang), { ...JOUR_MOIS_ANNEE, timeZone: 'UTC' })

/** The moment of an export, with the day in full. */
export const formaterMoment = (date: Date, lang?: string) =>
  ecrireDate(date, localeAffichage(lang), { dateStyle: 'full', timeStyle: 'short' })

/** The first and the last day of a period whose end is excluded. */
export const formaterPeriode = (debut: Date, fin: Date, locale: string) =>
  `${formaterDate(debut, locale)} - ${formaterDate(dernierInstant(fin), locale)}`

export const dernierInstant = (fin: Date) => new Date(fin.getTime() - 1)

/** Whether a period is exactly one month of the calendar. */
export function estMoisCivilComplet(debut: Date, fin: Date): boolean {
  const [annee, mois] = [debut.getFullYear(), debut.getMonth()]
  return +debut === +new Date(annee, mois, 1) && +fin === +new Date(annee, mois + 1, 1)
}

/** The day of a wall-clock date-time as a number: the next day is one more. */
export const jourCivil = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / JOUR
