import { creerFilesAttente } from '../../shared/filesAttente'
import { fetchService, type ServiceInit } from '../server/fetchService'
import { APP_VERSION } from '../server/version'
import {
  estNonLu,
  lireConversations,
  lireMessages,
  type SupportAttachment,
  type SupportConversation,
  type SupportMessage,
  type SupportStatus,
  type SupportSystemInfo,
} from './conversations'

/** How long the service is left alone between two questions. */
interface SupportRhythm {
  /** For news, and for a conversation that began elsewhere. */
  pollMs: number
  /** For the conversation of a chat that has reached nobody yet. */
  reconnectMs: number
}

const POLL_LIMIT_MS = 10_000
/** The extract of a busy driver's history has some 4 MB. */
const ATTACHMENT_LIMIT_MS = 5 * 60_000

interface SupportEvents {
  'conversation-id': string
  'conversation-status': SupportStatus
  connect: undefined
  disconnect: undefined
  /** The whole conversation, at every poll. */
  messages: SupportMessage[]
  message: SupportMessage
  /** The text of a message that has arrived although its sending failed. */
  'message-arrived': string
  /** An answer that came while the conversation was followed; each is told once. */
  'new-admin-message': SupportMessage
  error: unknown
  /** The server knows no conversation any more. The client keeps its own until somebody calls `disconnect`. */
  'conversation-deleted': undefined
}

type Listener<E extends keyof SupportEvents> = (payload: SupportEvents[E]) => void

/** What a driver says when he opens a conversation. */
export interface ContactForm {
  reason: string
  problemDescription: string
  cardNumber?: string | null
  installationUuid?: string
}

interface ConnectOptions {
  /** Whether the form may open a conversation. */
  createIfNeeded?: boolean
  /** Tries again until a conversation is held or this signal aborts. */
  retryUntil?: AbortSignal
}

interface HeldConversation extends SupportConversation {
  /** The description with which it was opened here: the support has it, also where no message repeats it. */
  openingText: string | undefined
  /** Messages that the listeners know; null until the first list has come. */
  known: Set<string> | null
  polling: Promise<void> | null
  /** How many messages went out: a list asked for before the last one lacks it. */
  sent: number
  /** Messages without the server's word. A line can break after one was stored: then a list tells. */
  unconfirmed: Set<Sending>
}

interface Sending {
  text: string
  /** The messages that stood there before. Unknown, none can be told from an older one with the same words. */
  before: ReadonlySet<string> | null
  failed: boolean
}

/**
 * The one conversation with the support, asked for news every few seconds.
 *
 * It outlives the support page, so that answers are announced everywhere. Only the user id is kept between two starts:
 * it opens the whole conversation to whoever has it.
 */
export class SupportService {
  private conversation: HeldConversation | null = null
  private userId: string | null = null
  private userName = ''
  private pollingInterval: ReturnType<typeof setInterval> | null = null
  private readonly listeners = new Map<string, Listener<keyof SupportEvents>[]>()
  private readonly enqueue = creerFilesAttente()
  private connecting = 0
  private signalementEnCours = false

  constructor(private readonly rhythm: SupportRhythm = { pollMs: 3000, reconnectMs: 10_000 }) {}

  getConversationId = () => this.conversation?.id ?? null
  getConversationStatus = () => this.conversation?.status ?? null
  getIsConnected = () => this.pollingInterval !== null && this.conversation !== null
  getOpeningText = () => this.conversation?.openingText

  /** Null until the driver has first written to the support. */
  getUserId(): string | null {
    this.userId ??= localStorage.getItem('supportUserId')
    return this.userId
  }

  private getOrCreateUserId(): string {
    this.userId = this.getUserId() ?? crypto.randomUUID()
    localStorage.setItem('supportUserId', this.userId)
    return this.userId
  }

  /** Answers a function that stops listening. */
  on<E extends keyof SupportEvents>(event: E, listener: Listener<E>): () => void {
    this.listeners.set(event, [...(this.listeners.get(event) ?? []), listener as Listener<keyof SupportEvents>])
    return () => {
      const others = this.listeners.get(event)?.filter((other) => other !== listener) ?? []
      this.listeners.set(event, others)
    }
  }

