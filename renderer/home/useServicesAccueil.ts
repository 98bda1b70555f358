import { useMemo } from 'react'
import { construireServicesTimeline, selectionnerServicesTimeline } from '../duties/construireServicesTimeline'
import { construireServicesVueService, servicesFinissantDansPeriode } from '../duties/construireServicesVueService'
import { filtrerServicesParVehicule } from '../duties/releveVehicule'
import type { Service, ServiceSitue } from '../duties/service'
import { useNavigation } from '../period/NavigationContext'
import type { Historique } from '../store/parHistorique'

/** What decides which part of a history the page shows. */
export interface Selection {
  historique: Historique
  fuseau: string
  /** The instants at which the period begins and ends. */
  bornes: { debut: Date; fin: Date }
  enVueService: boolean
  /** Empty for all vehicles. */
  filtreVehicule: string
}

export type ServicesAccueil = ReturnType<typeof useServicesAccueil>

/** The duties of the period: none while the page shows civil days, but for those around the disc. */
export function useServicesAccueil({ historique, fuseau, bornes, enVueService, filtreVehicule }: Selection) {
  const { modeVue, dateDebut, dateFin } = useNavigation()
  const vueJour = modeVue === 'Jour'
  const servicesCarte: readonly ServiceSitue[] = enVueService ? construireServicesVueService(historique, fuseau) : AUCUN

  /** Those that count: a duty belongs to the day on which it ends. */
  const servicesComptes = useMemo(
    () => servicesFinissantDansPeriode(servicesCarte, dateDebut, dateFin, fuseau),
    [servicesCarte, dateDebut, dateFin, fuseau],
  )
  /** Those that are drawn: more than a day shows all that touch it. */
  const servicesVisibles = useMemo(
    () =>
      vueJour ? servicesComptes : servicesCarte.filter(({ debut, fin }) => debut < bornes.fin && fin >= bornes.debut),
    [vueJour, servicesComptes, servicesCarte, bornes],
  )
  const servicesSelectionnes = useMemo(
    () => filtrerServices(servicesVisibles, filtreVehicule),
    [servicesVisibles, filtreVehicule],
  )
  const servicesDuDisque = useMemo((): readonly Service[] => {
    if (!vueJour) return AUCUN
    if (enVueService) return servicesSelectionnes
    const duJour = selectionnerServicesTimeline(construireServicesTimeline(historique), dateDebut, dateFin)
    return filtrerServices(duJour, filtreVehicule)
  }, [vueJour, enVueService, servicesSelectionnes, historique, dateDebut, dateFin, filtreVehicule])

  return { servicesComptes, servicesVisibles, servicesSelectionnes, servicesDuDisque }
}

const AUCUN: readonly never[] = []

const filtrerServices = <S extends Service>(services: readonly S[], filtre: string) =>
  filtre ? filtrerServicesParVehicule(services, filtre) : services
