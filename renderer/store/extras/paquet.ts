import type { ActiviteCarte, ActivitesParJour } from '../../../shared/activiteCarte'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { estObjet } from '../fichiers'
import { dateKey } from '../jourCivil'
import { mergeExtras } from './fusion'
import { emptyExtras, type SyncExtras } from './syncExtras'
import { validateExtras } from './validation'

/** The member that carries the side data on one record of a synchronised history. */
export const EXTRAS_KEY = '_velmoraExtras'

export type SyncPayload = Record<string, (ActiviteCarte & { [EXTRAS_KEY]?: SyncExtras })[]>

export interface SyncBundle {
  activities: ActivitesParJour
  extras: SyncExtras
}

/** Takes a synchronised history apart; side data are accepted on any record. */
export function unpackSync(donnees: unknown, numeroCarte: NumeroCarte): SyncBundle {
  if (!estObjet(donnees)) throw new Error('Activités synchronisées invalides')
  let extras = emptyExtras(numeroCarte)
  const activities: ActivitesParJour = {}
  for (const [jour, journee] of Object.entries(donnees)) {
    if (!dateKey(jour) || !Array.isArray(journee)) throw new Error('Journée synchronisée invalide')
    activities[jour] = journee.map((activite: unknown) => {
      if (!estObjet(activite)) throw new Error('Activité synchronisée invalide')
      const { [EXTRAS_KEY]: trouves, ...seule } = activite
      if (trouves !== undefined) extras = mergeExtras(extras, validateExtras(trouves, numeroCarte))
      return seule as unknown as ActiviteCarte
    })
  }
  return { activities, extras }
}

/** Puts the side data on the first record of the earliest day that has one. */
export function packSync(activites: unknown, extras: SyncExtras): SyncPayload {
  const { activities } = unpackSync(activites, extras.cardNumber)
  const premierJour = Object.keys(activities)
    .filter((jour) => activities[jour]?.length)
    .sort()[0]
  const [premiere, ...suite] = activities[premierJour ?? ''] ?? []
  if (!premierJour || !premiere) throw new Error('Aucune activité disponible pour synchroniser les notes et lieux')
  return { ...activities, [premierJour]: [{ ...premiere, [EXTRAS_KEY]: extras }, ...suite] }
}