  private emit<E extends keyof SupportEvents>(
    event: E,
    ...[payload]: SupportEvents[E] extends undefined ? [] : [payload: SupportEvents[E]]
  ): void {
    for (const listener of this.listeners.get(event) ?? []) {
      try {
        listener(payload as SupportEvents[E])
      } catch (erreur) {
        console.error(`[Support] "${event}":`, erreur)
      }
    }
  }

  /**
   * Joins the open conversation. Without one, a form opens a new one; otherwise the closed one can be read again.
   *
   * Calls run one after another: two that both found no conversation would each open one. The answer tells of the first
   * try only.
   */
  async connect(userName: string, form?: ContactForm | null, options: ConnectOptions = {}): Promise<void> {
    const { createIfNeeded = true, retryUntil } = options
    const newForm = createIfNeeded ? (form ?? null) : null
    try {
      await this.join(userName, newForm)
    } finally {
      if (retryUntil) void this.reconnect(userName, newForm, retryUntil)
    }
  }

  private join(userName: string, newForm: ContactForm | null): Promise<void> {
    return this.oneAtATime(async () => {
      this.userName = userName
      this.getOrCreateUserId()
      const held = this.conversation
      // Whoever asks for help gets a conversation even when the list did not come, but never a second one.
      const found = await this.listConversations().catch(() => (held ? [held] : []))
      const adopted =
        found.find(({ status }) => status === 'active') ??
        (newForm ? undefined : found.find(({ status }) => status === 'closed'))
      if (adopted) this.hold(adopted)
      else if (newForm) this.hold(await this.createConversation(newForm), newForm.problemDescription)
    })
  }

  /** In a dead zone the first try finds nobody: the next one waits until the service answers. */
  private async reconnect(userName: string, newForm: ContactForm | null, until: AbortSignal): Promise<void> {
    while (!this.conversation) {
      await pause(this.rhythm.reconnectMs)
      const found = until.aborted ? null : await this.listConversations().catch(() => null)
      if (until.aborted) return
      if (!found || this.conversation) continue
      if (found.length === 0 && !newForm) return this.emit('conversation-deleted')
      await this.join(userName, newForm).catch(() => {}) // told as "error"
    }
  }

  /** Joins the open conversation as soon as there is one, from whatever page the driver looks at. */
  async follow(userName: string, until: AbortSignal): Promise<void> {
    while (!until.aborted) {
      await this.resume(userName).catch(() => {}) // the next look makes it good
      await pause(this.rhythm.pollMs)
    }
  }

  /** Joins the open conversation, if there is one. Whoever connects goes first. */
  async resume(userName: string): Promise<void> {
    if (this.connecting > 0 || this.conversation || !this.getUserId()) return
    await this.oneAtATime(async () => {
      const active = (await this.listConversations()).find(({ status }) => status === 'active')
      if (!active) return
      // The driver may have chosen another name for the support.
      this.userName ||= userName
      this.hold(active)
    })
  }

  private async oneAtATime(action: () => Promise<void>): Promise<void> {
    this.connecting++
    try {
      await this.enqueue('connect', action)
    } finally {
      this.connecting--
    }
  }

  async listConversations(): Promise<SupportConversation[]> {
    return lireConversations(await checkStatus(await this.request('', { timeoutMs: POLL_LIMIT_MS })).json())
  }

  private async createConversation(form: ContactForm): Promise<SupportConversation> {
    const { reason, problemDescription, installationUuid, cardNumber } = form
    const request = { userName: this.userName, reason, problemDescription, installationUuid, cardNumber }
    try {
      const reponse = await this.post('', request)
      // Whatever the answer looks like, the conversation is open: then the list knows it.
      const conversations = await reponse
        .json()
        .then(lireConversations)
        .catch(() => this.listConversations())
      const opened = conversations.find(({ status }) => status === 'active') ?? conversations[0]
      if (!opened) throw new Error('Conversation introuvable')
      return opened
    } catch (erreur) {
      this.emit('error', erreur)
      throw erreur
    }
  }

