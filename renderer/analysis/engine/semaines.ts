import { instant } from '../../../shared/fuseaux'
import { decalerJour } from '../../store/jourCivil'

/** Weeks bear the date of their Monday, YYYY-MM-DD, and run from local midnight to local midnight. */
export const deplacerSemaine = (lundi: string, semaines: number) => decalerJour(lundi, 7 * semaines)

/** Local 00:00 of a date; NaN where a change of the clocks leaves none or two. */
export const minuit = (date: string, fuseau: string) => instant({ DateTimeLocal: `${date} 00:00:00` }, fuseau)
