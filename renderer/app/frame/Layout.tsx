import { type ReactNode, type RefObject, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { ID_BARRE_LATERALE } from './ActionsRapides'
import { PageEnErreur } from './PageEnErreur'
import { Sidebar } from './Sidebar'
import { TitleBar } from './TitleBar'

const CLE_REPLIEE = 'sidebarCollapsed'

/** The frame around the pages: title bar, sidebar, and the page, which alone scrolls. */
export function Layout({ children }: { children: ReactNode }) {
  const { t } = useTranslation()
  const { pathname } = useLocation()
  const contenu = useRef<HTMLElement>(null)
  useRepriseClavier(contenu)
  const [isSidebarCollapsed, setIsSidebarCollapsed] = useState(() => localStorage.getItem(CLE_REPLIEE) === 'true')

  function toggleSidebar() {
    localStorage.setItem(CLE_REPLIEE, String(!isSidebarCollapsed))
    setIsSidebarCollapsed(!isSidebarCollapsed)
  }

  return (
    <div className="flex h-screen flex-col overflow-hidden">
      <button
        type="button"
        onClick={() => contenu.current?.focus({ preventScroll: true })}
        className="sr-only rounded-lg bg-primary font-medium text-primary-foreground focus:not-sr-only focus:absolute focus:top-2 focus:left-2 focus:z-50 focus:px-4 focus:py-2"
      >
        {t('a11y.skipToContent')}
      </button>
      <TitleBar isSidebarCollapsed={isSidebarCollapsed} onToggleSidebar={toggleSidebar} />
      <div className="flex min-h-0 flex-1">
        <Sidebar id={ID_BARRE_LATERALE} repliee={isSidebarCollapsed} onToggle={toggleSidebar} />
        {/* Another page begins at its top. */}
        <main
          key={pathname}
          ref={contenu}
          tabIndex={-1}
          className="min-w-0 flex-1 overflow-y-auto outline-none [scrollbar-gutter:stable]"
        >
          <PageEnErreur>{children}</PageEnErreur>
        </main>
      </div>
    </div>
  )
}

/**
 * A button often vanishes with what it opens, a day or another page. The browser then begins again at the window's first
 * button; whoever works with the Tab key goes on in the page.
 */
function useRepriseClavier(contenu: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    let etaitDansPage = false
    const suivre = ({ target }: FocusEvent) => {
      etaitDansPage = contenu.current?.contains(target as Node) ?? false
    }
    const reprendre = ({ key }: KeyboardEvent) => {
      const estPerdu = document.activeElement === document.body
      if (key === 'Tab' && estPerdu && etaitDansPage) contenu.current?.focus({ preventScroll: true })
    }
    document.addEventListener('focusin', suivre)
    document.addEventListener('keydown', reprendre)
    return () => {
      document.removeEventListener('focusin', suivre)
      document.removeEventListener('keydown', reprendre)
    }
  }, [contenu])
}
