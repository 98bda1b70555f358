import type { CategorieFrais } from './modele'

/** The expenses that a history shows. Labels are French in the registry, whatever the interface speaks. */
export const fraisParType = {
  midi: { categorie: 'repas', libelle: 'Repas du midi' },
  soir: { categorie: 'repas', libelle: 'Repas du soir' },
  nuit: { categorie: 'repasUniqueNuit', libelle: 'Panier de nuit' },
  decoucher: { categorie: 'decoucher', libelle: 'Découcher marqué hors base' },
  casseCroute: { categorie: 'casseCroute', libelle: 'Casse-croûte' },
} as const satisfies Record<string, { categorie: CategorieFrais; libelle: string }>

export type TypeDetection = keyof typeof fraisParType

/** Type and day of a detected expense, from the name of its line; null for one that the driver added. */
export function lireIdDetection(id: string): { jour: string; type: TypeDetection } | null {
  const [origine, jour = '', type = ''] = id.split(':')
  return origine === 'detecte' && Object.hasOwn(fraisParType, type) ? { jour, type: type as TypeDetection } : null
}

export const idDetection = (jour: string, type: TypeDetection) => `detecte:${jour}:${type}`
