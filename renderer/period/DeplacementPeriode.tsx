import { CalendarDays } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Fleche } from '../controls/Defilement'
import { useNavigation } from './NavigationContext'

/** Which period the page shows, with the way to the one before, the next one and today's. */
export function DeplacementPeriode() {
  const { t } = useTranslation()
  const { periodeCourante, datePrecedente, dateSuivante, allerAujourdhui } = useNavigation()
  return (
    <div className="flex flex-wrap items-center justify-end gap-2">
      <div className="flex items-center rounded-lg border [&_button]:h-9.5">
        <Fleche sens="precedent" texte={t('a11y.previousPeriod')} onClick={datePrecedente} />
        <span aria-live="polite" className="min-w-50 px-1 text-center font-medium">
          {periodeCourante}
        </span>
        <Fleche sens="suivant" texte={t('a11y.nextPeriod')} onClick={dateSuivante} />
      </div>
      <Button variant="outline" onClick={allerAujourdhui}>
        <CalendarDays aria-hidden="true" />
        {t('pages.home.today')}
      </Button>
    </div>
  )
}
