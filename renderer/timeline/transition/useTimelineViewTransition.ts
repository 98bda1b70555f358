import { type RefObject, useLayoutEffect, useRef } from 'react'
import { animerBlocs } from './animerBlocs'
import { type BlocMesure, capturerBlocs } from './capturerBlocs'

/**
 * Lets every activity glide to its new place when the timeline changes between days and duties, so that the eye can
 * follow it.
 *
 * `revision` is another value whenever something else moves the blocks too: then they change places at once.
 */
export function useTimelineViewTransition(
  conteneur: RefObject<HTMLElement | null>,
  mode: string,
  revision: unknown,
  active = true,
): void {
  const montre = useRef({ mode, revision, active })
  const depart = useRef<BlocMesure[]>(null)

  // While drawing, the page still shows the old places. Taken only now: copies of all blocks after every change would
  // cost more than the changes.
  const glisse = active && montre.current.active && mode !== montre.current.mode && revision === montre.current.revision
  depart.current = glisse && conteneur.current && peutAnimer() ? capturerBlocs(conteneur.current) : null

  useLayoutEffect(() => {
    montre.current = { mode, revision, active }
    if (!depart.current || !conteneur.current) return
    return animerBlocs(depart.current, conteneur.current)
  }, [conteneur, mode, revision, active])
}

const peutAnimer = () =>
  'animate' in Element.prototype && !window.matchMedia('(prefers-reduced-motion: reduce)').matches
