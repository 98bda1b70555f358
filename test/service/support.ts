import type { Classement } from '../../renderer/server/usage/trackingService'
import type { Campaign } from '../../renderer/support/campaigns/modele'
import type { SupportConversation, SupportMessage, SupportStatus } from '../../renderer/support/conversations'

interface ConversationFactice extends SupportConversation {
  messages: SupportMessage[]
  /** What the driver said when he opened it. */
  demande: Record<string, unknown>
}

export interface DemandeSupport {
  /** Method and path, as in "GET /api/donations". */
  demande: string
  /** The "x-user-id" that opens a driver's conversations. */
  utilisateur?: string
  corps: unknown
}

interface Reponse {
  statut: number
  corps?: unknown
}

/** The people behind the program, played by a test: the support's chat, campaigns, donations and the drivers' ranking. */
export class SupportFactice {
  /** By user id. */
  readonly conversations = new Map<string, ConversationFactice[]>()
  campagnes: Campaign[] = []
  /** The campaigns of a language, where it has others than French. */
  campagnesParLangue: Record<string, Campaign[]> = {}
  /** Answers to campaigns are refused with this status. */
  refusCampagne: Reponse | null = null
  dons: unknown = []
  /** What the service itself writes into each new conversation. */
  rappel = ''
  /** The driver's place among all; null while the service has none for him. */
  classement: Classement | null = null
  private dernier = 0

  /** The newest conversation of all. */
  get conversation(): ConversationFactice | undefined {
    return [...this.conversations.values()].flat().at(-1)
  }

  /** An answer of the support in the newest conversation. */
  ecrire(texte: string, champs: Partial<SupportMessage> = {}): SupportMessage {
    const auteur = { senderId: 'support', senderName: 'Claire', senderType: 'admin' } as const
    return this.ajouter(this.conversation!, { ...auteur, message: texte, ...champs })
  }

  changerStatut(status: SupportStatus): void {
    this.conversation!.status = status
  }

  supprimer(): void {
    this.conversations.clear()
  }

  /** Undefined for what others answer. */
  repondre({ demande, utilisateur = '', corps }: DemandeSupport): Reponse | undefined {
    const [methode = '', adresse = ''] = demande.split(' ')
    const url = new URL(adresse, 'http://service')
    const [, , domaine, genre, id = '', action, message] = url.pathname.split('/')
    if (domaine === 'donations') return { statut: 200, corps: this.dons }
    if (domaine === 'usage-stats' && genre === 'ranking') {
      return this.classement ? { statut: 200, corps: this.classement } : { statut: 404 }
    }
    if (domaine === 'campaigns') {
      const langue = url.searchParams.get('language') ?? 'fr'
      if (methode === 'GET') return { statut: 200, corps: this.campagnesParLangue[langue] ?? this.campagnes }
      return this.refusCampagne ?? { statut: 204 }
    }
    if (domaine !== 'support' || genre !== 'conversations') return undefined

    const conversations = this.conversations.get(utilisateur) ?? []
    if (!id) {
      if (methode === 'GET') return { statut: 200, corps: conversations.map(resumer) }
      const nouvelle = this.ouvrir(utilisateur, corps as Record<string, unknown>)
      if (this.rappel) this.ecrire(this.rappel, { senderId: 'system' })
      return { statut: 201, corps: resumer(nouvelle) }
    }
    const conversation = conversations.find((autre) => autre.id === id)
    if (!conversation) return { statut: 404 }
    if (message) {
      for (const lu of conversation.messages) if (lu.id === message) lu.read = true
      return { statut: 204 }
    }
    if (action !== 'messages') return { statut: 404 }
    // Nobody reads what the files hold, and the list comes every three seconds.
    if (methode === 'GET') return { statut: 200, corps: conversation.messages.map(sansContenu) }
    const { message: texte, senderName, attachment, replyToMessageId } = corps as SupportMessage
    const auteur = { senderId: utilisateur, senderName, senderType: 'user', status: 'delivered' } as const
    const ecrit = this.ajouter(conversation, { ...auteur, message: texte, attachment, replyToMessageId })
    return { statut: 201, corps: sansContenu(ecrit) }
  }

  ouvrir(utilisateur: string, demande: Record<string, unknown> = {}): ConversationFactice {
    const nouvelle: ConversationFactice = { id: `c${++this.dernier}`, status: 'active', messages: [], demande }
    this.conversations.set(utilisateur, [...(this.conversations.get(utilisateur) ?? []), nouvelle])
    return nouvelle
  }

  private ajouter(conversation: ConversationFactice, champs: Partial<SupportMessage>): SupportMessage {
    const message = {
      id: `m${++this.dernier}`,
      conversationId: conversation.id,
      timestamp: new Date().toISOString(),
      read: false,
      ...champs,
    } as SupportMessage
    conversation.messages.push(message)
    return message
  }
}

const resumer = ({ id, status }: ConversationFactice): SupportConversation => ({ id, status })

const sansContenu = ({ attachment, ...message }: SupportMessage) =>
  attachment ? { ...message, attachment: { filename: attachment.filename, type: attachment.type } } : message
