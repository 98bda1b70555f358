import { deuxChiffres, heuresMinutes } from '../../shared/deuxChiffres'
import { locale, MINUTES_JOUR } from '../../shared/fuseaux'
import { localeAffichage } from './langues'

/** Creating a formatter costs far more than using it, and a year on the timeline writes 17,000 dates. */
const formateurs = new Map<string, Intl.DateTimeFormat>()

/** Writes dates as the speakers of an interface language do in Europe: "en" alone would put the month first. */
export function obtenirFormateur(langue: string, options: Intl.DateTimeFormatOptions = {}): Intl.DateTimeFormat {
  const cle = langue + JSON.stringify(options)
  let formateur = formateurs.get(cle)
  if (!formateur) {
    formateur = new Intl.DateTimeFormat(localeAffichage(langue), options)
    formateurs.set(cle, formateur)
  }
  return formateur
}

export const ecrireDate = (date: Date, langue: string, options: Intl.DateTimeFormatOptions) =>
  obtenirFormateur(langue, options).format(date)

/** HH:MM on the clock of a zone, else on that of this computer. */
export function formaterHeure(date: Date, fuseau?: string): string {
  if (fuseau) return locale(date.getTime(), fuseau).slice(11, 16)
  return horloge(date.getHours() * 60 + date.getMinutes())
}

/** Minutes of a day as HH:MM; those of the next day begin at 00:00 again. */
export const horloge = (minutes: number) => heuresMinutes(minutes % MINUTES_JOUR)

/** Whole minutes as "2h 05m". */
export const formaterDuree = (minutes: number) => `${Math.floor(minutes / 60)}h ${deuxChiffres(minutes % 60)}m`

/** An instant as a wall-clock date-time of its zone, the form in which periods and rows count days. */
export const dateNavigationService = (instant: Date, fuseau?: string): Date =>
  fuseau ? new Date(locale(instant.getTime(), fuseau)) : instant

export const minuteDuJour = (date: Date) => date.getHours() * 60 + date.getMinutes()

/** The midnight of this computer at which a day YYYY-MM-DD begins. */
export function minuitDuJour(jour: string): Date {
  const [annee = NaN, mois = NaN, quantieme = NaN] = jour.split('-').map(Number)
  return new Date(annee, mois - 1, quantieme)
}
