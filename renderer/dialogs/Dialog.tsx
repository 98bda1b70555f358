import { X } from 'lucide-react'
import { type ReactNode, useId, useRef } from 'react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'
import { useModalAccessibility } from './modalLayer'

interface DialogProps {
  open: boolean
  /** Called with false when the user closes the window. */
  onOpenChange: (open: boolean) => void
  title?: ReactNode
  children?: ReactNode
  className?: string
  bodyClassName?: string
  /** A click beside the window leaves it open: what was typed would be lost. */
  keepsTyping?: boolean
}

/** The standard modal window: centred over the dimmed, blurred pages. */
export function Dialog(props: DialogProps) {
  const { open, onOpenChange, title, children, className, bodyClassName, keepsTyping = false } = props
  const { t } = useTranslation()
  const titleId = useId()
  const layer = useRef<HTMLDivElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const close = () => onOpenChange(false)
  useModalAccessibility({ open, layerRef: layer, contentRef: panel, onClose: close })
  if (!open) return null

  return createPortal(
    <div
      ref={layer}
      // Some open by themselves: a click that was on its way would close them unread.
      className="fixed inset-0 z-50 flex animate-unread items-center justify-center p-4 [animation-delay:400ms]"
    >
      {/* Beside the panel, not around it: a press that begins in the panel and ends here is no click on either. */}
      <div
        className="absolute inset-0 animate-enter bg-black/60 backdrop-blur-sm light:bg-black/40"
        aria-hidden="true"
        onClick={keepsTyping ? undefined : close}
      />
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-labelledby={title ? titleId : undefined}
        aria-label={title ? undefined : t('desktop.dialog')}
        tabIndex={-1}
        className={cn(
          'relative flex max-h-full w-full max-w-lg animate-enter flex-col overflow-hidden rounded-xl border bg-popover shadow-2xl outline-none',
          className,
        )}
      >
        {title && (
          <header className="flex items-center gap-3 border-b py-3 pr-3 pl-5">
            {/* A campaign brings its own title, of any length. */}
            <h2
              id={titleId}
              className="max-h-[20vh] min-w-0 flex-1 overflow-y-auto break-words font-semibold text-base"
            >
              {title}
            </h2>
            <Button variant="ghost" size="icon" className="size-8" aria-label={t('common.close')} onClick={close}>
              <X />
            </Button>
          </header>
        )}
        <div className={cn('overflow-y-auto p-5', bodyClassName)}>{children}</div>
      </div>
    </div>,
    document.body,
  )
}
