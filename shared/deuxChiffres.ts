/** A whole number for clocks, dates and lengths: 5 is 05, and a fraction is left out. */
export const deuxChiffres = (nombre: number): string => String(Math.floor(nombre)).padStart(2, '0')
