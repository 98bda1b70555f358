import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { getOrCreateInstallationId } from '../../server/usage/installation'
import { useConducteur } from '../../store/ConducteurContext'
import { estNonLu, type SupportAttachment, type SupportStatus } from '../conversations'
import { useSupportNotification } from '../SupportNotificationContext'
import { supportService } from '../SupportService'
import { rendreBrouillon } from './brouillon'
import { estPremierMessageEnvoye, noterPremierMessageEnvoye, type SupportFormData } from './demande'
import { creerEntree, EN_ATTENTE, type Entree, recevoirMessage, remplacerMessages } from './entrees'
import { ecrirePremierMessage } from './texteMessage'

export type Connexion = 'connexion' | 'connecte' | 'deconnecte'

const PREMIER_MESSAGE_MS = 2000

/** The conversation that a request led to, for as long as the chat is open. */
export function useDiscussion(demande: SupportFormData, statutInitial: SupportStatus | null, onSupprimee: () => void) {
  const { numeroCarteActuel: carte } = useConducteur()
  const [connexion, setConnexion] = useState<Connexion>('connexion')
  const [statut, setStatut] = useState(statutInitial)
  /** Null until the server's list has come. */
  const [entrees, setEntrees] = useState<readonly Entree[] | null>(null)
  /** His request, once it has found no service: it stands in the chat until a message does. */
  const [retenue, setRetenue] = useState<Entree | null>(null)
  const auteur = { senderId: carte ?? 'user', senderName: demande.displayName }

  const connecter = useEffectEvent(async (retryUntil: AbortSignal) => {
    setConnexion(supportService.getIsConnected() ? 'connecte' : 'connexion')
    const { reason, problemDescription, displayName } = demande
    // A request that has reached the support once never opens a second conversation.
    const createIfNeeded = statut !== 'closed' && !estPremierMessageEnvoye()
    try {
      // Whoever cannot store a number needs help all the more.
      const installationUuid = await getOrCreateInstallationId().catch(() => undefined)
      const formulaire = { reason, problemDescription, cardNumber: carte, installationUuid }
      await supportService.connect(displayName, formulaire, { createIfNeeded, retryUntil })
    } catch (erreur) {
      console.error('[Support] Connexion impossible:', erreur)
    }
    if (supportService.getIsConnected()) return
    setConnexion('deconnecte')
    if (createIfNeeded && problemDescription) setRetenue(creerEntree({ ...auteur, message: problemDescription }))
  })

  /** In a conversation that has gone on before, the request would interrupt: the driver sends it himself, or not. */
  const rendreDemande = useEffectEvent((messages: readonly Entree[]) => {
    if (messages.length === 0 || estPremierMessageEnvoye()) return
    noterPremierMessageEnvoye()
    const { problemDescription: texte } = demande
    const estConnue =
      supportService.getOpeningText() === texte || messages.some(({ message }) => message.includes(texte))
    if (!estConnue) rendreBrouillon({ texte, reponseA: null })
  })

  useEffect(() => {
    const arreter = [
      supportService.on('connect', () => setConnexion('connecte')),
      supportService.on('disconnect', () => setConnexion('deconnecte')),
      supportService.on('conversation-status', setStatut),
      supportService.on('messages', (messages) => {
        rendreDemande(messages)
        setEntrees((avant) => remplacerMessages(avant ?? [], messages))
      }),
      supportService.on('message', (message) => {
        if (message.senderType === 'user') noterPremierMessageEnvoye()
        setEntrees((avant) => recevoirMessage(avant ?? [], message))
      }),
    ]
    return () => {
      for (const cesser of arreter) cesser()
    }
  }, [])

  const supprimee = useEffectEvent(onSupprimee)
  useEffect(() => supportService.on('conversation-deleted', () => supprimee()), [])

  // biome-ignore lint/correctness/useExhaustiveDependencies: another request or another driver connects again
  useEffect(() => {
    const ouverte = new AbortController()
    void connecter(ouverte.signal)
    return () => ouverte.abort()
  }, [demande, carte])

  usePremierMessage(demande, entrees, connexion === 'connecte' && statut !== 'closed')
  useAccusesLecture(entrees, connexion === 'connecte')

  const ajouter = (entree: Entree) => setEntrees((avant) => [...(avant ?? []), entree])

  /** The message shows at once; it goes again when the server has it, or has refused it. */
  async function envoyer(texte: string, reponseA: string | null = null, piece?: SupportAttachment) {
    const locale = creerEntree({ ...auteur, message: texte, replyToMessageId: reponseA })
    ajouter(locale)
    try {
      await supportService.sendMessage(texte, carte, piece, reponseA)
    } finally {
      setEntrees((avant) => avant?.filter((entree) => entree.id !== locale.id) ?? null)
    }
  }

  /** A line of the program's own, which only this computer shows. */
  const noter = (message: string) => ajouter(creerEntree({ senderId: 'system', senderName: 'Système', message }))

  const status = connexion === 'connecte' ? undefined : EN_ATTENTE
  const affichees = retenue && !entrees?.length ? [{ ...retenue, status }] : (entrees ?? AUCUNE)
  return { connexion, statut, entrees: affichees, envoyer, noter }
}

