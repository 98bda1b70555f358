import { deuxChiffres } from '../../shared/deuxChiffres'
import { JOUR } from '../../shared/fuseaux'
import { estObjet } from '../store/fichiers'
import { estJourCivil } from '../store/jourCivil'

/** When a driver is invited to the communities: a regular user, rarely, and never again once he says so. */

export const COMMUNITY_DESTINATIONS = ['facebook', 'discord'] as const
export type CommunityDestination = (typeof COMMUNITY_DESTINATIONS)[number]

export interface CommunityInvitationState {
  /** First recorded use; times are milliseconds since 1970. */
  firstSeenAt: number
  /** The first three local days on which the program was used. */
  activeDays: string[]
  lastShownAt: number | null
  impressions: number
  /** The driver does not want to be asked again. */
  disabled: boolean
  visited: CommunityDestination[]
}

const COMMUNITY_INVITATION_STORAGE_KEY = 'velmora:community-invitation:v1'
const FIRST_DELAY = 7 * JOUR
const REMINDER_DELAY = 45 * JOUR
const ACTIVE_DAYS = 3
const MAX_IMPRESSIONS = 3

/** Set for the rest of this run: a record that cannot be read or written must not bring the invitation back each time. */
let stockageInutilisable = false
let montreeOuEcartee = false

/** Null when there is none, or none that could be trusted; such a record stays as it is. */
export function getCommunityInvitationState(): CommunityInvitationState | null {
  if (stockageInutilisable) return null
  try {
    const texte = localStorage.getItem(COMMUNITY_INVITATION_STORAGE_KEY)
    if (texte === null) return null
    const lu: unknown = JSON.parse(texte)
    if (estEtat(lu)) return lu
  } catch {
    // Treated like a record that makes no sense.
  }
  stockageInutilisable = true
  return null
}

function estEtat(lu: unknown): lu is CommunityInvitationState {
  if (!estObjet(lu)) return false
  const { firstSeenAt, activeDays, lastShownAt, impressions, disabled, visited } = lu
  return (
    estMoment(firstSeenAt) &&
    estListeDe(activeDays, estJourCivil) &&
    activeDays.length <= ACTIVE_DAYS &&
    Number.isInteger(impressions) &&
    0 <= (impressions as number) &&
    (impressions as number) <= MAX_IMPRESSIONS &&
    (impressions === 0 ? lastShownAt === null : estMoment(lastShownAt) && lastShownAt >= firstSeenAt) &&
    typeof disabled === 'boolean' &&
    estListeDe(visited, estDestination)
  )
}

const estMoment = (valeur: unknown): valeur is number => Number.isFinite(valeur) && (valeur as number) >= 0

const estDestination = (valeur: unknown) => COMMUNITY_DESTINATIONS.includes(valeur as CommunityDestination)

const estListeDe = (valeur: unknown, estAttendu: (element: unknown) => boolean): valeur is unknown[] =>
  Array.isArray(valeur) && valeur.every(estAttendu) && new Set(valeur).size === valeur.length

function enregistrer(etat: CommunityInvitationState): boolean {
  try {
    localStorage.setItem(COMMUNITY_INVITATION_STORAGE_KEY, JSON.stringify(etat))
    return true
  } catch {
    stockageInutilisable = true
    return false
  }
}

function localDay(moment: number): string {
  const date = new Date(moment)
  return `${date.getFullYear()}-${deuxChiffres(date.getMonth() + 1)}-${deuxChiffres(date.getDate())}`
}

/** Notes that the driver uses the program today; answers what is known of him then. */
export function recordCommunityUsage(maintenant = Date.now()): CommunityInvitationState | null {
  if (!Number.isFinite(maintenant)) return null
  const connu = getCommunityInvitationState()
  if (stockageInutilisable) return null
  const etat = connu ?? {
    firstSeenAt: maintenant,
    activeDays: [],
    lastShownAt: null,
    impressions: 0,
    disabled: false,
    visited: [],
  }
  const jour = localDay(maintenant)
  const { activeDays, firstSeenAt } = etat
  if (activeDays.length >= ACTIVE_DAYS || activeDays.includes(jour) || maintenant < firstSeenAt) return etat
  const suite = { ...etat, activeDays: [...activeDays, jour] }
  return enregistrer(suite) ? suite : null
}

export const getPendingCommunities = (etat: CommunityInvitationState | null): CommunityDestination[] =>
  COMMUNITY_DESTINATIONS.filter((destination) => !etat?.visited.includes(destination))

export function canShowCommunityInvitation(etat: CommunityInvitationState | null, maintenant = Date.now()): boolean {
  if (!etat || !estEtat(etat) || stockageInutilisable || montreeOuEcartee || etat.disabled) return false
  return (
    maintenant - etat.firstSeenAt >= FIRST_DELAY &&
    etat.activeDays.length === ACTIVE_DAYS &&
    etat.impressions < MAX_IMPRESSIONS &&
    getPendingCommunities(etat).length > 0 &&
    (etat.lastShownAt === null || maintenant - etat.lastShownAt >= REMINDER_DELAY)
  )
}

/** Counts one showing; false when the invitation must not be on the screen. */
export function markCommunityInvitationShown(maintenant = Date.now()): boolean {
  const etat = getCommunityInvitationState()
  if (!etat || !canShowCommunityInvitation(etat, maintenant)) return false
  if (!enregistrer({ ...etat, lastShownAt: maintenant, impressions: etat.impressions + 1 })) return false
  montreeOuEcartee = true
  return true
}

export function visitCommunity(destination: CommunityDestination): void {
  const etat = getCommunityInvitationState() ?? recordCommunityUsage()
  if (!etat || etat.visited.includes(destination)) return
  enregistrer({ ...etat, visited: [...etat.visited, destination] })
}

/** Until the next start, or for good. */
export function dismissCommunityInvitation(permanently = false): void {
  montreeOuEcartee = true
  if (!permanently) return
  const etat = getCommunityInvitationState() ?? recordCommunityUsage()
  if (etat) enregistrer({ ...etat, disabled: true })
}
