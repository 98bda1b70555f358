import type { ActiviteCarte } from '../../shared/activiteCarte'
import { decalageEcrit, instant, locale, MINUTE, MINUTES_JOUR } from '../../shared/fuseaux'
import { jourPrecedent, jourSuivant } from '../store/jourCivil'
import { instantDebut } from './activiteManuelle'
import { lireHeureFin } from './horaires'

/** Where a stored record begins and ends, in histories of every age. */

/** The start, or NaN; `minuit` tells that the record only continues the day before. */
export function lireDebut(activite: ActiviteCarte, fuseau: string): { debut: number; minuit: boolean } {
  const { DateTimeUTC, DateTimeLocal, Date: date } = activite
  const utc = instantDebut(activite, fuseau)
  const jour = (DateTimeLocal || date || '').slice(0, 10)
  if (minuitHistorique(activite, jour, utc)) {
    return { debut: instant({ DateTimeLocal: DateTimeLocal || `${jour}T00:00:00` }, fuseau), minuit: true }
  }
  if (DateTimeUTC || DateTimeLocal || !jour) return { debut: utc, minuit: false }
  return { debut: instant({ DateTimeLocal: `${jour}T${lireHeure(activite)}` }, fuseau), minuit: false }
}

function lireHeure({ MinutesDepuisMinuit: minutes, Heure }: ActiviteCarte): string {
  if (Number.isInteger(minutes) && 0 <= minutes && minutes < MINUTES_JOUR) {
    return new Date(minutes * MINUTE).toISOString().slice(11, 19)
  }
  return Heure?.length === 5 ? `${Heure}:00` : Heure
}

/**
 * Older histories began each day with a copy of the record before midnight. Its UTC stamp still tells an instant of the
 * day before.
 */
function minuitHistorique(activite: ActiviteCarte, jour: string, utc: number): boolean {
  const { DateUTC, MinutesDepuisMinuit, Date: date, DateTimeUTC, DateTimeLocal } = activite
  if (DateUTC || MinutesDepuisMinuit !== 0 || !date || !jour || Number.isNaN(utc)) return false
  if (DateTimeLocal && DateTimeLocal.replace(' ', 'T') !== `${jour}T00:00:00`) return false
  const decalage = decalageEcrit(DateTimeUTC)
  if (decalage === undefined || Math.abs(decalage) >= 15 * 60) return false
  const veille = jourPrecedent(jour)
  return (date === jour || date === veille) && new Date(utc + decalage * MINUTE).toISOString().startsWith(veille)
}

/** The end, which is the start when nothing tells it; NaN when the record can't be used. */
export function lireFin(activite: ActiviteCarte, debut: number, fuseau: string): number {
  const { DureeMinutes, HeureFin } = activite
  if ((DureeMinutes ?? null) === null && HeureFin) return lireFinCivile(HeureFin, debut, fuseau) ?? debut
  return Math.round(debut + (DureeMinutes ?? 0) * MINUTE)
}

/** The first time after the start at which the local clock shows the end; null when that is not one instant. */
function lireFinCivile(heureFin: string, debut: number, fuseau: string): number | null {
  const lue = lireHeureFin(heureFin)
  if (!lue || Number.isNaN(debut)) return null
  const minuit = lue === '24:00:00'
  const horloge = minuit ? '00:00:00' : lue
  const [jour = '', heureDebut = ''] = locale(debut, fuseau).split('T')
  const lire = (date: string, heure = horloge) => instant({ DateTimeLocal: `${date}T${heure}` }, fuseau)

  const lendemain = minuit || horloge < heureDebut
  // An end "before" the start may also be the same night, with the clocks set back between them.
  if (lendemain && !minuit && Number.isNaN(lire(jour, heureDebut)) && Number.isNaN(lire(jour))) return null
  const fin = lire(lendemain ? jourSuivant(jour) : jour)
  return fin > debut ? fin : null
}
