/*
 * Asks the service for a driver's analysis and hands its loading state to a page. The service is
 * imported on the first request. Country, settings and refresh key never reach it; they are in the
 * request object only so that a change makes a new one.
 */
import { useMemo } from 'react'
import type { FicheConducteur } from '../../shared/conducteurs'
import type { ParametresEnregistres } from '../store/parametres'
import { type Chargement, useChargement } from '../store/useChargement'
import { reglagesAnalyse } from './engine/profil'
import type { AnalyseReglementaire } from './service'

/** The analysis of a driver, made again when one of the settings behind it changes; without a driver none is made. */
export function useAnalyseReglementaire(
  conducteur: Pick<FicheConducteur, 'NumeroCarteConduite' | 'PaysEmission'> | null,
  parametres: ParametresEnregistres | null,
  cleRafraichissement: number,
): Chargement<AnalyseReglementaire> {
  const carte = conducteur?.NumeroCarteConduite
  const pays = conducteur?.PaysEmission
  // Text compares by value: a new `parametres` object with the same relevant settings leaves the
  // memoised request as it is.
  const profil = JSON.stringify(parametres && reglagesAnalyse(parametres))
  return useChargement(
    useMemo(
      () => (carte ? { carte, pays, profil, cleRafraichissement } : null),
      [carte, pays, profil, cleRafraichissement],
    ),
    async ({ carte }) => (await import('./service')).chargerAnalyseReglementaire(carte),
    'Erreur lors du chargement de l’analyse réglementaire:',
  )
}
