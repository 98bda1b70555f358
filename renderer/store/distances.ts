import type { ActiviteCarte } from '../../shared/activiteCarte'
import { decalageEcrit, estJourReel, MINUTE } from '../../shared/fuseaux'
import { parHistorique } from './parHistorique'

/** Kilometres driven, by day of the card. */
export const calculerDistancesParJour = parHistorique((activites): ReadonlyMap<string, number> => {
  const distances = new Map<string, number>()
  for (const activite of activites) {
    const { DistanceJournee: distance } = corrigerDistanceMinuitHistorique(activite)
    if (!Number.isFinite(distance) || distance <= 0) continue
    const jour = obtenirJourDistance(activite)
    // The card repeats the day's total on every change of activity: keep the greatest, never add.
    if (jour && distance > (distances.get(jour) ?? 0)) distances.set(jour, distance)
  }
  return distances
})

/** Kilometres of the card days that begin in the period. */
export function calculerDistancePeriode(activites: readonly ActiviteCarte[], debut: Date, fin: Date): number {
  let total = 0
  for (const [jour, distance] of calculerDistancesParJour(activites)) {
    const [annee = 0, mois = 1, date = 1] = jour.split('-').map(Number)
    const minuit = new Date(annee, mois - 1, date)
    if (debut <= minuit && minuit < fin) total += distance
  }
  return total
}

/** The day to which the record's `DistanceJournee` belongs. */
export function obtenirJourDistance(activite: ActiviteCarte): string | null {
  return (
    jourValide(activite.DateUTC) ??
    jourValide(activite.Date) ??
    jourValide(activite.DateTimeUTCOriginal) ??
    jourValide(activite.DateTimeUTC) ??
    jourValide(activite.DateTimeLocal)
  )
}

export function jourValide(texte: string | null | undefined): string | null {
  const lu = /^(\d{4})-(\d{2})-(\d{2})/.exec(texte ?? '')
  return lu && estJourReel(Number(lu[1]), Number(lu[2]), Number(lu[3])) ? lu[0] : null
}

const HORLOGE_UTC = /^\d{4}-\d{2}-\d{2} \d{2}:\d{2}:\d{2} UTC /

/** Older histories copied the day's distance onto the midnight of the next day: there it counts nothing. */
export function corrigerDistanceMinuitHistorique(activite: ActiviteCarte): ActiviteCarte {
  if (!activite.DistanceJournee || activite.DateUTC || activite.MinutesDepuisMinuit !== 0) return activite
  if (!activite.DateTimeLocal || !activite.Date || activite.Date >= activite.DateTimeLocal.slice(0, 10)) return activite
  const utc = activite.DateTimeUTCOriginal ?? activite.DateTimeUTC
  const decalage = decalageEcrit(utc)
  if (decalage === undefined || !HORLOGE_UTC.test(utc)) return activite
  const debutEcrit = Date.parse(`${utc.slice(0, 19).replace(' ', 'T')}Z`) + decalage * MINUTE
  const debutLocal = Date.parse(`${activite.DateTimeLocal.replace(' ', 'T')}Z`)
  return debutEcrit < debutLocal ? { ...activite, DistanceJournee: 0 } : activite
}
