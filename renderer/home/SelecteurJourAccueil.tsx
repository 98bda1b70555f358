/*
 * Draws a strip of seven day buttons, Monday to Sunday, between two arrows. It holds no state: the
 * week is worked out from `date` at each render, and a click hands a new date to `onSelect`, whose
 * owner must pass it back for the selection to move.
 */
import { Moon } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { cn } from '../controls/classes'
import { Fleche } from '../controls/Defilement'
import { cleDateCivile } from '../period/periode'
import { localeAffichage } from '../texts'
import { ecrireDate } from '../texts/dates'

interface SelecteurJourAccueilProps {
  /**
   * Read by its local calendar day; the time of day is dropped from the dates handed out.
   */
  date: Date
  /** Days of nights away from home. */
  datesDecouches: ReadonlySet<string>
  onSelect: (date: Date) => void
}

/** The days of the selected one's week, between the weeks before and after. */
export function SelecteurJourAccueil({ date, datesDecouches, onSelect }: SelecteurJourAccueilProps) {
  const { t, i18n } = useTranslation()
  const langue = localeAffichage(i18n.language)
  // Days since Monday, as `getDay` counts from Sunday: Wednesday is 3 and gives 2, Sunday is 0 and
  // gives 6.
  const rang = (date.getDay() + 6) % 7
  // Shifts calendar days rather than adding 24 hours, so a clock change cannot move the result to
  // another day. Overflow rolls over: 31 January plus 7 is 7 February.
  const decaler = (jours: number) => new Date(date.getFullYear(), date.getMonth(), date.getDate() + jours)

  return (
    <nav aria-label={t('pages.home.decouches.choose_day')} className="@container flex items-center gap-1">
      <Fleche sens="precedent" texte={t('pages.home.decouches.previous_week')} onClick={() => onSelect(decaler(-7))} />
      {Array.from({ length: 7 }, (_, i) => {
        const jour = decaler(i - rang)
        // The keys in `datesDecouches` must have the format `cleDateCivile` writes, or no night is
        // marked.
        const cle = cleDateCivile(jour)
        const marque = datesDecouches.has(cle)
        const choisi = i === rang
        const complet = ecrireDate(jour, langue, { dateStyle: 'full' })
        // The moon is hidden from screen readers, so the name carries the night in words.
        const nom = marque ? `${complet}, ${t('pages.home.decouches.night')}` : complet
        return (
          <Button
            key={cle}
            variant="ghost"
            aria-pressed={choisi}
            aria-label={nom}
            title={nom}
            onClick={() => onSelect(jour)}
            className={cn(
              'h-12 min-w-0 flex-1 flex-col gap-0 border border-transparent px-1 font-normal',
              marque && 'bg-primary/12 hover:bg-primary/20',
              choisi && 'border-primary font-bold',
              choisi && marque && 'bg-primary/30 hover:bg-primary/35',
            )}
          >
            <span className="flex items-center gap-1 text-xs">
              {ecrireDate(jour, langue, { weekday: 'short' })}
              {marque && <Moon aria-hidden="true" className="size-3" />}
            </span>
            <time dateTime={cle} className="@xl:text-sm text-xs">
              {ecrireDate(jour, langue, { day: 'numeric', month: 'short' })}
            </time>
          </Button>
        )
      })}
      <Fleche sens="suivant" texte={t('pages.home.decouches.next_week')} onClick={() => onSelect(decaler(7))} />
    </nav>
  )
}
