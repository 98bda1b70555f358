import { useEffect, useRef, useState } from 'react'
import { useConducteur } from '../../store/ConducteurContext'
import { COULEURS_PAR_DEFAUT, type CouleursActivites, sauvegarderParametres } from '../../store/parametres'
import { useParametres } from '../ParametresContext'

/** A picker reports every step of a drag: only the colour that stays is stored. */
const DELAI_SAUVEGARDE_COULEURS_MS = 400
const DELAI_SUCCES_MS = 2000

/** The activity colours as the driver sees them, and stores them without a button. */
export function useCouleurs() {
  const { parametres, couleurs: enregistrees, mettreAJourCouleurs } = useParametres()
  const { numeroCarteActuel } = useConducteur()
  const [couleurs, setCouleurs] = useState(enregistrees)
  const [resultat, setResultat] = useState<'enregistre' | 'echec'>()
  const enAttente = useRef<{ couleurs: CouleursActivites; minuteur: ReturnType<typeof setTimeout> }>(undefined)

  useEffect(() => {
    // What was just stored must not undo a colour chosen since.
    if (!enAttente.current) setCouleurs(enregistrees)
  }, [enregistrees])

  useEffect(() => {
    if (resultat !== 'enregistre') return
    const fin = setTimeout(() => setResultat(undefined), DELAI_SUCCES_MS)
    return () => clearTimeout(fin)
  }, [resultat])

  useEffect(
    () => () => {
      if (!enAttente.current) return
      clearTimeout(enAttente.current.minuteur)
      mettreAJourCouleurs(enAttente.current.couleurs).catch(consignerEchec)
    },
    [mettreAJourCouleurs],
  )

  useEffect(() => {
    // A page that closes no longer hears what the file holds: the settings go as they are known here.
    const garder = () => {
      if (!enAttente.current || !parametres) return
      const { couleurs } = enAttente.current
      sauvegarderParametres({ ...parametres, couleurs }, numeroCarteActuel).catch(consignerEchec)
    }
    window.addEventListener('pagehide', garder)
    return () => window.removeEventListener('pagehide', garder)
  }, [parametres, numeroCarteActuel])

  async function enregistrerCouleurs(nouvelles: CouleursActivites) {
    enAttente.current = undefined
    setResultat(undefined)
    try {
      await mettreAJourCouleurs(nouvelles)
      setResultat('enregistre')
    } catch (erreur) {
      consignerEchec(erreur)
      setResultat('echec')
    }
  }

  return {
    couleurs,
    resultat,
    handleCouleurChange(activite: keyof CouleursActivites, couleur: string) {
      const nouvelles = { ...couleurs, [activite]: couleur }
      setCouleurs(nouvelles)
      clearTimeout(enAttente.current?.minuteur)
      const minuteur = setTimeout(() => void enregistrerCouleurs(nouvelles), DELAI_SAUVEGARDE_COULEURS_MS)
      enAttente.current = { couleurs: nouvelles, minuteur }
    },
    handleReinitialiser() {
      clearTimeout(enAttente.current?.minuteur)
      const nouvelles = { ...COULEURS_PAR_DEFAUT }
      setCouleurs(nouvelles)
      void enregistrerCouleurs(nouvelles)
    },
  }
}

const consignerEchec = (erreur: unknown) => console.error('Erreur lors de la sauvegarde des couleurs:', erreur)
