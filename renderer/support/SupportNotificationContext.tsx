import {
  createContext,
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useState,
} from 'react'
import { useTranslation } from 'react-i18next'
import type { FicheConducteur } from '../../shared/conducteurs'
import { useDialog } from '../dialogs/DialogProvider'
import { useConducteur } from '../store/ConducteurContext'
import { estNonLu, type SupportMessage } from './conversations'
import { supportService } from './SupportService'

/** How many answers of the support the driver has not read. */
export interface SupportNotification {
  unreadCount: number
  hasUnreadMessages: boolean
  /** The driver has seen all answers that came so far. */
  clearUnreadCount(): void
}

const AUCUN_MESSAGE: SupportNotification = { unreadCount: 0, hasUnreadMessages: false, clearUnreadCount() {} }

const SupportNotificationContext = createContext(AUCUN_MESSAGE)

/** Never fails: without a provider there is no message. */
export const useSupportNotification = () => useContext(SupportNotificationContext)

const LONGUEUR_ANNONCE = 100

/** Follows the driver's open conversation from every page: counts the unread answers, and announces each new one. */
export function SupportNotificationProvider({ children }: { children: ReactNode }) {
  const { conducteurActuel: conducteur } = useConducteur()
  const [nonLus, setNonLus] = useState<readonly string[]>([])
  /** Seen here; the server may not know it yet. */
  const [vus, setVus] = useState<readonly string[]>([])
  const { t } = useTranslation()
  const { showNotification } = useDialog()
  const annoncer = useEffectEvent(({ message }: SupportMessage) => {
    // A window closed to the tray still stands on its last page. On Windows, Chromium goes on calling it visible.
    if (document.hasFocus() && location.hash.includes('/support')) return
    const title = t('pages.support.new_message')
    const texte = message.length > LONGUEUR_ANNONCE ? `${message.slice(0, LONGUEUR_ANNONCE)}...` : message
    showNotification({ title, message: texte, type: 'info', autoCloseDelay: 5000 })
    void hostBridge.showSystemNotification({ title, body: texte }).catch(() => {})
  })

  useEffect(() => {
    const suivi = new AbortController()
    // Also for whoever asks why his first card cannot be read: he is no known driver yet.
    void supportService.follow(conducteur ? nomComplet(conducteur) : '', suivi.signal)
    const arreter = [
      supportService.on('messages', (messages) => {
        const recus = messages.filter(estNonLu).map(({ id }) => id)
        // Most polls bring nothing new: then no page is drawn again.
        setNonLus((avant) => (avant.join() === recus.join() ? avant : recus))
      }),
      supportService.on('disconnect', () => setNonLus([])),
      supportService.on('new-admin-message', annoncer),
    ]
    return () => {
      suivi.abort()
      for (const cesser of arreter) cesser()
    }
  }, [conducteur])

  const unreadCount = nonLus.filter((id) => !vus.includes(id)).length
  const clearUnreadCount = useCallback(() => setVus(nonLus), [nonLus])
  const valeur = useMemo(
    () => ({ unreadCount, hasUnreadMessages: unreadCount > 0, clearUnreadCount }),
    [unreadCount, clearUnreadCount],
  )
  return <SupportNotificationContext value={valeur}>{children}</SupportNotificationContext>
}

/** The driver's whole name, as the support gets to see it. */
export const nomComplet = ({ Prenom, Nom }: FicheConducteur) => `${Prenom} ${Nom}`.trim()
