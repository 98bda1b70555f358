import type { ActiviteCarte } from '../../shared/activiteCarte'
import { joursEntre } from '../duties/jours'
import type { Service } from '../duties/service'
import { cleDateCivile } from '../period/periode'
import { obtenirDateHeure } from '../store/dateHeure'
import { dateNavigationService } from '../texts/dates'

/** One row of the timeline: a civil day, or a duty. */
export interface LigneTimeline {
  cle: string
  /** The day's midnight, or the wall-clock start of the duty. */
  date: Date
  jour: string
  service?: Service
  /** The days of the row whose night the driver spent away from home. */
  nuits: Date[]
}

export interface LignesPeriode {
  lignes: LigneTimeline[]
  /** The days whose notes are listed under the rows. */
  joursNotes: Date[]
}

export function construireLignesJours(debut: Date, fin: Date, datesDecouches: ReadonlySet<string>): LignesPeriode {
  const jours = joursEntre(debut, fin)
  return { lignes: jours.map((date) => creerLigneJour(date, datesDecouches)), joursNotes: jours }
}

/** The duties, with a row for each night away from home that belongs to none of them. */
export function construireLignesServices(
  services: readonly Service[],
  debut: Date,
  fin: Date,
  datesDecouches: ReadonlySet<string>,
): LignesPeriode {
  const jours = new Map<string, Date>()
  const lignes = services.map((service): LigneTimeline => {
    const date = dateNavigationService(service.debut, service.fuseau)
    const couverts = joursEntre(date, dateNavigationService(service.fin, service.fuseau))
    for (const jour of couverts) jours.set(cleDateCivile(jour), jour)
    const nuits = couverts.filter((jour) => datesDecouches.has(cleDateCivile(jour)))
    return { cle: service.id, date, jour: cleDateCivile(date), service, nuits }
  })
  for (const date of joursEntre(debut, fin)) {
    const ligne = creerLigneJour(date, datesDecouches)
    if (jours.has(ligne.jour)) continue
    jours.set(ligne.jour, date)
    if (ligne.nuits.length > 0) lignes.push(ligne)
  }
  return {
    lignes: lignes.sort((a, b) => a.date.getTime() - b.date.getTime()),
    joursNotes: [...jours.values()].sort((a, b) => a.getTime() - b.getTime()),
  }
}

function creerLigneJour(date: Date, datesDecouches: ReadonlySet<string>): LigneTimeline {
  const jour = cleDateCivile(date)
  return { cle: jour, date, jour, nuits: datesDecouches.has(jour) ? [date] : [] }
}

/** The records of each day on which they begin, in the order in which they come. */
export function grouperParJour(activites: readonly ActiviteCarte[]): Map<string, ActiviteCarte[]> {
  const jours = new Map<string, ActiviteCarte[]>()
  for (const activite of activites) {
    const jour = cleDateCivile(obtenirDateHeure(activite))
    const groupe = jours.get(jour)
    if (groupe) groupe.push(activite)
    else jours.set(jour, [activite])
  }
  return jours
}
