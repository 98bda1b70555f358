import type { NumeroCarte } from '../../shared/numeroCarte'
import { annoncer } from './evenements'
import { estParJour, lireObjet, write } from './fichiersConducteur'
import { estJourCivil } from './jourCivil'
import { withDriverDataLock } from './verrou'

/** The days on which the driver slept away from home; a day counts only with `true`. */
export type MarquesDecouches = Record<string, true>

export const FICHIER_DECOUCHES = 'decouches.json'

export async function chargerDecouches(numeroCarte: NumeroCarte | null | undefined): Promise<MarquesDecouches> {
  if (!numeroCarte) return {}
  try {
    return await lireDecouches(numeroCarte)
  } catch (erreur) {
    console.error('Erreur lors du chargement des découchés:', erreur)
    return {}
  }
}

/** Marks or clears a day, or inverts it without `marque`; answers the day's state, false after a failure. */
export async function toggleDecouche(
  numeroCarte: NumeroCarte | null | undefined,
  jour: string | null | undefined,
  marque?: boolean,
): Promise<boolean> {
  if (!numeroCarte || !jour) return false
  try {
    const { etat, change } = await withDriverDataLock(numeroCarte, async () => {
      const marques = await lireDecouches(numeroCarte)
      const etat = marque ?? !marques[jour]
      const change = etat !== (marques[jour] === true)
      if (change) {
        if (etat) marques[jour] = true
        else delete marques[jour]
        await write(numeroCarte, FICHIER_DECOUCHES, marques, 'Découché non enregistré')
      }
      return { etat, change }
    })
    if (change) {
      annoncer('velmora:decouches-changed', { numeroCarte })
      annoncer('velmora:extras-changed', { numeroCarte })
    }
    return etat
  } catch (erreur) {
    console.error('Erreur lors de la sauvegarde du découché:', erreur)
    return false
  }
}

export const sontMarques = estParJour((marque) => typeof marque === 'boolean')

/** Raises when the file cannot be read: a change must not start from nothing. */
export const lireDecouches = async (numeroCarte: NumeroCarte): Promise<MarquesDecouches> =>
  (await lireObjet(numeroCarte, FICHIER_DECOUCHES, 'Fichier de découchés invalide', sontMarques)) as MarquesDecouches

/** The marked days that exist in the calendar, earliest first. */
export const joursDecouches = (marques: MarquesDecouches): string[] =>
  Object.keys(marques)
    .filter((jour) => marques[jour] === true && estJourCivil(jour))
    .sort()
