import type { ActiviteCarte } from './activiteCarte'
import { heuresMinutes } from './deuxChiffres'

/** Instants and time zones. */

/** Milliseconds since 1970 UTC. NaN means that there is none, and fails every comparison. */
export type Instant = number & { readonly horloge?: 'utc' }

/** What a clock on the wall shows, in milliseconds as if it were UTC. A plain number fits both, one never the other. */
export type HeureMurale = number & { readonly horloge?: 'murale' }

export const MINUTE = 60_000
export const HEURE = 60 * MINUTE
export const MINUTES_JOUR = 24 * 60
export const JOUR = MINUTES_JOUR * MINUTE

interface Fuseau {
  format: Intl.DateTimeFormat | null
  /** Offset of each UTC day whose two ends agree: no zone changes its clock twice in a day. */
  decalages: Map<number, number>
}

/** Creating a formatter costs about ten times as much as using it: one per zone name, for the life of the process. */
const fuseaux = new Map<string, Fuseau>()

function obtenirFuseau(nom: string): Fuseau {
  let fuseau = fuseaux.get(nom)
  if (!fuseau) {
    fuseau = { format: creerFormat(nom), decalages: new Map() }
    fuseaux.set(nom, fuseau)
  }
  return fuseau
}

function creerFormat(nom: string): Intl.DateTimeFormat | null {
  if (!nom) return null
  try {
    return new Intl.DateTimeFormat('en-US', {
      timeZone: nom,
      hourCycle: 'h23',
      year: 'numeric',
      month: '2-digit',
      day: '2-digit',
      hour: '2-digit',
      minute: '2-digit',
      second: '2-digit',
    })
  } catch {
    return null
  }
}

/** The computer's zone. */
export function fuseauParDefaut(): string {
  try {
    return new Intl.DateTimeFormat().resolvedOptions().timeZone || 'UTC'
  } catch {
    return 'UTC'
  }
}

/** Whether the zone exists; without a name it is the computer's. */
export function fuseauValide(fuseau?: string): boolean {
  return fuseau === undefined || obtenirFuseau(fuseau).format !== null
}

/** The zone's offset at an instant, east of UTC positive. An unknown zone gives the computer's own offset. */
export function decalageMinutes(ms: Instant, fuseau: string): number {
  const { format, decalages } = obtenirFuseau(fuseau)
  if (!Number.isFinite(ms)) return 0
  if (!format) return -new Date(ms).getTimezoneOffset()
  const jour = Math.floor(ms / JOUR)
  const connu = decalages.get(jour)
  if (connu !== undefined) return connu
  const debut = mesurerDecalage(format, jour * JOUR)
  if (debut !== mesurerDecalage(format, (jour + 1) * JOUR)) return mesurerDecalage(format, ms)
  decalages.set(jour, debut)
  return debut
}

function mesurerDecalage(format: Intl.DateTimeFormat, ms: Instant): number {
  const lu: Record<string, number> = {}
  for (const { type, value } of format.formatToParts(ms)) lu[type] = Number(value)
  const { year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0 } = lu
  return Math.round((Date.UTC(year, month - 1, day, hour, minute, second) - ms) / MINUTE)
}

const DATE_HEURE = /^\d{4}-\d{2}-\d{2}[ T]\d{2}:\d{2}:\d{2}/

/** Whether a text begins with a date and a time that exist. */
export function dateValide(texte: string): boolean {
  return !Number.isNaN(lireHorloge(texte))
}

/** The date and time with which a text begins, read as if they were UTC. */
export function lireHorloge(texte: string): HeureMurale {
  if (!DATE_HEURE.test(texte)) return NaN
  // All that is computed from a history begins here: groups in the pattern would take five times as long.
  const lire = (place: number) => (texte.charCodeAt(place) - 48) * 10 + texte.charCodeAt(place + 1) - 48
  const [annee, mois, jour] = [lire(0) * 100 + lire(2), lire(5), lire(8)]
  const [heure, minute, seconde] = [lire(11), lire(14), lire(17)]
  if (heure > 23 || minute > 59 || seconde > 59 || !estJourReel(annee, mois, jour)) return NaN
  return Date.UTC(annee, mois - 1, jour, heure, minute, seconde)
}

