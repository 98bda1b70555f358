import { useEffect, useState } from 'react'

/**
 * Whether the driver can be asked something without disturbing him: he looks at the program, no window is open but the
 * campaign's own, and he neither types nor reads a card.
 */
export function canPresentCampaign(): boolean {
  if (document.visibilityState !== 'visible' || !document.hasFocus()) return false
  if (document.querySelector('[data-community-invitation], [data-card-reader][aria-busy=true]')) return false
  // A dialog stands at the end of the document: its content tells whose it is.
  const fenetre = document.querySelector('[data-campaign]')?.closest('[role=dialog]')
  const ouvertes = document.querySelectorAll('[aria-modal=true], [role=alertdialog]')
  if ([...ouvertes].some((ouverte) => ouverte !== fenetre)) return false
  const actif = document.activeElement
  return !actif?.matches(SAISIE) || fenetre?.contains(actif) === true
}

const SAISIE =
  'textarea, input:not([type=button], [type=submit]), [contenteditable]:not([contenteditable=false]), [contenteditable] *'

/** The same, followed from moment to moment; false while nobody asks. */
export function useFenetreLibre(suivie: boolean): boolean {
  const [libre, setLibre] = useState(false)
  useEffect(() => {
    if (!suivie) return setLibre(false)
    let prevue = 0
    // Pages change their elements all the time: once a frame is enough, and by then a change of focus is complete.
    const verifier = () => {
      prevue ||= requestAnimationFrame(() => {
        prevue = 0
        setLibre(canPresentCampaign())
      })
    }
    verifier()
    const elements = new MutationObserver(verifier)
    const attributeFilter = ['aria-busy', 'aria-modal']
    elements.observe(document.body, { childList: true, subtree: true, attributeFilter })
    const arret = new AbortController()
    const { signal } = arret
    for (const nom of ['focusin', 'focusout', 'visibilitychange']) document.addEventListener(nom, verifier, { signal })
    for (const nom of ['focus', 'blur']) window.addEventListener(nom, verifier, { signal })
    return () => {
      cancelAnimationFrame(prevue)
      elements.disconnect()
      arret.abort()
    }
  }, [suivie])
  return libre
}
