import { useCallback, useEffect, useMemo, useReducer } from 'react'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { concerneDonnees, ecouter } from '../../store/evenements'
import type { BaremeFrais, RegistreFrais } from '../../store/expenses/modele'
import { chargerRegistreFrais, enregistrerRevisionFrais } from '../../store/extras/stockage'
import { useChargement } from '../../store/useChargement'
import { chargerPropositionsFrais, chargerTarifs } from './chargerFrais'

/** How the expenses are read and kept. */
export const OPERATIONS_FRAIS = {
  chargerRegistre: chargerRegistreFrais,
  chargerPropositions: chargerPropositionsFrais,
  chargerTarifs,
  enregistrerRevision: enregistrerRevisionFrais,
}

export type OperationsFrais = typeof OPERATIONS_FRAIS

export interface DonneesFrais {
  registre: RegistreFrais
  /** Those of a driver who has set none. */
  tarifs: BaremeFrais
}

const plusUn = (nombre: number) => nombre + 1

/**
 * What a driver's expenses are computed from, kept up to date. Both answers hold for every period: another month asks for
 * nothing.
 */
export function useFrais(carte: NumeroCarte | null, operations: OperationsFrais = OPERATIONS_FRAIS) {
  const [essai, recommencer] = useReducer(plusUn, 0)
  const [revisionRegistre, relireRegistre] = useReducer(plusUn, 0)
  const [revisionDetection, detecter] = useReducer(plusUn, 0)

  useEffect(() => {
    const suivre = (evenement: Parameters<typeof concerneDonnees>[0]) => {
      if (concerneDonnees(evenement, carte, ['frais', 'salaire'])) relireRegistre()
      if (concerneDonnees(evenement, carte, ['corrections', 'decouches'])) detecter()
    }
    const arrets = [
      ecouter('velmora:data-refreshed', suivre),
      ecouter('velmora:frais-changed', (evenement) => {
        if (concerneDonnees(evenement, carte, ['frais'])) relireRegistre()
      }),
    ]
    return () => {
      for (const arreter of arrets) arreter()
    }
  }, [carte])

  const demande = useMemo(() => (carte ? { carte, essai } : null), [carte, essai])
  const registre = useChargement(
    demande,
    async ({ carte }): Promise<DonneesFrais> => {
      const [registre, tarifs] = await Promise.all([operations.chargerRegistre(carte), operations.chargerTarifs(carte)])
      return { registre, tarifs }
    },
    'Erreur lors du chargement des frais:',
    revisionRegistre,
  )
  const propositions = useChargement(
    demande,
    ({ carte }) => operations.chargerPropositions(carte),
    'Erreur lors de la détection des frais:',
    revisionDetection,
  )
  return {
    registre,
    propositions,
    /** What is on the screen stays until the new answers are there. */
    relire: useCallback(() => {
      relireRegistre()
      detecter()
    }, []),
    /** After a failure: begins anew. */
    recommencer,
  }
}
