import { deuxChiffres } from '../../shared/deuxChiffres'

/** To the nearest tenth. */
export const dixieme = (nombre: number) => Math.round(nombre * 10) / 10

/** Minutes as hours and minutes: 2h05. */
export function formaterDuree(minutes: number): string {
  // A change of vehicle cuts records to the second.
  const entieres = Math.max(0, Math.round(minutes))
  return `${Math.floor(entieres / 60)}h${deuxChiffres(entieres % 60)}`
}
