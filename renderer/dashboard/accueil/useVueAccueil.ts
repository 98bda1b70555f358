import { useDeferredValue, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { fuseauParDefaut } from '../../../shared/fuseaux'
import { useParametres } from '../../shell/parametres/ParametresContext'
import { useNavigation } from '../../shell/periode/NavigationContext'
import { cleDateCivile } from '../../shell/periode/periode'
import { calculerDistancePeriode } from '../../store/distances'
import { FILTRE_SANS_VEHICULE, normaliserImmatriculation } from '../../store/vehicules'
import {
  construireServicesTimeline,
  selectionnerServicesTimeline,
} from '../../timeline/services/construireServicesTimeline'
import {
  construireServicesVueService,
  servicesFinissantDansPeriode,
} from '../../timeline/services/construireServicesVueService'
import { preparerActivitesPourFiltreVehicule } from '../../timeline/services/fragments'
import { bornesPeriode } from '../../timeline/services/jours'
import { preparerRecapVueService, type RecapVueService } from '../../timeline/services/recapVueService'
import {
  calculerReleveVehicule,
  filtrerServicesParVehicule,
  preparerReleveVehiculeService,
  type ReleveVehicule,
} from '../../timeline/services/releveVehicule'
import type { Service } from '../../timeline/services/service'
import { calculerTotauxVueService } from '../../timeline/services/totauxServices'
import { mesurer } from '../statistiques/mesures'
import { listerAnnees } from './annees'
import { type AffichageTimeline, servicesDisponiblesPourVue } from './TimelineViewToggle'
import type { DonneesAccueil } from './useDonneesAccueil'
import { listerPlaques, nommerVehicule } from './vehicules'

export type VueAccueil = ReturnType<typeof useVueAccueil>

/** What the page shows of the driver's data: the period's part, by civil days or by duties, of one vehicle or of all. */
export function useVueAccueil(
  { historique, isLoadingActivites, activitesEnErreur, statistiquesCiviles, decouches }: DonneesAccueil,
  affichageTimeline: AffichageTimeline,
  filtreVehicule: string,
) {
  const { t, i18n } = useTranslation()
  const { modeVue, dateDebut, dateFin } = useNavigation()
  const { parametres, heureDebutNuit, heureFinNuit } = useParametres()
  const fuseau = parametres?.fuseauHoraire || fuseauParDefaut()
  const vueJour = modeVue === 'Jour'
  const servicesDisponibles = servicesDisponiblesPourVue(modeVue)
  const enVueService = servicesDisponibles && affichageTimeline === 'service'

  const activites = useMemo(() => {
    const [debut, fin] = [dateDebut.getTime(), dateFin.getTime()]
    const mesures = mesurer(historique).filter((mesure) => debut <= mesure.debut && mesure.debut < fin)
    return mesures.map(({ activite }) => activite)
  }, [historique, dateDebut, dateFin])
  const bornes = useMemo(() => bornesPeriode(dateDebut, dateFin, fuseau), [dateDebut, dateFin, fuseau])
  // Without a disc or a vehicle they only name the vehicles to choose from: that can wait until the days are drawn.
  const bornesDifferees = useDeferredValue(bornes)
  const { debut, fin } = vueJour || filtreVehicule ? bornes : bornesDifferees
  const activitesPreparees = useMemo(
    () => preparerActivitesPourFiltreVehicule(historique, debut, fin, fuseau),
    [historique, debut, fin, fuseau],
  )

  const servicesCarte = enVueService ? construireServicesVueService(historique, fuseau) : AUCUN_SERVICE
  const servicesComptes = useMemo(
    () => servicesFinissantDansPeriode(servicesCarte, dateDebut, dateFin, fuseau),
    [servicesCarte, dateDebut, dateFin, fuseau],
  )
  const servicesVisibles = useMemo(
    // A duty belongs to the day on which it ends; a longer period shows all that touch it.
    () =>
      vueJour ? servicesComptes : servicesCarte.filter(({ debut, fin }) => debut < bornes.fin && fin >= bornes.debut),
    [vueJour, servicesComptes, servicesCarte, bornes],
  )
  const servicesSelectionnes = useMemo(
    () => filtrerServices(servicesVisibles, filtreVehicule),
    [servicesVisibles, filtreVehicule],
  )
  const totauxService = useMemo(
    () => (enVueService ? calculerTotauxVueService(servicesComptes, fuseau, heureDebutNuit, heureFinNuit) : null),
    [enVueService, servicesComptes, fuseau, heureDebutNuit, heureFinNuit],
  )

  const activitesDuFiltre = useMemo(
    () => (enVueService ? servicesVisibles.flatMap((service) => service.activites) : activitesPreparees),
    [enVueService, servicesVisibles, activitesPreparees],
  )
  const plaquesDisponibles = useMemo(
    () => listerPlaques(activitesDuFiltre, i18n.language),
    [activitesDuFiltre, i18n.language],
  )
  const sansVehicule = useMemo(() => activitesDuFiltre.some(estSansVehicule), [activitesDuFiltre])
  const libelleVehicule =
    filtreVehicule === ''
      ? t('pages.home.vehicle_filter.all')
      : filtreVehicule === FILTRE_SANS_VEHICULE
        ? t('pages.home.vehicle_filter.unassigned')
        : nommerVehicule(filtreVehicule, plaquesDisponibles, historique)

  const releveVehicule = useMemo(
    () => (filtreVehicule ? calculerReleveVehicule(activitesPreparees, filtreVehicule) : null),
    [activitesPreparees, filtreVehicule],
  )
  const releveAffiche = useMemo(
    (): ReleveVehicule | null =>
      enVueService && filtreVehicule
        ? preparerReleveVehiculeService(servicesComptes, filtreVehicule, fuseau)
        : releveVehicule,
    [enVueService, filtreVehicule, servicesComptes, fuseau, releveVehicule],
  )
  const activitesAffichees = releveVehicule?.activites ?? activites

  const servicesDuDisque = useMemo(() => {
    if (!vueJour) return AUCUN_SERVICE
    if (enVueService) return servicesSelectionnes
    const duJour = selectionnerServicesTimeline(construireServicesTimeline(historique), dateDebut, dateFin)
    return filtrerServices(duJour, filtreVehicule)
  }, [vueJour, enVueService, servicesSelectionnes, historique, dateDebut, dateFin, filtreVehicule])
  const activitesDuDisque = releveVehicule?.activites ?? activitesPreparees
  const afficherDisque =
    vueJour &&
    !isLoadingActivites &&
    !activitesEnErreur &&
    (servicesDuDisque.length > 0 || (!enVueService && activitesDuDisque.length > 0))

  const datesDecouches = useMemo(() => new Set(decouches), [decouches])
  const decouchesPeriode = useMemo(() => {
    const [premier, limite] = [cleDateCivile(dateDebut), cleDateCivile(dateFin)]
    return decouches.filter((jour) => premier <= jour && jour < limite)
  }, [decouches, dateDebut, dateFin])

  /** What the reports list while the page shows duties. Distances belong to the driver and to no single vehicle. */
  const obtenirRecapExportService = (): RecapVueService | undefined =>
    enVueService
      ? preparerRecapVueService(
          filtreVehicule ? servicesSelectionnes : servicesComptes,
          filtreVehicule ? AUCUNE_ACTIVITE : historique,
          dateDebut,
          dateFin,
          fuseau,
          heureDebutNuit,
          heureFinNuit,
        )
      : undefined

  return {
    fuseau,
    servicesDisponibles,
    enVueService,
    activites,
    activitesAffichees,
    distanceCartePeriode: calculerDistancePeriode(historique, dateDebut, dateFin),
    servicesSelectionnes,
    statistiques: { ...statistiquesCiviles, ...totauxService },
    plaquesDisponibles,
    sansVehicule,
    libelleVehicule,
    releveAffiche,
    servicesDuDisque,
    activitesDuDisque,
    afficherDisque,
    datesDecouches,
    annees: useMemo(() => listerAnnees(historique, decouches), [historique, decouches]),
    decouchesPeriode,
    afficherNuitsPeriode: servicesDisponibles && decouchesPeriode.length > 0,
    obtenirRecapExportService,
  }
}

const AUCUN_SERVICE: readonly Service[] = []
const AUCUNE_ACTIVITE: readonly ActiviteCarte[] = []

const filtrerServices = (services: readonly Service[], filtre: string) =>
  filtre ? filtrerServicesParVehicule(services, filtre) : services

const estSansVehicule = ({ Vehicule }: ActiviteCarte) => !normaliserImmatriculation(Vehicule?.Immatriculation)