export function estJourReel(annee: number, mois: number, jour: number): boolean {
  if (mois < 1 || mois > 12 || jour < 1) return false
  // Asked at every record of a history: only the end of a month needs a calendar.
  return jour <= 28 || jour <= new Date(Date.UTC(annee, mois, 0)).getUTCDate()
}

const FIN_UTC = / UTC(?:\s+[+-]\d{2}:\d{2})?\s*$/

/** The start of a record, or NaN. */
export function instant(
  { DateTimeUTC, DateTimeLocal }: Partial<Pick<ActiviteCarte, 'DateTimeUTC' | 'DateTimeLocal'>>,
  fuseau: string,
): Instant {
  if (DateTimeUTC) {
    // The clock before " UTC" is UTC: an offset behind it only documents the zone.
    const utc: number = lireHorloge(DateTimeUTC)
    if (Number.isNaN(utc) || DateTimeUTC.search(FIN_UTC) === 19) return utc
    const iso = DateTimeUTC.trim().replace(FIN_UTC, 'Z').replace(' ', 'T')
    return Date.parse(/z|[+-]\d{2}:\d{2}$/i.test(iso) ? iso : `${iso}Z`)
  }
  return DateTimeLocal ? instantLocal(lireHorloge(DateTimeLocal), fuseau) : NaN
}

/** The instant at which a zone's clock shows a wall time. */
export function instantLocal(horloge: HeureMurale, fuseau: string): Instant {
  if (Number.isNaN(horloge)) return NaN
  const candidats = new Set<number>()
  for (const sonde of [horloge - JOUR, horloge, horloge + JOUR]) {
    const candidat = horloge - decalageMinutes(sonde, fuseau) * MINUTE
    if (candidat + decalageMinutes(candidat, fuseau) * MINUTE === horloge) candidats.add(candidat)
  }
  // When the clocks change, a local time can happen twice or never: no instant is better than a wrong one.
  if (candidats.size !== 1) return NaN
  const [unique = NaN] = candidats
  return unique
}

/** The same where there must be one: of a time that the clocks skip or repeat, the instant by the clock of the day before. */
export function premierInstant(horloge: HeureMurale, fuseau: string): Instant {
  const unique = instantLocal(horloge, fuseau)
  return Number.isNaN(unique) ? horloge - decalageMinutes(horloge - JOUR, fuseau) * MINUTE : unique
}

/** The first instant of a local day, also where the clocks skip or repeat midnight. */
export const debutJour = (jour: string, fuseau: string): Instant =>
  premierInstant(Date.parse(`${jour}T00:00:00Z`), fuseau)

/** Wall time of an instant, as YYYY-MM-DDTHH:MM:SS. */
export function locale(ms: Instant, fuseau: string): string {
  return new Date(ms + decalageMinutes(ms, fuseau) * MINUTE).toISOString().slice(0, 19)
}

/** Monday of the local week that holds the instant. */
export function semaine(ms: Instant, fuseau: string): string {
  const jour = new Date(`${locale(ms, fuseau).slice(0, 10)}T00:00:00Z`)
  jour.setUTCDate(jour.getUTCDate() - ((jour.getUTCDay() + 6) % 7))
  return jour.toISOString().slice(0, 10)
}

/** An instant as the history files write it: the UTC clock, then the zone's offset for information. */
export function utcAffiche(ms: Instant, fuseau: string): string {
  const horloge = new Date(ms).toISOString().slice(0, 19).replace('T', ' ')
  const decalage = decalageMinutes(ms, fuseau)
  return `${horloge} UTC ${decalage < 0 ? '-' : '+'}${heuresMinutes(Math.abs(decalage))}`
}

/** The offset that such a text tells, in minutes. */
export function decalageEcrit(texte: string | undefined): number | undefined {
  const [, signe, heures, minutes] = / UTC ([+-])(\d{2}):([0-5]\d)$/.exec(texte ?? '') ?? []
  return signe === undefined ? undefined : Number(`${signe}1`) * (Number(heures) * 60 + Number(minutes))
}
