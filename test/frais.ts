import type { LigneFrais } from '../renderer/store/expenses/modele'

/** An expense that the driver has entered; a test gives it its day. */
export const REPAS: LigneFrais = {
  date: '',
  categorie: 'repas',
  zone: 'national',
  quantite: 1,
  tarifUnitaireCentimes: 1636,
  baremeId: null,
  origine: 'manuel',
  commentaire: '',
}
