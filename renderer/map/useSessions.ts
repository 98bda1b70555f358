import { useEffect, useMemo, useReducer, useRef } from 'react'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { ecouter } from '../store/evenements'
import { formeStable } from '../store/formeStable'
import { chargerPlacesGnss, chargerPlacesSites } from '../store/places'
import { useChargement } from '../store/useChargement'
import { listerSessions } from './sessions'

/**
 * The driver's work periods, kept up to date; null while they are read for the first time.
 *
 * `relire` reads the places alone: emptying all caches would make the next page wait for the history.
 */
export function useSessions(carte: NumeroCarte | null | undefined) {
  const [revision, relire] = useReducer((nombre: number) => nombre + 1, 0)
  useEffect(
    () =>
      ecouter('velmora:data-refreshed', ({ detail }) => {
        const { numeroCarte, domaines, extrasSeulement } = detail ?? {}
        if (numeroCarte && numeroCarte !== carte) return
        if (domaines ? domaines.includes('places') : !extrasSeulement) relire()
      }),
    [carte],
  )

  const connus = useRef({ forme: '', sessions: listerSessions([], []) })
  const lecture = useChargement(
    useMemo(() => (carte ? { carte } : null), [carte]),
    async ({ carte }) => {
      const lieux = await Promise.all([chargerPlacesSites(carte), chargerPlacesGnss(carte)])
      const forme = formeStable(lieux)
      // The same list for the same places: the map stays as the driver moved it.
      if (connus.current.forme !== forme) connus.current = { forme, sessions: listerSessions(...lieux) }
      return connus.current.sessions
    },
    'Erreur lors du chargement des positions:',
    revision,
  )
  if (carte && lecture.etat === 'en_cours') return { sessions: null, relire }
  return { sessions: lecture.etat === 'pret' ? lecture.valeur : AUCUNE, relire }
}

const AUCUNE: ReturnType<typeof listerSessions> = []
