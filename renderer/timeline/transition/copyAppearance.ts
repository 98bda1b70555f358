const PROPRIETES = [
  'color',
  'background-color',
  'background-image',
  'border-color',
  'border-radius',
  'box-shadow',
  'filter',
  'opacity',
  'fill',
  'stroke',
  'font-family',
  'font-size',
  'font-weight',
  'line-height',
]

/** A copy of a block that looks the same anywhere on the page, and is none: it neither counts, pulses nor answers. */
export function copyAppearance(bloc: HTMLElement): HTMLElement {
  const copie = bloc.cloneNode(true) as HTMLElement
  const copies = [copie, ...copie.querySelectorAll<HTMLElement>('*')]
  for (const [i, original] of [bloc, ...bloc.querySelectorAll('*')].entries()) {
    const element = copies[i]!
    const apparence = getComputedStyle(original)
    for (const propriete of PROPRIETES) element.style.setProperty(propriete, apparence.getPropertyValue(propriete))
    for (const attribut of ['id', 'data-activity-id', 'data-timeline-transition-id']) element.removeAttribute(attribut)
    Object.assign(element.style, { pointerEvents: 'none', animation: 'none', transition: 'none' })
  }
  copie.classList.remove('bloc-selectionne')
  copie.setAttribute('aria-hidden', 'true')
  Object.assign(copie.style, {
    visibility: 'visible',
    position: 'fixed',
    margin: '0',
    minWidth: '0',
    maxWidth: 'none',
    boxSizing: 'border-box',
    transform: 'none',
    scale: 'none',
    transformOrigin: 'top left',
    zIndex: '0',
  })
  return copie
}
