import type { NumeroCarte } from '../../shared/numeroCarte'
import { joinPath } from './chemins'
import { ecrireJson, estObjet, obtenirCheminDossierConducteur } from './fichiers'
import { dateKey } from './jourCivil'

/** The record that describes all side files of a driver; `extras/` keeps it. */
export const FICHIER_RECORD = 'sync_extras.json'

/**
 * The side files of a driver's folder.
 *
 * A missing file is empty, anything else that is not the expected content raises: whoever changes a file writes it whole,
 * so a file that could not be read would lose all that it holds.
 */
export async function read(numeroCarte: NumeroCarte, fichier: string, siAbsent: unknown): Promise<unknown> {
  return (await hostBridge.readJsonFile(await cheminFichier(numeroCarte, fichier))) ?? siAbsent
}

export async function lireObjet(
  numeroCarte: NumeroCarte,
  fichier: string,
  siInvalide: string,
  estSien: (contenu: unknown) => contenu is Record<string, unknown> = estObjet,
) {
  const contenu = await read(numeroCarte, fichier, {})
  if (!estSien(contenu)) throw new Error(siInvalide)
  return contenu
}

export async function lireListe(
  numeroCarte: NumeroCarte,
  fichier: string,
  siInvalide: string,
  estSien: (contenu: unknown) => contenu is unknown[],
) {
  const contenu = await read(numeroCarte, fichier, [])
  if (!estSien(contenu)) throw new Error(siInvalide)
  return contenu
}

/**
 * Whether a file by day is what its name says, and not another one that took its place.
 *
 * One entry of its own kind is enough: what is wrong with the others is told, and does not make the file another one. A
 * day without a value was deleted.
 */
export const estParJour =
  (estValeur: (valeur: unknown) => boolean) =>
  (contenu: unknown): contenu is Record<string, unknown> =>
    estObjet(contenu) &&
    aUneEntree(Object.entries(contenu), ([jour, valeur]) => dateKey(jour) && (valeur === null || estValeur(valeur)))

/** The same for a list. */
export const estListeDe =
  (estEntree: (entree: Record<string, unknown>) => boolean) =>
  (contenu: unknown): contenu is unknown[] =>
    Array.isArray(contenu) && aUneEntree(contenu, (entree) => estObjet(entree) && estEntree(entree))

const aUneEntree = <T>(entrees: readonly T[], estSienne: (entree: T) => boolean) =>
  entrees.length === 0 || entrees.some(estSienne)

export const write = async (
  numeroCarte: NumeroCarte,
  fichier: string,
  valeur: unknown,
  siRefuse = `Écriture impossible : ${fichier}`,
): Promise<void> => ecrireJson(await cheminFichier(numeroCarte, fichier), valeur, siRefuse)

export const cheminFichier = async (numeroCarte: NumeroCarte, fichier: string) =>
  joinPath(await obtenirCheminDossierConducteur(numeroCarte), fichier)
