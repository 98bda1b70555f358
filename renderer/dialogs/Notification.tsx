import { CircleAlert, CircleCheck, CircleQuestionMark, Info, TriangleAlert, X } from 'lucide-react'
import { useEffect, useId, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'

export interface NotificationOptions {
  title: string
  message: string
  type?: 'success' | 'warning' | 'error' | 'question' | 'info'
  /** False keeps the toast until the user closes it; so do buttons. */
  autoClose?: boolean
  /** Milliseconds; 3000 when absent or 0. */
  autoCloseDelay?: number
  buttons?: string[]
  onButtonClick?: (index: number) => void
}

interface NotificationProps extends NotificationOptions {
  /** Called when the toast has gone from the screen. */
  onClosed: () => void
}

const EXIT_MS = 200

/** One short message in the corner. Its time runs only while neither pointer nor focus rests on it. */
export function Notification(props: NotificationProps) {
  const { title, message, type, autoClose = true, autoCloseDelay, buttons = [], onButtonClick, onClosed } = props
  const { t } = useTranslation()
  const titleId = useId()
  const [pointerInside, setPointerInside] = useState(false)
  const [focusInside, setFocusInside] = useState(false)
  const [closing, setClosing] = useState(false)

  const counting = autoClose && buttons.length === 0 && !pointerInside && !focusInside && !closing
  useEffect(() => {
    if (!counting) return
    const countdown = setTimeout(() => setClosing(true), autoCloseDelay || 3000)
    return () => clearTimeout(countdown)
  }, [counting, autoCloseDelay])

  useEffect(() => {
    if (!closing) return
    const exit = setTimeout(onClosed, EXIT_MS)
    return () => clearTimeout(exit)
  }, [closing, onClosed])

  const announcement = { role: type === 'error' ? 'alert' : 'status', 'aria-labelledby': titleId }
  const { Icon, look } = LOOKS[type ?? 'info'] ?? LOOKS.info
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: an alert or a status, which only notices that it is looked at
    <section
      {...announcement}
      onPointerEnter={() => setPointerInside(true)}
      onPointerLeave={() => setPointerInside(false)}
      onFocus={() => setFocusInside(true)}
      onBlur={({ currentTarget, relatedTarget }) => setFocusInside(currentTarget.contains(relatedTarget))}
      className={cn(
        'fixed right-4 bottom-4 z-60 flex w-96 max-w-[calc(100vw-2rem)] gap-3 rounded-xl border border-l-4 bg-popover p-4 shadow-2xl',
        closing ? 'pointer-events-none animate-sink' : 'animate-rise',
        look,
      )}
    >
      <Icon className="size-6 shrink-0" aria-hidden="true" />
      <div className="min-w-0 flex-1 text-foreground">
        <h3 id={titleId} className="break-words font-semibold leading-6">
          {title}
        </h3>
        {/* Some messages are a server's: none may push our title and the way to close off the screen. */}
        {message && (
          <p className="mt-1 max-h-[40vh] overflow-y-auto whitespace-pre-line break-words text-muted-foreground">
            {message}
          </p>
        )}
        {buttons.length > 0 && (
          <div className="mt-3 flex flex-wrap gap-2">
            {buttons.map((label, index) => (
              <Button
                key={label}
                size="sm"
                variant={index === 0 ? 'default' : 'outline'}
                onClick={() => {
                  onButtonClick?.(index)
                  setClosing(true)
                }}
              >
                {label}
              </Button>
            ))}
          </div>
        )}
      </div>
      {buttons.length === 0 && (
        <Button
          variant="ghost"
          size="icon"
          className="-mt-1 -mr-1 size-8 text-muted-foreground"
          aria-label={t('common.close')}
          onClick={() => setClosing(true)}
        >
          <X />
        </Button>
      )}
    </section>
  )
}

const LOOKS = {
  success: { Icon: CircleCheck, look: 'border-l-success text-success' },
  warning: { Icon: TriangleAlert, look: 'border-l-warning text-warning' },
  error: { Icon: CircleAlert, look: 'border-l-error text-error' },
  question: { Icon: CircleQuestionMark, look: 'border-l-info text-info' },
  info: { Icon: Info, look: 'border-l-info text-info' },
}
