import { createContext, type ReactNode, useContext } from 'react'

/** The driver's account, and what it knows about his data on the server. */
export interface SyncContextValue {
  isConnected: boolean
  user: CompteVelmora | null
  /** True until the account was looked up for the first time. */
  isLoading: boolean
  lastCheckedAt: Date | null
  /** The server holds a newer history than this computer. */
  hasMoreOnServer: boolean
}

export interface CompteVelmora {
  email: string
  /** The driver lets his data leave this computer. */
  dataTransferEnabled: boolean
  syncStatus?: { lastSyncAt?: string | null }
}

const SANS_COMPTE: SyncContextValue = {
  isConnected: false,
  user: null,
  isLoading: false,
  lastCheckedAt: null,
  hasMoreOnServer: false,
}

const SyncContext = createContext<SyncContextValue | null>(null)

export function useSync(): SyncContextValue {
  const sync = useContext(SyncContext)
  if (!sync) throw new Error('useSync must be used within a SyncProvider')
  return sync
}

/** This version knows no accounts yet: nobody is signed in. */
export function SyncProvider({ children }: { children: ReactNode }) {
  return <SyncContext value={SANS_COMPTE}>{children}</SyncContext>
}
