import { useCallback, useRef } from 'react'

/** One function for the component's whole life that does what the latest one says: memoised rows stay as they are. */
export function useActionStable<Arguments extends unknown[]>(action: (...donnees: Arguments) => void) {
  const derniere = useRef(action)
  derniere.current = action
  return useCallback((...donnees: Arguments) => derniere.current(...donnees), [])
}
