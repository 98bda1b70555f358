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

/**
 * The content on which a change is built; null when the file is missing.
 *
 * Damaged content is first copied beside itself under a dated name: the driver may still save it. A file that cannot be
 * read at this moment refuses the change, since writing would replace what is there.
 */
export async function lireAvantModification<T>(
  chemin: string,
  estAttendu: (contenu: unknown) => contenu is T,
): Promise<T | null> {
  try {
    const contenu = await hostBridge.readJsonFile(chemin)
    if (contenu === null || estAttendu(contenu)) return contenu
  } catch (erreur) {
    if (!estContenuInvalide(erreur)) throw erreur
  }
  const copie = `${chemin.replace(/\.json$/i, '')}_endommage_${horodatageFichier()}.json`
  await hostBridge.copyFile(chemin, copie, true)
  console.warn(`[fichiers] Contenu illisible conservé : ${copie}`)
  return null
}
