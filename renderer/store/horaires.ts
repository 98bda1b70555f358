import type { ActiviteCarte } from '../../shared/activiteCarte'
import { locale, MINUTE } from '../../shared/fuseaux'

/** The local wall time of an instant, with its milliseconds when it has some. */
export function horlogeLocale(ms: number, fuseau: string): string {
  const millisecondes = ms % 1000
  return locale(ms, fuseau) + (millisecondes ? `.${String(millisecondes).padStart(3, '0')}` : '')
}

/** What a piece of a record says of its own time. */
export function horairesMorceau(debut: number, fin: number, debutLocal: string, finLocale: string) {
  const heure = debutLocal.slice(11, 16)
  return {
    Date: debutLocal.slice(0, 10),
    Heure: heure,
    HeureFin: finLocale.slice(11, 16),
    MinutesDepuisMinuit: Number(heure.slice(0, 2)) * 60 + Number(heure.slice(3)),
    DureeMinutes: (fin - debut) / MINUTE,
  } satisfies Partial<ActiviteCarte>
}

/** An end time as HH:MM:SS, where 24:00:00 is the midnight after the day; null for anything else. */
export function lireHeureFin(texte: string | null | undefined): string | null {
  const [, heures = '', minutes, secondes = '00'] =
    /^(\d{1,2}):([0-5]\d)(?::([0-5]\d))?$/.exec(texte?.trim() ?? '') ?? []
  const horloge = `${heures.padStart(2, '0')}:${minutes}:${secondes}`
  return heures && horloge <= '24:00:00' ? horloge : null
}
