/*
 * Keeps a list of campaigns fresh while the hook is active, and hands each new one to the caller.
 * All triggers, be it the timer, the network, the window or the caller, go through one function
 * that lets a single request run at a time. A failed or offline attempt keeps the former list but
 * still counts as tried.
 */
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import { loadActiveCampaigns } from './campagnes'
import type { Campaign } from './modele'

export const refreshIntervalMs = 300_000

export interface ListeCampagnes {
  langue: string
  campagnes: Campaign[]
  recueLe: number
}

/** The open campaigns of the interface language, asked for every five minutes and whenever the network comes back. */
export function useListeCampagnes(langue: string, active: boolean, onListe: (liste: ListeCampagnes) => void) {
  const [liste, setListe] = useState<ListeCampagnes | null>(null)
  /** A first request has ended, whatever it gave. */
  const [essayee, setEssayee] = useState(false)
  // Calls the latest onListe without making it a dependency, so a new callback does not restart
  // the requests.
  const recevoir = useEffectEvent(onListe)
  const demander = useRef(() => {})

  useEffect(() => {
    if (!active) return
    let [enCours, encore, arrete] = [false, false, false]
    // Start of the last attempt, successful or not; a return to the window within five minutes of
    // it asks for nothing.
    let derniere = 0
    let minuterie: ReturnType<typeof setInterval> | undefined

    async function rafraichir() {
      if (enCours) {
        // However many calls arrive during a request, they add up to one more after it.
        encore = true
        return
      }
      enCours = true
      derniere = Date.now()
      // The interval starts again with each attempt, so a refresh after four minutes puts the next
      // one five minutes later, not one.
      clearInterval(minuterie)
      minuterie = setInterval(rafraichir, refreshIntervalMs)
      // Without a list the former one goes on: nobody waits for a campaign.
      const campagnes = navigator.onLine ? await loadActiveCampaigns(langue).catch(() => null) : null
      enCours = false
      // The language has changed or the component has gone: this answer belongs to nobody now.
      if (arrete) return
      if (campagnes) {
        const recue = { langue, campagnes, recueLe: Date.now() }
        setListe(recue)
        recevoir(recue)
      }
      setEssayee(true)
      if (!encore) return
      encore = false
      void rafraichir()
    }
    const siAncienne = () => {
      // A negative age means that the clock was set back; without that case the list could stay
      // old for a long time.
      const age = Date.now() - derniere
      if (document.visibilityState === 'visible' && (age >= refreshIntervalMs || age < 0)) void rafraichir()
    }

    demander.current = () => void rafraichir()
    void rafraichir()
    window.addEventListener('online', rafraichir)
    window.addEventListener('focus', siAncienne)
    document.addEventListener('visibilitychange', siAncienne)
    return () => {
      arrete = true
      clearInterval(minuterie)
      window.removeEventListener('online', rafraichir)
      window.removeEventListener('focus', siAncienne)
      document.removeEventListener('visibilitychange', siAncienne)
    }
  }, [langue, active])

  const rafraichir = useCallback(() => demander.current(), [])
  // After a change of language the former list is hidden until the new one arrives.
  return { liste: liste?.langue === langue ? liste : null, essayee, rafraichir }
}
