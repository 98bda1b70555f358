import { localeAffichage } from './langues'

/** Euros as the interface language writes them. */
export const ecrireMontant = (euros: number, langue: string) =>
  euros.toLocaleString(localeAffichage(langue), { style: 'currency', currency: 'EUR' })
