import { horodatageFichier } from '../../shared/horodatageFichier'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { joinPath } from './chemins'
import { estContenuInvalide, estObjet, obtenirCheminDossierConducteur } from './fichiers'
import { estListeDe, read, write } from './fichiersConducteur'
import { withDriverDataLock } from './verrou'

/** Where a daily work period began or ended, as the card recorded it. Times in seconds since 1970 UTC. */
export interface SiteCarte {
  timestamp: number
  /** 0 begin, 1 end; 2 and 3 the same, with a time entered by hand. */
  type: number
  pays: number
  region: number
  odometre: number
  /** The four fields of a position: all of them or none. */
  timestampGnss?: number
  precision?: number
  latitude?: number
  longitude?: number
}

/** A position that the vehicle recorded after three hours of driving. */
export interface PositionGnss {
  timestamp: number
  timestampGnss: number
  precision: number
  /** Decimal degrees. */
  latitude: number
  longitude: number
  odometre: number
}

export const FICHIER_SITES = 'places_sites.json'
export const FICHIER_GNSS = 'places_gnss.json'

export const sontSites = estListeDe((lieu) => 'odometre' in lieu && 'type' in lieu)
export const sontPositions = estListeDe((lieu) => 'odometre' in lieu && !('type' in lieu))

/** What a card writes for an unknown position when it fills the bytes with FF: a tenth of a minute off 0/0. */
const OCTETS_PLEINS = -0.1 / 60

/** Whether a pair of coordinates is a place on earth: cards have several ways to say that they know none. */
export function positionConnue(latitude: number | undefined, longitude: number | undefined): boolean {
  if (latitude === longitude && (latitude === 0 || latitude === OCTETS_PLEINS)) return false
  return estDansBornes(latitude, 90) && estDansBornes(longitude, 180)
}

const estDansBornes = (degres: number | undefined, borne: number) =>
  Number.isFinite(degres) && Math.abs(degres as number) <= borne

/**
 * The place with one of the four known types, and without a position that is none.
 *
 * Vehicles also write where the time came from (4 to 7): even numbers begin a period, odd ones end it. Above, nothing.
 */
export function normaliserSite(site: SiteCarte): SiteCarte | null {
  if (site.type > 7) return null
  const type = site.type > 3 ? site.type % 2 : site.type
  const { timestampGnss, precision, latitude, longitude, ...sansPosition } = site
  return positionConnue(latitude, longitude) ? { ...site, type } : { ...sansPosition, type }
}

/** Stored places by today's rules: earlier versions kept what a card wrote for an unknown position. */
export const assainirSites = (stockes: readonly unknown[]): SiteCarte[] =>
  stockes.flatMap((site) => (estObjet(site) && normaliserSite(site as unknown as SiteCarte)) || [])

export const assainirPositions = (stockees: readonly unknown[]): PositionGnss[] =>
  (stockees as PositionGnss[]).filter((position) => positionConnue(position?.latitude, position?.longitude))

/** The union of both; a new position replaces the stored one of the same time and place. */
export function fusionnerPlacesGnss(
  existantes: readonly PositionGnss[],
  nouvelles: readonly PositionGnss[],
): PositionGnss[] {
  const parCle = new Map<string, PositionGnss>()
  for (const position of [...existantes, ...nouvelles]) {
    const { timestamp, latitude, longitude } = position
    parCle.set(`${timestamp}_${latitude.toFixed(5)}_${longitude.toFixed(5)}`, position)
  }
  return [...parCle.values()].sort(parTemps)
}

/** The union of all lists; the first record of a time and type stays, unless only a later one has a position. */
export function fusionnerPlacesSites(...listes: (readonly SiteCarte[])[]): SiteCarte[] {
  const parCle = new Map<string, SiteCarte>()
  for (const site of listes.flat()) {
    const cle = `${site.timestamp}_${site.type}`
    const present = parCle.get(cle)
    if (!present || (present.latitude === undefined && site.latitude !== undefined)) parCle.set(cle, site)
  }
  return [...parCle.values()].sort(parTemps)
}

export const parTemps = (a: { timestamp: number }, b: { timestamp: number }) => a.timestamp - b.timestamp

/** The records of these lists, for the map: an unreadable file shows as empty. */
export const chargerPlacesSites = (numeroCarte: NumeroCarte) => charger<SiteCarte>(numeroCarte, FICHIER_SITES)
export const chargerPlacesGnss = (numeroCarte: NumeroCarte) => charger<PositionGnss>(numeroCarte, FICHIER_GNSS)

async function charger<T>(numeroCarte: NumeroCarte, fichier: string): Promise<T[]> {
  const contenu = await read(numeroCarte, fichier, []).catch(() => [])
  return Array.isArray(contenu) ? contenu : []
}

/** Adds what a card tells to the stored list; answers how many records there are now. */
export const enregistrerPlacesSites = (nouveaux: readonly SiteCarte[], numeroCarte: NumeroCarte): Promise<number> =>
  enregistrer(numeroCarte, FICHIER_SITES, sontSites, (stockes) =>
    fusionnerPlacesSites(assainirSites(stockes), nouveaux),
  )

export const enregistrerPlacesGnss = (nouvelles: readonly PositionGnss[], numeroCarte: NumeroCarte): Promise<number> =>
  enregistrer(numeroCarte, FICHIER_GNSS, sontPositions, (stockees) =>
    fusionnerPlacesGnss(assainirPositions(stockees), nouvelles),
  )

const enregistrer = (
  numeroCarte: NumeroCarte,
  fichier: string,
  estSien: (contenu: unknown) => contenu is unknown[],
  fusionner: (stockes: unknown[]) => unknown[],
) =>
  withDriverDataLock(numeroCarte, async () => {
    const liste = fusionner(await lireOuMettreAlAbri(numeroCarte, fichier, estSien))
    await write(numeroCarte, fichier, liste)
    return liste.length
  })

/** Years of places may lie in a damaged file: it is copied before it is replaced. One that is only busy raises. */
async function lireOuMettreAlAbri(
  numeroCarte: NumeroCarte,
  fichier: string,
  estSien: (contenu: unknown) => contenu is unknown[],
): Promise<unknown[]> {
  try {
    const contenu = await read(numeroCarte, fichier, [])
    if (estSien(contenu)) return contenu
  } catch (erreur) {
    if (!estContenuInvalide(erreur)) throw erreur
  }
  const dossier = await obtenirCheminDossierConducteur(numeroCarte)
  const copie = `rescape_${fichier.replace(/\.json$/, '')}_${horodatageFichier()}.json`
  await hostBridge.copyFile(joinPath(dossier, fichier), joinPath(dossier, 'backups', copie), true)
  return []
}
