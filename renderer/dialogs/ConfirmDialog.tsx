/*
 * Builds a yes-or-no question on top of the standard modal window. The parent owns the open flag:
 * cancelling, confirming and closing the window each ask it for false through the same callback.
 */
import { CircleQuestionMark, Info, TriangleAlert } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Dialog } from './Dialog'

interface ConfirmDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  title: string
  message: string
  detail?: string
  confirmLabel?: string
  cancelLabel?: string
  onConfirm: () => void
  /**
   * Chooses the icon; only 'destructive' also changes the confirming button.
   */
  variant?: 'default' | 'destructive' | 'warning' | 'info'
}

/** Asks before something is done. Confirming starts it and closes the box without waiting. */
export function ConfirmDialog({
  open,
  onOpenChange,
  title,
  message,
  detail,
  confirmLabel = 'Confirmer',
  cancelLabel,
  onConfirm,
  variant = 'default',
}: ConfirmDialogProps) {
  const { t } = useTranslation()
  return (
    <Dialog open={open} onOpenChange={onOpenChange} title={title}>
      <div className="flex gap-4">
        <VariantIcon variant={variant} />
        <div className="min-w-0">
          <h3 className="font-medium text-base [overflow-wrap:anywhere]">{message}</h3>
          {detail && <p className="mt-2 text-muted-foreground">{detail}</p>}
        </div>
      </div>
      <div className="mt-6 flex justify-end gap-2">
        <Button variant="outline" data-autofocus onClick={() => onOpenChange(false)}>
          {cancelLabel ?? t('common.cancel')}
        </Button>
        <Button
          variant={variant === 'destructive' ? 'destructive' : 'default'}
          onClick={() => {
            // The action comes first: if it throws at once, the line after it is not reached and
            // the box stays open. A returned promise is not awaited, so a later failure has to be
            // handled by the caller.
            onConfirm()
            onOpenChange(false)
          }}
        >
          {confirmLabel}
        </Button>
      </div>
    </Dialog>
  )
}

/**
 * `Required` removes the optional mark, since the default was already filled in above.
 */
function VariantIcon({ variant }: Required<Pick<ConfirmDialogProps, 'variant'>>) {
  switch (variant) {
    // Shares the triangle with 'warning'; the difference shows in the button alone.
    case 'destructive':
    case 'warning':
      return <TriangleAlert className="size-6 shrink-0 text-destructive" aria-hidden="true" />
    case 'info':
      return <Info className="size-6 shrink-0 text-primary" aria-hidden="true" />
    default:
      return <CircleQuestionMark className="size-6 shrink-0 text-primary" aria-hidden="true" />
  }
}
