import { ChevronLeft, ChevronRight } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { DateRangePicker } from '../period/DateRangePicker'
import { useNavigation } from '../period/NavigationContext'

const MODES = [
  ['Jour', 'day'],
  ['Semaine', 'week'],
  ['Mois', 'month'],
] as const

/** The periods for which pay is worked out. */
export function BarrePeriode() {
  const { t } = useTranslation()
  const { modeVue, setModeVue, datePrecedente, dateSuivante } = useNavigation()
  const fleche = (cle: 'previousPeriod' | 'nextPeriod') => {
    const [aller, Chevron] = cle === 'nextPeriod' ? [dateSuivante, ChevronRight] : [datePrecedente, ChevronLeft]
    return (
      <Button variant="ghost" size="icon" aria-label={t(`a11y.${cle}`)} title={t(`a11y.${cle}`)} onClick={aller}>
        <Chevron aria-hidden="true" />
      </Button>
    )
  }
  return (
    <div className="flex rounded-lg border p-0.5 [&_button]:h-8.5 [&_button]:rounded-md">
      {fleche('previousPeriod')}
      {MODES.map(([mode, texte]) => (
        <Button
          key={mode}
          variant={mode === modeVue ? 'default' : 'ghost'}
          aria-pressed={mode === modeVue}
          onClick={() => setModeVue(mode)}
        >
          {t(`pages.salaire.tabs.${texte}`)}
        </Button>
      ))}
      <DateRangePicker />
      {fleche('nextPeriod')}
    </div>
  )
}
