import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { useNavigation } from '../period/NavigationContext'
import { LARGEUR_EN_TETE } from '../timeline/dessin'

export const ZOOM_MINIMUM = 1
export const ZOOM_MAXIMUM = 10
export const PAS_ZOOM = 0.5

export type Zoom = ReturnType<typeof useZoom>

/** How wide the timeline is drawn, until the driver looks at another period. */
export function useZoom() {
  const { modeVue, dateSelectionnee, dateDebut, dateFin } = useNavigation()
  const periode = [modeVue, dateSelectionnee, dateDebut, dateFin]
  const [choix, setChoix] = useState({ periode, facteurZoom: ZOOM_MINIMUM })
  const facteurZoom = choix.periode.every((valeur, i) => valeur === periode[i]) ? choix.facteurZoom : ZOOM_MINIMUM

  /** Stands around the timeline and catches the wheel. */
  const zone = useRef<HTMLDivElement>(null)
  /** Scrolls the timeline. */
  const boite = useRef<HTMLDivElement>(null)
  /** The time that stays where it is on the screen. */
  const ancre = useRef<{ x: number; temps: number }>(null)

  function changerZoom(facteur: number, x = (boite.current?.clientWidth ?? 0) / 2) {
    const temps = ((boite.current?.scrollLeft ?? 0) + x - LARGEUR_EN_TETE) / facteurZoom
    ancre.current = { x, temps }
    setChoix({ periode, facteurZoom: Math.min(ZOOM_MAXIMUM, Math.max(ZOOM_MINIMUM, facteur)) })
  }
  useLayoutEffect(() => {
    if (!ancre.current || !boite.current) return
    const { x, temps } = ancre.current
    boite.current.scrollLeft = temps * facteurZoom + LARGEUR_EN_TETE - x
    ancre.current = null
  }, [facteurZoom])

  const tournerMolette = useEffectEvent((evenement: WheelEvent) => {
    if (!(evenement.ctrlKey || evenement.metaKey)) return
    evenement.preventDefault()
    if (modeVue === 'Mois') return
    const gauche = boite.current?.getBoundingClientRect().left ?? 0
    changerZoom(facteurZoom + (evenement.deltaY > 0 ? -PAS_ZOOM : PAS_ZOOM), evenement.clientX - gauche)
  })
  useEffect(() => {
    // React listens passively, and then the browser enlarges the whole window.
    const ecouter = (evenement: WheelEvent) => tournerMolette(evenement)
    const element = zone.current
    element?.addEventListener('wheel', ecouter, { passive: false })
    return () => element?.removeEventListener('wheel', ecouter)
  }, [])

  return { facteurZoom, changerZoom, zone, boite }
}
