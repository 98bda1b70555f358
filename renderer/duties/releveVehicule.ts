import type { ActiviteCarte } from '../../shared/activiteCarte'
import { categorieActiviteReleve } from '../../shared/categorie'
import { normaliserImmatriculation, vehiculeCorrespondAuFiltre } from '../store/vehicules'
import { jourLocal } from './jours'
import { fuseauUtilisable, type Service, type ServiceSitue } from './service'
import { dureesRecapVueService } from './totauxServices'

/** Minutes that the driver spent on one vehicle. */
export interface HeuresReleve {
  conduite: number
  travail: number
  disponibilite: number
  repos: number
  /** Driving and other work. */
  travailEffectif: number
  /** The same with availability. */
  service: number
}

interface ReleveCommun {
  activites: ActiviteCarte[]
  /** Present when an older reading attributed vehicles by whole days. */
  attributionHistorique?: true
}

/** One row for each day. */
export interface ReleveParJour extends ReleveCommun {
  fuseauService?: undefined
  jours: (HeuresReleve & { date: string })[]
  totaux: HeuresReleve
}

/** One row for each duty, on the day on which it ends; its bounds and amplitude are those of the whole duty. */
export interface ReleveParService extends ReleveCommun {
  fuseauService: string
  jours: (HeuresReleve & { date: string; debut: Date; fin: Date; amplitude: number })[]
  totaux: HeuresReleve & { amplitude: number }
}

export type ReleveVehicule = ReleveParJour | ReleveParService

export const heuresVides = (): HeuresReleve => ({
  conduite: 0,
  travail: 0,
  disponibilite: 0,
  repos: 0,
  travailEffectif: 0,
  service: 0,
})

/** The hours on one vehicle, from records that end with their day. Minutes are not rounded: the views do that. */
export function calculerReleveVehicule(activitesPreparees: readonly ActiviteCarte[], filtre: string): ReleveParJour {
  const activites = activitesPreparees.filter((activite) => vehiculeCorrespondAuFiltre(activite, filtre))
  const totaux = heuresVides()
  const parJour = new Map<string, HeuresReleve>()
  for (const activite of activites) {
    const categorie = categorieActiviteReleve(activite)
    const minutes = activite.DureeMinutes ?? 0
    const jour = (activite.DateTimeLocal || activite.Date).slice(0, 10)
    if (!categorie || !jour || !Number.isFinite(minutes) || minutes <= 0) continue
    const heuresDuJour = parJour.get(jour) ?? heuresVides()
    parJour.set(jour, heuresDuJour)
    heuresDuJour[categorie] += minutes
    totaux[categorie] += minutes
  }
  const jours = [...parJour].sort(([a], [b]) => (a < b ? -1 : 1)).map(([date, heures]) => ({ date, ...sommer(heures) }))
  return {
    activites,
    jours,
    totaux: sommer(totaux),
    ...(activites.some(estAttribueeParJour) && { attributionHistorique: true }),
  }
}

function sommer(heures: HeuresReleve): HeuresReleve {
  const travailEffectif = heures.conduite + heures.travail
  return { ...heures, travailEffectif, service: travailEffectif + heures.disponibilite }
}

function estAttribueeParJour({ Vehicule }: ActiviteCarte): boolean {
  if (!normaliserImmatriculation(Vehicule?.Immatriculation)) return false
  return ![Vehicule?.PremierUsage, Vehicule?.DernierUsage].every(usageHorodate)
}

const usageHorodate = (valeur = '') =>
  /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}:\d{2}(\.\d+)?(Z|[+-]\d{2}:\d{2})$/.test(valeur) && !Number.isNaN(Date.parse(valeur))

/** The duties in which the vehicle was used, with its records only; they keep their whole length. */
export const filtrerServicesParVehicule = <S extends Service>(services: readonly S[], filtre: string): S[] =>
  services
    .map((service) => ({
      ...service,
      activites: service.activites.filter((activite) => vehiculeCorrespondAuFiltre(activite, filtre)),
    }))
    .filter(({ activites }) => activites.length > 0)

/** The hours on one vehicle, duty by duty. */
export function preparerReleveVehiculeService(
  servicesComptes: readonly ServiceSitue[],
  filtre: string,
  fuseau: string,
): ReleveParService {
  const zone = fuseauUtilisable(fuseau)
  const services = filtrerServicesParVehicule(servicesComptes, filtre)
  const activites = services.flatMap((service) => service.activites)
  return {
    ...calculerReleveVehicule(activites, filtre),
    fuseauService: zone,
    jours: services.map((service) => ({
      date: jourLocal(service.fin.getTime(), zone),
      debut: service.debut,
      fin: service.fin,
      ...compterHeures([service], zone),
    })),
    totaux: compterHeures(services, zone),
  }
}

function compterHeures(services: readonly ServiceSitue[], zone: string): ReleveParService['totaux'] {
  const durees = dureesRecapVueService(services, zone, 0, 0)
  return {
    conduite: durees.totalConduite,
    travail: durees.totalTravail,
    disponibilite: durees.totalDisponibilite,
    repos: durees.totalRepos,
    travailEffectif: durees.travailEffectif,
    service: durees.totalTravailPlusConduite,
    amplitude: durees.amplitude,
  }
}
