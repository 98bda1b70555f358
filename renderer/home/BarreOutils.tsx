import { useTranslation } from 'react-i18next'
import { CaseACocher } from '../controls/CaseACocher'
import { DeplacementPeriode } from '../period/DeplacementPeriode'
import { ModesPeriode } from '../period/ModesPeriode'
import { useNavigation } from '../period/NavigationContext'
import { cleDateCivile } from '../period/periode'
import { useConducteur } from '../store/ConducteurContext'
import { toggleDecouche } from '../store/decouches'
import { ExportsAccueil } from './ExportsAccueil'
import { FiltreVehiculeTimeline } from './FiltreVehiculeTimeline'
import type { DonneesAccueil } from './useDonneesAccueil'
import type { VueAccueil } from './useVueAccueil'

interface BarreOutilsProps {
  donnees: DonneesAccueil
  vue: VueAccueil
  filtreVehicule: string
  onFiltreVehicule: (filtre: string) => void
  enChargement: boolean
}

/** What the page shows, which period and which vehicle, and its reports. */
export function BarreOutils({ donnees, vue, filtreVehicule, onFiltreVehicule, enChargement }: BarreOutilsProps) {
  const { t } = useTranslation()
  const { numeroCarteActuel: carte } = useConducteur()
  const { modeVue, dateSelectionnee } = useNavigation()
  const jour = cleDateCivile(dateSelectionnee)
  return (
    <div className="flex flex-wrap items-center justify-end gap-2">
      <ExportsAccueil donnees={donnees} vue={vue} filtreVehicule={filtreVehicule} disabled={enChargement} />
      <ModesPeriode annees={vue.annees} />
      <FiltreVehiculeTimeline
        plaques={vue.plaquesDisponibles}
        valeur={filtreVehicule}
        libelleSelection={vue.libelleVehicule}
        sansVehicule={vue.sansVehicule}
        disabled={enChargement}
        onChange={onFiltreVehicule}
      />
      <DeplacementPeriode />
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
