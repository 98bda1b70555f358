import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { Fleche } from '../controls/Defilement'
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
  return (
    <div className="flex rounded-lg border p-0.5 [&_button]:h-8.5 [&_button]:rounded-md">
      <Fleche sens="precedent" texte={t('a11y.previousPeriod')} onClick={datePrecedente} />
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
      <Fleche sens="suivant" texte={t('a11y.nextPeriod')} onClick={dateSuivante} />
    </div>
  )
}
