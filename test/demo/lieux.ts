import type { PositionGnss, SiteCarte } from '../../renderer/store/places'
import { MINUTE } from '../../shared/fuseaux'
import { creerHasard } from '../hasard'
import type { Insertion } from './carte'

/** Where the driver's tours lead, in decimal degrees; he starts from the first one. */
const VILLES = [
  [48.86, 2.35],
  [50.63, 3.06],
  [49.26, 4.03],
  [48.58, 7.75],
  [47.32, 5.04],
  [45.76, 4.83],
  [43.6, 1.44],
  [44.84, -0.58],
  [47.22, -1.55],
  [48.11, -1.68],
  [47.9, 1.91],
] as const

/** The begin and end of every tour, and a position for every three hours at the wheel: only the newer vehicle knows them. */
export function tracer(insertions: readonly Insertion[]): { sites: SiteCarte[]; positions: PositionGnss[] } {
  const hasard = creerHasard(75)
  const sites: SiteCarte[] = []
  const positions: PositionGnss[] = []
  let depart: Degres = VILLES[0]
  for (const { immatriculation, etapes, kmDebut, kmFin } of insertions) {
    const arrivee = VILLES[hasard(0, VILLES.length - 1)]!
    const situer = (ms: number, [latitude, longitude]: Degres) => ({
      timestampGnss: ms / 1000,
      precision: hasard(1, 6),
      latitude,
      longitude,
    })
    const site = (ms: number, type: number, odometre: number, ville: Degres): SiteCarte => ({
      ...{ timestamp: ms / 1000, type, pays: 17, region: 0, odometre },
      ...(immatriculation === 'EF-456-GH' && situer(ms, ville)),
    })
    sites.push(site(etapes[0]!.debut, 0, kmDebut, depart), site(etapes.at(-1)!.fin, 1, kmFin, arrivee))
    for (const { ms, part } of toutesLesTroisHeures(etapes)) {
      if (immatriculation !== 'EF-456-GH') continue
      const odometre = Math.round(kmDebut + part * (kmFin - kmDebut))
      positions.push({ timestamp: ms / 1000, ...situer(ms, surLaRoute(depart, arrivee, part)), odometre })
    }
    depart = arrivee
  }
  return { sites, positions }
}

type Degres = readonly [latitude: number, longitude: number]

/** A card writes tenths of a minute. */
const surLaRoute = (depart: Degres, arrivee: Degres, part: number): Degres => {
  const entre = (a: number, b: number) => Math.round(600 * (a + part * (b - a))) / 600
  return [entre(depart[0], arrivee[0]), entre(depart[1], arrivee[1])]
}

/** When the driver had been at the wheel for another three hours, and the part of his way behind him. */
function toutesLesTroisHeures(etapes: Insertion['etapes']): { ms: number; part: number }[] {
  const conduites = etapes.filter(({ code }) => code === 'C')
  const total = conduites.reduce((somme, { debut, fin }) => somme + fin - debut, 0)
  const releves: { ms: number; part: number }[] = []
  let conduit = 0
  for (const { debut, fin } of conduites) {
    const prochain = (releves.length + 1) * 180 * MINUTE
    if (conduit + fin - debut >= prochain) releves.push({ ms: debut + prochain - conduit, part: prochain / total })
    conduit += fin - debut
  }
  return releves
}
