import { estPeriodeInconnueHorsCarte } from '../../../shared/periodeInconnue'
import { estInfraction } from '../../analysis/catalogue'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { dureeMesure, mesurer } from '../../duties/mesures'
import { calculerDistancesParJour } from '../../store/distances'
import type { Historique } from '../../store/parHistorique'

export interface StatsMois {
  /** Minutes. */
  tempsConduite: number
  tempsTravail: number
  tempsDisponibilite: number
  infractionsCount: number
  kmParcourus: number
}

const TEMPS = { conduite: 'tempsConduite', travail: 'tempsTravail', disponibilite: 'tempsDisponibilite' } as const

/** The twelve months of a year. A record counts in the month in which it begins. */
export function calculerStatsParMois(
  activites: Historique,
  activitesDistance: Historique,
  infractions: readonly EvenementReglementaire[],
  annee: number,
  exemptRSE: boolean,
): StatsMois[] {
  const mois = Array.from({ length: 12 }, () => ({
    tempsConduite: 0,
    tempsTravail: 0,
    tempsDisponibilite: 0,
    infractionsCount: 0,
    kmParcourus: 0,
  }))
  const mesures = mesurer(activites)
  for (const [rang, { activite, debut, categorie }] of mesures.entries()) {
    if (!categorie || categorie === 'repos' || estPeriodeInconnueHorsCarte(activite)) continue
    const date = new Date(debut)
    const sien = date.getFullYear() === annee && mois[date.getMonth()]
    if (sien) sien[TEMPS[categorie]] += Math.max(0, dureeMesure(mesures, rang))
  }

  /** The month of a text that begins with YYYY-MM, when it is one of this year. */
  const trouver = (date: string) =>
    Number(date.slice(0, 4)) === annee ? mois[Number(date.slice(5, 7)) - 1] : undefined
  for (const [jour, distance] of calculerDistancesParJour(activitesDistance)) {
    const sien = trouver(jour)
    if (sien) sien.kmParcourus += distance
  }
  for (const infraction of infractions) {
    const sien = trouver(infraction.DateHeureDebutLocale)
    if (sien && estInfraction(infraction, exemptRSE)) sien.infractionsCount++
  }
  return mois
}
