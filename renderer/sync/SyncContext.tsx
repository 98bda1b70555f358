import { createContext, type ReactNode, useCallback, useContext, useEffect, useMemo, useRef, useState } from 'react'
import { ecouter } from '../store/evenements'
import type { SyncUser } from './compte'

/** The driver's account, and what it knows about his data on the server. */
export interface SyncContextValue {
  isConnected: boolean
  user: SyncUser | null
  /** True until it is known whether somebody is signed in. */
  isLoading: boolean
  lastCheckedAt: Date | null
  /** The server holds a newer history than this computer. */
  hasMoreOnServer: boolean
  /** Never fails. */
  refreshUser(): Promise<void>
  logout(): Promise<void>
}

const SyncContext = createContext<SyncContextValue | null>(null)

export function useSync(): SyncContextValue {
  const sync = useContext(SyncContext)
  if (!sync) throw new Error('useSync must be used within a SyncProvider')
  return sync
}

const ATTENTE_COMPTE_MS = 2000
const ENTRE_COMPTES_MS = 15 * 60_000
const ATTENTE_EXTRAS_MS = 3000
const ENTRE_EXTRAS_MS = 60_000

/** The service comes with the first look at the account: the first page does not wait for it. */
const chargerService = async () => (await import('./SyncService')).syncService
const chargerAutomatique = () => import('./automatique')

let rafraichirMonte = async () => {}

/** For a reading of the card, which stands outside the contexts of the pages. */
export const refreshUser = (): Promise<void> => rafraichirMonte()

const SANS_COMPTE = { user: null, hasMoreOnServer: false }

export function SyncProvider({ children }: { children: ReactNode }) {
  const [compte, setCompte] = useState<Pick<SyncContextValue, 'user' | 'hasMoreOnServer'>>(SANS_COMPTE)
  const [lastCheckedAt, setLastCheckedAt] = useState<Date | null>(null)
  const [lacksKey, setLacksKey] = useState(false)
  /** The look at the account that counts: one that began before the last sign-in or sign-out ends for nothing. */
  const dernier = useRef(0)

  const passer = useCallback(async () => {
    const manqueCle = await (await chargerAutomatique()).echangerExtras()
    if (manqueCle !== undefined) setLacksKey(manqueCle)
  }, [])

  const rafraichir = useCallback(async () => {
    const moi = ++dernier.current
    const montrer = (etat: typeof compte) => {
      if (moi === dernier.current) setCompte(etat)
    }
    let aRepondu = true
    try {
      const service = await chargerService()
      // The server may take its time, or stay silent: meanwhile the account is as it was last seen.
      const user = await service.getCurrentUser((connu) => {
        if (moi !== dernier.current) return
        setCompte((actuel) => {
          // A new sign-in begins anew: the one before may have been refused.
          const vu = actuel.user?.token === connu.token ? actuel.user : null
          return { ...actuel, user: { isAdmin: false, ...vu, ...connu } }
        })
      })
      if (!user) return montrer(SANS_COMPTE)
      aRepondu = !user.isUnanswered
      if (!aRepondu) return
      const syncStatus = (await service.getSyncStatus()) ?? undefined
      const montrerCompte = (hasMoreOnServer: boolean) => montrer({ user: { ...user, syncStatus }, hasMoreOnServer })
      montrerCompte(false)
      if (!user.dataTransferEnabled) return
      const { telechargerSiPlusRecent } = await chargerAutomatique()
      montrerCompte(await telechargerSiPlusRecent(() => montrerCompte(true)))
      void passer()
    } catch (erreur) {
      console.error('[SyncContext]', erreur)
      montrer(SANS_COMPTE)
    } finally {
      if (aRepondu) setLastCheckedAt(new Date())
    }
  }, [passer])

  useEffect(() => {
    rafraichirMonte = rafraichir
    const attentes = [setTimeout(rafraichir, ATTENTE_COMPTE_MS), setTimeout(passer, ATTENTE_EXTRAS_MS)]
    const rythmes = [setInterval(rafraichir, ENTRE_COMPTES_MS), setInterval(passer, ENTRE_EXTRAS_MS)]
    const cesserEcoutes = [
      ecouter('velmora:extras-changed', passer),
      ecouter('velmora:sign-in-judged', ({ detail }) => {
        setCompte(({ user, ...suite }) => ({ ...suite, user: user && { ...user, ...detail } }))
      }),
    ]
    const surReseau = () => void Promise.all([rafraichir(), passer()])
    window.addEventListener('online', surReseau)
    return () => {
      rafraichirMonte = async () => {}
      attentes.forEach(clearTimeout)
      rythmes.forEach(clearInterval)
      for (const cesser of cesserEcoutes) cesser()
      window.removeEventListener('online', surReseau)
    }
  }, [passer, rafraichir])

  const valeur = useMemo(
    () => ({
      ...compte,
      user: compte.user && { ...compte.user, lacksKey: lacksKey && compte.user.dataTransferEnabled },
      isConnected: compte.user !== null,
      isLoading: lastCheckedAt === null && compte.user === null,
      lastCheckedAt,
      refreshUser: rafraichir,
      async logout() {
        await (await chargerService()).logout()
        dernier.current++
        setCompte(SANS_COMPTE)
        setLacksKey(false)
      },
    }),
    [compte, lacksKey, lastCheckedAt, rafraichir],
  )
  return <SyncContext value={valeur}>{children}</SyncContext>
}
