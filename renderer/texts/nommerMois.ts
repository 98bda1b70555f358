import { ecrireDate } from './dates'

/** The name of a month (0 is January) as a title. */
export const nommerMois = (mois: number, langue: string) =>
  majuscule(ecrireDate(new Date(2000, mois), langue, { month: 'long' }))

export const majuscule = (texte: string) => texte.charAt(0).toUpperCase() + texte.slice(1)
