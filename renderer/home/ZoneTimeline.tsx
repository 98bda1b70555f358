/*
 * Chooses what the home page draws for the selected period: a loading screen, an error, an empty
 * message, or a timeline with an optional disc below. Data come from `donnees`, what is displayed
 * of them from `vue`, and the period from the navigation context. Opening a day from the timeline
 * writes back to that context.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { LoadingScreen } from '../controls/LoadingScreen'
import { useNavigation } from '../period/NavigationContext'
import { ActivityTimeline } from '../timeline/ActivityTimeline'
import { TachographDisc } from './disc/TachographDisc'
import type { DonneesAccueil } from './useDonneesAccueil'
import type { VueAccueil } from './useVueAccueil'
import type { Zoom } from './useZoom'
import { YearlyTimeline } from './year/YearlyTimeline'

interface ZoneTimelineProps {
  donnees: DonneesAccueil
  vue: VueAccueil
  filtreVehicule: string
  afficherPictogrammes: boolean
  zoom: Zoom
}

/** The period's days, duties or months, or why there are none. */
export function ZoneTimeline({ donnees, vue, filtreVehicule, afficherPictogrammes, zoom }: ZoneTimelineProps) {
  const { t } = useTranslation()
  const navigation = useNavigation()
  const { modeVue, dateSelectionnee, dateDebut, dateFin } = navigation
  const { historique, analyseCourante } = donnees
  const { enVueService, statistiques } = vue
  // An empty string means no vehicle filter.
  const parVehicule = filtreVehicule !== ''

  // Sets both the day and the view, since changing the date alone would leave the week or month on
  // screen.
  function ouvrirJour(date: Date) {
    navigation.setDateSelectionnee(date)
    navigation.setModeVue('Jour')
  }

  // The order of the checks matters: while loading or after a failure the lists may be empty, and
  // testing for emptiness first would claim that there was no activity.
  function dessiner(): ReactNode {
    if (donnees.isLoadingActivites) return <LoadingScreen fullScreen={false} className="rounded-xl bg-muted py-16" />
    if (donnees.activitesEnErreur) {
      return (
        <p role="alert" className={`${MESSAGE} text-error`}>
          {t('desktop.loadingActivitiesError')}
        </p>
      )
    }
    if (estVide(donnees, vue, modeVue === 'Annee', parVehicule)) {
      return (
        <p className={`${MESSAGE} text-muted-foreground`}>
          {t(parVehicule ? 'pages.home.vehicle_filter.no_activity' : 'pages.home.no_activity')}
        </p>
      )
    }
    // With a vehicle filter, the year gets neither the distance activities nor the infractions. In
    // the other views, the month keeps a zoom factor of 1, and days can be opened from the week
    // and the month alone.
    return (
      <div className="rounded-xl border bg-card">
        {modeVue === 'Annee' ? (
          <YearlyTimeline
            activites={vue.activitesAffichees}
            activitesDistance={parVehicule ? AUCUN : historique}
            infractions={(!parVehicule && analyseCourante?.evenements) || AUCUN}
            annee={dateSelectionnee.getFullYear()}
            parVehicule={parVehicule}
          />
        ) : (
          <div ref={zoom.boite} className="overflow-x-auto rounded-xl">
            <ActivityTimeline
              activites={vue.activitesAffichees}
              datesDecouches={vue.datesDecouches}
              toutesActivites={historique}
              servicesSelectionnes={enVueService ? vue.servicesSelectionnes : undefined}
              modeAffichage={enVueService ? 'service' : 'jour'}
              servicesDisponibles={vue.servicesDisponibles}
              vueJour={modeVue === 'Jour'}
              filtreVehicule={filtreVehicule}
              debutPeriode={dateDebut}
              finPeriode={dateFin}
              facteurZoom={modeVue === 'Mois' ? 1 : zoom.facteurZoom}
              afficherPictogrammes={afficherPictogrammes}
              onRefresh={donnees.relireApresEdition}
              onOuvrirJour={modeVue === 'Semaine' || modeVue === 'Mois' ? ouvrirJour : undefined}
            />
          </div>
        )}
        {vue.afficherDisque && (
          <TachographDisc
            activites={vue.activitesDuDisque}
            modeAffichage={enVueService ? 'service' : 'jour'}
            date={dateSelectionnee}
            fuseau={vue.fuseau}
            services={vue.servicesDuDisque}
            distanceJour={statistiques.distanceAujourdhui}
            travailNuitJour={statistiques.tempsTravailNuit}
            filtreVehiculeActif={parVehicule}
          />
        )}
      </div>
    )
  }

  // This element stays mounted through loading, error and empty states, so `zoom.zone` keeps its
  // node. `zoom.boite` is attached only while the activity timeline is drawn.
  return <div ref={zoom.zone}>{dessiner()}</div>
}

/**
 * One shared array, so that its reference stays the same from one render to the next.
 */
const AUCUN: readonly never[] = []

const MESSAGE = 'rounded-xl bg-muted px-6 py-16 text-center'

/** Whether neither an activity nor a duty nor a night away from home can be drawn. */
function estVide({ historique }: DonneesAccueil, vue: VueAccueil, auAnnee: boolean, parVehicule: boolean): boolean {
  // A disc or nights away are enough to draw, even when the lists below are empty.
  if (vue.afficherDisque || vue.afficherNuitsPeriode) return false
  // Must come before the next test: a year with 120 km on the card but nothing for the chosen
  // vehicle is empty under the filter, and the distance would otherwise count as content.
  if (parVehicule && (vue.enVueService ? vue.servicesSelectionnes : vue.activitesAffichees).length === 0) return true
  if (vue.activites.length > 0 || (auAnnee && vue.distanceCartePeriode > 0)) return false
  // A duty may have begun before the period.
  return !(vue.enVueService && historique.length > 0)
}
