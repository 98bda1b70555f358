import { MINUTES_JOUR } from '../../shared/fuseaux'
import { minutesDansServiceTimeline } from '../duties/axeServices'
import type { Service } from '../duties/service'
import { dateNavigationService } from '../texts/dates'
import { type Axe, pixelsParMinute } from './axe'
import type { Bloc } from './blocs'

/** The wall-clock moment at a place of a track; the end of a day still belongs to that day. */
export function momentSurPiste(x: number, axe: Axe, date: Date): Date {
  const { debutMinutes, finMinutes } = axe
  const position = Math.min(Math.max(debutMinutes + x / pixelsParMinute(axe), debutMinutes), finMinutes - 0.01)
  const finDuJour = (Math.floor(position / MINUTES_JOUR) + 1) * MINUTES_JOUR - 1
  return aLaMinute(date, Math.min(Math.round(position), finDuJour))
}

/** The start of a block, or the moment hit in one that crosses midnight: its two halves belong to two days. */
export function momentDansBloc({ heureDebut, heureFin, fuseau }: Bloc, fraction: number, service?: Service): Date {
  const [debut, fin] = [heureDebut, heureFin].map((heure) => dateNavigationService(heure, fuseau)) as [Date, Date]
  if (!service || debut.toDateString() === fin.toDateString()) return debut
  const [de, a] = [heureDebut, heureFin].map((heure) => minutesDansServiceTimeline(heure, service)) as [number, number]
  const minute = Math.floor(de + Math.min(Math.max(fraction, 0), 1) * (a - de))
  return aLaMinute(dateNavigationService(service.debut, fuseau), Math.min(minute, Math.ceil(a) - 1))
}

/** Minutes counted by the clock from the midnight of a date's day on. */
const aLaMinute = (date: Date, minute: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate(), 0, minute)
