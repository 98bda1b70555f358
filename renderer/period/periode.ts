import { deuxChiffres } from '../../shared/deuxChiffres'
import { JOUR } from '../../shared/fuseaux'
import { obtenirFormateur } from '../texts/dates'

import { majuscule } from '../texts/nommerMois'

/**
 * The period that all pages show, in the computer's own calendar: from its start, included, to its end, excluded.
 *
 * Days are calendar days: the one on which the clocks change lasts 23 or 25 hours.
 */
export interface Periode {
  modeVue: ModeVue
  /** The day, week, month or year shown is the one around this moment. */
  dateSelectionnee: Date
  dateDebut: Date
  dateFin: Date
}

export const ModeVue = {
  Jour: 'Jour',
  Semaine: 'Semaine',
  Mois: 'Mois',
  Annee: 'Annee',
  Personnalise: 'Personnalise',
} as const
export type ModeVue = (typeof ModeVue)[keyof typeof ModeVue]

/** The period with another mode or date. A bound keeps its object while its moment is the same: pages load by it. */
export function changerPeriode(periode: Periode, changement: Partial<Periode>): Periode {
  const suivante = { ...periode, ...changement }
  const [debut, fin] = bornes(suivante)
  return {
    ...suivante,
    dateDebut: debut.getTime() === periode.dateDebut.getTime() ? periode.dateDebut : debut,
    dateFin: fin.getTime() === periode.dateFin.getTime() ? periode.dateFin : fin,
  }
}

/** A period that was the current one when the driver chose it is so on any later day; every other one stays. */
export function suivreAujourdhui(periode: Periode, choisieLe: Date, maintenant: Date): Periode {
  const estActuelle = periode.dateDebut <= choisieLe && choisieLe < periode.dateFin
  if (!estActuelle || cleDateCivile(choisieLe) === cleDateCivile(maintenant)) return periode
  return changerPeriode(periode, { dateSelectionnee: maintenant })
}

function bornes({ modeVue, dateSelectionnee, dateDebut, dateFin }: Periode): [debut: Date, fin: Date] {
  const annee = dateSelectionnee.getFullYear()
  const mois = dateSelectionnee.getMonth()
  const jour = dateSelectionnee.getDate()
  switch (modeVue) {
    case 'Jour':
      return [new Date(annee, mois, jour), new Date(annee, mois, jour + 1)]
    case 'Semaine': {
      const lundi = jour - ((dateSelectionnee.getDay() + 6) % 7)
      return [new Date(annee, mois, lundi), new Date(annee, mois, lundi + 7)]
    }
    case 'Mois':
      return [new Date(annee, mois, 1), new Date(annee, mois + 1, 1)]
    case 'Annee':
      return [new Date(annee, 0, 1), new Date(annee + 1, 0, 1)]
    case 'Personnalise':
      return [dateDebut, dateFin]
    default:
      return modeVue satisfies never
  }
}

/** One period earlier or later. */
export function decalerPeriode(periode: Periode, sens: 1 | -1): Periode {
  const { modeVue, dateSelectionnee, dateDebut, dateFin } = periode
  switch (modeVue) {
    case 'Jour':
      return changerPeriode(periode, { dateSelectionnee: decalerJours(dateSelectionnee, sens) })
    case 'Semaine':
      return changerPeriode(periode, { dateSelectionnee: decalerJours(dateSelectionnee, 7 * sens) })
    case 'Mois':
      return changerPeriode(periode, {
        dateSelectionnee: changerMoisCivil(dateSelectionnee, dateSelectionnee.getMonth() + sens),
      })
    case 'Annee': {
      const date = new Date(dateSelectionnee)
      date.setFullYear(date.getFullYear() + sens)
      return changerPeriode(periode, { dateSelectionnee: date })
    }
    case 'Personnalise': {
      const duree = dateFin.getTime() - dateDebut.getTime()
      const decaler =
        estMinuit(dateDebut) && estMinuit(dateFin)
          ? (date: Date) => decalerJours(date, sens * Math.round(duree / JOUR))
          : (date: Date) => new Date(date.getTime() + sens * duree)
      return { ...periode, dateDebut: decaler(dateDebut), dateFin: decaler(dateFin) }
    }
    default:
      return modeVue satisfies never
  }
}

const estMinuit = (date: Date) => date.getTime() === new Date(date).setHours(0, 0, 0, 0)

function decalerJours(date: Date, jours: number): Date {
  const autre = new Date(date)
  autre.setDate(autre.getDate() + jours)
  return autre
}

/** The same day and time in another month of the date's year (-1: last December), or that month's last day. */
export function changerMoisCivil(date: Date, mois: number): Date {
  const autre = new Date(date)
  const dernierJour = new Date(date.getFullYear(), mois + 1, 0).getDate()
  autre.setMonth(mois, Math.min(date.getDate(), dernierJour))
  return autre
}

/** The local day, YYYY-MM-DD. */
export function cleDateCivile(date: Date): string {
  return `${date.getFullYear()}-${deuxChiffres(date.getMonth() + 1)}-${deuxChiffres(date.getDate())}`
}

/** The period as the pages name it; `du` and `au` stand before the two dates of a custom one. */
export function libellePeriode(periode: Periode, langue: string, du: string, au: string): string {
  const { modeVue, dateSelectionnee, dateDebut, dateFin } = periode
  const formater = (options: Intl.DateTimeFormatOptions) => new Intl.DateTimeFormat(langue, options)
  const dernierJour = new Date(dateFin.getTime() - 1)
  switch (modeVue) {
    case 'Jour':
      return majuscule(
        formater({ weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' }).format(dateSelectionnee),
      )
    case 'Semaine':
      return formater({ day: 'numeric', month: 'short', year: 'numeric' }).formatRange(dateDebut, dernierJour)
    case 'Mois':
      return majuscule(formater({ month: 'long', year: 'numeric' }).format(dateSelectionnee))
    case 'Annee':
      return String(dateSelectionnee.getFullYear())
    case 'Personnalise': {
      const jours = obtenirFormateur(langue)
      return `${du} ${jours.format(dateDebut)} ${au} ${jours.format(dernierJour)}`
    }
    default:
      return modeVue satisfies never
  }
}
