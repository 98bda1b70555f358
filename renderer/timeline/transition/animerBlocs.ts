import { type BlocMesure, copyAppearance, estVisible, mesurerBlocs } from './capturerBlocs'

const DURATION = 380
const EASING = 'cubic-bezier(0.3, 0, 0.1, 1)'

/**
 * Shows copies of the blocks on their way from their old places to those in the container, which is already laid out
 * anew and hides its own blocks meanwhile. Answers a function that ends it at once.
 */
export function animerBlocs(depart: readonly BlocMesure[], conteneur: HTMLElement): () => void {
  const arrivee = mesurerBlocs(conteneur)
  const { sources, restants } = apparier(depart, arrivee)
  const calque = creerCalque()
  const voyages: { copie: HTMLElement; de: Keyframe; a: Keyframe }[] = []
  const visibilites = new Map<HTMLElement, string>()

  const envoyer = (copie: HTMLElement, { left, top, width, height }: DOMRect, de: Keyframe, a: Keyframe) => {
    Object.assign(copie.style, { left: `${left}px`, top: `${top}px`, width: `${width}px`, height: `${height}px` })
    calque.append(copie)
    voyages.push({ copie, de, a })
  }
  for (const bloc of arrivee) {
    const source = sources.get(bloc)
    if (!estVisible(bloc.rect) && !(source && estVisible(source.rect))) continue
    const depuis = source ? { transform: trajet(source.rect, bloc.rect) } : { transform: 'translateY(8px)', opacity: 0 }
    envoyer(copyAppearance(bloc.element), bloc.rect, depuis, ARRIVE)
    visibilites.set(bloc.element, bloc.element.style.visibility)
  }
  for (const [{ element, rect }, but] of restants) {
    if (estVisible(rect)) envoyer(element, but, { transform: trajet(rect, but) }, { ...ARRIVE, opacity: 0 })
  }
  for (const element of visibilites.keys()) element.style.visibility = 'hidden'
  document.body.append(calque)
  const animations = voyages.map(({ copie, de, a }) =>
    copie.animate(
      [
        { opacity: 1, ...de },
        { opacity: 1, ...a },
      ],
      { duration: DURATION, easing: EASING, fill: 'both' },
    ),
  )

  const ecoutes = new AbortController()
  function arreter() {
    ecoutes.abort()
    calque.remove()
    for (const animation of animations) animation.cancel()
    for (const [element, visibilite] of visibilites) element.style.visibility = visibilite
    visibilites.clear()
  }
  // The copies stand in the window, not on the page: whatever moves the page ends their way.
  const options = { signal: ecoutes.signal, capture: true, passive: true }
  window.addEventListener('scroll', arreter, options)
  window.addEventListener('resize', arreter, options)
  window.matchMedia('(prefers-reduced-motion: reduce)').addEventListener('change', arreter, options)
  void Promise.allSettled(animations.map(({ finished }) => finished)).then(arreter)
  return arreter
}

const ARRIVE = { transform: 'translate(0, 0) scale(1, 1)' }

function creerCalque(): HTMLElement {
  const calque = document.createElement('div')
  calque.ariaHidden = 'true'
  calque.dataset.timelineTransitionOverlay = 'true'
  Object.assign(calque.style, {
    position: 'fixed',
    inset: '0',
    overflow: 'hidden',
    pointerEvents: 'none',
    zIndex: '1000',
  })
  return calque
}

/**
 * Finds for each new block the old one that it comes from, the nearest of the same record, and for each old one that
 * nothing comes from the place to which it goes.
 */
export function apparier(depart: readonly BlocMesure[], arrivee: readonly BlocMesure[]) {
  const anciens = grouper(depart)
  const nouveaux = grouper(arrivee)
  const sources = new Map<BlocMesure, BlocMesure>()
  const pris = new Set<BlocMesure>()
  for (const bloc of arrivee) {
    const candidats = anciens.get(bloc.id) ?? []
    const libres = candidats.filter((candidat) => !pris.has(candidat))
    const source = plusProche(bloc, libres.length > 0 ? libres : candidats)
    if (!source) continue
    sources.set(bloc, source)
    if (estVisible(bloc.rect) || estVisible(source.rect)) pris.add(source)
  }
  const restants = new Map<BlocMesure, DOMRect>()
  for (const bloc of depart) {
    if (!pris.has(bloc)) restants.set(bloc, (plusProche(bloc, nouveaux.get(bloc.id) ?? []) ?? bloc).rect)
  }
  return { sources, restants }
}

function grouper(blocs: readonly BlocMesure[]): Map<string, BlocMesure[]> {
  const groupes = new Map<string, BlocMesure[]>()
  for (const bloc of blocs) groupes.set(bloc.id, [...(groupes.get(bloc.id) ?? []), bloc])
  return groupes
}

function plusProche({ rect }: BlocMesure, candidats: readonly BlocMesure[]): BlocMesure | undefined {
  const distance = (autre: BlocMesure) => Math.hypot(autre.rect.left - rect.left, autre.rect.top - rect.top)
  return candidats.toSorted((a, b) => distance(a) - distance(b))[0]
}

/** The transform that lays a copy at `a` over `de`; it applies from the top left corner. */
const trajet = (de: DOMRect, a: DOMRect) =>
  `translate(${de.left - a.left}px, ${de.top - a.top}px) scale(${de.width / a.width}, ${de.height / a.height})`
