import { type RefObject, startTransition, useLayoutEffect, useState } from 'react'

/** The width of an element, followed as it changes; undefined before the first measure. */
export function useLargeur(element: RefObject<HTMLElement | null>): number | undefined {
  const [largeur, setLargeur] = useState<number>()
  useLayoutEffect(() => {
    const mesurer = () => setLargeur(element.current?.clientWidth)
    mesurer()
    // A window that is being dragged does not wait for a year of rows: only the last width is drawn.
    const observateur = new ResizeObserver(() => startTransition(mesurer))
    observateur.observe(element.current!)
    return () => observateur.disconnect()
  }, [element])
  return largeur
}
