import { useEffect } from 'react'
import { trackingService, trackLastSession } from '../../server/usage/trackingService'

const RELEVE_MS = 5 * 60_000

/** Reports how long the program has been running: every five minutes, and when it ends. */
export function useDureeUtilisation(): void {
  useEffect(() => {
    const debut = Date.now()
    const signaler = (envoyer: (minutes: number) => void) => {
      const minutes = Math.round((Date.now() - debut) / 60_000)
      if (minutes > 0) envoyer(minutes)
    }
    const signalerDuree = () => signaler((minutes) => void trackingService.trackSession(minutes).catch(console.warn))
    const signalerFin = () => signaler(trackLastSession)

    const releve = setInterval(signalerDuree, RELEVE_MS)
    window.addEventListener('pagehide', signalerFin)
    return () => {
      clearInterval(releve)
      window.removeEventListener('pagehide', signalerFin)
      signalerDuree()
    }
  }, [])
}
