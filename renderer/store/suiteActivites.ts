import type { ActiviteCarte } from '../../shared/activiteCarte'
import { instant, instantLocal, locale, MINUTE } from '../../shared/fuseaux'
import { obtenirJourDistance } from './distances'
import { jourSuivant } from './jourCivil'
import { decouperActivitesSelonVehicules, memeAttributionVehicule } from './vehicules'

/** Records of one day that follow each other. */

/** The instant at which a local day begins; NaN where the clocks change at midnight. */
export const minuitLocal = (jour: string, fuseau: string): number =>
  instantLocal(Date.parse(`${jour}T00:00:00Z`), fuseau)

/**
 * Gives each record the length until the next one, in place; the last one lasts until midnight when the next day is
 * known. Where no end is known none is kept.
 */
export function recalculerDurees(
  activites: readonly ActiviteCarte[],
  lendemainConnu: boolean,
  jour: string,
  fuseau: string,
): void {
  const minuit = lendemainConnu ? minuitLocal(jourSuivant(jour), fuseau) : NaN
  let debut = activites[0] ? instant(activites[0], fuseau) : NaN
  for (const [i, activite] of activites.entries()) {
    const suivante = activites[i + 1]
    const fin = suivante ? instant(suivante, fuseau) : minuit
    if (fin > debut) {
      activite.DureeMinutes = (fin - debut) / MINUTE
      activite.HeureFin = locale(fin, fuseau).slice(11, 16)
    } else if (Number.isNaN(debut) && (suivante || lendemainConnu)) {
      // Older records may tell no more than their minute.
      activite.DureeMinutes =
        (suivante ? (suivante.MinutesDepuisMinuit ?? 0) : 1440) - (activite.MinutesDepuisMinuit ?? 0)
    } else {
      delete activite.DureeMinutes
      activite.HeureFin = null
    }
    debut = fin
  }
}

/** The records of a day cut where the use of their vehicle ends. */
export function decouperJournee(
  activites: readonly ActiviteCarte[],
  premiereDuLendemain: ActiviteCarte | undefined,
  fuseau: string,
): ActiviteCarte[] {
  const journee = decouperActivitesSelonVehicules(activites, fuseau)
  const derniere = journee.at(-1)
  if (!premiereDuLendemain || !derniere || derniere.DureeMinutes) return journee
  // Where the clocks skip or repeat midnight no record marks it: the last one goes on until the first of the next day.
  const duree = instant(premiereDuLendemain, fuseau) - instant(derniere, fuseau)
  if (duree > 0) Object.assign(derniere, { DureeMinutes: duree / MINUTE, HeureFin: premiereDuLendemain.Heure })
  return journee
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
