import { useState } from 'react'

/** Follows the changes of one setting: whether one is being stored, and whether the last one failed. */
export function useEnregistrement() {
  const [etat, setEtat] = useState<'libre' | 'en_cours' | 'echec'>('libre')
  return {
    enCours: etat === 'en_cours',
    echec: etat === 'echec',
    async enregistrer(changement: Promise<void>, journal?: string): Promise<void> {
      setEtat('en_cours')
      try {
        await changement
        setEtat('libre')
      } catch (erreur) {
        if (journal) console.error(journal, erreur)
        setEtat('echec')
      }
    },
  }
}

/** For settings whose control shows the stored value again when storing fails. */
export function consigner(changement: Promise<void>, journal: string): void {
  changement.catch((erreur) => console.error(journal, erreur))
}
