import { estCategorieFrais, type LigneFrais } from '../store/expenses/modele'
import { libellesExport } from './mots'

/** Expense lines as reports price, name and add them up; amounts are euro cents. */

export const montantFraisExport = ({ quantite, tarifUnitaireCentimes }: LigneFrais) => quantite * tarifUnitaireCentimes

/** The cents of each day. */
export function cumulerFraisParJour(lignes: readonly LigneFrais[]): Map<string, number> {
  const parJour = new Map<string, number>()
  for (const ligne of lignes) {
    parJour.set(ligne.date, additionnerFrais([parJour.get(ligne.date) ?? 0, montantFraisExport(ligne)]))
  }
  return parJour
}

/** Fails rather than print a sum that is no longer exact. */
export function additionnerFrais(centimes: readonly number[]): number {
  const total = centimes.reduce((somme, montant) => somme + montant, 0)
  if (!Number.isSafeInteger(total)) throw new Error('Total de frais trop élevé')
  return total
}

export const libelleFraisExport = ({ categorie }: LigneFrais, lang?: string): string =>
  estCategorieFrais(categorie) ? libellesExport(lang)[categorie] : categorie
