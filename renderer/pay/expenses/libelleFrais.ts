import type { TFunction } from 'i18next'
import { fraisParType, lireIdDetection } from '../../store/expenses/detection'
import type { LigneFrais } from '../../store/expenses/modele'

/**
 * What the driver wrote about a line. The label of a detected one comes in his language, and counts only while the line
 * is still of the category that was detected.
 */
export function libelleDetecte(id: string, { categorie, commentaire }: LigneFrais, t: TFunction): string {
  const type = lireIdDetection(id)?.type
  if (!type || commentaire !== fraisParType[type].libelle) return commentaire
  if (categorie !== fraisParType[type].categorie) return ''
  return t(type === 'casseCroute' ? 'desktop.expenses.categories.casseCroute' : `desktop.expenses.detected.${type}`)
}

/** The line by its name: what the driver wrote, else its category. */
export const nommerLigne = (id: string, ligne: LigneFrais, t: TFunction): string =>
  libelleDetecte(id, ligne, t) || t(`desktop.expenses.categories.${ligne.categorie}`)
