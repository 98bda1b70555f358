import type { ActiviteCarte, TypeActivite } from '../shared/activiteCarte'
import { locale, MINUTE, utcAffiche } from '../shared/fuseaux'

/**
 * Histories in one line: "C4h30 R45 C2h" is driving, a break and driving, without a gap.
 *
 * C drives, T works, D is available, R rests; a length is hours and minutes (4h30, 2h, 45), none for what is still
 * going on. A letter behind it tells the card's state: e in a crew, f aboard a ferry, x out and not filled in, a out
 * without more; otherwise in, with one driver. "3{C4h R11h}" repeats.
 */
const ACTIVITES: Record<string, { Type: TypeActivite; Activite: string }> = {
  R: { Type: 0, Activite: 'Pause' },
  D: { Type: 1, Activite: 'Disponibilité' },
  T: { Type: 2, Activite: 'Travail' },
  C: { Type: 3, Activite: 'Conduite' },
}

const STATUTS: Record<string, string> = {
  '': 'Carte insérée (Conducteur seul)',
  e: 'Carte insérée (Équipage)',
  f: 'Carte insérée (Ferry)',
  x: 'Carte retirée (Période non renseignée)',
  a: 'Carte retirée',
}

export function lireNotation(notation: string, debut: string, fuseau = 'Europe/Paris'): ActiviteCarte[] {
  let instant = Date.parse(debut)
  return repeter(notation).map((mot) => {
    const [, lettre, heures, minutes, statut = ''] = /^([RDTC])(?:(\d+)h)?(\d+)?([efxa]?)$/.exec(mot) ?? []
    if (!lettre) throw new Error(`Notation inconnue : ${mot}`)
    const activite = decrire(instant, fuseau, lettre, statut)
    if (!heures && !minutes) return activite
    const DureeMinutes = Number(heures ?? 0) * 60 + Number(minutes ?? 0)
    instant += DureeMinutes * MINUTE
    return { ...activite, DureeMinutes }
  })
}

/** Records as a history file holds them. */
export function parJour(activites: readonly ActiviteCarte[]) {
  const jours: Record<string, ActiviteCarte[]> = {}
  for (const activite of activites) jours[activite.Date] = [...(jours[activite.Date] ?? []), activite]
  return jours
}

function repeter(notation: string): string[] {
  const depliee = notation.replace(/(\d+)\{([^{}]*)\}/g, (_, fois: string, suite: string) =>
    `${suite} `.repeat(Number(fois)),
  )
  return depliee === notation ? notation.split(' ').filter(Boolean) : repeter(depliee)
}

function decrire(debut: number, fuseau: string, lettre: string, statut: string): ActiviteCarte {
  const local = locale(debut, fuseau)
  return {
    Date: local.slice(0, 10),
    DateTimeUTC: utcAffiche(debut, fuseau),
    DateTimeLocal: local.replace('T', ' '),
    ...(ACTIVITES[lettre] as (typeof ACTIVITES)[string]),
    Conducteur: 'Conducteur principal',
    StatutCarte: STATUTS[statut] as string,
    Heure: local.slice(11, 16),
    MinutesDepuisMinuit: Number(local.slice(11, 13)) * 60 + Number(local.slice(14, 16)),
    DistanceJournee: 0,
    NumeroCarteConduite: 'TEST0000000012',
    HeureFin: null,
    Vehicule: null,
  }
}
