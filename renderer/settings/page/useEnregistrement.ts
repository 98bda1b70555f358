import { useState } from 'react'

/** Follows the changes of some settings: whether one is being stored, and whether one has failed since the last try. */
export function useEnregistrement() {
  const [etat, setEtat] = useState<'libre' | 'en_cours' | 'echec'>('libre')
  return {
    enCours: etat === 'en_cours',
    echec: etat === 'echec',
    async enregistrer(changement: Promise<unknown>, journal?: string): Promise<void> {
      setEtat('en_cours')
      try {
        await changement
        // Another change may have failed meanwhile.
        setEtat((actuel) => (actuel === 'echec' ? actuel : 'libre'))
      } catch (erreur) {
        if (journal) console.error(journal, erreur)
        setEtat('echec')
      }
    },
  }
}
