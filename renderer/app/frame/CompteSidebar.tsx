import { CalendarSync } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Badge } from '../../controls/Badge'
import { anneauFocus, cn } from '../../controls/classes'
import { Lien } from '../../controls/Lien'
import { useSync } from '../../sync/SyncContext'
import { localeAffichage } from '../../texts'

/** The signed-in account, and when it last met the server. */
export function CompteSidebar() {
  const { t } = useTranslation()
  const { isConnected, user, lastCheckedAt, hasMoreOnServer } = useSync()
  if (!isConnected || !user) return null
  const { email, dataTransferEnabled, isRefused, lacksKey, syncStatus, isAdmin } = user
  const estActive = dataTransferEnabled && !isRefused && !lacksKey
  const obstacle = isRefused ? 'errors.signInRequired' : lacksKey ? 'dashboard.checkNeeded' : 'dashboard.disabled'
  const [couleur, etat] = !estActive
    ? ['bg-muted-foreground', `pages.synchronisation.${obstacle}`]
    : hasMoreOnServer
      ? ['animate-pulse bg-info', 'common.sidebar.sync.new_backup']
      : ['bg-success', 'common.sidebar.sync.encrypted_backup']
  return (
    <section className="space-y-1 rounded-lg border bg-card p-3 text-xs">
      <Lien
        to="/synchronisation"
        className={cn(
          'flex w-full cursor-pointer items-center gap-2 rounded text-left font-medium text-sm',
          anneauFocus,
        )}
      >
        <Point className={estActive ? 'bg-success' : 'bg-muted-foreground'} />
        <span className="flex-1">{t('common.sidebar.sync.title')}</span>
        {isAdmin && <Badge variant="outline">Admin</Badge>}
        <CalendarSync className="size-4 text-muted-foreground" aria-hidden="true" />
      </Lien>
      <p className="truncate text-muted-foreground" title={email}>
        {email}
      </p>
      {syncStatus && dataTransferEnabled && (
        <dl>
          <Moment texte={t('common.sidebar.sync.last_sync')} moment={syncStatus.lastSyncAt} />
          <Moment texte={t('common.sidebar.sync.last_check')} moment={lastCheckedAt} />
        </dl>
      )}
      <p className="flex items-center gap-2">
        <Point className={couleur} />
        {t(etat)}
      </p>
    </section>
  )
}

const Point = ({ className }: { className: string }) => (
  <span className={cn('size-2 shrink-0 rounded-full', className)} aria-hidden="true" />
)

function Moment({ texte, moment }: { texte: string; moment?: string | Date | null }) {
  const { i18n } = useTranslation()
  if (!moment) return null
  const locale = localeAffichage(i18n.language)
  const date = new Date(moment)
  const jour = date.toLocaleDateString(locale, { day: '2-digit', month: '2-digit' })
  return (
    <div className="flex justify-between gap-1">
      <dt className="truncate text-muted-foreground">{texte}</dt>
      <dd className="shrink-0 tabular-nums">
        {jour} {date.toLocaleTimeString(locale, { hour: '2-digit', minute: '2-digit' })}
      </dd>
    </div>
  )
}
