import { localeAffichage } from './index'

/** A number without decimals, as the interface language groups its digits. */
export const ecrireEntier = (nombre: number, langue: string) =>
  Math.round(nombre).toLocaleString(localeAffichage(langue))
