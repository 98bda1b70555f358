import { useTranslation } from 'react-i18next'
import { cn } from '../../controls/classes'
import { APP_VERSION } from '../../server/version'
import { useConducteur } from '../../store/ConducteurContext'
import { useSync } from '../../sync/SyncContext'
import { BoutonConducteur } from './BoutonConducteur'
import { CompteSidebar } from './CompteSidebar'
import { ConducteurSidebar } from './ConducteurSidebar'
import { logoUrl } from './logo'
import { NavigationPages } from './NavigationPages'

interface SidebarProps {
  id: string
  repliee: boolean
  onToggle: () => void
}

export function Sidebar({ id, repliee, onToggle }: SidebarProps) {
  const { t } = useTranslation()
  const largeur = repliee ? 'w-16' : 'w-70'
  return (
    <aside
      id={id}
      className={cn('shrink-0 overflow-hidden border-r bg-sidebar transition-[width] duration-300', largeur)}
    >
      {/* As wide as the sidebar will be, so that no line breaks on the way. */}
      <div className={cn('flex h-full flex-col shorter:overflow-y-auto', largeur, repliee && '[scrollbar-width:none]')}>
        <header
          className={cn(
            'flex items-center gap-3 pt-4 pb-3 short:pt-2.5 short:pb-1',
            repliee ? 'justify-center short:pb-1.5' : 'px-4',
          )}
        >
          <img src={logoUrl} alt="Velmora" width={28} height={28} />
          {!repliee && (
            <div className="min-w-0">
              <h1 className="font-title text-lg leading-5">Velmora</h1>
              <p className="truncate text-muted-foreground text-xs">{t('common.sidebar.tagline')}</p>
            </div>
          )}
        </header>
        <NavigationPages repliee={repliee} />
        {repliee ? <BoutonConducteur onToggle={onToggle} /> : <PiedSidebar />}
      </div>
    </aside>
  )
}

function PiedSidebar() {
  const { t } = useTranslation()
  const conducteur = useConducteur()
  const sync = useSync()
  return (
    <footer className="space-y-3 border-t px-4 pt-3 pb-2.5 short:space-y-1.5 short:pt-2 short:pb-1.5">
      {conducteur.isLoading || sync.isLoading ? (
        <p className="text-muted-foreground">{t('common.sidebar.loading')}</p>
      ) : (
        <>
          <CompteSidebar />
          <ConducteurSidebar />
        </>
      )}
      <p className="text-center text-muted-foreground text-xs">
        {t('common.sidebar.version')} {APP_VERSION}
      </p>
    </footer>
  )
}
