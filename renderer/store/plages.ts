/** A stretch of time between two instants. */
export interface Plage {
  debut: number
  fin: number
}

/** What is left of a stretch under others, which are in the order of their beginnings; only those from `premier` on count. */
export function decouvrir({ debut, fin }: Plage, dessus: readonly Plage[], premier = 0): Plage[] {
  const restes: Plage[] = []
  let reste = debut
  for (let i = premier; (dessus[i]?.debut ?? Number.POSITIVE_INFINITY) < fin; i++) {
    const autre = dessus[i]!
    if (autre.debut > reste) restes.push({ debut: reste, fin: autre.debut })
    reste = Math.max(reste, autre.fin)
  }
  if (reste < fin) restes.push({ debut: reste, fin })
  return restes
}
