/*
 * Draws one message of the chat with its author, its time, the message it answers and, for the
 * driver's own, how far it has come. The side and the colour follow from senderType alone. The
 * text passes through getDisplayMessage both in the bubble and in a quotation, so the two show the
 * same wording in the interface language.
 */
import { Check, CheckCheck, Clock, Reply } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../controls/Button'
import { cn } from '../../controls/classes'
import { EN_ATTENTE, type Entree, estLocale } from './entrees'
import { citer, formatTime, getDisplayMessage } from './texteMessage'

interface MessageChatProps {
  entree: Entree
  /** The message that this one answers. */
  citee?: Entree
  /** Absent in a closed conversation. */
  onRepondre?: (id: string) => void
}

/** One message: the support's at the left, the driver's at the right. */
export function MessageChat({ entree, citee, onRepondre }: MessageChatProps) {
  const { t, i18n } = useTranslation()
  // An entry on the driver's side may still come from 'system'; it then gets no delivery mark. The
  // reply button is always drawn, and merely invisible when it cannot be used, so the bubbles keep
  // their place.
  const estMoi = entree.senderType === 'user'
  return (
    <li className={cn('group flex items-center gap-1', estMoi && 'flex-row-reverse')}>
      <div
        className={cn(
          'min-w-0 max-w-[75%] rounded-2xl px-4 py-2.5',
          estMoi ? 'rounded-br-sm bg-primary/20' : 'rounded-bl-sm bg-secondary',
        )}
      >
        {citee && <Citation entree={citee} />}
        <p className="mb-1 flex items-center gap-1.5 text-muted-foreground text-xs">
          <span>
            {formatTime(entree.timestamp, t, i18n.language)} - <Auteur entree={entree} />:
          </span>
          {estMoi && entree.senderId !== 'system' && <Remise status={entree.status} />}
        </p>
        <p className="select-text whitespace-pre-wrap [overflow-wrap:anywhere]">
          {getDisplayMessage(entree, t, i18n.language)}
        </p>
        {entree.status === EN_ATTENTE && (
          <p className="mt-1 text-muted-foreground text-xs">{t('pages.support.connecting')}</p>
        )}
      </div>
      <Button
        variant="ghost"
        size="icon"
        className="size-8 text-muted-foreground opacity-0 focus-visible:opacity-100 disabled:opacity-0! group-hover:opacity-100"
        title={t('pages.support.chat.reply')}
        disabled={!onRepondre || estLocale(entree)}
        onClick={() => onRepondre?.(entree.id)}
      >
        <Reply />
      </Button>
    </li>
  )
}

/**
 * The driver's own messages say "me" in his language, whatever senderName holds; the others show
 * the name they came with.
 */
function Auteur({ entree }: { entree: Entree }) {
  const { t } = useTranslation()
  return entree.senderType === 'user' ? t('pages.support.me') : entree.senderName
}

/**
 * Names the author as the bubble does, then gives the quoted text as citer() renders it.
 */
export function Citation({ entree }: { entree: Entree }) {
  const { t, i18n } = useTranslation()
  return (
    <blockquote className="mb-2 border-primary border-l-2 pl-2.5 text-xs">
      <p className="font-medium">
        <Auteur entree={entree} />
      </p>
      <p className="text-muted-foreground [overflow-wrap:anywhere]">
        {citer(getDisplayMessage(entree, t, i18n.language))}
      </p>
    </blockquote>
  )
}

/** How far a message of the driver's has come. */
function Remise({ status }: Pick<Entree, 'status'>) {
  // Two ticks in colour mean read, two plain ones delivered, a clock still waiting. Any other
  // status, even none, ends at the single tick for sent, so a new status needs its own line before
  // that one.
  if (status === 'read') return <CheckCheck className="size-3.5 text-info" data-status="read" />
  if (status === 'delivered') return <CheckCheck className="size-3.5" data-status="delivered" />
  if (status === EN_ATTENTE) return <Clock className="size-3.5" data-status="waiting" />
  return <Check className="size-3.5" data-status="sent" />
}
