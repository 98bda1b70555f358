import { useDeferredValue, useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { preparerActivitesPourFiltreVehicule } from '../duties/fragments'
import { calculerReleveVehicule, preparerReleveVehiculeService, type ReleveVehicule } from '../duties/releveVehicule'
import { useNavigation } from '../period/NavigationContext'
import type { Historique } from '../store/parHistorique'
import { FILTRE_SANS_VEHICULE, normaliserImmatriculation } from '../store/vehicules'
import type { Selection, ServicesAccueil } from './useServicesAccueil'

/** The vehicles of the period, and the hours on the chosen one. */
export function useVehiculesAccueil(selection: Selection, { servicesComptes, servicesVisibles }: ServicesAccueil) {
  const { historique, fuseau, bornes, enVueService, filtreVehicule } = selection
  const { t, i18n } = useTranslation()
  const { modeVue } = useNavigation()

  // Without a disc or a vehicle they only name the vehicles to choose from: that can wait until the days are drawn.
  const bornesDifferees = useDeferredValue(bornes)
  const { debut, fin } = modeVue === 'Jour' || filtreVehicule ? bornes : bornesDifferees
  /** The period's records, cut at midnight. */
  const activitesPreparees = useMemo(
    () => preparerActivitesPourFiltreVehicule(historique, debut, fin, fuseau),
    [historique, debut, fin, fuseau],
  )
  const { plaquesDisponibles, sansVehicule } = useMemo(() => {
    const activites = enVueService ? servicesVisibles.flatMap((service) => service.activites) : activitesPreparees
    return {
      plaquesDisponibles: listerPlaques(activites, i18n.language),
      sansVehicule: activites.some(({ Vehicule }) => !normaliserImmatriculation(Vehicule?.Immatriculation)),
    }
  }, [enVueService, servicesVisibles, activitesPreparees, i18n.language])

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

  function nommer(): string {
    if (filtreVehicule === '') return t('pages.home.vehicle_filter.all')
    if (filtreVehicule === FILTRE_SANS_VEHICULE) return t('pages.home.vehicle_filter.unassigned')
    return nommerVehicule(filtreVehicule, plaquesDisponibles, historique)
  }

  return {
    activitesPreparees,
    plaquesDisponibles,
    sansVehicule,
    libelleVehicule: nommer(),
    releveVehicule,
    releveAffiche,
  }
}

/** The registrations of some records as drivers write them, one for each vehicle. */
function listerPlaques(activites: readonly ActiviteCarte[], langue: string): string[] {
  const plaques = new Map<string, string>()
  for (const { Vehicule } of activites) {
    const plaque = Vehicule?.Immatriculation?.trim().toUpperCase()
    if (plaque) plaques.set(normaliserImmatriculation(plaque), plaque)
  }
  return [...plaques.values()].sort(new Intl.Collator(langue).compare)
}

/** The registration behind a filter, also when the period does not have the vehicle. */
function nommerVehicule(filtre: string, plaques: readonly string[], historique: Historique): string {
  const connue = plaques.find((plaque) => normaliserImmatriculation(plaque) === filtre)
  if (connue) return connue
  const activite = historique.find(({ Vehicule }) => normaliserImmatriculation(Vehicule?.Immatriculation) === filtre)
  return activite?.Vehicule?.Immatriculation ?? filtre
}
