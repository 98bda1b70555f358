import { useCallback, useState } from 'react'
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { cleDateCivile } from '../../period/periode'
import { obtenirSourceActiviteVueService } from '../../store/sources'
import { minuteDuJour } from '../../texts/dates'
import type { EvenementMenu } from '../evenementMenu'

/** What the driver has opened over the timeline: one thing at a time. Days are YYYY-MM-DD. */
export type Ouverture =
  | { quoi: 'menu'; x: number; y: number; jour: string; cible: CibleMenu }
  | { quoi: 'note'; jour: string }
  | { quoi: 'activite_manuelle'; jour: string }
  | { quoi: 'type'; activite: ActiviteCarte }

/** A minute of the day, or a stored record. */
type CibleMenu = { minutes: number } | { activite: ActiviteCarte }

export function useOuverture() {
  const [ouverture, setOuverture] = useState<Ouverture | null>(null)

  const ouvrirMenu = useCallback((evenement: EvenementMenu, jour: string, cible: CibleMenu) => {
    evenement.preventDefault()
    evenement.stopPropagation()
    setOuverture({ quoi: 'menu', x: evenement.clientX, y: evenement.clientY, jour, cible })
  }, [])
  const ouvrirMenuJour = useCallback(
    (evenement: EvenementMenu, minutes: number, jour: string) => ouvrirMenu(evenement, jour, { minutes }),
    [ouvrirMenu],
  )
  const ouvrirMenuActivite = useCallback(
    (evenement: EvenementMenu, bloc: ActiviteCarte, moment: Date) => {
      const activite = obtenirSourceActiviteVueService(bloc)
      // Time that no record covers can't be corrected, but filled.
      ouvrirMenu(evenement, cleDateCivile(moment), activite ? { activite } : { minutes: minuteDuJour(moment) })
    },
    [ouvrirMenu],
  )
  return { ouverture, setOuverture, ouvrirMenuJour, ouvrirMenuActivite }
}
