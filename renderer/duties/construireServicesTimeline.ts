/*
 * Cuts a history into duties, which are stretches of activity held together by short rests, and
 * picks those of a period. Records are dated, sorted and read once in order while `ouvert` gathers
 * the current duty; an unknown period, a record without a usable end or a break as long as
 * `COUPURE` closes it. The sort must come first, because a record that tells no end may borrow the
 * start of the next one.
 */
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../shared/categorie'
import { MINUTE } from '../../shared/fuseaux'
import { estPeriodeInconnueHorsCarte } from '../../shared/periodeInconnue'
import { obtenirDateHeure } from '../store/dateHeure'
import { lireHeureFin } from '../store/horaires'
import { parHistorique } from '../store/parHistorique'
import { COUPURE_SERVICE, type ServiceCivil } from './service'

/**
 * The duties of a whole history in wall-clock date-times, for what shows civil days.
 *
 * They differ from the duties of the driver's zone on purpose: unrecorded time ends them at once, and the card going in
 * or out means nothing.
 */
export const construireServicesTimeline = parHistorique((activites): readonly ServiceCivil[] => {
  const services: ServiceCivil[] = []
  let ouvert: ServiceOuvert | undefined
  const terminer = () => {
    if (ouvert) services.push(fermer(ouvert))
    ouvert = undefined
  }
  // Records without a start have to go before the sort, since NaN has no order.
  const datees = activites
    .map((activite) => ({ activite, debut: debutActivite(activite) }))
    .filter(({ debut }) => !Number.isNaN(debut))
    .sort((a, b) => a.debut - b.debut)

  for (const [i, { activite, debut }] of datees.entries()) {
    const nature = natureActivite(activite)
    const fin = finActivite(activite, debut, datees[i + 1]?.debut)
    // Written as a negation so that an end of NaN also closes the duty.
    if (nature === 'inconnu' || !(fin > debut)) {
      terminer()
      continue
    }
    // A hole without any record ends the duty only once it reaches `COUPURE`, unlike a record of
    // unknown time.
    if (ouvert && debut - ouvert.fin >= COUPURE) terminer()
    if (nature === 'repos') {
      // Rests don't move `ouvert.fin`, so they add up: after driving until 10:00, rests of one and
      // two hours reach 13:00 and together end the duty.
      if (ouvert && fin - ouvert.fin >= COUPURE) terminer()
      ouvert?.pauses.push([activite, new Date(fin)])
      continue
    }
    ouvert ??= { debut, fin, activites: [], pauses: [] }
    // The waiting rests go in ahead of the activity to keep the order of time. Those still waiting
    // when a duty closes are left out of it.
    ouvert.activites.push(...ouvert.pauses, [activite, new Date(fin)])
    ouvert.pauses = []
    // A record may lie inside the one before it, and must not pull the end back.
    ouvert.fin = Math.max(ouvert.fin, fin)
  }
  terminer()
  return services
})

const COUPURE = COUPURE_SERVICE * MINUTE

interface ServiceOuvert {
  debut: number
  fin: number
  activites: [ActiviteCarte, Date][]
  /** Rests that belong to the duty once activity follows. */
  pauses: [ActiviteCarte, Date][]
}

function fermer({ debut, fin, activites }: ServiceOuvert): ServiceCivil {
  // A map keeps the order of insertion, so its first key is the record that opened the duty.
  const finsActivites = new Map(activites)
  const [premiere] = finsActivites.keys()
  return {
    id: `service:${debut}:${premiere?.NumeroCarteConduite ?? premiere?.Conducteur}`,
    debut: new Date(debut),
    fin: new Date(fin),
    activites: [...finsActivites.keys()],
    finsActivites,
  }
}

function natureActivite(activite: ActiviteCarte): 'service' | 'repos' | 'inconnu' {
  const categorie = estPeriodeInconnueHorsCarte(activite) ? undefined : categorieActiviteReleve(activite)
  return categorie === undefined ? 'inconnu' : categorie === 'repos' ? 'repos' : 'service'
}

/** The wall-clock start of a record that tells one, else NaN. */
export function debutActivite(activite: ActiviteCarte): number {
  const { DateTimeLocal, DateTimeUTC, Date: jour, Heure } = activite
  // The UTC form "2024-05-21 21:00:00 UTC +02:00" is tested as "2024-05-21T21:00:00Z".
  const textes = [
    DateTimeLocal?.replace(' ', 'T'),
    `${jour}T${Heure}`,
    `${DateTimeUTC?.split(' UTC ')[0]?.replace(' ', 'T')}Z`,
  ]
  return textes.some((texte) => !Number.isNaN(Date.parse(texte ?? ''))) ? obtenirDateHeure(activite).getTime() : NaN
}

function finActivite({ DureeMinutes, HeureFin }: ActiviteCarte, debut: number, suivant = NaN): number {
  // A length of null or zero goes on to the other sources; a negative one makes the record
  // unusable.
  if (DureeMinutes && Number.isFinite(DureeMinutes)) return DureeMinutes > 0 ? debut + DureeMinutes * MINUTE : NaN
  const fin = finSelonHorloge(HeureFin, new Date(debut))
  if (fin > debut) return fin
  const ecart = suivant - debut
  // A next record exactly `COUPURE` away gives the end only when it begins at midnight.
  const suit = ecart < COUPURE || (ecart === COUPURE && estMinuit(new Date(suivant)))
  return ecart > 0 && suit ? suivant : NaN
}

const estMinuit = (date: Date) => date.getHours() === 0 && date.getMinutes() === 0

function finSelonHorloge(heureFin: string | null, debut: Date): number {
  const horloge = lireHeureFin(heureFin)
  if (!horloge) return NaN
  const [heures = 0, minutes, secondes] = horloge.split(':').map(Number)
  const fin = new Date(debut)
  // An hour of 24 rolls over to the next midnight by itself.
  fin.setHours(heures, minutes, secondes, 0)
  // From 22:00, an end at 05:30 is the next morning. An end equal to the start stays put, and
  // `finActivite` then looks further.
  if (fin < debut) fin.setDate(fin.getDate() + 1)
  return fin.getTime()
}

/** The duties that begin in the period. */
export const filtrerServicesTimelineParPeriode = (
  services: readonly ServiceCivil[],
  debutPeriode: Date,
  finPeriode: Date,
): ServiceCivil[] => services.filter(({ debut }) => debutPeriode <= debut && debut < finPeriode)

/** The duties that touch the period; a day shows those that begin on it, when there are any. */
export function selectionnerServicesTimeline(
  services: readonly ServiceCivil[],
  debutPeriode: Date,
  finPeriode: Date,
  vueJour = false,
): ServiceCivil[] {
  const commences = vueJour ? filtrerServicesTimelineParPeriode(services, debutPeriode, finPeriode) : []
  if (commences.length > 0) return commences
  // Both comparisons are strict: a duty that ends just as the period begins doesn't touch it.
  return services.filter(({ debut, fin }) => debut < finPeriode && fin > debutPeriode)
}
