import { account } from './encryption/account'

/** The sign-in of an account, as this computer keeps it. */
export interface SyncAuth {
  token: string
  userId: string
  email: string
  firstName?: string
  lastName?: string
  /** The driver lets his data leave this computer. */
  dataTransferEnabled: boolean
  hasMobileApp: boolean
  expiresAt: string
  /** It has expired, or the server has refused it since: the driver has to sign in again. */
  isRefused?: boolean
}

/** The account signed in, as the server describes it. */
export interface SyncUser extends SyncAuth {
  isAdmin: boolean
  /** The server did not describe it: nothing can be transferred now, whatever the driver has chosen. */
  isUnanswered?: true
  /** No key of this computer opens what the server holds: the driver has to bring his. */
  lacksKey?: boolean
  syncStatus?: SyncStatus
}

export interface SyncStatus {
  lastSyncAt?: string | null
}

/** The fields of a sign-in, from the server or from the store; null when there is none in it. */
export function lireAuth(valeur: unknown): SyncAuth | null {
  const compte = account(valeur)
  const { token, email, firstName, lastName, expiresAt, ...autres } = (valeur ?? {}) as Record<string, unknown>
  if (!compte || typeof token !== 'string' || !token) return null
  return {
    token,
    userId: compte.userId ?? '',
    email: email as string,
    ...(typeof firstName === 'string' && { firstName }),
    ...(typeof lastName === 'string' && { lastName }),
    dataTransferEnabled: autres.dataTransferEnabled === true,
    hasMobileApp: autres.hasMobileApp === true,
    expiresAt: typeof expiresAt === 'string' ? expiresAt : '',
    ...(autres.isRefused === true && { isRefused: true }),
  }
}

export const estExpire = ({ expiresAt }: SyncAuth): boolean => Date.parse(expiresAt) < Date.now()
