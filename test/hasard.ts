/** Whole numbers from `min` to `max`, the same for the same seed: a failing generated test can be run again. */
export function creerHasard(graine: number): (min: number, max: number) => number {
  let etat = graine
  return (min, max) => {
    etat = (etat + 0x6d2b79f5) | 0
    let t = Math.imul(etat ^ (etat >>> 15), 1 | etat)
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t
    return min + Math.floor((((t ^ (t >>> 14)) >>> 0) / 2 ** 32) * (max - min + 1))
  }
}
