import { CalendarDays, ChevronLeft, ChevronRight } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Button } from '../controls/Button'
import { CaseACocher } from '../controls/CaseACocher'
import { ModesPeriode } from '../period/ModesPeriode'
import { useNavigation } from '../period/NavigationContext'
import { cleDateCivile } from '../period/periode'
import { useConducteur } from '../store/ConducteurContext'
import { toggleDecouche } from '../store/decouches'
import { FiltreVehiculeTimeline } from './FiltreVehiculeTimeline'
import type { VueAccueil } from './useVueAccueil'

interface BarreOutilsProps {
  vue: VueAccueil
  filtreVehicule: string
  onFiltreVehicule: (filtre: string) => void
  enChargement: boolean
}

/** What the page shows: which period, which vehicle. */
export function BarreOutils({ vue, filtreVehicule, onFiltreVehicule, enChargement }: BarreOutilsProps) {
  const { t } = useTranslation()
  const { numeroCarteActuel: carte } = useConducteur()
  const { modeVue, dateSelectionnee, periodeCourante, datePrecedente, dateSuivante, allerAujourdhui } = useNavigation()
  const jour = cleDateCivile(dateSelectionnee)
  return (
    <div className="flex flex-wrap items-center justify-end gap-2">
      <ModesPeriode annees={vue.annees} />
      <FiltreVehiculeTimeline
        plaques={vue.plaquesDisponibles}
        valeur={filtreVehicule}
        libelleSelection={vue.libelleVehicule}
        sansVehicule={vue.sansVehicule}
        disabled={enChargement}
        onChange={onFiltreVehicule}
      />
      <div className="flex items-center rounded-lg border [&_button]:h-9.5">
        <Button variant="ghost" size="icon" aria-label={t('a11y.previousPeriod')} onClick={datePrecedente}>
          <ChevronLeft aria-hidden="true" />
        </Button>
        <span aria-live="polite" className="min-w-50 px-1 text-center font-medium">
          {periodeCourante}
        </span>
        <Button variant="ghost" size="icon" aria-label={t('a11y.nextPeriod')} onClick={dateSuivante}>
          <ChevronRight aria-hidden="true" />
        </Button>
      </div>
      <Button variant="outline" onClick={allerAujourdhui}>
        <CalendarDays aria-hidden="true" />
        {t('pages.home.today')}
      </Button>
      {modeVue === 'Jour' && (
        <CaseACocher
          cochee={vue.datesDecouches.has(jour)}
          onChange={(cochee) => void toggleDecouche(carte, jour, cochee)}
          texte={t('pages.home.decouches.night')}
        />
      )}
    </div>
  )
}
