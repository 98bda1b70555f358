import type { TypeActivite } from '../../shared/activiteCarte'
import { instant, MINUTE } from '../../shared/fuseaux'
import { estService } from './CollecteurServices'
import { nuitEntre } from './nuit'
import type { ServiceSitue } from './service'

/** Whole minutes over a set of duties. */
export interface DureesServices {
  amplitude: number
  totalConduite: number
  totalTravail: number
  totalDisponibilite: number
  totalRepos: number
  /** Driving and other work. */
  travailEffectif: number
  /** The same with availability. */
  totalTravailPlusConduite: number
  totalNuit: number
}

/** The totals of duties in a zone; the night runs from one hour of the clock to another. */
export function dureesRecapVueService(
  services: readonly ServiceSitue[],
  zone: string,
  debutNuit: number,
  finNuit: number,
): DureesServices {
  const parType: Record<TypeActivite, number> = { 0: 0, 1: 0, 2: 0, 3: 0, 4: 0 }
  let [amplitude, nuit] = [0, 0]
  for (const { debut: debutService, fin: finService, activites, finsActivites } of services) {
    amplitude += finService.getTime() - debutService.getTime()
    for (const activite of activites) {
      const debut = instant(activite, zone)
      const fin = finsActivites.get(activite)?.getTime() ?? debut
      parType[activite.Type] += fin - debut
      if (estService(activite.Type)) nuit += nuitEntre(debut, fin, zone, debutNuit, finNuit)
    }
  }
  // Each total is rounded once: three duties of ten and a half minutes are 31 minutes.
  const minutes = (...durees: number[]) => Math.floor(durees.reduce((somme, duree) => somme + duree, 0) / MINUTE)
  return {
    amplitude: minutes(amplitude),
    totalConduite: minutes(parType[3]),
    totalTravail: minutes(parType[2]),
    totalDisponibilite: minutes(parType[1]),
    totalRepos: minutes(parType[0]),
    travailEffectif: minutes(parType[2], parType[3]),
    totalTravailPlusConduite: minutes(parType[1], parType[2], parType[3]),
    totalNuit: minutes(nuit),
  }
}

/** The same under the names of the home page's figures, which they replace while it shows duties. */
export function calculerTotauxVueService(
  services: readonly ServiceSitue[],
  zone: string,
  debutNuit: number,
  finNuit: number,
) {
  const durees = dureesRecapVueService(services, zone, debutNuit, finNuit)
  return {
    amplitude: durees.amplitude,
    tempsConduiteAujourdhui: durees.totalConduite,
    tempsAutreTravailAujourdhui: durees.totalTravail,
    tempsDisponibiliteAujourdhui: durees.totalDisponibilite,
    tempsTravailTotal: durees.totalTravailPlusConduite,
    tempsTravailNuit: durees.totalNuit,
    aTravailDeNuit: durees.totalNuit > 0,
  }
}
