import { decalageMinutes, HEURE, MINUTE } from '../../shared/fuseaux'
import { chercherChangement } from './jours'

/** Whether the clock's hour lies in the night from `de` to `a`, across midnight when `de` is the greater. */
const estDeNuit = (heure: number, de: number, a: number) =>
  de > a ? heure >= de || heure < a : de <= heure && heure < a

/**
 * Hands over the parts of a stretch that lie in the night, each within one hour of the clock.
 *
 * Elapsed time counts: the night in which the clocks go back is an hour longer.
 */
export function parcourirNuit(
  debut: number,
  fin: number,
  zone: string,
  de: number,
  a: number,
  recevoir: (debut: number, fin: number) => void,
): void {
  if (de === a) return
  for (let t = debut; t < fin; ) {
    const decalage = decalageMinutes(t, zone)
    const horloge = t + decalage * MINUTE
    let borne = Math.min(fin, t + HEURE - (horloge % HEURE))
    const autreDecalage = (ms: number) => decalageMinutes(ms, zone) !== decalage
    if (autreDecalage(borne - 1)) borne = chercherChangement(t, borne - 1, autreDecalage)
    if (estDeNuit(new Date(horloge).getUTCHours(), de, a)) recevoir(t, borne)
    t = borne
  }
}

/** Milliseconds of a stretch that lie in the night. */
export function nuitEntre(debut: number, fin: number, zone: string, de: number, a: number): number {
  let total = 0
  parcourirNuit(debut, fin, zone, de, a, (t, borne) => {
    total += borne - t
  })
  return total
}
