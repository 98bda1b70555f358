import { debutJour, JOUR, locale } from '../../shared/fuseaux'
import { cleDateCivile } from '../period/periode'
import { jourSuivant } from '../store/jourCivil'

export const jourLocal = (ms: number, fuseau: string) => locale(ms, fuseau).slice(0, 10)

/** The instants at which a period of the pages begins and ends in the driver's zone. */
export const bornesPeriode = (dateDebut: Date, dateFin: Date, fuseau: string) => ({
  debut: new Date(debutJour(cleDateCivile(dateDebut), fuseau)),
  fin: new Date(debutJour(cleDateCivile(dateFin), fuseau)),
})

/** The instant at which the next local day begins. */
export function prochainJour(ms: number, fuseau: string): number {
  const jour = jourLocal(ms, fuseau)
  const debut = debutJour(jourSuivant(jour), fuseau)
  // Clocks that go back just after midnight show the end of the old day once more.
  return debut > ms ? debut : chercherChangement(ms, ms + JOUR, (instant) => jourLocal(instant, fuseau) !== jour)
}

/** The first millisecond of what is not yet true at `avant` and true at `apres`. */
export function chercherChangement(avant: number, apres: number, estVrai: (ms: number) => boolean): number {
  while (apres - avant > 1) {
    const milieu = Math.floor((avant + apres) / 2)
    if (estVrai(milieu)) apres = milieu
    else avant = milieu
  }
  return apres
}

/** The midnights of this computer from the day of `debut` on, before `fin`. */
export function joursEntre(debut: Date, fin: Date): Date[] {
  const jours: Date[] = []
  const jour = new Date(debut.getFullYear(), debut.getMonth(), debut.getDate())
  while (jour < fin) {
    jours.push(new Date(jour))
    jour.setDate(jour.getDate() + 1)
  }
  return jours
}
