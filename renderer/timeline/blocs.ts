import type { ActiviteCarte } from '../../shared/activiteCarte'
import { estReposSansMarque } from '../../shared/categorie'
import { instant, MINUTE, MINUTES_JOUR } from '../../shared/fuseaux'
import { minutesDansServiceTimeline } from '../duties/axeServices'
import { calculerDureesReposContinues } from '../duties/reposContinus'
import type { Service } from '../duties/service'
import { estActiviteManuelle } from '../store/activiteManuelle'
import { obtenirDateHeure, obtenirDateHeureFin } from '../store/dateHeure'
import type { CouleursActivites } from '../store/parametres'
import { minuteDuJour } from '../texts/dates'
import { type Axe, pixelsParMinute, positionMinute } from './axe'
import { couleurNature, estSansBorne, type Nature, natureActivite } from './couleurs'

/** A record as a row draws it; pixels count from the start of the track. */
export interface Bloc {
  /** Unique in the timeline. */
  id: string
  activite: ActiviteCarte
  nature: Nature
  couleur: string
  opacite: number
  heureDebut: Date
  heureFin: Date
  dureeMinutes: number
  positionX: number
  largeur: number
  /** Whether the next block goes on with this rest, or with time that nobody recorded. */
  estProlonge: boolean
  /** Whether it has the pictogram: of those that look like one, the widest does. */
  estIllustre: boolean
  /** Zone in which the two dates are to be read; absent for wall-clock date-times. */
  fuseau?: string
}

export interface LigneADessiner {
  date: Date
  activites: readonly ActiviteCarte[]
  /** Present on the row of a duty. */
  service?: Service
  /** For each record of a day, the minutes of the whole rest that it belongs to. */
  minutesRepos?: readonly (number | undefined)[]
  /** Whether the driver was on leave that day: his rests then step back. */
  enConges: boolean
}

export function calculerBlocs(ligne: LigneADessiner, axe: Axe, couleurs: CouleursActivites): Bloc[] {
  const { date, activites, service, enConges } = ligne
  // A duty holds breaks only: each is as long as what the duty shows of it.
  const pauses = service && calculerDureesReposContinues(activites)
  const blocs: Bloc[] = []
  for (const [i, activite] of activites.entries()) {
    const heureDebut = service?.fuseau ? new Date(instant(activite, service.fuseau)) : obtenirDateHeure(activite)
    const heureFin = service
      ? service.finsActivites.get(activite)
      : lireFinCivile(activite, activites[i + 1], heureDebut)
    if (!heureFin) continue
    const nature = natureActivite(activite, pauses ? pauses.get(activite) : ligne.minutesRepos?.[i])
    blocs.push({
      id: `${activite.DateTimeUTC || activite.DateTimeLocal}-${i}-${date.getTime()}`,
      activite,
      nature,
      couleur: couleurNature(nature, couleurs),
      opacite: enConges && estReposSansMarque(activite) && nature !== 'inconnu' ? 0.2 : 0.7,
      heureDebut,
      heureFin,
      dureeMinutes: Math.round((heureFin.getTime() - heureDebut.getTime()) / MINUTE),
      ...placer(heureDebut, heureFin, ligne, axe),
      estProlonge: false,
      estIllustre: true,
      fuseau: service?.fuseau,
    })
  }
  etalerSuperposes(blocs)
  joindre(blocs)
  return blocs
}

/** The wall-clock end of a record of a civil day; null when nothing tells it. */
function lireFinCivile(activite: ActiviteCarte, suivante: ActiviteCarte | undefined, debut: Date): Date | null {
  // Manual activities stand behind those of the card, whatever their time: none of them ends a record of the card.
  const fin = obtenirDateHeureFin(activite, suivante && estActiviteManuelle(suivante) ? null : suivante)
  // "00:00" without a length is the midnight after the start.
  if (fin && fin < debut && minuteDuJour(fin) === 0) fin.setDate(fin.getDate() + 1)
  return fin
}

function placer(debut: Date, fin: Date, { date, service }: LigneADessiner, axe: Axe) {
  const [de, a] = service
    ? [minutesDansServiceTimeline(debut, service), minutesDansServiceTimeline(fin, service)]
    : [minuteDuJour(debut), fin.toDateString() === date.toDateString() ? minuteDuJour(fin) : MINUTES_JOUR]
  return {
    // Where the clocks go back, a record may end at an earlier minute than it began.
    positionX: positionMinute(Math.min(de, a), axe),
    largeur: Math.max(2, Math.abs(a - de) * pixelsParMinute(axe)),
  }
}

/** Blocks that begin at the same pixel would hide each other: each stands two pixels further. */
function etalerSuperposes(blocs: readonly Bloc[]): void {
  const nombres = new Map<number, number>()
  for (const bloc of blocs) {
    const bord = Math.round(bloc.positionX)
    const rang = nombres.get(bord) ?? 0
    nombres.set(bord, rang + 1)
    if (rang === 0) continue
    bloc.positionX += 2 * rang
    bloc.largeur = Math.max(4, bloc.largeur - 2 * rang)
  }
}

/** Corrections name the single records of a rest, so they stay, but they look like one. */
function joindre(blocs: readonly Bloc[]): void {
  let plusLarge = blocs[0]
  for (const [i, bloc] of blocs.entries()) {
    const precedent = blocs[i - 1]
    if (precedent && plusLarge && seProlonge(precedent, bloc)) {
      precedent.estProlonge = true
      const etroit = bloc.largeur > plusLarge.largeur ? plusLarge : bloc
      etroit.estIllustre = false
      if (etroit === bloc) continue
    }
    plusLarge = bloc
  }
}

const seProlonge = (a: Bloc, b: Bloc): boolean =>
  a.nature === b.nature &&
  estSansBorne(a.nature) &&
  a.heureFin.getTime() === b.heureDebut.getTime() &&
  !a.activite.IsOverride &&
  !b.activite.IsOverride
