import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { SansConducteur } from '../controls/SansConducteur'
import { useDialog } from '../dialogs/DialogProvider'
import { useNavigation } from '../period/NavigationContext'
import { useParametres } from '../settings/ParametresContext'
import { XPBar } from '../statistics/XPBar'
import { useConducteur } from '../store/ConducteurContext'
import { CommunityInvitation } from '../support/CommunityInvitation'
import { BandeTitre } from './BandeTitre'
import { BarreOutils } from './BarreOutils'
import { CartesStatistiques } from './CartesStatistiques'
import { ReleveAffiche } from './ReleveAffiche'
import { ResumeDecouchesMois } from './ResumeDecouchesMois'
import { SelecteurJourAccueil } from './SelecteurJourAccueil'
import { SuiviReglementaire } from './SuiviReglementaire'
import { useAffichage } from './useAffichage'
import { useDonneesAccueil } from './useDonneesAccueil'
import { useVueAccueil } from './useVueAccueil'
import { useZoom } from './useZoom'
import { ZoneTimeline } from './ZoneTimeline'

interface HomeProps {
  communityInvitationAllowed?: boolean
}

/** The page that a driver opens every evening. It belongs to one driver: another one gets a new page. */
export function Home(props: HomeProps) {
  const { t } = useTranslation()
  if (useConducteur().conducteurActuel) return <Accueil {...props} />
  return <SansConducteur titre={t('pages.home.no_driver')} />
}

function Accueil({ communityInvitationAllowed = false }: HomeProps) {
  const { modeVue, dateSelectionnee, setDateSelectionnee } = useNavigation()
  const { exemptRSE, isLoading: reglagesEnCours } = useParametres()
  const { isDialogOpen, hasNotification } = useDialog()
  const affichage = useAffichage()
  const [filtreVehicule, setFiltreVehicule] = useState('')

  const donnees = useDonneesAccueil()
  const vue = useVueAccueil(donnees, affichage.affichageTimeline, filtreVehicule)
  const zoom = useZoom()
  const { isLoadingActivites, analyseCourante, velmoScore } = donnees
  return (
    <div className="space-y-3 p-4">
      <CommunityInvitation
        ready={!isLoadingActivites && !reglagesEnCours}
        allowed={communityInvitationAllowed && !isDialogOpen && !hasNotification}
      />
      <BarreOutils
        donnees={donnees}
        vue={vue}
        filtreVehicule={filtreVehicule}
        onFiltreVehicule={setFiltreVehicule}
        enChargement={isLoadingActivites || reglagesEnCours}
      />
      {modeVue === 'Jour' && (
        <SelecteurJourAccueil
          date={dateSelectionnee}
          datesDecouches={vue.datesDecouches}
          onSelect={setDateSelectionnee}
        />
      )}
      <hr />
      <BandeTitre
        affichage={affichage}
        zoom={zoom}
        enChargement={isLoadingActivites}
        onRafraichir={donnees.rafraichir}
      />
      {modeVue === 'Mois' && <ResumeDecouchesMois dates={vue.decouchesPeriode} />}
      {vue.releveAffiche && !isLoadingActivites && (
        <ReleveAffiche releve={vue.releveAffiche} vehicule={vue.libelleVehicule} />
      )}
      <ZoneTimeline {...{ donnees, vue, filtreVehicule, zoom }} afficherPictogrammes={affichage.afficherPictogrammes} />
      {/* The timeline writes the times of the selected blocks here. It floats: no row may move under the pointer. */}
      <div className="pointer-events-none sticky bottom-3 z-50 h-0">
        <div
          id="timeline-selection-portal"
          className="absolute bottom-0 left-1/2 -translate-x-1/2 *:pointer-events-auto *:shadow-lg"
        />
      </div>
      {!vue.afficherDisque && (
        <CartesStatistiques
          statistiques={vue.statistiques}
          filtreVehiculeActif={filtreVehicule !== ''}
          enChargement={isLoadingActivites}
        />
      )}
      {!exemptRSE && analyseCourante?.suivi && <SuiviReglementaire suivi={analyseCourante.suivi} />}
      <XPBar velmoScore={velmoScore} />
    </div>
  )
}
