import type { CouleursActivites } from '../../store/parametres'

export type Activite = keyof CouleursActivites

/** In the order in which they are listed. */
export const ACTIVITES: readonly Activite[] = ['conduite', 'repos', 'longRepos', 'disponibilite', 'autreTravail']

/** What fills an area of the activity: long rests are striped. */
export function remplissage(couleurs: CouleursActivites, activite: Activite, rayurePx: number): string {
  const couleur = couleurs[activite]
  if (activite !== 'longRepos') return couleur
  return `repeating-linear-gradient(45deg, ${couleur} 0 ${rayurePx}px, transparent ${rayurePx}px ${2 * rayurePx}px)`
}
