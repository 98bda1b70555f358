import { type PositionGnss, parTemps, type SiteCarte } from './places'

/** A daily work period, as the map shows it. */
export interface SessionTravail {
  /** For an end without a begin, that end. */
  debut: SiteCarte
  fin: SiteCarte | null
  positions: PositionGnss[]
  /** Kilometres by the odometer; null without an end, or when the end is in another vehicle. */
  distance: number | null
}

/** The work periods between the places of a card, newest first, each with the positions recorded during it. */
export function construireSessions(sites: readonly SiteCarte[], positions: readonly PositionGnss[]): SessionTravail[] {
  const triees = positions.toSorted(parTemps)
  let premiere = 0
  const sessions = apparier(sites.toSorted(parTemps)).map(({ debut, fin }) => {
    while (premiere < triees.length && triees[premiere]!.timestamp < debut.timestamp) premiere++
    let apres = fin ? premiere : triees.length
    while (fin && apres < triees.length && triees[apres]!.timestamp <= fin.timestamp) apres++
    const distance = fin && fin.odometre >= debut.odometre ? fin.odometre - debut.odometre : null
    return { debut, fin, positions: triees.slice(premiere, apres), distance }
  })
  return sessions.sort((a, b) => b.debut.timestamp - a.debut.timestamp)
}

function apparier(sites: readonly SiteCarte[]): Pick<SessionTravail, 'debut' | 'fin'>[] {
  const periodes: Pick<SessionTravail, 'debut' | 'fin'>[] = []
  for (const site of sites) {
    const derniere = periodes.at(-1)
    if (site.type === 0 || site.type === 2) periodes.push({ debut: site, fin: null })
    else if (derniere && !derniere.fin) derniere.fin = site
    else periodes.push({ debut: site, fin: site })
  }
  return periodes
}

export const sessionCartographiable = ({ debut, fin, positions }: SessionTravail): boolean =>
  positions.length > 0 || debut.latitude !== undefined || fin?.latitude !== undefined
