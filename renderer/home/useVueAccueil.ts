import { useMemo } from 'react'
import { fuseauParDefaut } from '../../shared/fuseaux'
import { bornesPeriode } from '../duties/jours'
import { mesurerPeriode } from '../duties/mesures'
import { preparerRecapVueService, type RecapVueService } from '../duties/recapVueService'
import { calculerTotauxVueService } from '../duties/totauxServices'
import { listerAnnees } from '../period/annees'
import { useNavigation } from '../period/NavigationContext'
import { cleDateCivile } from '../period/periode'
import { useParametres } from '../settings/ParametresContext'
import { calculerDistancePeriode } from '../store/distances'
import type { Historique } from '../store/parHistorique'
import { type AffichageTimeline, servicesDisponiblesPourVue } from './TimelineViewToggle'
import type { DonneesAccueil } from './useDonneesAccueil'
import { useServicesAccueil } from './useServicesAccueil'
import { useVehiculesAccueil } from './useVehiculesAccueil'

export type VueAccueil = ReturnType<typeof useVueAccueil>

/** What the page shows of the driver's data: the period's part, by civil days or by duties, of one vehicle or of all. */
export function useVueAccueil(
  { historique, isLoadingActivites, activitesEnErreur, statistiquesCiviles, decouches }: DonneesAccueil,
  affichageTimeline: AffichageTimeline,
  filtreVehicule: string,
) {
  const { modeVue, dateDebut, dateFin } = useNavigation()
  const { parametres, heureDebutNuit, heureFinNuit } = useParametres()
  const fuseau = parametres?.fuseauHoraire || fuseauParDefaut()
  const servicesDisponibles = servicesDisponiblesPourVue(modeVue)
  const enVueService = servicesDisponibles && affichageTimeline === 'service'
  const bornes = useMemo(() => bornesPeriode(dateDebut, dateFin, fuseau), [dateDebut, dateFin, fuseau])

  const selection = { historique, fuseau, bornes, enVueService, filtreVehicule }
  const services = useServicesAccueil(selection)
  const vehicules = useVehiculesAccueil(selection, services)
  const { servicesComptes, servicesSelectionnes, servicesDuDisque } = services
  const { activitesPreparees, releveVehicule } = vehicules

  const activites = useMemo(
    () => mesurerPeriode(historique, dateDebut, dateFin).map(({ activite }) => activite),
    [historique, dateDebut, dateFin],
  )
  const totauxService = useMemo(
    () => (enVueService ? calculerTotauxVueService(servicesComptes, fuseau, heureDebutNuit, heureFinNuit) : null),
    [enVueService, servicesComptes, fuseau, heureDebutNuit, heureFinNuit],
  )
  const activitesDuDisque = releveVehicule?.activites ?? activitesPreparees

  const datesDecouches = useMemo(() => new Set(decouches), [decouches])
  const decouchesPeriode = useMemo(() => {
    const [premier, limite] = [cleDateCivile(dateDebut), cleDateCivile(dateFin)]
    return decouches.filter((jour) => premier <= jour && jour < limite)
  }, [decouches, dateDebut, dateFin])
  const annees = useMemo(() => listerAnnees(historique, decouches), [historique, decouches])

  /** What the reports list while the page shows duties. Distances belong to the driver and to no single vehicle. */
  function obtenirRecapExportService(): RecapVueService | undefined {
    if (!enVueService) return undefined
    const [siens, distances] = filtreVehicule ? [servicesSelectionnes, AUCUNE] : [servicesComptes, historique]
    return preparerRecapVueService(siens, distances, dateDebut, dateFin, fuseau, heureDebutNuit, heureFinNuit)
  }

  return {
    ...services,
    ...vehicules,
    fuseau,
    servicesDisponibles,
    enVueService,
    activites,
    activitesAffichees: releveVehicule?.activites ?? activites,
    distanceCartePeriode: calculerDistancePeriode(historique, dateDebut, dateFin),
    statistiques: { ...statistiquesCiviles, ...totauxService },
    activitesDuDisque,
    afficherDisque:
      modeVue === 'Jour' &&
      !isLoadingActivites &&
      !activitesEnErreur &&
      (servicesDuDisque.length > 0 || (!enVueService && activitesDuDisque.length > 0)),
    datesDecouches,
    decouchesPeriode,
    afficherNuitsPeriode: servicesDisponibles && decouchesPeriode.length > 0,
    annees,
    obtenirRecapExportService,
  }
}

const AUCUNE: Historique = []
