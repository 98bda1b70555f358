import type { ActiviteCarte } from '../../shared/activiteCarte'
import { type Categorie, categorieActiviteReleve } from '../../shared/categorie'
import { estPeriodeInconnueHorsCarte } from '../../shared/periodeInconnue'
import { COULEURS_ACTIVITE_DEFAUT, type CouleursActivites, type Theme } from '../store/parametres'

/** What a block shows of a record; "autre" is a label that the program does not know. */
export type Nature = Categorie | 'longRepos' | 'inconnu' | 'autre'

/** Minutes from which a rest is a long one. */
const LONG_REPOS = 540

/** Readings cut a rest into several records: `minutesRepos` is the length of the whole one. */
export function natureActivite(activite: ActiviteCarte, minutesRepos = activite.DureeMinutes ?? 0): Nature {
  if (activite.Type === 4 || estPeriodeInconnueHorsCarte(activite)) return 'inconnu'
  const categorie = categorieActiviteReleve(activite)
  if (categorie === 'repos' && minutesRepos >= LONG_REPOS) return 'longRepos'
  return categorie ?? 'autre'
}

/**
 * Whether touching records of this nature are one to the driver: midnight UTC, the card and the vehicle cut his rests, and
 * what nobody recorded, where he did nothing.
 */
export const estSansBorne = (nature: Nature) => nature === 'repos' || nature === 'longRepos' || nature === 'inconnu'

export const obtenirCouleurActivite = (
  activite: ActiviteCarte,
  couleurs: Partial<CouleursActivites>,
  minutesRepos?: number,
): string => couleurNature(natureActivite(activite, minutesRepos), couleurs)

/** A colour missing from the driver's settings has the one that exports use. */
export function couleurNature(nature: Nature, couleurs: Partial<CouleursActivites>): string {
  switch (nature) {
    case 'inconnu':
      return '#dc2626'
    case 'conduite':
      return couleurs.conduite || COULEURS_ACTIVITE_DEFAUT.conduite
    case 'repos':
      return couleurs.repos || COULEURS_ACTIVITE_DEFAUT.repos
    case 'longRepos':
      return couleurs.longRepos || COULEURS_ACTIVITE_DEFAUT.longRepos
    case 'travail':
      return couleurs.autreTravail || COULEURS_ACTIVITE_DEFAUT.autreTravail
    case 'disponibilite':
      return couleurs.disponibilite || COULEURS_ACTIVITE_DEFAUT.disponibilite
    case 'autre':
      return '#666666'
    default:
      return nature satisfies never
  }
}

export function couleurAvecOpacite(couleur: string, opacite: number): string {
  const canaux = lireCanaux(couleur)
  return canaux ? `rgba(${canaux.join(', ')}, ${opacite})` : couleur
}

/** The text colour that reads best on a translucent block: nearly black or nearly white, with a touch of the block's. */
export function obtenirCouleurDateActivite(couleur: string, opacite: number, theme: Theme): string {
  const canaux = lireCanaux(couleur)
  if (!canaux) return `color-mix(in srgb, ${couleur} 10%, ${theme === 'Light' ? 'black' : 'white'})`
  const fond = theme === 'Light' ? 255 : 4
  const apparente = luminance(canaux.map((canal) => canal * opacite + fond * (1 - opacite)))
  const sombre = canaux.map((canal) => Math.round(canal * 0.1))
  const claire = canaux.map((canal) => Math.round(canal * 0.1 + 255 * 0.9))
  const choisie = contraste(luminance(sombre), apparente) > contraste(luminance(claire), apparente) ? sombre : claire
  return `rgb(${choisie.join(', ')})`
}

function lireCanaux(couleur: string): number[] | null {
  if (!/^#[\da-f]{6}$/i.test(couleur)) return null
  return [1, 3, 5].map((i) => Number.parseInt(couleur.slice(i, i + 2), 16))
}

/** Relative luminance and contrast, as the guidelines for accessible web content define them. */
export function luminance(canaux: readonly number[]): number {
  const [rouge = 0, vert = 0, bleu = 0] = canaux.map((canal) => {
    const v = canal / 255
    return v <= 0.04045 ? v / 12.92 : ((v + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * rouge + 0.7152 * vert + 0.0722 * bleu
}

export const contraste = (a: number, b: number) => (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05)
