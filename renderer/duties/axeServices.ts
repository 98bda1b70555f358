import { decalageMinutes, instant, MINUTE, MINUTES_JOUR } from '../../shared/fuseaux'
import { debutActivite } from './construireServicesTimeline'
import type { Service } from './service'

/** The time axis of duty rows, in minutes from the midnight of each duty's first day. */
export interface PlageServices {
  debutMinutes: number
  finMinutes: number
}

/**
 * Where an instant lies on the axis of a duty: 02:00 the next day is minute 1560.
 *
 * The clock is read, not the time elapsed: across a change of the clocks the minutes jump.
 */
export function minutesDansServiceTimeline(date: Date, { debut, fuseau }: Service): number {
  const horloge = lireHorloge(date, fuseau) / MINUTE
  return horloge - Math.floor(lireHorloge(debut, fuseau) / MINUTE / MINUTES_JOUR) * MINUTES_JOUR
}

/** What the clock shows, as if it were UTC. */
const lireHorloge = (date: Date, fuseau?: string) => date.getTime() + lireDecalage(date, fuseau) * MINUTE

const lireDecalage = (date: Date, fuseau?: string) =>
  fuseau ? decalageMinutes(date.getTime(), fuseau) : -date.getTimezoneOffset()

/** The whole hours that hold all duties; null without any. */
export function calculerPlageServicesTimeline(services: readonly Service[]): PlageServices | null {
  let [debut, fin] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY]
  for (const service of services) {
    if (!(service.fin > service.debut)) continue
    const [premiere, derniere] = etendue(service)
    debut = Math.min(debut, premiere)
    fin = Math.max(fin, derniere)
  }
  if (!(fin > debut)) return null
  return { debutMinutes: Math.floor(debut / 60) * 60, finMinutes: Math.ceil(fin / 60) * 60 }
}

function etendue(service: Service): [number, number] {
  const { debut, fin, fuseau, activites, finsActivites } = service
  const debuts = activites.map((a) => new Date(fuseau ? instant(a, fuseau) : debutActivite(a)))
  const dates = [debut, fin, ...debuts, ...finsActivites.values()].filter((date) => !Number.isNaN(date.getTime()))
  const changement = dates.some((date) => lireDecalage(date, fuseau) !== lireDecalage(debut, fuseau))
  // When the clocks change, the duty's first and last minute on the axis may lie somewhere inside it.
  const minutes = (changement ? dates : [debut, fin]).map((date) => minutesDansServiceTimeline(date, service))
  const [premiere, derniere] = [Math.min(...minutes), Math.max(...minutes)]
  const heure = Math.floor(premiere / 60) * 60
  return premiere < derniere ? [premiere, derniere] : [heure, heure + 60]
}
