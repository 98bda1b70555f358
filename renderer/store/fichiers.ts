import type { HostBridge } from '../../shared/bridge/contract'
import { horodatageFichier } from '../../shared/horodatageFichier'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { joinPath } from './chemins'

/** Folders and JSON files of the stores. */

export { estObjet } from '../../shared/estObjet'

let connu: { hote: HostBridge; dossier: string } | undefined

/** The user-data folder, asked once for the life of the page. */
export async function obtenirDossierDonnees(): Promise<string> {
  if (connu?.hote !== hostBridge) connu = { hote: hostBridge, dossier: await hostBridge.getAppDataPath() }
  return connu.dossier
}

/** "exports", which holds the registry and one folder for each driver. */
export async function obtenirCheminExports(): Promise<string> {
  return joinPath(await obtenirDossierDonnees(), 'exports')
}

/** The driver's folder, named by the card number. */
export async function obtenirCheminDossierConducteur(numeroCarte: NumeroCarte): Promise<string> {
  return joinPath(await obtenirCheminExports(), numeroCarte)
}

/** A file that exists once for each driver, and once at the root for the time when no driver is current. */
export async function obtenirCheminFichier(nom: string, numeroCarte?: NumeroCarte | null): Promise<string> {
  return joinPath(numeroCarte ? await obtenirCheminDossierConducteur(numeroCarte) : await obtenirDossierDonnees(), nom)
}

/** Writes a whole JSON file; anything but success is an error. */
export async function ecrireJson(
  chemin: string,
  contenu: unknown,
  siRefuse = `Écriture impossible : ${chemin}`,
): Promise<void> {
  if ((await hostBridge.writeJsonFile(chemin, contenu)) !== true) throw new Error(siRefuse)
}

/** The file could be read, but holds no JSON: trying again later changes nothing. */
export const estContenuInvalide = (erreur: unknown): boolean =>
  erreur instanceof Error && erreur.message.startsWith('JSON invalide')

/** Null when the file is missing, undefined when its content is damaged; one that is only busy raises. */
export async function lireAttendu<T>(
  chemin: string,
  estAttendu: (contenu: unknown) => contenu is T,
): Promise<T | null | undefined> {
  try {
    const contenu = await hostBridge.readJsonFile(chemin)
    return contenu === null || estAttendu(contenu) ? contenu : undefined
  } catch (erreur) {
    if (estContenuInvalide(erreur)) return undefined
    throw erreur
  }
}

/** Copies a damaged file beside itself under a dated name: the driver may still save what it holds. */
export async function conserverEndommage(chemin: string): Promise<void> {
  const copie = `${chemin.replace(/\.json$/i, '')}_endommage_${horodatageFichier()}.json`
  await hostBridge.copyFile(chemin, copie, true)
  console.warn(`[fichiers] Contenu illisible conservé : ${copie}`)
}

/**
 * The content on which a change is built; null when the file is missing, or damaged and kept under another name.
 *
 * A file that cannot be read at this moment refuses the change, since writing would replace what is there.
 */
export async function lireAvantModification<T>(
  chemin: string,
  estAttendu: (contenu: unknown) => contenu is T,
): Promise<T | null> {
  const contenu = await lireAttendu(chemin, estAttendu)
  if (contenu !== undefined) return contenu
  await conserverEndommage(chemin)
  return null
}
