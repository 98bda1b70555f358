import { estObjet } from '../store/fichiers'
import { LONGUEUR_RECUE } from '../texts/texteRecu'

/** What the support's server says about the driver's conversations. It may send more, which nobody reads. */
export interface SupportConversation {
  id: string
  status: SupportStatus
}

export type SupportStatus = 'active' | 'closed'

export interface SupportMessage {
  id: string
  conversationId: string
  senderId: string
  senderName: string
  senderType: 'user' | 'admin'
  message: string
  /** ISO date-time. */
  timestamp: string
  /** The driver has seen this answer. */
  read: boolean
  /** Of a message of the driver's: "delivered" and "read" are told apart, anything else was sent. */
  status?: string
  replyToMessageId?: string | null
  attachment?: SupportAttachment | null
}

export interface SupportAttachment {
  filename: string
  /** The file's text. */
  content: string
  type: string
}

/** Sent with every message. */
export interface SupportSystemInfo {
  os: string
  appVersion: string
  driverCardNumber?: string
}

/** A single conversation may come without its list. Anything unexpected fails: it must not pass for an empty list. */
export function lireConversations(reponse: unknown): SupportConversation[] {
  const conversations = Array.isArray(reponse) ? reponse : [reponse]
  if (conversations.every((conversation) => estObjet(conversation) && typeof conversation.id === 'string')) {
    return conversations
  }
  throw new Error('Conversations illisibles')
}

/** Null when the answer is no list; an entry that no chat could show is left out. */
export function lireMessages(reponse: unknown): SupportMessage[] | null {
  if (!Array.isArray(reponse)) return null
  return reponse.filter((message) => {
    if (!estObjet(message)) return false
    const nom = message.senderName ?? ''
    const textes = [message.id, message.message, message.timestamp]
    return textes.every((texte) => typeof texte === 'string') && typeof nom === 'string' && nom.length <= LONGUEUR_RECUE
  })
}

export const estNonLu = ({ senderType, read }: SupportMessage) => senderType === 'admin' && !read
