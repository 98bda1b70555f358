import { type MouseEvent, useState } from 'react'
import { attraper, type Dessin, type Rectangle, reunir, type Selection } from './dessin'

const AUCUNE: Selection = new Map()

interface EtatSelection {
  /** What was on screen: with another period, filter or display all of this is void. */
  vue: string
  selection: Selection
  lasso: Lasso | null
}

interface Lasso {
  depart: Point
  rectangle: Rectangle
  /** What was selected before, and stays. */
  base: Selection
}

interface Point {
  x: number
  y: number
}

/** The selected blocks: those that lie in a rectangle drawn with the mouse, and those chosen one by one. */
export function useSelection(dessin: Dessin, vue: string) {
  const [etat, setEtat] = useState<EtatSelection>({ vue, selection: AUCUNE, lasso: null })
  const { selection, lasso } = etat.vue === vue ? etat : { selection: AUCUNE, lasso: null }

  function tirer({ depart, base }: Lasso, evenement: MouseEvent) {
    const rectangle = entre(depart, lirePoint(evenement))
    return { selection: reunir(base, attraper(dessin, rectangle)), lasso: { depart, rectangle, base } }
  }

  return {
    selection,
    rectangle: lasso?.rectangle,
    effacer: () => setEtat({ vue, selection: AUCUNE, lasso: null }),
    basculer(cle: string, idBloc: string) {
      const ids = new Set(selection.get(cle))
      if (!ids.delete(idBloc)) ids.add(idBloc)
      setEtat({ vue, selection: new Map(selection).set(cle, ids), lasso: null })
    },
    commencerLasso(evenement: MouseEvent) {
      const depart = lirePoint(evenement)
      const base = evenement.shiftKey ? selection : AUCUNE
      setEtat({ vue, selection: base, lasso: { depart, rectangle: entre(depart, depart), base } })
    },
    // Chromium tells of the pointer's way once for each frame.
    etendreLasso: (evenement: MouseEvent) => lasso && setEtat({ vue, ...tirer(lasso, evenement) }),
    /** The pointer's last place counts too: it may have left the rows in one leap. */
    terminerLasso: (evenement: MouseEvent) => lasso && setEtat({ vue, ...tirer(lasso, evenement), lasso: null }),
  }
}

function lirePoint({ clientX, clientY, currentTarget }: MouseEvent): Point {
  const { left, top } = currentTarget.getBoundingClientRect()
  return { x: clientX - left, y: clientY - top }
}

const entre = (a: Point, b: Point): Rectangle => ({
  gauche: Math.min(a.x, b.x),
  haut: Math.min(a.y, b.y),
  droite: Math.max(a.x, b.x),
  bas: Math.max(a.y, b.y),
})
