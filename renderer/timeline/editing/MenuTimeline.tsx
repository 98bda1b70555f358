import { CalendarDays, type LucideIcon } from 'lucide-react'
import { type KeyboardEvent, useLayoutEffect, useRef } from 'react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { cn } from '../../controls/classes'

export interface EntreeMenu {
  libelle: string
  /** A small second line. */
  detail?: string
  Signe: LucideIcon
  aspect?: 'destructif' | 'nuit'
  /** Whether a line separates the entry from those above. */
  separee?: boolean
  action: () => void
}

interface MenuTimelineProps {
  x: number
  y: number
  titre: string
  entrees: readonly EntreeMenu[]
  onFermer: () => void
}

const LARGEUR = 220
const HAUTEUR = 240

/** The menu at the pointer. It ends as soon as the focus leaves it, and gives the focus back to where it was. */
export function MenuTimeline({ x, y, titre, entrees, onFermer }: MenuTimelineProps) {
  const { t } = useTranslation()
  const menu = useRef<HTMLDivElement>(null)
  const ouvreur = useRef<HTMLElement>(null)

  useLayoutEffect(() => {
    ouvreur.current = document.activeElement as HTMLElement | null
    const element = menu.current!
    // Where its texts make it wider than usual, it still ends at the window's edge.
    element.style.translate = `${Math.min(0, window.innerWidth - element.offsetLeft - element.offsetWidth)}px`
    element.querySelector('button')?.focus({ preventScroll: true })
    return () => {
      const actif = document.activeElement
      if (!actif || actif === document.body || element.contains(actif)) rendreFocus(ouvreur.current)
    }
  }, [])

  function surTouche(evenement: KeyboardEvent) {
    const boutons = [...menu.current!.querySelectorAll('button')]
    const rang = boutons.indexOf(document.activeElement as HTMLButtonElement)
    const rangs: Record<string, number> = {
      ArrowDown: (rang + 1) % boutons.length,
      ArrowUp: rang - 1,
      Home: 0,
      End: -1,
    }
    const suivant = rangs[evenement.key]
    if (evenement.key === 'Escape') onFermer()
    else if (suivant !== undefined) boutons.at(suivant)?.focus()
    else return
    evenement.preventDefault()
    evenement.stopPropagation()
  }

  return createPortal(
    <div
      ref={menu}
      role="menu"
      tabIndex={-1}
      aria-label={t('a11y.timelineActions')}
      className="fixed z-50 animate-enter rounded-lg border bg-popover p-1 shadow-2xl outline-none"
      style={{
        minWidth: LARGEUR,
        left: x + LARGEUR > window.innerWidth ? x - LARGEUR : x,
        top: y + HAUTEUR > window.innerHeight ? y - HAUTEUR : y,
      }}
      onKeyDown={surTouche}
      onBlur={({ relatedTarget }) => menu.current?.contains(relatedTarget) || onFermer()}
      onContextMenu={(evenement) => evenement.preventDefault()}
    >
      <p className="flex items-center gap-2 border-b px-2.5 pt-1.5 pb-2 font-semibold text-muted-foreground text-xs">
        <CalendarDays className="size-3.5" aria-hidden="true" />
        {titre}
      </p>
      {entrees.map(({ libelle, detail, Signe, aspect, separee, action }) => (
        <div key={libelle} className={cn('pt-1', separee && 'mt-1 border-t')}>
          <button
            type="button"
            role="menuitem"
            tabIndex={-1}
            className={cn(
              'flex w-full cursor-pointer items-center gap-2.5 rounded-md px-2.5 py-1.5 text-left outline-none hover:bg-accent focus:bg-accent',
              aspect === 'destructif' && 'text-destructive',
            )}
            onClick={() => {
              // First, so that a dialog which opens now gives the focus back to the same place.
              rendreFocus(ouvreur.current)
              onFermer()
              action()
            }}
          >
            <Signe
              className={cn('size-4 shrink-0', aspect === 'nuit' && 'fill-current text-night')}
              aria-hidden="true"
            />
            <span>
              {libelle}
              {detail && <span className="block text-muted-foreground text-xs tabular-nums">{detail}</span>}
            </span>
          </button>
        </div>
      ))}
    </div>,
    document.body,
  )
}

const rendreFocus = (ouvreur: HTMLElement | null) => ouvreur?.isConnected && ouvreur.focus({ preventScroll: true })
