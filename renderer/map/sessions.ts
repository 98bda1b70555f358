import { assainirPositions, assainirSites } from '../store/places'
import { construireSessions, type SessionTravail } from '../store/sessionsTravail'
import { localeAffichage } from '../texts'

/** The work periods of a driver, newest first, from the lists as they are stored. */
export function listerSessions(sites: readonly unknown[], positions: readonly unknown[]): SessionTravail[] {
  const sessions = construireSessions(
    assainirSites(sites).filter(estDate),
    assainirPositions(positions).filter(estDate),
  )
  return sessions.map((session, i) => {
    const suivante = sessions[i - 1]
    if (session.fin || !suivante) return session
    // The driver forgot to enter where this one ended: what follows belongs to the next.
    const siennes = session.positions.filter(({ timestamp }) => timestamp < suivante.debut.timestamp)
    return { ...session, positions: siennes }
  })
}

const estDate = ({ timestamp }: { timestamp: unknown }) => Number.isFinite(timestamp)

/** Hours and minutes, from a day on days and hours, in the short units of the language: 1 h 35 min. */
export function formaterDuree(secondes: number, langue: string): string {
  const ecrire = (nombre: number, unit: 'day' | 'hour' | 'minute') =>
    nombre.toLocaleString(localeAffichage(langue), { style: 'unit', unit, unitDisplay: 'short' })
  const minutes = Math.round(secondes / 60)
  const heures = Math.floor(minutes / 60)
  return heures >= 24
    ? `${ecrire(Math.floor(heures / 24), 'day')} ${ecrire(heures % 24, 'hour')}`
    : `${ecrire(heures, 'hour')} ${ecrire(minutes % 60, 'minute')}`
}

/** The time of a record, in the computer's own zone. */
export const lireDate = ({ timestamp }: { timestamp: number }) => new Date(timestamp * 1000)

export const ecrireDateHeure = (lieu: { timestamp: number }, langue: string) =>
  lireDate(lieu).toLocaleString(localeAffichage(langue))
