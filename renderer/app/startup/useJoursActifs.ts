import { useEffect } from 'react'
import { recordCommunityUsage } from '../../support/communaute'

/** Notes the days on which somebody really looks at the pages. */
export function useJoursActifs(actif: boolean): void {
  useEffect(() => {
    if (!actif) return
    const noter = () => {
      if (document.visibilityState === 'visible' && document.hasFocus()) recordCommunityUsage()
    }
    noter()
    const releve = setInterval(noter, 60_000)
    window.addEventListener('focus', noter)
    document.addEventListener('visibilitychange', noter)
    return () => {
      clearInterval(releve)
      window.removeEventListener('focus', noter)
      document.removeEventListener('visibilitychange', noter)
    }
  }, [actif])
}
