import { estObjet } from '../../store/fichiers'

/** Whose key it is. */
export interface KeyOwner {
  /** Trimmed, in lower case. */
  email: string
  userId?: string
}

/** The owner that a record names; null when it has no e-mail. */
export function account(value: unknown): KeyOwner | null {
  if (!estObjet(value)) return null
  const [email, userId] = [readText(value.email), readText(value.userId)]
  return email ? { email: email.toLowerCase(), ...(userId && { userId }) } : null
}

const readText = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

/** By the user id as soon as one of them has it: an address can pass on to somebody else. */
export function sameAccount(left: KeyOwner | null, right: KeyOwner | null): boolean {
  if (!left || !right) return false
  return left.userId || right.userId ? left.userId === right.userId : left.email === right.email
}

export const accountId = ({ email, userId }: KeyOwner): string => (userId ? `id:${userId}` : emailId(email))

export const emailId = (email: string): string => `email:${email}`
