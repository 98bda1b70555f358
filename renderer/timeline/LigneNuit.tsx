import { Moon } from 'lucide-react'
import type { KeyboardEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { cleDateCivile } from '../period/periode'
import { ecrireDate } from '../texts/dates'
import { type EvenementMenu, estToucheMenu, keyboardContextInput } from './evenementMenu'

interface LigneNuitProps {
  date: Date
  onOuvrirJour?: (date: Date) => void
  onContextMenu: (evenement: EvenementMenu, minutes: number, jour: string) => void
  onRetirer: () => void
}

/** A night away from home that belongs to no duty. */
export function LigneNuit({ date, onOuvrirJour, onContextMenu, onRetirer }: LigneNuitProps) {
  const { t, i18n } = useTranslation()
  const ouvrirMenu = (evenement: EvenementMenu) => onContextMenu(evenement, 0, cleDateCivile(date))
  const retirer = t('components.activity_timeline.menu.remove_decouche')
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard opens the same menu from the day's button
    <div className="flex h-11 items-center gap-3 border-b bg-night/12 px-3" onContextMenu={ouvrirMenu}>
      <button
        type="button"
        className="cursor-pointer rounded font-bold outline-none first-letter:uppercase hover:underline focus-visible:ring-2 focus-visible:ring-ring"
        onClick={(evenement) => (onOuvrirJour ? onOuvrirJour(date) : ouvrirMenu(evenement))}
        onKeyDown={(evenement: KeyboardEvent) => {
          if (estToucheMenu(evenement)) ouvrirMenu(keyboardContextInput(evenement))
        }}
      >
        {ecrireDate(date, i18n.language, { weekday: 'long', day: 'numeric', month: 'short' })}
      </button>
      <Moon className="size-4 fill-current text-night" aria-hidden="true" />
      {t('pages.home.decouches.night')}
      <Button
        variant="ghost"
        size="sm"
        className="h-7 text-muted-foreground"
        aria-label={`${retirer} (${ecrireDate(date, i18n.language, { dateStyle: 'long' })})`}
        onClick={onRetirer}
      >
        {retirer}
      </Button>
    </div>
  )
}
