/**
 * The expense registry: expense lines and rate tables, each with all its revisions.
 *
 * A revision names those it replaces; nothing is changed in place, so registries of two devices are merged by putting
 * their revisions together. An entry changed on both then has two current revisions, a conflict, until the next edit
 * names both. All amounts are whole euro cents.
 */
export interface RegistreFrais {
  version: 1
  lignes: Record<string, HistoriqueFrais<LigneFrais>>
  baremes: Record<string, HistoriqueFrais<BaremeFrais>>
  /** By month YYYY-MM. Kept and merged for the devices that use it. */
  salaires?: Record<string, HistoriqueFrais<{ registre: boolean }>>
}

/** Revisions by their identifier; at least one. */
export type HistoriqueFrais<Valeur> = Record<string, RevisionFrais<Valeur>>

export interface RevisionFrais<Valeur> {
  parents: string[]
  /** Null once the entry is deleted. */
  valeur: Valeur | null
  modifieLe: number
}

export interface LigneFrais {
  date: string
  categorie: CategorieFrais
  zone: ZoneFrais
  quantite: number
  tarifUnitaireCentimes: number
  /** The rate table from which the price was taken. */
  baremeId: string | null
  origine: 'manuel' | 'detecte'
  commentaire: string
}

export interface BaremeFrais {
  libelle: string
  dateEffet: string
  tarifs: Partial<Record<CategorieFrais, Record<ZoneFrais, number>>>
}

/** In the order in which the expenses page lists them. */
export const categoriesFrais = [
  'repas',
  'repasUnique',
  'repasUniqueNuit',
  'indemniteSpeciale',
  'casseCroute',
  'grandDeplacement1Repas',
  'grandDeplacement2Repas',
  'decoucher',
  'petitDejeuner',
] as const

export type CategorieFrais = (typeof categoriesFrais)[number]
export const zonesFrais = ['national', 'international'] as const
export type ZoneFrais = (typeof zonesFrais)[number]

export const estCategorieFrais = (valeur: unknown): valeur is CategorieFrais =>
  categoriesFrais.some((categorie) => categorie === valeur)

export const estZoneFrais = (valeur: unknown): valeur is ZoneFrais => zonesFrais.some((zone) => zone === valeur)

export const registreFraisVide = (): RegistreFrais => ({ version: 1, lignes: {}, baremes: {} })

/** Whole numbers that stay exact in every calculation. */
export const estEntierFrais = (valeur: unknown): valeur is number => Number.isSafeInteger(valeur) && Number(valeur) >= 0

export function totalFraisCentimes(quantite: number, tarifUnitaireCentimes: number): number {
  const total = quantite * tarifUnitaireCentimes
  if (![quantite, tarifUnitaireCentimes, total].every(estEntierFrais)) {
    throw new Error('Quantité ou tarif de frais invalide')
  }
  return total
}
