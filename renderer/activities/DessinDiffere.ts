/** Rows drawn in one idle moment: more would be felt while scrolling. */
const LIGNES_PAR_PAUSE = 120

interface Attente {
  nombre: number
  dessiner: () => void
}

/**
 * Draws the days of a long list as they come near the screen, and the others in idle moments, so that searching in the
 * page and screen readers reach them all. A year of 17,000 rows would hold up the page for a second.
 */
export class DessinDiffere {
  readonly #attentes = new Map<Element, Attente>()
  #observateur: IntersectionObserver | undefined
  #pause = 0

  /** Calls `dessiner` once, when it is the turn of this element's rows; answers how to give it up. */
  prevoir(element: Element, nombre: number, dessiner: () => void): () => void {
    this.#observateur ??= new IntersectionObserver(
      (entrees) => {
        for (const { isIntersecting, target } of entrees) if (isIntersecting) this.#dessiner(target)
      },
      { root: element.closest('main'), rootMargin: '100% 0px' },
    )
    this.#attentes.set(element, { nombre, dessiner })
    this.#observateur.observe(element)
    this.#pause ||= requestIdleCallback(this.#continuer)
    return () => this.#oublier(element)
  }

  readonly #continuer = () => {
    this.#pause = 0
    let lignes = 0
    for (const [element, { nombre }] of this.#attentes) {
      lignes += nombre
      this.#dessiner(element)
      if (lignes >= LIGNES_PAR_PAUSE) break
    }
    if (this.#attentes.size > 0) this.#pause = requestIdleCallback(this.#continuer)
  }

  #dessiner(element: Element) {
    const attente = this.#attentes.get(element)
    this.#oublier(element)
    attente?.dessiner()
  }

  #oublier(element: Element) {
    this.#attentes.delete(element)
    this.#observateur?.unobserve(element)
  }
}
