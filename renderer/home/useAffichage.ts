import { useState } from 'react'
import type { AffichageTimeline } from './TimelineViewToggle'

export type Affichage = ReturnType<typeof useAffichage>

/** How the driver wants his timeline drawn: this computer remembers it. */
export function useAffichage() {
  const [timeline, setTimeline] = usePreference('velmora.timeline.affichage')
  const [pictogrammes, setPictogrammes] = usePreference('velmora.timeline.pictogrammes')
  return {
    affichageTimeline: timeline === 'service' ? 'service' : 'jour',
    choisirAffichage: setTimeline as (affichage: AffichageTimeline) => void,
    afficherPictogrammes: pictogrammes !== 'false',
    choisirPictogrammes: (afficher: boolean) => setPictogrammes(String(afficher)),
  } as const
}

/** Without storage a choice lasts as long as the page. */
function usePreference(cle: string): [string | null, (valeur: string) => void] {
  const [valeur, setValeur] = useState(() => essayer(() => localStorage.getItem(cle)))
  return [
    valeur,
    (nouvelle) => {
      setValeur(nouvelle)
      essayer(() => localStorage.setItem(cle, nouvelle))
    },
  ]
}

function essayer<T>(action: () => T): T | null {
  try {
    return action()
  } catch {
    return null
  }
}
