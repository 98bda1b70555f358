import { createContext, type ReactNode, useCallback, useContext, useMemo, useRef, useState } from 'react'

/** Tells the title bar of an update, and lets it open the update dialog. */
interface UpdateContextValue {
  hasPendingUpdate: boolean
  pendingVersion: string | null
  notifyUpdateAvailable(version: string): void
  notifyUpdateInstalled(): void
  requestShowDialog(): void
  /** Whoever registers last opens the dialog. */
  registerShowDialog(show: () => void): void
}

const UpdateContext = createContext<UpdateContextValue>({
  hasPendingUpdate: false,
  pendingVersion: null,
  notifyUpdateAvailable() {},
  notifyUpdateInstalled() {},
  requestShowDialog() {},
  registerShowDialog() {},
})

/** Never fails: without a provider there is no update. */
export const useUpdate = () => useContext(UpdateContext)

export function UpdateProvider({ children }: { children: ReactNode }) {
  const [pendingVersion, setPendingVersion] = useState<string | null>(null)
  const showDialog = useRef<() => void>(undefined)
  const notifyUpdateInstalled = useCallback(() => setPendingVersion(null), [])
  const requestShowDialog = useCallback(() => showDialog.current?.(), [])
  const registerShowDialog = useCallback((show: () => void) => {
    showDialog.current = show
  }, [])

  const value = useMemo(
    () => ({
      hasPendingUpdate: pendingVersion !== null,
      pendingVersion,
      notifyUpdateAvailable: setPendingVersion,
      notifyUpdateInstalled,
      requestShowDialog,
      registerShowDialog,
    }),
    [pendingVersion, notifyUpdateInstalled, requestShowDialog, registerShowDialog],
  )
  return <UpdateContext value={value}>{children}</UpdateContext>
}
