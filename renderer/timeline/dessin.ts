import type { Bloc } from './blocs'

/** The blocks that a row has drawn, under its key. */
export interface LigneDessinee {
  element: HTMLElement
  blocs: readonly Bloc[]
}

/**
 * What the rows show at this moment. Selection, totals and tooltip ask here: measuring thousands of elements on the page
 * would take longer than drawing them.
 */
export type Dessin = Map<string, LigneDessinee>

export function trouverBloc(dessin: Dessin, id: string | undefined): Bloc | undefined {
  for (const { blocs } of dessin.values()) {
    const bloc = blocs.find((bloc) => bloc.id === id)
    if (bloc) return bloc
  }
  return undefined
}

/** The blocks of each row that are selected, by their ids; rows without any are absent. */
export type Selection = ReadonlyMap<string, ReadonlySet<string>>

export interface Rectangle {
  gauche: number
  haut: number
  droite: number
  bas: number
}

export const LARGEUR_EN_TETE = 120
export const HAUTEUR_BLOC = 35

/** Pixels by which a block may reach out of the lasso. */
const TOLERANCE = 5

/** The blocks that lie in a rectangle, which counts from the corner of the drawing area. */
export function attraper(dessin: Dessin, rectangle: Rectangle): Selection {
  const selection = new Map<string, ReadonlySet<string>>()
  for (const [cle, { element, blocs }] of dessin) {
    const haut = element.offsetTop + (element.offsetHeight - HAUTEUR_BLOC) / 2
    if (haut < rectangle.haut - TOLERANCE || haut + HAUTEUR_BLOC > rectangle.bas + TOLERANCE) continue
    const attrapes = blocs.filter(({ positionX, largeur }) => {
      const gauche = LARGEUR_EN_TETE + positionX
      return gauche >= rectangle.gauche - TOLERANCE && gauche + largeur <= rectangle.droite + TOLERANCE
    })
    if (attrapes.length > 0) selection.set(cle, new Set(attrapes.map(({ id }) => id)))
  }
  return selection
}

export function reunir(a: Selection, b: Selection): Selection {
  const union = new Map(a)
  for (const [cle, ids] of b) union.set(cle, new Set([...(a.get(cle) ?? []), ...ids]))
  return union
}

export interface Totaux {
  travail: number
  repos: number
  nombre: number
}

/** Minutes of the selected blocks: undetermined time counts as neither. */
export function totaliser(dessin: Dessin, selection: Selection): Totaux {
  const totaux = { travail: 0, repos: 0, nombre: 0 }
  for (const [cle, ids] of selection) {
    for (const { id, nature, dureeMinutes } of dessin.get(cle)?.blocs ?? []) {
      if (!ids.has(id)) continue
      totaux.nombre++
      if (nature === 'repos' || nature === 'longRepos') totaux.repos += dureeMinutes
      else if (nature !== 'inconnu') totaux.travail += dureeMinutes
    }
  }
  return totaux
}
