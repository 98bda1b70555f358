import { creerFilesAttente } from '../../shared/filesAttente'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { enregistrerCache } from './caches'
import { cheminDans, joinPath } from './chemins'
import { prochainHorodatage, trierParHorodatageDecroissant } from './horodatage'

/**
 * A driver's activity history is the newest "activites_traitees_" file of his folder. Until there is one, the newest
 * decoded reading stands in for it.
 */

const enFile = creerFilesAttente()

/**
 * Runs everything that replaces the history of one card, one after another: write the new file, merge, analyse, clean
 * up. A second reading or download in between would merge with half of it.
 *
 * Steps inside may take `withDriverDataLock`; never take this one inside that one, nor inside itself.
 */
export const withHistoryLock = <T>(numeroCarte: NumeroCarte, action: () => T | Promise<T>): Promise<T> =>
  enFile(numeroCarte, action)

export type FamilleHistorique = 'activites_traitees_' | 'activites_parsees_'

/** The files of a folder that match a pattern, newest stamp first. A folder that cannot be read raises. */
export const listerParHorodatage = async (dossier: string, motif: string): Promise<string[]> =>
  trierParHorodatageDecroissant(await hostBridge.listFiles(dossier, motif))

/** Where copies of the driver's histories are kept. */
export const dossierSauvegardes = (dossier: string): string => cheminDans(dossier, 'backups')

/** The path of the next file of a family, which is then its newest. */
export async function creerCheminHistorique(dossier: string, famille: FamilleHistorique): Promise<string> {
  const noms = await listerParHorodatage(dossier, `${famille}*.json`)
  return cheminDans(dossier, `${famille}${prochainHorodatage(noms)}.json`)
}

interface Fichier {
  chemin: string
  version: string | undefined
  contenu: Promise<unknown>
}

/** The last file read, or being read; shared by all drivers. */
let dernier: Fichier | undefined

/** A load that began before does not come back into the cache. */
export function invaliderCacheActivites(): void {
  dernier = undefined
}
enregistrerCache(invaliderCacheActivites)

/**
 * What the newest history file of a folder holds, of the first family that has one; undefined without any.
 *
 * Four years take more than a second to reach the page, so they come once for everybody, until the file is written
 * again. All get the same object: nobody changes it in place.
 */
export const lireDernierHistorique = async (dossier: string, ...familles: FamilleHistorique[]): Promise<unknown> =>
  (await lireDernierFichier(dossier, ...familles))?.contenu

/** The same, with the file's name. */
export async function lireDernierFichier(
  dossier: string,
  ...familles: FamilleHistorique[]
): Promise<{ nom: string; contenu: unknown } | undefined> {
  const [entrees, ...fichiers] = await Promise.all([
    hostBridge.readDirectory(dossier),
    ...familles.map((famille) => listerParHorodatage(dossier, `${famille}*.json`)),
  ])
  const [nom] = fichiers.flat()
  if (!nom) return undefined
  const chemin = joinPath(dossier, nom)
  const version = entrees.find(({ name }) => name === nom)?.version
  if (version && dernier?.chemin === chemin && dernier.version === version) {
    return { nom, contenu: await dernier.contenu }
  }

  const fichier = { chemin, version, contenu: hostBridge.readJsonFile(chemin) }
  dernier = fichier
  try {
    return { nom, contenu: await fichier.contenu }
  } catch (erreur) {
    if (dernier === fichier) dernier = undefined
    throw erreur
  }
}
