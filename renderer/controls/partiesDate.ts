import type { KeyboardEvent } from 'react'

/** 1 for the day, 2 for the month, 3 for the year, wherever they stand: so `styles.css` counts them. 0 for none. */
type Partie = number

/** The one that took the last digit. */
let remplie: Partie = 0

/**
 * "1/12/26": a stroke leads to the next part of a date. Chromium passes over it, and reads the eleventh of February.
 *
 * It has no function for that, and tells nobody the order of the parts, which Windows lets the driver choose. But
 * `focus()` takes the first part that can be seen.
 */
export function suivreTraits({ key, currentTarget: champ }: KeyboardEvent<HTMLInputElement>): void {
  if (/^\d$/.test(key)) remplie = lirePartie(champ)
  // After "12" Chromium has gone on by itself.
  if (!/^[/.,-]$/.test(key) || !remplie || lirePartie(champ) !== remplie) return
  champ.blur() // a field that has the focus keeps it where it is
  const passees: Partie[] = []
  do {
    champ.dataset.passees = passees.join(' ')
    champ.focus()
    passees.push(lirePartie(champ))
  } while (passees.length < 3 && passees.at(-2) !== remplie)
  delete champ.dataset.passees
}

/** The part that has the focus: only the height of the field can tell. */
function lirePartie(champ: HTMLInputElement): Partie {
  champ.dataset.mesure = ''
  const partie = Math.floor(champ.offsetHeight / 100)
  delete champ.dataset.mesure
  return partie
}
