import { localeAffichage } from './index'

/** A number without decimals, as the interface language groups its digits. */
export const ecrireEntier = (nombre: number, langue: string) =>
  Math.round(nombre).toLocaleString(localeAffichage(langue))

/** A length in decimal hours. */
export const ecrireHeuresDecimales = (heures: number, langue: string) =>
  `${heures.toLocaleString(localeAffichage(langue), { minimumFractionDigits: 2, maximumFractionDigits: 2 })} h`
