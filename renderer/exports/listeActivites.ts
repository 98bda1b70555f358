import type { ActiviteCarte } from '../../shared/activiteCarte'
import { mesurer, mesureSuivante } from '../duties/mesures'
import { obtenirDateHeureFin } from '../store/dateHeure'
import { minutesDeNuitActivite } from './nuit'

/** A record as lists print it. */
export interface LigneActivite {
  debut: Date
  fin: Date | null
  /** The French label under which it is added up. */
  libelle: string
  minutes: number
  nuit: number
  plaque: string
}

/** A period's records in the order of their start, and the minutes of each label in the order in which labels appear. */
export function listerActivites(
  activites: readonly ActiviteCarte[],
  nommer: (activite: ActiviteCarte) => string,
  heureDebutNuit?: number,
  heureFinNuit?: number,
) {
  const suite = [...mesurer(activites)].sort((a, b) => a.debut - b.debut)
  const totaux = new Map<string, number>()
  let totalNuit = 0
  const lignes = suite.map(({ activite, debut: instant }, rang): LigneActivite => {
    const debut = new Date(instant)
    const libelle = nommer(activite)
    const minutes = activite.DureeMinutes || 0
    const nuit = minutesDeNuitActivite(activite, debut, minutes, heureDebutNuit, heureFinNuit)
    totaux.set(libelle, (totaux.get(libelle) ?? 0) + minutes)
    totalNuit += nuit
    const plaque = activite.Vehicule?.Immatriculation ?? ''
    return {
      debut,
      fin: obtenirDateHeureFin(activite, mesureSuivante(suite, rang)?.activite),
      libelle,
      minutes,
      nuit,
      plaque,
    }
  })
  return { lignes, totaux, totalNuit }
}
