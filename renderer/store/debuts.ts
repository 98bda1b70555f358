import type { ActiviteCarte } from '../../shared/activiteCarte'
import {
  decalageEcrit,
  decalageMinutes,
  type Instant,
  instant,
  lireHorloge,
  MINUTE,
  MINUTES_JOUR,
  premierInstant,
} from '../../shared/fuseaux'
import { estCoherente } from '../../shared/reconstructionHistorique'
import { jourPrecedent } from './jourCivil'

/**
 * When did this record begin? All answer an instant, or NaN. Days and periods on the wall clock take `obtenirDateHeure`.
 */

/** For what is drawn, cut or measured: knows the records that the driver added. */
export function instantDebut(activite: ActiviteCarte, fuseau: string): Instant {
  const { IsOverride, DateTimeUTC, DateTimeLocal } = activite
  // A manual activity knows only its local time, and repeats it where others have their UTC time.
  const localSeulement = IsOverride && DateTimeLocal && DateTimeUTC === `${DateTimeLocal}Z`
  // What the driver says of the night in which the clocks change counts, too.
  return localSeulement ? premierInstant(lireHorloge(DateTimeLocal), fuseau) : instant(activite, fuseau)
}

/**
 * For duties, which join records across midnight, in histories of every age; `continuation` tells that the record only
 * carries the day before into the new one.
 */
export function debutEtContinuation(
  activite: ActiviteCarte,
  fuseau: string,
): { debut: Instant; continuation: boolean } {
  const { DateTimeUTC, DateTimeLocal, Date: date } = activite
  const utc = instantDebut(activite, fuseau)
  const jour = (DateTimeLocal || date || '').slice(0, 10)
  if (minuitHistorique(activite, jour, utc)) {
    return { debut: instant({ DateTimeLocal: DateTimeLocal || `${jour}T00:00:00` }, fuseau), continuation: true }
  }
  if (DateTimeUTC || DateTimeLocal || !jour) return { debut: utc, continuation: false }
  return { debut: instant({ DateTimeLocal: `${jour}T${lireHeure(activite)}` }, fuseau), continuation: false }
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
function minuitHistorique(activite: ActiviteCarte, jour: string, utc: Instant): boolean {
  const { DateUTC, MinutesDepuisMinuit, Date: date, DateTimeUTC, DateTimeLocal } = activite
  if (DateUTC || MinutesDepuisMinuit !== 0 || !date || !jour || Number.isNaN(utc)) return false
  if (DateTimeLocal && DateTimeLocal.replace(' ', 'T') !== `${jour}T00:00:00`) return false
  const decalage = decalageEcrit(DateTimeUTC)
  if (decalage === undefined || Math.abs(decalage) >= 15 * 60) return false
  const veille = jourPrecedent(jour)
  return (date === jour || date === veille) && new Date(utc + decalage * MINUTE).toISOString().startsWith(veille)
}

/**
 * For merging and storing, where records of two readings meet, and for cutting them under what the driver added. Older
 * histories hold wrong UTC stamps, which a repair will put right: there the local one tells, in the zone of which the
 * offset is written.
 */
export function debutCoherent(activite: ActiviteCarte, fuseau: string): Instant {
  const debut = instant(activite, fuseau)
  if (estCoherente(activite, debut, fuseau)) return debut
  const { DateTimeLocal = '', DateTimeUTC } = activite
  const decalage = decalageEcrit(DateTimeUTC)
  // The offset at a wrong moment says less than the zone itself, where that is still the same one.
  return decalage === undefined || decalage === decalageMinutes(debut, fuseau)
    ? instant({ DateTimeLocal }, fuseau)
    : lireHorloge(DateTimeLocal) - decalage * MINUTE
}
