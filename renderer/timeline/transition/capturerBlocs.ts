import { copyAppearance } from './copyAppearance'

/** A block where it stands in the window. */
export interface BlocMesure {
  /** Shared by all blocks of one stored record. */
  id: string
  element: HTMLElement
  rect: DOMRect
  copier(): HTMLElement
}

export const mesurerBlocs = (conteneur: HTMLElement): BlocMesure[] =>
  [...conteneur.querySelectorAll<HTMLElement>('[data-timeline-transition-id]')].map((element) => ({
    id: element.dataset.timelineTransitionId!,
    element,
    rect: element.getBoundingClientRect(),
    copier: () => copyAppearance(element),
  }))

/** The blocks of a layout that is about to go, with copies of those on the screen. */
export const capturerBlocs = (conteneur: HTMLElement): BlocMesure[] =>
  mesurerBlocs(conteneur).map((bloc) => {
    if (!estVisible(bloc.rect)) return bloc
    const copie = copyAppearance(bloc.element)
    return { ...bloc, copier: () => copie }
  })

export const estVisible = ({ left, right, top, bottom }: DOMRect) =>
  right > 0 && bottom > 0 && left < window.innerWidth && top < window.innerHeight
