import { deuxChiffres } from './deuxChiffres'

/** The stamp YYYYMMDD_HHMMSS of a file name, in this computer's time. */
export function horodatageFichier(date = new Date()): string {
  const jour = [date.getFullYear(), date.getMonth() + 1, date.getDate()]
  const heure = [date.getHours(), date.getMinutes(), date.getSeconds()]
  return `${jour.map(deuxChiffres).join('')}_${heure.map(deuxChiffres).join('')}`
}
