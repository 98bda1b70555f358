import type { NumeroCarte } from '../../shared/numeroCarte'
import { joinPath } from './chemins'
import { ecrireJson, estObjet, obtenirCheminDossierConducteur } from './fichiers'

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

export async function lireObjet(numeroCarte: NumeroCarte, fichier: string, siInvalide: string) {
  const contenu = await read(numeroCarte, fichier, {})
  if (!estObjet(contenu)) throw new Error(siInvalide)
  return contenu
}

export async function lireListe(numeroCarte: NumeroCarte, fichier: string, siInvalide: string) {
  const contenu = await read(numeroCarte, fichier, [])
  if (!Array.isArray(contenu)) throw new Error(siInvalide)
  return contenu as unknown[]
}

export const write = async (
  numeroCarte: NumeroCarte,
  fichier: string,
  valeur: unknown,
  siRefuse = `Écriture impossible : ${fichier}`,
): Promise<void> => ecrireJson(await cheminFichier(numeroCarte, fichier), valeur, siRefuse)

export const cheminFichier = async (numeroCarte: NumeroCarte, fichier: string) =>
  joinPath(await obtenirCheminDossierConducteur(numeroCarte), fichier)
