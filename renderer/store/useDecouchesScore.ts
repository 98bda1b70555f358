import { useEffect, useState } from 'react'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { chargerDecouches, joursDecouches } from './decouches'
import { concerneDonnees, ecouter } from './evenements'

const AUCUN: string[] = []

/** The driver's marked days, kept up to date; the list stays the same object while its days do. */
export function useDecouchesScore(numeroCarte: NumeroCarte | null | undefined): string[] {
  const [lu, setLu] = useState<{ numeroCarte: NumeroCarte | null | undefined; jours: string[] }>()

  useEffect(() => {
    let lecture = 0
    const lire = async () => {
      const maLecture = ++lecture
      const jours = joursDecouches(await chargerDecouches(numeroCarte))
      if (maLecture !== lecture) return
      setLu((actuel) =>
        actuel?.numeroCarte === numeroCarte && actuel?.jours.join() === jours.join() ? actuel : { numeroCarte, jours },
      )
    }
    const relire = (evenement: CustomEvent) => {
      if (concerneDonnees(evenement, numeroCarte, ['decouches'])) void lire()
    }
    const arreter = [ecouter('velmora:data-refreshed', relire), ecouter('velmora:decouches-changed', relire)]
    void lire()
    return () => {
      lecture++
      for (const arret of arreter) arret()
    }
  }, [numeroCarte])

  return lu && lu.numeroCarte === numeroCarte ? lu.jours : AUCUN
}
