import { cleDateCivile } from '../period/periode'
import { calculerDistancesParJour } from '../store/distances'
import type { Historique } from '../store/parHistorique'
import { servicesFinissantDansPeriode } from './construireServicesVueService'
import { jourLocal, joursEntre } from './jours'
import { fuseauUtilisable, type ServiceSitue } from './service'
import { type DureesServices, dureesRecapVueService } from './totauxServices'

export interface LigneRecap extends DureesServices {
  /** Midnight of the day, on this computer. */
  date: Date
  distance: number
  /** Whether the line carries what belongs to the day and not to its duty: the first of each day does. */
  donneesDuJour: boolean
  service?: ServiceSitue
}

export interface RecapVueService {
  lignes: LigneRecap[]
  fuseau: string
  totaux: DureesServices & { distance: number }
}

/** One line for each duty that ends in the period, and one for each day without any. */
export function preparerRecapVueService(
  services: readonly ServiceSitue[],
  historique: Historique,
  dateDebut: Date,
  dateFin: Date,
  fuseau: string,
  heureDebutNuit: number,
  heureFinNuit: number,
): RecapVueService {
  const zone = fuseauUtilisable(fuseau)
  const calculerDurees = (siens: readonly ServiceSitue[]) =>
    dureesRecapVueService(siens, zone, heureDebutNuit, heureFinNuit)
  const selection = servicesFinissantDansPeriode(services, dateDebut, dateFin, zone)
  const parJour = new Map<string, ServiceSitue[]>()
  for (const service of selection.sort((a, b) => +a.fin - +b.fin || +a.debut - +b.debut)) {
    const jour = jourLocal(service.fin.getTime(), zone)
    parJour.set(jour, [...(parJour.get(jour) ?? []), service])
  }
  const distances = calculerDistancesParJour(historique)

  const lignes: LigneRecap[] = []
  let distanceTotale = 0
  for (const date of joursEntre(dateDebut, dateFin)) {
    const jour = cleDateCivile(date)
    const distance = distances.get(jour) ?? 0
    distanceTotale += distance
    const duJour = parJour.get(jour)
    if (!duJour) lignes.push({ ...calculerDurees([]), date, distance, donneesDuJour: true })
    for (const [i, service] of duJour?.entries() ?? []) {
      const donneesDuJour = i === 0
      lignes.push({
        ...calculerDurees([service]),
        date,
        distance: donneesDuJour ? distance : 0,
        donneesDuJour,
        service,
      })
    }
  }
  return { lignes, fuseau: zone, totaux: { ...calculerDurees(selection), distance: distanceTotale } }
}
