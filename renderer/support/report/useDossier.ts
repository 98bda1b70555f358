import { useEffect, useState } from 'react'
import { errorMessage } from '../../../shared/errorMessage'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import type { EvenementReglementaire } from '../../analysis/engine/evenement'
import { APP_VERSION } from '../../server/version'
import type { ParametresEnregistres } from '../../store/parametres'
import { chargerSignalement, type DossierSignalement } from './dossierSignalement'

/** The support takes no larger file, in UTF-8 bytes. */
export const TAILLE_MAX = 5_000_000

export interface PieceJointe {
  dossier: DossierSignalement
  /** What the driver reads and what is sent. */
  json: string
  octets: number
}

const EN_COURS = { piece: null, erreur: '' }

/** The extract for an event, prepared anew when the event, the card or the settings are others. */
export function useDossier(evenement: EvenementReglementaire, carte: NumeroCarte, params: ParametresEnregistres) {
  const [etat, setEtat] = useState<{ piece: PieceJointe | null; erreur: string }>(EN_COURS)
  useEffect(() => {
    let perime = false
    setEtat(EN_COURS)
    void preparer(evenement, carte, params)
      .then((piece) => ({ piece, erreur: '' }))
      .catch((echec) => ({ piece: null, erreur: errorMessage(echec) }))
      .then((suite) => {
        if (!perime) setEtat(suite)
      })
    return () => {
      perime = true
    }
  }, [evenement, carte, params])
  return etat
}

async function preparer(evenement: EvenementReglementaire, carte: NumeroCarte, params: ParametresEnregistres) {
  const dossier = await chargerSignalement(evenement, params, carte, APP_VERSION)
  const json = JSON.stringify(dossier, null, 2)
  return { dossier, json, octets: new TextEncoder().encode(json).length }
}
