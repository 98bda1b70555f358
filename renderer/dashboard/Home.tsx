import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useDialog } from '../shell/dialogs/DialogProvider'
import { useParametres } from '../shell/parametres/ParametresContext'
import { useNavigation } from '../shell/periode/NavigationContext'
import { useConducteur } from '../store/ConducteurContext'
import { CommunityInvitation } from '../support/CommunityInvitation'
import { BandeTitre } from './accueil/BandeTitre'
import { BarreOutils } from './accueil/BarreOutils'
import { CartesStatistiques } from './accueil/CartesStatistiques'
import { CaseACocher } from './accueil/CaseACocher'
import { ReleveAffiche } from './accueil/ReleveAffiche'
import { ResumeDecouchesMois } from './accueil/ResumeDecouchesMois'
import { SelecteurJourAccueil } from './accueil/SelecteurJourAccueil'
import { SuiviReglementaire } from './accueil/SuiviReglementaire'
import { TimelineViewToggle } from './accueil/TimelineViewToggle'
import { useDonneesAccueil } from './accueil/useDonneesAccueil'
import { usePreference } from './accueil/usePreference'
import { useVueAccueil } from './accueil/useVueAccueil'
import { useZoom } from './accueil/useZoom'
import { ZoneTimeline } from './accueil/ZoneTimeline'
import { XPBar } from './score/XPBar'

interface HomeProps {
  communityInvitationAllowed?: boolean
}

/** The page that a driver opens every evening. It belongs to one driver: another one gets a new page. */
export function Home(props: HomeProps) {
  return useConducteur().conducteurActuel ? <Accueil {...props} /> : <SansConducteur />
}

function SansConducteur() {
  const { t } = useTranslation()
  return (
    <div className="flex h-full flex-col items-center justify-center gap-1 p-6 text-center text-muted-foreground">
      <p className="text-base">{t('pages.home.no_driver')}</p>
      <p className="text-xs">{t('pages.home.select_driver')}</p>
    </div>
  )
}

function Accueil({ communityInvitationAllowed = false }: HomeProps) {
  const { t } = useTranslation()
  const { modeVue, dateSelectionnee, setDateSelectionnee } = useNavigation()
  const { exemptRSE, isLoading: reglagesEnCours } = useParametres()
  const { isDialogOpen, hasNotification } = useDialog()
  const [affichage, setAffichage] = usePreference('velmora.timeline.affichage')
  const [pictogrammes, setPictogrammes] = usePreference('velmora.timeline.pictogrammes')
  const [filtreVehicule, setFiltreVehicule] = useState('')
  const affichageTimeline = affichage === 'service' ? 'service' : 'jour'
  const afficherPictogrammes = pictogrammes !== 'false'

  const donnees = useDonneesAccueil()
  const vue = useVueAccueil(donnees, affichageTimeline, filtreVehicule)
  const zoom = useZoom()
  const { isLoading, isLoadingActivites, analyseCourante, velmoScore } = donnees
  return (
    <div className="space-y-3 p-4">
      <CommunityInvitation
        ready={!isLoading && !isLoadingActivites && !reglagesEnCours}
        allowed={communityInvitationAllowed && !isDialogOpen && !hasNotification}
      />
      <BarreOutils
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
      <BandeTitre zoom={zoom} enChargement={isLoading || isLoadingActivites} onRafraichir={donnees.rafraichir}>
        <TimelineViewToggle vue={modeVue} valeur={affichageTimeline} onChange={setAffichage} />
        {modeVue !== 'Annee' && (
          <CaseACocher
            cochee={afficherPictogrammes}
            onChange={(cochee) => setPictogrammes(String(cochee))}
            texte={t('pages.home.show_pictograms')}
          />
        )}
      </BandeTitre>
      {modeVue === 'Mois' && <ResumeDecouchesMois dates={vue.decouchesPeriode} />}
      {vue.releveAffiche && !isLoadingActivites && (
        <ReleveAffiche releve={vue.releveAffiche} vehicule={vue.libelleVehicule} />
      )}
      <ZoneTimeline {...{ donnees, vue, filtreVehicule, afficherPictogrammes, zoom }} />
      {!vue.afficherDisque && (
        <CartesStatistiques statistiques={vue.statistiques} filtreVehiculeActif={filtreVehicule !== ''} />
      )}
      {!exemptRSE && analyseCourante?.suivi && <SuiviReglementaire suivi={analyseCourante.suivi} />}
      <XPBar velmoScore={velmoScore} />
    </div>
  )
}
