import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { instant, JOUR, MINUTE } from '../../../shared/fuseaux'
import { estCoherente } from '../../../shared/reconstructionHistorique'

/** A record with its start, read once for all checks. */
export interface ActiviteSituee {
  activite: ActiviteCarte
  /** NaN when it can't be read. */
  debut: number
  /** Whether the record's UTC and local stamps agree. */
  coherente: boolean
}

export interface ActiviteDatee extends ActiviteSituee {
  /** NaN when neither the record nor the next one tells the length. */
  fin: number
}

export function situerActivites(activites: readonly ActiviteCarte[], fuseau: string): ActiviteSituee[] {
  return activites.map((activite) => situer(activite, fuseau))
}

export function situer(activite: ActiviteCarte, fuseau: string): ActiviteSituee {
  const debut = instant(activite, fuseau)
  return { activite, debut, coherente: estCoherente(activite, debut, fuseau) }
}

export function regrouperParCarte(activites: readonly ActiviteSituee[]): Map<string, ActiviteSituee[]> {
  const parCarte = new Map<string, ActiviteSituee[]>()
  for (const situee of activites) {
    const carte = situee.activite.NumeroCarteConduite || ''
    const siennes = parCarte.get(carte)
    if (siennes) siennes.push(situee)
    else parCarte.set(carte, [situee])
  }
  return parCarte
}

/** Of records in order of start, those that repeat another one of the same instant are left out. */
export function sansRepetition(triees: readonly ActiviteSituee[], contenu: (situee: ActiviteSituee) => string) {
  const vus = new Set<string>()
  return triees.filter((situee, i) => {
    const seule = triees[i - 1]?.debut !== situee.debut
    if (seule) vus.clear()
    // Nearly every record stands alone at its instant: no text is written for it.
    if (seule && triees[i + 1]?.debut !== situee.debut) return true
    const texte = contenu(situee)
    return !vus.has(texte) && vus.add(texte)
  })
}

const DERNIER_INSTANT = 8.64e15

/** The records, in order of start, with their ends. */
export function dater(triees: readonly ActiviteSituee[]): ActiviteDatee[] {
  return triees.map((situee, i) => {
    const { activite, debut, coherente } = situee
    const ecart = (triees[i + 1]?.debut ?? NaN) - debut
    const duree = activite.DureeMinutes ?? (ecart <= JOUR ? ecart / MINUTE : NaN)
    const fin = debut + duree * MINUTE
    return { activite, debut, coherente, fin: duree > 0 && fin <= DERNIER_INSTANT ? fin : NaN }
  })
}
