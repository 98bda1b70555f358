import { ecrireDate } from '../texts/dates'

/** 01/03/2025 */
export const formaterDate = (date: Date, langue: string) =>
  ecrireDate(date, langue, { day: '2-digit', month: '2-digit', year: 'numeric' })

/** samedi 01 mars 2025 */
export const formaterDateLongue = (date: Date, langue: string) =>
  ecrireDate(date, langue, { weekday: 'long', day: '2-digit', month: 'long', year: 'numeric' })