const AUCUNE: readonly Entree[] = []

/** Writes the driver's request into a new conversation, once it is sure that nothing stands there yet. */
function usePremierMessage(demande: SupportFormData, entrees: readonly Entree[] | null, ouverte: boolean): void {
  const { t } = useTranslation()
  const { numeroCarteActuel: carte } = useConducteur()
  const envoyer = useEffectEvent(() => {
    noterPremierMessageEnvoye()
    if (entrees?.length) return
    // The description has also gone with the opening of the conversation: a failure loses nothing.
    void supportService.sendMessage(ecrirePremierMessage(demande, t), carte).catch(() => {})
  })
  useEffect(() => {
    if (!ouverte || !entrees || !demande.problemDescription || estPremierMessageEnvoye()) return
    const attente = setTimeout(() => envoyer(), PREMIER_MESSAGE_MS)
    return () => clearTimeout(attente)
  }, [ouverte, entrees, demande])
}

/** Tells the support which answers the driver has before his eyes: none while his window is shut or behind another. */
function useAccusesLecture(entrees: readonly Entree[] | null, connecte: boolean): void {
  const { clearUnreadCount } = useSupportNotification()
  const regardes = useSyncExternalStore(suivreFocus, () => document.hasFocus())
  const lus = regardes && connecte && entrees !== null

  useEffect(() => {
    if (!lus) return
    for (const message of entrees.filter(estNonLu)) void supportService.markAsRead(message).catch(() => {})
  }, [lus, entrees])
  useEffect(() => {
    if (lus) clearUnreadCount()
  }, [lus, clearUnreadCount])
}

function suivreFocus(prevenir: () => void): () => void {
  const arret = new AbortController()
  for (const nom of ['focus', 'blur']) window.addEventListener(nom, prevenir, { signal: arret.signal })
  return () => arret.abort()
}

/** The end of a list that the driver reads: stays in view as long as he does not scroll away from it. */
export function useFinDeListe(entrees: readonly Entree[]) {
  const liste = useRef<HTMLOListElement>(null)
  const suit = useRef(true)
  const derniere = entrees.at(-1)?.id
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new entry lengthens the list
  useEffect(() => {
    const element = liste.current
    const selection = getSelection()
    const selectionne = selection?.isCollapsed === false && element?.contains(selection.anchorNode)
    if (element && suit.current && !selectionne) element.scrollTop = element.scrollHeight
  }, [derniere, entrees.length])
  const noterDefilement = () => {
    const element = liste.current
    if (element) suit.current = element.scrollHeight - element.scrollTop - element.clientHeight <= 48
  }
  return { ref: liste, onScroll: noterDefilement }
}
