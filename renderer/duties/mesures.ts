import type { ActiviteCarte } from '../../shared/activiteCarte'
import { type Categorie, categorieActiviteReleve } from '../../shared/categorie'
import { fuseauParDefaut, JOUR, MINUTE } from '../../shared/fuseaux'
import { estActiviteManuelle } from '../store/activiteManuelle'
import { obtenirDateHeure } from '../store/dateHeure'
import { type Historique, parHistorique } from '../store/parHistorique'
import { parcourirNuit } from './nuit'

/** A record with what every figure asks of it. The statistics count on the wall clock, as this computer's dates. */
export interface Mesure {
  activite: ActiviteCarte
  debut: number
  categorie: Categorie | undefined
}

/** In the order of the history. */
export const mesurer = parHistorique((activites): readonly Mesure[] =>
  activites.map((activite) => ({
    activite,
    debut: obtenirDateHeure(activite).getTime(),
    categorie: categorieActiviteReleve(activite),
  })),
)

/** Those that begin in a period, between two midnights of this computer. */
export function mesurerPeriode(historique: Historique, debutPeriode: Date, finPeriode: Date): Mesure[] {
  const [debut, fin] = [debutPeriode.getTime(), finPeriode.getTime()]
  return mesurer(historique).filter((mesure) => debut <= mesure.debut && mesure.debut < fin)
}

/** The length of a record in minutes, up to the next one of its list when it tells none. */
export function dureeMesure(suite: readonly Mesure[], rang: number): number {
  const { activite, debut } = suite[rang]!
  if (activite.DureeMinutes && activite.DureeMinutes > 0) return activite.DureeMinutes
  return Math.round(((mesureSuivante(suite, rang)?.debut ?? debut) - debut) / MINUTE)
}

/** The record that ends this one where it tells no end itself. */
export function mesureSuivante(suite: readonly Mesure[], rang: number): Mesure | undefined {
  const { activite, debut } = suite[rang]!
  // What the driver adds days later does not end the card's last record.
  const manuelle = estActiviteManuelle(activite)
  let suivante = suite[++rang]
  while (suivante && !manuelle && estActiviteManuelle(suivante.activite)) suivante = suite[++rang]
  // Nor does a reading that begins days later: what came in between nobody knows.
  return suivante && suivante.debut - debut <= JOUR ? suivante : undefined
}

/** The parts of availability, work and driving that lie in the night. */
export function listerTravailNuit(
  suite: readonly Mesure[],
  heureDebutNuit: number,
  heureFinNuit: number,
): { debut: number; minutes: number }[] {
  const fuseau = fuseauParDefaut()
  const parts: { debut: number; minutes: number }[] = []
  for (const [rang, { debut, categorie }] of suite.entries()) {
    if (!categorie || categorie === 'repos') continue
    const fin = debut + dureeMesure(suite, rang) * MINUTE
    parcourirNuit(debut, fin, fuseau, heureDebutNuit, heureFinNuit, (t, borne) =>
      parts.push({ debut: t, minutes: (borne - t) / MINUTE }),
    )
  }
  return parts
}

export const sommer = (nombres: readonly number[]) => nombres.reduce((somme, nombre) => somme + nombre, 0)
