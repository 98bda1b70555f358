import { valeurPropre } from '../fusionParCle'
import { type BaremeFrais, type CategorieFrais, estZoneFrais, type ZoneFrais } from './modele'

/** French road haulage rates from 2026 on, national, in cents. */
export const FRAIS_BAREME_2026 = Object.freeze({
  id: 'trm-2026-01-01',
  dateEffet: '2026-01-01',
  tarifs: Object.freeze({
    repas: 1636,
    repasUnique: 1007,
    repasUniqueNuit: 981,
    indemniteSpeciale: 442,
    casseCroute: 887,
    grandDeplacement1Repas: 5231,
    grandDeplacement2Repas: 6867,
  }),
})

export function tarifFrais2026(categorie: CategorieFrais, zone: ZoneFrais): number {
  const national = valeurPropre<number>(FRAIS_BAREME_2026.tarifs, categorie)
  if (national === undefined || !estZoneFrais(zone)) throw new Error('Catégorie ou zone de frais invalide')
  return zone === 'national' ? national : majorerInternational(national)
}

/** Abroad 18 % more, rounded to the cent in whole numbers. */
export const majorerInternational = (centimes: number) => Math.floor((centimes * 118 + 50) / 100)

export function baremeReference2026(): BaremeFrais {
  const { dateEffet, tarifs } = FRAIS_BAREME_2026
  const categories = Object.keys(tarifs) as CategorieFrais[]
  return {
    libelle: 'TRM 2026',
    dateEffet,
    tarifs: Object.fromEntries(
      categories.map((categorie) => [
        categorie,
        { national: tarifFrais2026(categorie, 'national'), international: tarifFrais2026(categorie, 'international') },
      ]),
    ),
  }
}
