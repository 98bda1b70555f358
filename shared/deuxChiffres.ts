/** A whole number for clocks, dates and lengths: 5 is 05, and a fraction is left out. */
export const deuxChiffres = (nombre: number): string => String(Math.floor(nombre)).padStart(2, '0')

/** Minutes since midnight as HH:MM; the end of the day is 24:00. */
export const heuresMinutes = (minutes: number): string => `${deuxChiffres(minutes / 60)}:${deuxChiffres(minutes % 60)}`
