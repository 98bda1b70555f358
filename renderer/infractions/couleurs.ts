import type { Gravite } from '../analysis/catalogue'

const COULEURS: Record<Gravite, string> = {
  suspecte: 'bg-gray-500 text-white',
  mineure: 'bg-yellow-400 text-yellow-950',
  serieuse: 'bg-orange-500 text-orange-950',
  tres_serieuse: 'bg-red-600 text-white',
}

/** What a severity looks like, in the legend and on the days of the calendar. */
export const getDayColor = (gravite: Gravite): string => COULEURS[gravite]
