/**
 * More than anybody writes to a driver. The browser needs minutes for a letter with a hundred thousand accents, and
 * crashes at a million: whoever can send a text could shut the program for good.
 */
export const LONGUEUR_RECUE = 10_000

/** A text that others wrote, as much of it as the page can show. */
export const abregerRecu = (texte: string): string =>
  texte.length > LONGUEUR_RECUE ? `${texte.slice(0, LONGUEUR_RECUE)}…` : texte
