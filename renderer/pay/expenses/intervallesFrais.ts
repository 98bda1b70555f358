import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../../shared/categorie'
import { HEURE, JOUR, lireHorloge, MINUTE } from '../../../shared/fuseaux'
import { estPeriodeInconnueHorsCarte } from '../../../shared/periodeInconnue'
import { estActiviteTravail } from '../estActiviteTravail'

/**
 * A record on two clocks, both in milliseconds. Meals belong to hours of the wall clock, which is read as if it were
 * UTC; lengths are those of real time.
 */
export interface IntervalleFrais {
  debut: number
  fin: number
  travail: boolean
  repos: boolean
  /** Real time; absent when no record of the history tells its offset: then the wall clock stands in. */
  debutContinu?: number
  finContinue?: number
}

interface Debut {
  activite: ActiviteCarte
  horloge: number
  reel: number
  /** Wall clock minus real time. */
  decalage: number
  /** Whether the record itself tells that. */
  decalageConnu: boolean
}

/** The records whose start and end can be told, in the order of their real start. */
export function intervallesFraisDepuisActivites(activites: readonly ActiviteCarte[]): IntervalleFrais[] {
  const debuts = placerDebuts(activites)
  const horloges = new Map<number, number>()
  const changements: { reel: number; decalage: number }[] = []
  for (const { reel, horloge, decalage, decalageConnu } of debuts) {
    if (!decalageConnu) continue
    horloges.set(reel, horloge)
    if (changements.at(-1)?.decalage !== decalage) changements.push({ reel, decalage })
  }
  const decalageA = (reel: number) => (changements.findLast((c) => c.reel <= reel) ?? changements[0])?.decalage ?? 0

  return debuts.flatMap(({ activite, horloge, reel, decalage, decalageConnu }, rang) => {
    const duree = Number(activite.DureeMinutes)
    const finReelle = duree > 0 && duree < Infinity ? Math.round(reel + duree * MINUTE) : debuts[rang + 1]?.reel
    if (finReelle === undefined) return []
    const fin = decalageConnu
      ? (horloges.get(finReelle) ?? finSelonHeure(finReelle + decalageA(finReelle), activite.HeureFin))
      : finReelle + decalage
    const inconnue = estPeriodeInconnueHorsCarte(activite)
    return {
      debut: horloge,
      fin,
      travail: !inconnue && estActiviteTravail(activite),
      repos: !inconnue && categorieActiviteReleve(activite) === 'repos',
      ...(changements.length > 0 && { debutContinu: reel, finContinue: finReelle }),
    }
  })
}

/** A record without an offset, such as an activity added by hand, has that of the record before it. */
function placerDebuts(activites: readonly ActiviteCarte[]): Debut[] {
  const lus = activites.flatMap((activite) => lireDebut(activite) ?? []).sort((a, b) => a.horloge - b.horloge)
  let courant = lus.find(({ decalage }) => decalage !== undefined)?.decalage ?? 0
  return lus
    .map(({ activite, horloge, decalage }) => {
      courant = decalage ?? courant
      return {
        activite,
        horloge,
        reel: horloge - courant,
        decalage: courant,
        decalageConnu: decalage !== undefined,
      }
    })
    .sort((a, b) => a.reel - b.reel)
}

type Lecture = Pick<Debut, 'activite' | 'horloge'> & { decalage?: number }

const HORODATAGE = /^.{10}[ T]\d\d:\d\d:\d\d UTC ([+-])(\d\d):(\d\d)$/
/** Such as records that were cut where the vehicle changed: their offset is what lies between their two times. */
const SANS_DECALAGE = /^.{10}[ T]\d\d:\d\d:\d\d UTC$/

/** `DateHeure` stands in for the other two in some older histories. */
function lireDebut(activite: ActiviteCarte & { DateHeure?: string }): Lecture | null {
  const { Date: jour, Heure, DateTimeLocal, DateTimeUTC, DateHeure } = activite
  const local = lireTexte(DateTimeLocal) ?? (jour && Heure ? lireTexte(`${jour}T${Heure}`) : undefined)
  const [, signe, heures, minutes] = HORODATAGE.exec(DateTimeUTC ?? '') ?? []
  if (Number(heures) < 24 && Number(minutes) < 60) {
    const decalage = (Number(heures) * 60 + Number(minutes)) * (signe === '-' ? -MINUTE : MINUTE)
    const horloge = lireHorloge(DateTimeUTC) + decalage
    if (!Number.isNaN(horloge) && (local === undefined || local === horloge)) return { activite, horloge, decalage }
  }
  if (local !== undefined && SANS_DECALAGE.test(DateTimeUTC ?? '')) {
    const decalage = local - lireHorloge(DateTimeUTC)
    if (Math.abs(decalage) < 15 * HEURE) return { activite, horloge: local, decalage }
  }
  const horloge = local ?? lireTexte(DateHeure)
  return horloge === undefined ? null : { activite, horloge }
}

/** A date and a time, with or without seconds. */
function lireTexte(texte: string | null | undefined): number | undefined {
  if (!texte) return undefined
  const horloge = lireHorloge(/^.{16}:\d\d/.test(texte) ? texte : `${texte.slice(0, 16)}:00`)
  return Number.isNaN(horloge) ? undefined : horloge
}

/** The end on the day on which the card's own end time comes nearest to it. */
function finSelonHeure(fin: number, heureFin: string | null | undefined): number {
  const [, heures, minutes] = /^([01]\d|2[0-3]):([0-5]\d)$/.exec(heureFin ?? '') ?? []
  if (!heures) return fin
  const ecart = (Number(heures) * 60 + Number(minutes)) * MINUTE - (fin % JOUR) + (fin % MINUTE)
  const enAvant = (ecart + JOUR) % JOUR
  return fin + (enAvant > JOUR / 2 ? enAvant - JOUR : enAvant)
}
