import { createContext, type ReactNode, useContext } from 'react'

/** How many answers of the support the driver has not read. */
export interface SupportNotification {
  unreadCount: number
  hasUnreadMessages: boolean
  clearUnreadCount(): void
}

const AUCUN_MESSAGE: SupportNotification = { unreadCount: 0, hasUnreadMessages: false, clearUnreadCount() {} }

const SupportNotificationContext = createContext(AUCUN_MESSAGE)

/** Never fails: without a provider there is no message. */
export const useSupportNotification = () => useContext(SupportNotificationContext)

/** This version cannot reach the support yet: there is never a message. */
export function SupportNotificationProvider({ children }: { children: ReactNode }) {
  return <SupportNotificationContext value={AUCUN_MESSAGE}>{children}</SupportNotificationContext>
}
