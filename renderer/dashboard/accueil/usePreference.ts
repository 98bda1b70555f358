import { useState } from 'react'

/** A choice of the driver that this computer remembers; without storage it lasts as long as the page. */
export function usePreference(cle: string): [string | null, (valeur: string) => void] {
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
