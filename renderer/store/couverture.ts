import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { debutJour, MINUTE } from '../../shared/fuseaux'
import { debutCoherent } from './debuts'
import { jourSuivant } from './jourCivil'
import type { Plage } from './plages'
import { finDuJour } from './suiteActivites'

/** What a history tells about the moment at which a record of an older one began, under whatever day either holds it. */
export function decrireCouverture(parJour: ActivitesParJour, fuseau: string) {
  const plages: Plage[] = []
  /** Where records begin, and whether their end is known. */
  const debuts = new Map<number, boolean>()
  const minutes = new Set<string>()
  const cleMinute = (activite: ActiviteCarte, jour: string) => `${jour} ${activite.MinutesDepuisMinuit ?? 0}`

  for (const [jour, activites] of jours(parJour)) {
    const lendemain = jourSuivant(jour)
    // A damaged length must not hide the days that follow.
    const finJour = finDuJour(jour, activites.at(-1), parJour[lendemain], fuseau) || debutJour(lendemain, fuseau)
    for (const activite of activites) {
      const debut = debutCoherent(activite, fuseau)
      if (Number.isNaN(debut)) minutes.add(cleMinute(activite, jour))
      else debuts.set(debut, debuts.get(debut) || !!activite.DureeMinutes)
      const fin = Math.min(debut + (activite.DureeMinutes ?? 0) * MINUTE, finJour)
      if (fin > debut) plages.push({ debut, fin })
    }
  }
  const etendues = joindre(plages)

  /** Whether it says what went on. */
  function estRelue(activite: ActiviteCarte): boolean {
    const ms = debutCoherent(activite, fuseau)
    return etendues.some(({ debut, fin }) => debut <= ms && ms < fin)
  }

  /** The same, or one of its own records begins there. */
  function estConnue(activite: ActiviteCarte, jour: string): boolean {
    const ms = debutCoherent(activite, fuseau)
    return Number.isNaN(ms) ? minutes.has(cleMinute(activite, jour)) : debuts.has(ms) || estRelue(activite)
  }

  /** Whether one of its own records begins there whose end it does not know. */
  const estSansFin = (activite: ActiviteCarte): boolean => debuts.get(debutCoherent(activite, fuseau)) === false

  return { estRelue, estConnue, estSansFin }
}

/** Stretches of time without those that touch each other: of a whole reading few remain. */
function joindre(plages: Plage[]): Plage[] {
  const jointes: Plage[] = []
  for (const plage of plages.sort((a, b) => a.debut - b.debut)) {
    const derniere = jointes.at(-1)
    if (derniere && plage.debut <= derniere.fin) derniere.fin = Math.max(derniere.fin, plage.fin)
    else jointes.push(plage)
  }
  return jointes
}

export const estJournee = (activites: unknown): activites is ActiviteCarte[] =>
  Array.isArray(activites) && activites.length > 0

export const jours = (parJour: ActivitesParJour) =>
  Object.entries(parJour).filter(([, activites]) => estJournee(activites))
