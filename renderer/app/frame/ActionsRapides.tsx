/*
 * Draws the row of shortcuts: an optional button that folds the sidebar, one link for each listed
 * page, and a button for an update while one is waiting. Texts and icons of the links come from
 * `PAGES`, so a page needs only its path here. The update and support contexts decide whether the
 * update button and the unread badge appear.
 */
import { Download, PanelLeftClose, PanelLeftOpen } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { anneauFocus, cn } from '../../controls/classes'
import { type CheminPage, Lien } from '../../controls/Lien'
import { useSupportNotification } from '../../support/SupportNotificationContext'
import { useUpdate } from '../../updates/UpdateContext'
import { PAGES } from '../pages'
import { isActive } from './isActive'

/**
 * The links appear in this order. Each path must have an entry in `PAGES`, where `LienRapide`
 * looks it up.
 */
const CHEMINS: readonly CheminPage[] = [
  '/selection-conducteur',
  '/soutien',
  '/synchronisation',
  '/aide',
  '/support',
  '/parametres',
]

export interface ActionsRapidesProps {
  isSidebarCollapsed?: boolean
  /** Without it there is no menu button. */
  onToggleSidebar?: () => void
}

/** What a driver reaches from every page. */
export function ActionsRapides({ isSidebarCollapsed = false, onToggleSidebar }: ActionsRapidesProps) {
  const { t } = useTranslation()
  const { hasPendingUpdate, pendingVersion, requestShowDialog } = useUpdate()
  const { hasUnreadMessages, unreadCount } = useSupportNotification()
  // Names what a click will do, not the present state: a folded sidebar gives
  // `common.titlebar.expand_navigation`.
  const menu = t(`common.titlebar.${isSidebarCollapsed ? 'expand' : 'collapse'}_navigation`)
  const MenuIcon = isSidebarCollapsed ? PanelLeftOpen : PanelLeftClose

  // Only the support link can get a count; the others pass 0, which shows no badge.
  // `aria-controls` works only if the sidebar carries the same id.
  return (
    <nav
      aria-label={t('common.titlebar.navigation')}
      className="flex flex-wrap justify-end gap-x-1 gap-y-0.5 px-2 pb-1.5"
    >
      {onToggleSidebar && (
        <button
          type="button"
          title={menu}
          aria-controls={ID_BARRE_LATERALE}
          aria-expanded={!isSidebarCollapsed}
          onClick={onToggleSidebar}
          className={APPARENCE}
        >
          <MenuIcon aria-hidden="true" />
          {t('common.titlebar.menu')}
        </button>
      )}
      {CHEMINS.map((chemin) => (
        <LienRapide key={chemin} chemin={chemin} badge={chemin === '/support' && hasUnreadMessages ? unreadCount : 0} />
      ))}
      {hasPendingUpdate && (
        <button
          type="button"
          title={t('common.titlebar.update_available', { version: pendingVersion })}
          aria-label={t('common.titlebar.update_available', { version: pendingVersion })}
          onClick={requestShowDialog}
          className={cn(
            APPARENCE,
            'border-success/40 bg-success/15 text-success hover:bg-success/25 hover:text-success',
          )}
        >
          <Download aria-hidden="true" />
          {t('common.titlebar.update')}
        </button>
      )}
    </nav>
  )
}

/** The sidebar that the menu button folds. */
export const ID_BARRE_LATERALE = 'barre-laterale'

/**
 * Shared by links and buttons so that they look alike. It may stand below the component because it
 * is read only on rendering, when the module has been fully evaluated.
 */
const APPARENCE = cn(
  'inline-flex h-8 cursor-pointer items-center gap-1.5 whitespace-nowrap rounded-md border border-transparent px-2.5 text-muted-foreground text-xs',
  'transition-colors hover:bg-accent hover:text-foreground [&_svg]:size-4',
  anneauFocus,
)

function LienRapide({ chemin, badge }: { chemin: CheminPage; badge: number }) {
  const { t } = useTranslation()
  // Marks the page now open, both by colour and, through `aria-current`, for screen readers.
  const actif = isActive(chemin, useLocation().pathname)
  // A page without a tooltip text of its own uses its label for that too.
  const { texte, bulle = texte, Icone } = PAGES[chemin]
  const title = t(bulle)
  // The label holds the exact count and the badge is hidden from screen readers, so the number is
  // not read twice. With 150 unread messages the badge shows "99+" and the label still says 150.
  return (
    <Lien
      to={chemin}
      title={title}
      aria-label={badge > 0 ? `${title} (${badge})` : title}
      aria-current={actif ? 'page' : undefined}
      className={cn(APPARENCE, actif && 'border-input bg-accent text-foreground')}
    >
      <Icone aria-hidden="true" />
      {t(texte)}
      {badge > 0 && (
        <span
          aria-hidden="true"
          className="grid h-4.5 min-w-4.5 place-items-center rounded-full bg-red-600 px-1 font-semibold text-[0.6875rem] text-white leading-none"
        >
          {badge > 99 ? '99+' : badge}
        </span>
      )}
    </Lien>
  )
}
