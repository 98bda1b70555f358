import type { ActiviteCarte } from '../../shared/activiteCarte'
import { creerFilesAttente } from '../../shared/filesAttente'
import { enregistrerCache } from './caches'
import { cheminDans, joinPath } from './chemins'
import { obtenirDateHeure } from './dateHeure'
import { corrigerDistanceMinuitHistorique } from './distances'
import { estObjet, obtenirCheminDossierConducteur, obtenirCheminExports } from './fichiers'
import { prochainHorodatage } from './horodatage'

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
export const withHistoryLock = <T>(numeroCarte: string, action: () => T | Promise<T>): Promise<T> =>
  enFile(numeroCarte, action)

export type FamilleHistorique = 'activites_traitees_' | 'activites_parsees_'

/** The path of the next file of a family, which then sorts behind all others. */
export async function creerCheminHistorique(dossier: string, famille: FamilleHistorique): Promise<string> {
  const noms = await hostBridge.listFiles(dossier, `${famille}*.json`)
  return cheminDans(dossier, `${famille}${prochainHorodatage(noms)}.json`)
}

interface Lecture {
  activites: ActiviteCarte[]
  /** False when something else than lists of records stood among the days. */
  entiere: boolean
}

/** The last file read, or being read; shared by all drivers and handed out as it is: nobody changes it in place. */
let cache: { chemin: string; lecture: Promise<Lecture> } | undefined

/** A load that began before does not come back into the cache. */
export function invaliderCacheActivites(): void {
  cache = undefined
}
enregistrerCache(invaliderCacheActivites)

/**
 * All records of the driver's history, in the order of their local start.
 *
 * A history that cannot be read shows as empty, unless `strict` asks to tell the two apart.
 */
export async function chargerActivitesDepuisJson(
  numeroCarte?: string | null,
  { strict = false }: { strict?: boolean } = {},
): Promise<ActiviteCarte[]> {
  try {
    const dossier = numeroCarte ? await obtenirCheminDossierConducteur(numeroCarte) : await obtenirCheminExports()
    const fichiers = await hostBridge.listFiles(dossier, 'activites_*.json')
    // Processed files sort behind decoded ones, and the newest stamp last.
    const plusRecent = fichiers
      .filter((nom) => /^activites_(traitees|parsees)_/.test(nom))
      .sort()
      .at(-1)
    if (!plusRecent) return []
    const { activites, entiere } = await lireAvecCache(joinPath(dossier, plusRecent))
    if (strict && !entiere) throw new Error('Activités illisibles')
    return activites
  } catch (erreur) {
    console.error('Erreur lors du chargement des activités:', erreur)
    if (strict) throw erreur
    return []
  }
}

async function lireAvecCache(chemin: string): Promise<Lecture> {
  if (cache?.chemin === chemin) return cache.lecture
  const entree = { chemin, lecture: lireActivites(chemin) }
  cache = entree
  try {
    return await entree.lecture
  } catch (erreur) {
    if (cache === entree) cache = undefined
    throw erreur
  }
}

async function lireActivites(chemin: string): Promise<Lecture> {
  const contenu = await hostBridge.readJsonFile(chemin)
  if (!estObjet(contenu)) throw new Error('Activités illisibles')
  const jours = Object.values(contenu)
  const activites = jours.filter((jour): jour is ActiviteCarte[] => Array.isArray(jour)).flat()
  return { activites: trierParDebutLocal(activites), entiere: jours.every(Array.isArray) }
}

function trierParDebutLocal(activites: readonly ActiviteCarte[]): ActiviteCarte[] {
  return activites
    .map((activite) => ({ activite: corrigerDistanceMinuitHistorique(activite), debut: +obtenirDateHeure(activite) }))
    .sort((a, b) => a.debut - b.debut)
    .map(({ activite }) => activite)
}
