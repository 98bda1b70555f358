import { majuscule } from '../shell/periode/periode'
import { ecrireDate } from '../timeline/dates'

/** The name of a month (0 is January) as a title. */
export const nommerMois = (mois: number, langue: string) =>
  majuscule(ecrireDate(new Date(2000, mois), langue, { month: 'long' }))
