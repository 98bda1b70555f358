import type { ActiviteCarte } from '../../shared/activiteCarte'
import { type Instant, instantLocal, locale, MINUTE, MINUTES_JOUR } from '../../shared/fuseaux'
import { debutCoherent } from './debuts'
import { obtenirJourDistance } from './distances'
import { jourSuivant } from './jourCivil'
import { memeAttributionVehicule } from './vehicules'

/** Records of one day that follow each other. */

/** The instant at which a local day begins; NaN where the clocks change at midnight. */
export const minuitLocal = (jour: string, fuseau: string): Instant =>
  instantLocal(Date.parse(`${jour}T00:00:00Z`), fuseau)

/** Whether the record was stored in another zone: the setting changed, or the computer was taken abroad. */
export function estAilleurs(activite: ActiviteCarte, fuseau: string): boolean {
  const debut = debutCoherent(activite, fuseau)
  return !!activite.DateTimeLocal && !!debut && locale(debut, fuseau) !== activite.DateTimeLocal.replace(' ', 'T')
}

/** When the last record of a day ends, if the next day is known: at midnight, where a record of that day takes over. */
export function finDuJour(
  jour: string,
  derniere: ActiviteCarte | undefined,
  lendemain: readonly ActiviteCarte[] | undefined,
  fuseau: string,
): Instant {
  if (!derniere || !lendemain?.[0]) return NaN
  const minuit = minuitLocal(jourSuivant(jour), fuseau)
  // A reading that ended in the evening says nothing of a night after which another one begins.
  if (!derniere.DureeMinutes && debutCoherent(lendemain[0], fuseau) > minuit) return NaN
  if (!Number.isNaN(minuit) && !estAilleurs(lendemain[0], fuseau)) return minuit
  // No record marks a midnight that the clocks skip or repeat, nor that of a day stored in another zone.
  const debut = debutCoherent(derniere, fuseau)
  return lendemain.map((activite) => debutCoherent(activite, fuseau)).find((suivant) => suivant > debut) ?? NaN
}

/**
 * Gives each record of a day the length until the next one, in place. Where no end is known none is kept.
 *
 * With `garderFins`, for a day put together from two histories, a record that ends before the next one begins keeps its
 * end, and one whose end neither knows gets none: what came then nobody knows.
 */
export function recalculerDurees(
  activites: readonly ActiviteCarte[],
  jour: string,
  lendemain: readonly ActiviteCarte[] | undefined,
  fuseau: string,
  { garderFins = false } = {},
): void {
  const finJour = finDuJour(jour, activites.at(-1), lendemain, fuseau)
  let debut = activites[0] ? debutCoherent(activites[0], fuseau) : NaN
  for (const [i, activite] of activites.entries()) {
    const suivante = activites[i + 1]
    const fin = suivante ? debutCoherent(suivante, fuseau) : finJour
    // Where the next day was stored in another zone, it may begin before this record does: that ends nothing.
    const depasse = debut <= fin && fin < debut + (activite.DureeMinutes ?? 0) * MINUTE
    const estOuverte = !activite.DureeMinutes && !!suivante && !Number.isNaN(debut)
    if (garderFins && (estOuverte || (activite.DureeMinutes && !depasse))) {
      debut = fin
      continue
    }
    if (fin > debut) {
      activite.DureeMinutes = (fin - debut) / MINUTE
      activite.HeureFin = locale(fin, fuseau).slice(11, 16)
    } else if (Number.isNaN(debut) && (suivante || !Number.isNaN(finJour))) {
      // Older records may tell no more than their minute.
      activite.DureeMinutes =
        (suivante ? (suivante.MinutesDepuisMinuit ?? 0) : MINUTES_JOUR) - (activite.MinutesDepuisMinuit ?? 0)
    } else {
      delete activite.DureeMinutes
      activite.HeureFin = null
    }
    debut = fin
  }
}

/** Whether two records say the same of the driver, his card and his vehicle. */
export function memeNature(a: ActiviteCarte, b: ActiviteCarte): boolean {
  return (
    a.Type === b.Type &&
    (a.Activite ?? '') === (b.Activite ?? '') &&
    a.StatutCarte === b.StatutCarte &&
    a.Conducteur === b.Conducteur &&
    a.NumeroCarteConduite === b.NumeroCarteConduite &&
    memeAttributionVehicule(a.Vehicule, b.Vehicule) &&
    obtenirJourDistance(a) === obtenirJourDistance(b)
  )
}

/** One record in place of several that say the same without a gap, such as the two halves of a rest. */
export function fusionnerConsecutivesDeMemeType(activites: readonly ActiviteCarte[], fuseau: string): ActiviteCarte[] {
  const reunies: ActiviteCarte[] = []
  let fin = NaN
  for (const activite of activites) {
    const debut = debutCoherent(activite, fuseau)
    const precedente = reunies.at(-1)
    if (precedente?.DureeMinutes && fin === debut && memeNature(precedente, activite)) {
      if (activite.DureeMinutes) precedente.DureeMinutes += activite.DureeMinutes
      else delete precedente.DureeMinutes
      precedente.HeureFin = activite.HeureFin
      precedente.DistanceJournee = Math.max(precedente.DistanceJournee || 0, activite.DistanceJournee || 0)
    } else {
      reunies.push({ ...activite })
    }
    fin = debut + (activite.DureeMinutes ?? NaN) * MINUTE
  }
  return reunies
}
