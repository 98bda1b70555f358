import type { ActiviteCarte } from '../../shared/activiteCarte'
import { MINUTE } from '../../shared/fuseaux'
import { dureeMesure, mesurer } from '../duties/mesures'
import { listerReposEntiers } from '../duties/reposEntiers'
import { COUPURE_SERVICE, type ServiceSitue } from '../duties/service'
import { cleDateCivile } from '../period/periode'
import { calculerDistancesParJour } from '../store/distances'
import { HEURE_DEBUT_NUIT_DEFAUT, HEURE_FIN_NUIT_DEFAUT } from '../store/parametres'
import { dateNavigationService, minuitDuJour } from '../texts/dates'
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
  /** Breaks: the rests inside duties. */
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
 * The whole history tells distances and how long rests last. `services` are the duties whose spans and breaks count; a
 * summary without them goes by the gaps between the records.
 */
export function calculerResumeParJour(
  activites: readonly ActiviteCarte[],
  heureDebutNuit = HEURE_DEBUT_NUIT_DEFAUT,
  heureFinNuit = HEURE_FIN_NUIT_DEFAUT,
  historique: readonly ActiviteCarte[] = activites,
  debutPeriode?: Date,
  finPeriode?: Date,
  services?: readonly ServiceSitue[],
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
  const vacations: Vacation[] = []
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

  const situees = services?.map(mettreALHeureMurale)
  const repos = listerReposEntiers(
    historique,
    mesures.map(({ activite }) => activite),
  )
  let rang = 0
  for (const [i, { debut, duree }] of mesures.entries()) {
    const minutes = repos[i]
    if (minutes === undefined) continue
    while (situees && rang < situees.length && situees[rang]!.fin <= debut) rang++
    const estPause = situees ? (situees[rang]?.debut ?? Number.POSITIVE_INFINITY) <= debut : minutes <= SEUIL_VACATION
    if (estPause) ouvrirJour(cleDateCivile(new Date(debut))).totalRepos += duree
  }

  for (const [cle, distance] of calculerDistancesParJour(historique)) {
    const minuit = minuitDuJour(cle)
    if ((debutPeriode && minuit < debutPeriode) || (finPeriode && minuit >= finPeriode)) continue
    ouvrirJour(cle).distance = distance
  }

  for (const { debut, fin, duree = fin - debut } of situees ?? vacations) {
    const jour = jours.get(cleDateCivile(new Date(debut)))
    if (jour) jour.amplitude = Math.max(jour.amplitude, Math.round(duree / MINUTE))
  }
  return [...jours.values()].sort((a, b) => +a.date - +b.date)
}

/** A duty by this computer's wall clock. Where the clocks change, it lasted longer or shorter than that clock tells. */
interface Vacation {
  debut: number
  fin: number
  duree?: number
}

function mettreALHeureMurale({ debut, fin, fuseau }: ServiceSitue): Vacation {
  const [de, a] = [debut, fin].map((date) => dateNavigationService(date, fuseau).getTime()) as [number, number]
  return { debut: de, fin: a, duree: fin.getTime() - debut.getTime() }
}