  private hold({ id, status }: SupportConversation, openingText?: string): void {
    if (this.conversation?.id === id) this.conversation.status = status
    else this.conversation = { id, status, openingText, known: null, polling: null, sent: 0, unconfirmed: new Set() }
    this.emit('conversation-id', id)
    this.emit('conversation-status', status)
    this.pollingInterval ??= setInterval(() => void this.pollMessages(), this.rhythm.pollMs)
    void this.pollMessages()
    this.emit('connect')
  }

  disconnect(): void {
    if (this.pollingInterval) clearInterval(this.pollingInterval)
    this.pollingInterval = null
    this.conversation = null
    this.emit('disconnect')
  }

  private async pollMessages(): Promise<void> {
    const held = this.conversation
    if (!held) return
    held.polling ??= this.readNews(held).finally(() => {
      held.polling = null
    })
    await held.polling
  }

  /** A poll that fails is made good by the next one; an answer about another conversation than the held one is dropped. */
  private async readNews(held: HeldConversation): Promise<void> {
    const { sent } = held
    try {
      const reponse = await this.request(`/${held.id}/messages`, { timeoutMs: POLL_LIMIT_MS })
      const messages = reponse.ok ? lireMessages(await reponse.json()) : []
      if (!messages || this.conversation !== held) return
      if (reponse.ok && held.sent === sent) this.announce(held, messages)
      const conversations = await this.listConversations()
      if (this.conversation === held) this.updateStatus(held, conversations)
    } catch {
      // The main process has logged it.
    }
  }

  private announce(held: HeldConversation, messages: SupportMessage[]): void {
    const { known } = held
    held.known = new Set([...(known ?? []), ...messages.map(({ id }) => id)])
    for (const sending of held.unconfirmed) {
      if (!messages.some((message) => isStoredCopy(message, sending))) continue
      held.unconfirmed.delete(sending)
      if (sending.failed) this.emit('message-arrived', sending.text)
    }
    this.emit('messages', messages)
    for (const message of messages) {
      if (known?.has(message.id)) continue
      this.emit('message', message)
      if (known && estNonLu(message)) this.emit('new-admin-message', message)
    }
  }

  private updateStatus(held: HeldConversation, conversations: SupportConversation[]): void {
    const found = conversations.find(({ id }) => id === held.id) ?? conversations[0]
    if (!found) {
      this.emit('conversation-deleted')
      return
    }
    const status = found.status === 'closed' ? 'closed' : 'active'
    if (status === held.status) return
    held.status = status
    this.emit('conversation-status', status)
  }

  async sendMessage(
    message: string,
    cardNumber?: string | null,
    attachment?: SupportAttachment,
    replyToMessageId: string | null = null,
  ): Promise<void> {
    const held = this.conversation
    if (!held) throw new Error('Non connecté à une conversation')
    if (held.status === 'closed') {
      throw new Error('Cette conversation est fermée. Vous ne pouvez plus envoyer de messages.')
    }
    const systemInfo = this.getSystemInfo(cardNumber)
    const request = { message, senderName: this.userName, systemInfo, attachment, replyToMessageId }
    const timeoutMs = attachment && ATTACHMENT_LIMIT_MS
    const sending: Sending = { text: message, before: held.known && new Set(held.known), failed: false }
    held.unconfirmed.add(sending)
    try {
      const reponse = await this.post(`/${held.id}/messages`, request, timeoutMs)
      held.unconfirmed.delete(sending)
      const [stored] = lireMessages([await reponse.json().catch(() => null)]) ?? []
      if (this.conversation?.id !== held.id) return
      this.conversation.sent++
      if (!stored) {
        // It has arrived all the same. The list that is on its way may lack it, the next one does not.
        await this.conversation.polling
        return await this.pollMessages()
      }
      if (stored.conversationId && stored.conversationId !== held.id) {
        this.conversation = { ...this.conversation, id: stored.conversationId, polling: null }
        this.emit('conversation-id', stored.conversationId)
      }
      this.conversation.known?.add(stored.id)
      this.emit('message', stored)
    } catch (erreur) {
      if (!held.unconfirmed.has(sending)) return // a list has shown it meanwhile
      sending.failed = true
      this.emit('error', erreur)
      throw erreur
    }
  }

