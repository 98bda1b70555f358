import type { ActiviteCarte } from '../../shared/activiteCarte'
import { MINUTE } from '../../shared/fuseaux'
import { dureeMesure, mesurer } from '../duties/mesures'
import { calculerDureesReposContinues } from '../duties/reposContinus'
import { COUPURE_SERVICE, type ServiceCivil } from '../duties/service'
import { cleDateCivile } from '../period/periode'
import { calculerDistancesParJour } from '../store/distances'
import { HEURE_DEBUT_NUIT_DEFAUT, HEURE_FIN_NUIT_DEFAUT } from '../store/parametres'
import { minuitDuJour } from '../texts/dates'
import { minutesDeNuitActivite } from './nuit'

/** One civil day of a summary; lengths are minutes. */
export interface ResumeJour {
  /** Midnight of the day, on this computer. */
  date: Date
  totalConduite: number
  totalTravail: number
  totalDisponibilite: number
  /** Driving, other work and availability. */
  totalTravailPlusConduite: number
  /** From the start to the end of the longest duty that begins on the day. */
  amplitude: number
  /** Breaks: rests of up to three hours. */
  totalRepos: number
  totalNuit: number
  distance: number
}

export const jourSansActivite = (date: Date, distance = 0): ResumeJour => ({
  date,
  totalConduite: 0,
  totalTravail: 0,
  totalDisponibilite: 0,
  totalTravailPlusConduite: 0,
  amplitude: 0,
  totalRepos: 0,
  totalNuit: 0,
  distance,
})

/** Time off that separates two duties, and from which a rest is no longer a break. */
export const SEUIL_VACATION = COUPURE_SERVICE

const TOTAUX = { conduite: 'totalConduite', travail: 'totalTravail', disponibilite: 'totalDisponibilite' } as const

/**
 * The days on which a record begins or the card counted kilometres, each with its totals.
 *
 * The distances may come from more than the period's records; `services` tells whose spans count in place of those
 * found here.
 */
export function calculerResumeParJour(
  activites: readonly ActiviteCarte[],
  heureDebutNuit = HEURE_DEBUT_NUIT_DEFAUT,
  heureFinNuit = HEURE_FIN_NUIT_DEFAUT,
  activitesDistance: readonly ActiviteCarte[] = activites,
  debutPeriode?: Date,
  finPeriode?: Date,
  services?: readonly ServiceCivil[],
): ResumeJour[] {
  const jours = new Map<string, ResumeJour>()
  const ouvrirJour = (cle: string) => {
    const jour = jours.get(cle) ?? jourSansActivite(minuitDuJour(cle))
    jours.set(cle, jour)
    return jour
  }

  // Lengths are those of the home page's cards, which follow the history's order: there, what the driver added by hand
  // stands last. Everything else here goes by time.
  const suite = mesurer(activites)
  const mesures = suite
    .map((mesure, rang) => ({ ...mesure, duree: Math.max(0, dureeMesure(suite, rang)) }))
    .sort((a, b) => a.debut - b.debut)
  const vacations: { debut: number; fin: number }[] = []
  for (const { activite, debut, categorie, duree } of mesures) {
    const date = new Date(debut)
    const jour = ouvrirJour(cleDateCivile(date))
    if (!categorie || categorie === 'repos') continue
    jour[TOTAUX[categorie]] += duree
    jour.totalTravailPlusConduite += duree
    jour.totalNuit += minutesDeNuitActivite(activite, date, duree, heureDebutNuit, heureFinNuit)
    const fin = debut + duree * MINUTE
    const derniere = vacations.at(-1)
    if (derniere && debut - derniere.fin < SEUIL_VACATION * MINUTE) derniere.fin = Math.max(derniere.fin, fin)
    else vacations.push({ debut, fin })
  }

  const triees = mesures.map(({ activite }) => activite)
  const durees = mesures.map(({ duree }) => duree)
  const reposContinus = calculerDureesReposContinues(triees, durees)
  for (const { activite, debut, duree } of mesures) {
    const repos = reposContinus.get(activite)
    if (repos !== undefined && repos <= SEUIL_VACATION) ouvrirJour(cleDateCivile(new Date(debut))).totalRepos += duree
  }

  for (const [cle, distance] of calculerDistancesParJour(activitesDistance)) {
    const minuit = minuitDuJour(cle)
    if ((debutPeriode && minuit < debutPeriode) || (finPeriode && minuit >= finPeriode)) continue
    ouvrirJour(cle).distance = distance
  }

  for (const { debut, fin } of services ?? vacations) {
    const jour = jours.get(cleDateCivile(new Date(debut)))
    if (jour) jour.amplitude = Math.max(jour.amplitude, Math.round((+fin - +debut) / MINUTE))
  }
  return [...jours.values()].sort((a, b) => +a.date - +b.date)
}
