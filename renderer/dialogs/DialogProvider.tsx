import { createContext, type ReactNode, useCallback, useContext, useMemo, useRef, useState } from 'react'
import { Notification, type NotificationOptions } from './Notification'
import { type SaveDialogOptions, type SaveDialogResult, SaveFileDialog } from './SaveFileDialog'

interface Dialogs {
  /** Asks where to save a file: the answer comes when the box closes. */
  showSaveDialog: (options: SaveDialogOptions) => Promise<SaveDialogResult>
  /** Shows a toast in place of the one shown. */
  showNotification: (options: NotificationOptions) => void
  /** Whether the save box is open; other dialogs do not count. */
  isDialogOpen: boolean
  hasNotification: boolean
}

const DialogContext = createContext<Dialogs | null>(null)

export function useDialog(): Dialogs {
  const dialogs = useContext(DialogContext)
  if (!dialogs) throw new Error('useDialog must be used within a DialogProvider')
  return dialogs
}

interface SaveRequest {
  options: SaveDialogOptions
  settle: (result: SaveDialogResult) => void
}

export function DialogProvider({ children }: { children: ReactNode }) {
  const [request, setRequest] = useOnly<SaveRequest>()
  const [toast, setToast] = useOnly<NotificationOptions>()

  const pending = useRef<SaveRequest['settle']>(null)
  const showSaveDialog = useCallback(
    (options: SaveDialogOptions) =>
      new Promise<SaveDialogResult>((settle) => {
        pending.current?.({ canceled: true })
        pending.current = settle
        setRequest({ options, settle })
      }),
    [setRequest],
  )

  const isDialogOpen = request !== undefined
  const hasNotification = toast !== undefined
  const dialogs = useMemo(
    () => ({ showSaveDialog, showNotification: setToast, isDialogOpen, hasNotification }),
    [showSaveDialog, setToast, isDialogOpen, hasNotification],
  )
  return (
    <DialogContext value={dialogs}>
      {children}
      {request && (
        <SaveFileDialog
          // Under the number of the toast beside it, React would leave the closed box on the screen.
          key={`save ${request.key}`}
          options={request.value.options}
          onClose={(result) => {
            request.value.settle(result)
            request.remove()
          }}
        />
      )}
      {toast && <Notification key={toast.key} {...toast.value} onClosed={toast.remove} />}
    </DialogContext>
  )
}

interface Shown<T> {
  /** Changes with every value, so that what is shown begins anew. */
  key: number
  value: T
  /** Does nothing once another value has taken the place. */
  remove: () => void
}

/** A place for one value at a time. */
function useOnly<T>() {
  const [shown, setShown] = useState<Shown<T>>()
  const count = useRef(0)
  const show = useCallback((value: T) => {
    const key = ++count.current
    setShown({ key, value, remove: () => setShown((current) => (current?.key === key ? undefined : current)) })
  }, [])
  return [shown, show] as const
}
