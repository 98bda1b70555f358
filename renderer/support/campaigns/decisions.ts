import { JOUR } from '../../../shared/fuseaux'
import type { Campaign } from './modele'

/** What the driver has decided about each campaign: over for good, or put off until a time. */

const CLE = 'velmora:campaigns:v1:'
const DELAI_MS = 7 * JOUR

/** Decisions of this run, which hold even when the storage cannot be written. */
const prises = new Map<string, string>()
const montrees = new Map<string, 'offered' | 'deferred'>()

/** The campaigns that still wait for the driver. */
export function eligibleCampaigns(liste: readonly Campaign[], maintenant = Date.now()): Campaign[] {
  try {
    return liste.filter(({ id }) => {
      const decision = prises.get(id) ?? localStorage.getItem(CLE + id)
      return decision === null || (/^\d+$/.test(decision) && Number(decision) <= maintenant)
    })
  } catch {
    return []
  }
}

export function finishCampaign(id: string, decision: 'done' | 'later', maintenant = Date.now()): void {
  const valeur = decision === 'done' ? decision : String(maintenant + DELAI_MS)
  prises.set(id, valeur)
  if (decision === 'later') montrees.set(id, 'deferred')
  try {
    localStorage.setItem(CLE + id, valeur)
  } catch (erreur) {
    console.warn('[Campagnes] Décision non enregistrée:', erreur)
  }
}

/** A run opens each campaign by itself once at most. */
export const nextCampaignToAnnounce = (liste: readonly Campaign[]): Campaign | undefined =>
  liste.find(({ id }) => montrees.get(id) !== 'offered')

export function markCampaignsOffered(liste: readonly Campaign[]): void {
  for (const { id } of liste) montrees.set(id, 'offered')
}

export const wasCampaignShownThisSession = () => montrees.size > 0
