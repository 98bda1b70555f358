import type { ActiviteCarte } from '../../shared/activiteCarte'
import { type Instant, instant, locale, MINUTE } from '../../shared/fuseaux'
import { lireHeureFin } from '../store/horaires'
import { jourSuivant } from '../store/jourCivil'

/** When a record ended: its start when nothing tells it; NaN when the record can't be used. */
export function lireFin(activite: ActiviteCarte, debut: Instant, fuseau: string): Instant {
  const { DureeMinutes, HeureFin } = activite
  if ((DureeMinutes ?? null) === null && HeureFin) return lireFinCivile(HeureFin, debut, fuseau) ?? debut
  return Math.round(debut + (DureeMinutes ?? 0) * MINUTE)
}

/** The first time after the start at which the local clock shows the end; null when that is not one instant. */
function lireFinCivile(heureFin: string, debut: Instant, fuseau: string): Instant | null {
  const lue = lireHeureFin(heureFin)
  if (!lue || Number.isNaN(debut)) return null
  const minuit = lue === '24:00:00'
  const horloge = minuit ? '00:00:00' : lue
  const [jour = '', heureDebut = ''] = locale(debut, fuseau).split('T')
  const lire = (date: string, heure = horloge) => instant({ DateTimeLocal: `${date}T${heure}` }, fuseau)

  const lendemain = minuit || horloge < heureDebut
  // An end "before" the start may also be the same night, with the clocks set back between them.
  if (lendemain && !minuit && Number.isNaN(lire(jour, heureDebut)) && Number.isNaN(lire(jour))) return null
  const fin = lire(lendemain ? jourSuivant(jour) : jour)
  return fin > debut ? fin : null
}
