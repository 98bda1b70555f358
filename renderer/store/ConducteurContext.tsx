import { createContext, type ReactNode, useCallback, useContext, useEffect, useMemo, useRef, useState } from 'react'
import type { FicheConducteur } from '../../shared/conducteurs'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { chargerConducteurParNumeroCarte } from './conducteurs'
import { ecouter } from './evenements'
import { chargerParametres } from './parametres'

/** Whose data the pages show. Nothing of it is stored: the start-up chooses from the driver folders. */
export interface ConducteurContextValue {
  conducteurActuel: FicheConducteur | null
  numeroCarteActuel: NumeroCarte | null
  isLoading: boolean
  setConducteurActuel(conducteur: FicheConducteur | null): Promise<void>
  chargerConducteurParNumeroCarte(numeroCarte: NumeroCarte): Promise<void>
  rechargerConducteur(): Promise<void>
}

const ConducteurContext = createContext<ConducteurContextValue | null>(null)

export function useConducteur(): ConducteurContextValue {
  const valeur = useContext(ConducteurContext)
  if (!valeur) throw new Error('useConducteur must be used within a ConducteurProvider')
  return valeur
}

export function ConducteurProvider({ children }: { children: ReactNode }) {
  const [conducteurActuel, setConducteur] = useState<FicheConducteur | null>(null)
  const [chargements, setChargements] = useState(0)
  /** The selection that counts: an answer to an earlier one comes too late. */
  const derniereSelection = useRef(0)
  const carteActuelle = useRef<NumeroCarte | null>(null)

  const montrer = useCallback(async (conducteur: FicheConducteur | null) => {
    carteActuelle.current = conducteur?.NumeroCarteConduite ?? null
    setConducteur(conducteur)
    if (conducteur) await chargerParametres(conducteur.NumeroCarteConduite)
  }, [])

  const charger = useCallback(
    async (numeroCarte: NumeroCarte, estEncoreVoulu: () => boolean) => {
      setChargements((nombre) => nombre + 1)
      try {
        const conducteur = await chargerConducteurParNumeroCarte(numeroCarte)
        if (conducteur && estEncoreVoulu()) await montrer(conducteur)
      } catch (erreur) {
        console.error('Erreur lors du chargement du conducteur:', erreur)
      } finally {
        setChargements((nombre) => nombre - 1)
      }
    },
    [montrer],
  )

  const actions = useMemo(
    () => ({
      setConducteurActuel(conducteur: FicheConducteur | null) {
        derniereSelection.current++
        return montrer(conducteur)
      },
      chargerConducteurParNumeroCarte(numeroCarte: NumeroCarte) {
        const selection = ++derniereSelection.current
        return charger(numeroCarte, () => selection === derniereSelection.current)
      },
      async rechargerConducteur() {
        const carte = carteActuelle.current
        if (carte) await charger(carte, () => carte === carteActuelle.current)
      },
    }),
    [charger, montrer],
  )

  useEffect(
    () =>
      ecouter('velmora:data-refreshed', ({ detail: { numeroCarte } }) => {
        if (carteActuelle.current && numeroCarte !== carteActuelle.current) return
        console.log(`[ConducteurContext] Rafraîchissement des données détecté pour ${numeroCarte}.`)
        void actions.rechargerConducteur()
      }),
    [actions],
  )

  const valeur = useMemo(
    () => ({
      conducteurActuel,
      numeroCarteActuel: conducteurActuel?.NumeroCarteConduite ?? null,
      isLoading: chargements > 0,
      ...actions,
    }),
    [conducteurActuel, chargements, actions],
  )
  return <ConducteurContext value={valeur}>{children}</ConducteurContext>
}