  /**
   * Sends the one report that each conversation may hold.
   *
   * The mark goes when the server refuses it. After any other failure it stays: the report may have arrived, and a second
   * one must never follow. The driver goes on in the chat instead.
   */
  async sendInfractionReport(message: string, cardNumber: string, attachment: SupportAttachment): Promise<void> {
    if (this.signalementEnCours) throw new Error(REPORT_EXISTS)
    this.signalementEnCours = true
    try {
      const held = this.conversation
      if (held?.status !== 'active') throw new Error('Conversation indisponible')
      const { id } = held
      if (localStorage.getItem(reportKey(id)) !== null) throw new Error(REPORT_EXISTS)

      const reponse = await this.request(`/${id}/messages`, { timeoutMs: POLL_LIMIT_MS })
      if (!reponse.ok) throw new Error('Vérification des signalements indisponible')
      const messages = lireMessages(await reponse.json())
      if (!messages) throw new Error('Historique support invalide')
      if (messages.some(isReport)) {
        localStorage.setItem(reportKey(id), 'sent')
        throw new Error(REPORT_EXISTS)
      }
      if (this.conversation?.id !== id) throw new Error('Conversation modifiée pendant la vérification')

      localStorage.setItem(reportKey(id), 'pending')
      await this.sendMessage(message, cardNumber, attachment).catch((erreur) => {
        if (erreur instanceof HttpError && erreur.isRefusal) localStorage.removeItem(reportKey(id))
        throw erreur
      })
      for (const sent of new Set([id, this.getConversationId() ?? id])) localStorage.setItem(reportKey(sent), 'sent')
    } finally {
      this.signalementEnCours = false
    }
  }

  /** Tells the support that the driver has seen an answer. */
  async markAsRead({ id, conversationId }: SupportMessage): Promise<void> {
    await this.request(`/${conversationId}/messages/${id}/read`, { method: 'POST' })
  }

  private getSystemInfo(cardNumber?: string | null): SupportSystemInfo {
    const { platform, versions } = hostBridge
    const shell = versions.shell ? ` (Velmora Desktop ${versions.shell})` : ''
    return {
      os: SYSTEMS[platform] ?? 'Unknown',
      appVersion: APP_VERSION + shell,
      ...(cardNumber && { driverCardNumber: cardNumber }),
    }
  }

  private async post(path: string, value: unknown, timeoutMs?: number): Promise<Response> {
    const headers = { 'Content-Type': 'application/json' }
    const init = { method: 'POST', headers, body: JSON.stringify(value), timeoutMs }
    const reponse = checkStatus(await this.request(path, init))
    // The page of a machine on the way, which wants a sign-in first perhaps: the service has seen nothing.
    if ((await reponse.clone().text()).trimStart().startsWith('<')) throw new HttpError(503)
    return reponse
  }

  private request(path: string, init: ServiceInit): Promise<Response> {
    const headers = { ...(init.headers as Record<string, string>), 'x-user-id': this.getUserId() ?? '' }
    return fetchService('api', `/api/support/conversations${path}`, { ...init, headers })
  }
}

export const supportService = new SupportService()

/** Why a report is refused: there is one already, or one may have arrived. */
export const REPORT_EXISTS = 'INFRACTION_REPORT_EXISTS'

const SYSTEMS: Partial<Record<string, string>> = { win32: 'Windows', darwin: 'macOS', linux: 'Linux' }

const reportKey = (conversationId: string) => `supportInfractionReport:${conversationId}`

/** Also those that were sent before the marks of this computer were lost. */
const isReport = ({ senderType, attachment, message }: SupportMessage) =>
  senderType === 'user' &&
  (attachment?.filename?.startsWith('signalement-infraction-') || message.includes('Signalement d’infraction :'))

const pause = (ms: number) => new Promise((resume) => setTimeout(resume, ms))

const isStoredCopy = ({ id, senderType, message }: SupportMessage, { text, before }: Sending) =>
  senderType === 'user' && message === text && before?.has(id) === false

class HttpError extends Error {
  constructor(private readonly status: number) {
    super(`Erreur HTTP: ${status}`)
  }

  /** The server has not carried out the request; after another failure it may have. */
  get isRefusal(): boolean {
    return (this.status >= 400 && this.status < 500) || this.status === 503
  }
}

function checkStatus(reponse: Response): Response {
  if (!reponse.ok) throw new HttpError(reponse.status)
  return reponse
}
