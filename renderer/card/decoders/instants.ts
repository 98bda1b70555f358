/** Times on a card are seconds since 1970 UTC. */

export const AN_2000 = 946_684_800
const SEMAINE = 7 * 24 * 3600

/** Empty slots and damaged records date from before any such card, or from a future no vehicle clock reaches. */
export const instantVraisemblable = (secondes: number): boolean =>
  secondes >= AN_2000 && secondes <= Math.floor(Date.now() / 1000) + SEMAINE
