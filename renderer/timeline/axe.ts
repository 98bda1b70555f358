import { MINUTES_JOUR } from '../../shared/fuseaux'
import type { PlageServices } from '../duties/axeServices'
import { horloge } from '../texts/dates'

/** The time that a row shows, and how wide it is drawn. */
export interface Axe extends PlageServices {
  largeurPx: number
}

export const pixelsParMinute = ({ debutMinutes, finMinutes, largeurPx }: Axe) =>
  largeurPx / Math.max(1, finMinutes - debutMinutes)

export const positionMinute = (minute: number, axe: Axe) => (minute - axe.debutMinutes) * pixelsParMinute(axe)

/** A mark near an end of the axis writes its label towards the middle, so that the label stays in the row. */
export type Ancrage = 'debut' | 'centre' | 'fin'

export interface Repere {
  x: number
  ancrage: Ancrage
  /** Absent where a midnight would be covered. */
  heure?: string
}

/** From the middle of one label to the end of the next, which begins at the row's edge. */
const DEMI_LIBELLES = 49

/** The hours written on a duty row, about one for every 80 pixels. */
export function calculerReperes(axe: Axe): Repere[] {
  const { debutMinutes, finMinutes, largeurPx } = axe
  const heures = (finMinutes - debutMinutes) / 60
  const pas = Math.max(1, Math.ceil(heures / Math.max(2, Math.floor(largeurPx / 80)))) * 60
  const ticks = [debutMinutes]
  for (let minute = (Math.floor(debutMinutes / 60) + 1) * 60; minute < finMinutes; minute += pas) {
    const x = positionMinute(minute, axe)
    if (Math.min(x, largeurPx - x) > DEMI_LIBELLES) ticks.push(minute)
  }
  ticks.push(finMinutes)

  const minuits = calculerMinuits(axe)
  return ticks.map((minute, i) => {
    const x = positionMinute(minute, axe)
    const libre = minuits.every((minuit) => Math.abs(minuit.x - x) >= 48)
    return {
      x,
      ancrage: i === 0 ? 'debut' : i === ticks.length - 1 ? 'fin' : 'centre',
      ...(libre && { heure: horloge(minute) }),
    }
  })
}

export interface Minuit {
  x: number
  ancrage: Ancrage
  /** Days after the one on which the duty began. */
  jours: number
}

export function calculerMinuits(axe: Axe): Minuit[] {
  const minuits: Minuit[] = []
  for (let jours = Math.floor(axe.debutMinutes / MINUTES_JOUR) + 1; jours * MINUTES_JOUR <= axe.finMinutes; jours++) {
    const x = positionMinute(jours * MINUTES_JOUR, axe)
    minuits.push({ x, jours, ancrage: x < 32 ? 'debut' : axe.largeurPx - x < 32 ? 'fin' : 'centre' })
  }
  return minuits
}

export interface Bande {
  x: number
  largeur: number
}

/** The parts of an axis that lie in the driver's night, given in hours of the clock. */
export function calculerNuits(axe: Axe, heureDebut: number, heureFin: number): Bande[] {
  const duree = (heureFin - heureDebut + (heureFin <= heureDebut ? 24 : 0)) * 60
  const bandes: Bande[] = []
  const premier = Math.floor(axe.debutMinutes / MINUTES_JOUR) - 1
  for (let jour = premier; jour * MINUTES_JOUR < axe.finMinutes; jour++) {
    const nuit = jour * MINUTES_JOUR + heureDebut * 60
    const [debut, fin] = [Math.max(nuit, axe.debutMinutes), Math.min(nuit + duree, axe.finMinutes)]
    if (debut < fin) bandes.push({ x: positionMinute(debut, axe), largeur: (fin - debut) * pixelsParMinute(axe) })
  }
  return bandes
}

/** The stretches of a track that no block covers. */
export function calculerVides(blocs: readonly { positionX: number; largeur: number }[], largeurPx: number): Bande[] {
  const vides: Bande[] = []
  let occupe = 0
  const ajouterJusqua = (x: number) => {
    if (x - occupe > 0.5) vides.push({ x: occupe, largeur: x - occupe })
  }
  for (const { positionX, largeur } of [...blocs].sort((a, b) => a.positionX - b.positionX)) {
    ajouterJusqua(Math.min(positionX, largeurPx))
    occupe = Math.max(occupe, positionX + largeur)
  }
  ajouterJusqua(largeurPx)
  return vides
}
