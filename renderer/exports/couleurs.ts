import { COULEURS_ACTIVITE_DEFAUT, type CouleursActivites } from '../store/parametres'
import { contraste, luminance } from '../timeline/couleurs'

export { COULEURS_ACTIVITE_DEFAUT } from '../store/parametres'

export const COULEUR_MARQUE = '#2E5FA3'

/** The driver's colours as variables of a report's style sheet. */
export function couleursActiviteVars(couleurs?: Partial<CouleursActivites>): string {
  const { conduite, autreTravail, disponibilite, repos } = { ...COULEURS_ACTIVITE_DEFAUT, ...couleurs }
  return `:root { --c-conduite: ${conduite}; --c-travail: ${autreTravail}; --c-dispo: ${disponibilite}; --c-repos: ${repos}; }`
}

/** Black or white, whichever reads better on a bar of that colour. */
export function couleurTexteBarre(couleur: string): string {
  if (!/^#([\da-f]{3}){1,2}$/i.test(couleur)) return '#111827'
  const chiffres = couleur.length === 4 ? couleur.replace(/[^#]/g, '$&$&') : couleur
  const fond = luminance([1, 3, 5].map((i) => Number.parseInt(chiffres.slice(i, i + 2), 16)))
  return contraste(1, fond) > contraste(fond, 0) ? '#ffffff' : '#000000'
}
