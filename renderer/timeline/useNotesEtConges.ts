import { useEffect, useState } from 'react'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { chargerConges, type PeriodeConges } from '../store/conges'
import { concerneDonnees, ecouter } from '../store/evenements'
import { chargerNotes, type NotesParJour } from '../store/notes'

interface Charge<T> {
  carte: NumeroCarte | null
  valeur: T
}

/** What the driver wrote and declared for his days, kept up to date. */
export function useNotesEtConges(carte: NumeroCarte | null) {
  const [notes, setNotes] = useState<Charge<NotesParJour>>()
  const [conges, setConges] = useState<Charge<PeriodeConges[]>>()

  useEffect(() => {
    let perime = false
    async function lire<T>(charger: (carte: NumeroCarte | null) => Promise<T>, montrer: (charge: Charge<T>) => void) {
      const valeur = await charger(carte)
      if (!perime) montrer({ carte, valeur })
    }
    const lireNotes = () => lire(chargerNotes, setNotes)
    const lireConges = () => lire(chargerConges, setConges)
    void lireNotes()
    void lireConges()
    const arreter = [
      ecouter('velmora:data-refreshed', (evenement) => {
        if (concerneDonnees(evenement, carte, ['notes'])) void lireNotes()
        if (concerneDonnees(evenement, carte, ['conges'])) void lireConges()
      }),
      // A note saved here.
      ecouter('velmora:extras-changed', ({ detail }) => {
        if (detail.numeroCarte === carte) void lireNotes()
      }),
    ]
    return () => {
      perime = true
      for (const arret of arreter) arret()
    }
  }, [carte])

  return {
    notes: notes?.carte === carte ? notes.valeur : AUCUNE_NOTE,
    conges: conges?.carte === carte ? conges.valeur : AUCUN_CONGE,
  }
}

const AUCUNE_NOTE: NotesParJour = {}
const AUCUN_CONGE: PeriodeConges[] = []
