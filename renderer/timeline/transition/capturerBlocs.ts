/** A block where it stands in the window. */
export interface BlocMesure {
  /** Shared by all blocks of one stored record. */
  id: string
  element: HTMLElement
  rect: DOMRect
}

/** The blocks on the screen and within one screen of it: from further away none has to be followed. */
export function mesurerBlocs(conteneur: HTMLElement): BlocMesure[] {
  const lignes = [...conteneur.children].filter((ligne) =>
    estVisible(ligne.getBoundingClientRect(), window.innerHeight),
  )
  return lignes
    .flatMap((ligne) => [...ligne.querySelectorAll<HTMLElement>('[data-timeline-transition-id]')])
    .map((element) => ({
      id: element.dataset.timelineTransitionId!,
      element,
      rect: element.getBoundingClientRect(),
    }))
}

/** The blocks of a layout that is about to go, as copies where they are on the screen. */
export const capturerBlocs = (conteneur: HTMLElement): BlocMesure[] =>
  mesurerBlocs(conteneur).map((bloc) =>
    estVisible(bloc.rect) ? { ...bloc, element: copyAppearance(bloc.element) } : bloc,
  )

/**
 * A copy of a block that looks the same anywhere in the window, and is none: it neither counts, pulses nor answers. Its
 * classes and styles tell all of its look; reading the computed one would take a second for a busy month.
 */
export function copyAppearance(bloc: HTMLElement): HTMLElement {
  const copie = bloc.cloneNode(true) as HTMLElement
  for (const attribut of ['role', 'tabindex', 'aria-label', 'data-activity-id', 'data-timeline-transition-id']) {
    copie.removeAttribute(attribut)
  }
  Object.assign(copie.style, {
    position: 'fixed',
    visibility: 'visible',
    scale: 'none',
    transformOrigin: 'top left',
    transition: 'none',
  })
  return copie
}

export const estVisible = ({ left, right, top, bottom }: DOMRect, marge = 0) =>
  right > 0 && bottom > -marge && left < window.innerWidth && top < window.innerHeight + marge
