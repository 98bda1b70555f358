import { creerFilesAttente } from '../../shared/filesAttente'
import { fuseauParDefaut } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { annoncer } from './evenements'
import { ecrireJson, estContenuInvalide, estObjet, lireAvantModification, obtenirCheminFichier } from './fichiers'

/**
 * Settings: one global file, and one for each driver.
 *
 * A driver's file inherits nothing from the global one. The cache follows the current driver and hands out the stored
 * object itself: change a copy, then save the copy.
 */
export interface ParametresEnregistres {
  couleurs?: CouleursActivites
  theme?: Theme
  langue?: string
  questionnaireRempli?: boolean
  exportHeuresDecimales?: boolean
  exportInclureFrais?: boolean
  installationUuid?: string
  installationImportedFromWindows?: boolean
  /** Only `hostBridge.setStatisticsConsent` changes it. */
  accepteStatistiques?: boolean
  interpretationPause6h?: 'amplitude9h' | 'avant6h'
  regimeTransport?: RegimeTransport
  lastRegisteredVersion?: string | null
  fuseauHoraire?: string
  exemptRSE?: boolean
  /** Night window, in whole hours. */
  heureDebutNuit?: number
  heureFinNuit?: number
  categorieMarchandises?: CategorieMarchandises
  serviceVoyageurs?: ServiceVoyageurs
  iconeVehicule?: IconeVehicule
  /** Counters of earlier versions, which nothing reads any more. */
  dernierPingMensuel?: null
  totalCardReadsStatistiques?: number
  totalDaysStatistiques?: number
  derniereLectureCarte?: null
  statsParConducteur?: Record<string, unknown>
}

export type Theme = 'Dark' | 'Light' | 'Amber'
export type RegimeTransport = 'marchandises' | 'voyageurs'
export type CategorieMarchandises = 'non_defini' | 'grand_routier' | 'autre_roulant' | 'messagerie_fonds' | 'hors_champ'
export type ServiceVoyageurs = 'non_defini' | 'regulier' | 'occasionnel' | 'demande'
export type IconeVehicule = 'truck' | 'semi' | 'bus' | 'van' | 'car'

/** Colours of the activities in charts and timelines, as #RRGGBB. */
export interface CouleursActivites {
  conduite: string
  repos: string
  longRepos: string
  disponibilite: string
  autreTravail: string
}

export const COULEURS_PAR_DEFAUT: Readonly<CouleursActivites> = {
  conduite: '#4CAF50',
  repos: '#2196F3',
  longRepos: '#252525',
  disponibilite: '#FFC107',
  autreTravail: '#9C27B0',
}

/** What stands in for a colour that a settings file lacks, on the pages and in the reports. */
export const COULEURS_ACTIVITE_DEFAUT: Readonly<CouleursActivites> = {
  conduite: '#0ea5e9',
  repos: '#6366f1',
  longRepos: '#1a1a1a',
  disponibilite: '#f59e0b',
  autreTravail: '#ec4899',
}

/** The night of who has not set his own: the hours from 21:00 to 06:00. */
export const HEURE_DEBUT_NUIT_DEFAUT = 21
export const HEURE_FIN_NUIT_DEFAUT = 6

export function creerParametresParDefaut() {
  return {
    couleurs: { ...COULEURS_PAR_DEFAUT },
    theme: 'Dark',
    questionnaireRempli: false,
    exportHeuresDecimales: false,
    exportInclureFrais: false,
    installationUuid: '',
    installationImportedFromWindows: false,
    accepteStatistiques: false,
    interpretationPause6h: 'amplitude9h',
    regimeTransport: 'marchandises',
    lastRegisteredVersion: null,
    dernierPingMensuel: null,
    totalCardReadsStatistiques: 0,
    totalDaysStatistiques: 0,
    derniereLectureCarte: null,
    statsParConducteur: {},
  } satisfies ParametresEnregistres
}

const FICHIER = 'parametres.json'

let cache: { carte: NumeroCarte | null; parametres: ParametresEnregistres } | undefined
/** Raised by every load and save: an older one that ends late no longer fills the cache. */
let revision = 0

/** The settings of a driver, or the global ones without a card. */
export async function chargerParametres(numeroCarte?: NumeroCarte | null): Promise<ParametresEnregistres> {
  const carte = numeroCarte || null
  if (cache?.carte === carte) return cache.parametres
  const maRevision = ++revision
  const parametres = await lire(carte)
  if (maRevision === revision) cache = { carte, parametres }
  return parametres
}

/**
 * Damaged settings of a driver count as the defaults: they must not keep him from reading his card. Those of the
 * installation raise.
 */
async function lire(carte: NumeroCarte | null): Promise<ParametresEnregistres> {
  try {
    const contenu = await hostBridge.readJsonFile(await obtenirCheminFichier(FICHIER, carte))
    if (contenu !== null && !estObjet(contenu)) throw new Error('JSON invalide : des paramètres étaient attendus')
    return contenu ?? creerParametresParDefaut()
  } catch (erreur) {
    if (!carte || !estContenuInvalide(erreur)) throw erreur
    console.warn('[parametres] Paramètres du conducteur illisibles, valeurs par défaut:', erreur)
    annoncer('velmora:settings-unreadable', { numeroCarte: carte })
    return creerParametresParDefaut()
  }
}

/** The settings on which a change is built; a damaged file of a driver stays beside the new one. */
async function lireAvantChangement(carte: NumeroCarte | null): Promise<ParametresEnregistres> {
  if (!carte) return lire(null)
  const chemin = await obtenirCheminFichier(FICHIER, carte)
  return (await lireAvantModification(chemin, estObjet)) ?? creerParametresParDefaut()
}

/** The next load reads the file again, which others have written meanwhile. */
export function oublierParametres(): void {
  revision++
  cache = undefined
}

/** What each driver chooses for himself, but for the language, which he has from the installation anyway. */
const CHOIX_CONDUCTEUR = [
  'couleurs',
  'theme',
  'exportHeuresDecimales',
  'exportInclureFrais',
  'interpretationPause6h',
  'regimeTransport',
  'fuseauHoraire',
  'exemptRSE',
  'heureDebutNuit',
  'heureFinNuit',
  'categorieMarchandises',
  'serviceVoyageurs',
] as const satisfies readonly (keyof ParametresEnregistres)[]

/** Hands a driver without settings what was chosen before anybody's card was read: that was him. */
export async function transmettreParametres(numeroCarte: NumeroCarte): Promise<void> {
  if (await hostBridge.checkPathExists(await obtenirCheminFichier(FICHIER, numeroCarte))) return
  const installation = await hostBridge.readJsonFile(await obtenirCheminFichier(FICHIER)).catch(() => null)
  if (!estObjet(installation)) return
  const choix = CHOIX_CONDUCTEUR.filter((cle) => cle in installation).map((cle) => [cle, installation[cle]])
  await modifierParametres(Object.fromEntries(choix), numeroCarte)
}

const enFile = creerFilesAttente()

/**
 * Changes some keys of a driver's settings, or of the global ones, and answers them all as stored.
 *
 * Changes wait for each other, so none is lost. A file that cannot be read refuses the change: writing would reset what
 * it holds. A missing one gets all defaults, since a file without colours shows others than a new driver's.
 */
export function modifierParametres(
  changements: Partial<ParametresEnregistres>,
  numeroCarte?: NumeroCarte | null,
): Promise<ParametresEnregistres> {
  const carte = numeroCarte || null
  return enFile('parametres', async () => {
    const parametres = { ...(await lireAvantChangement(carte)), ...changements }
    await ecrireJson(await obtenirCheminFichier(FICHIER, carte), parametres)
    if (cache?.carte === carte) {
      revision++
      cache = { carte, parametres }
    }
    return parametres
  })
}

export async function sauvegarderParametres(
  parametres: ParametresEnregistres,
  numeroCarte?: NumeroCarte | null,
): Promise<void> {
  const carte = numeroCarte || null
  const maRevision = ++revision
  try {
    await ecrireJson(await obtenirCheminFichier(FICHIER, carte), parametres)
  } catch (erreur) {
    console.error('Erreur lors de la sauvegarde des paramètres:', erreur)
    throw erreur
  }
  if (maRevision === revision) cache = { carte, parametres }
}

/** The current driver's settings as last loaded or saved, without waiting. */
export function getParametres(): ParametresEnregistres {
  return cache?.parametres ?? creerParametresParDefaut()
}

/** The current driver's zone, else the computer's; the name is as the driver chose it, not checked. */
export function obtenirFuseauHoraire(): string {
  return getParametres().fuseauHoraire || fuseauParDefaut()
}

/** The zone of any driver, current or not. */
export async function chargerFuseauHoraire(numeroCarte: NumeroCarte): Promise<string> {
  if (cache?.carte === numeroCarte) return obtenirFuseauHoraire()
  try {
    // Not through the cache, which belongs to the current driver.
    const contenu = await hostBridge.readJsonFile(await obtenirCheminFichier(FICHIER, numeroCarte))
    if (estObjet(contenu) && typeof contenu.fuseauHoraire === 'string' && contenu.fuseauHoraire) {
      return contenu.fuseauHoraire
    }
  } catch (erreur) {
    console.warn("[parametres] Fuseau du conducteur illisible, celui de l'ordinateur est utilisé:", erreur)
  }
  return fuseauParDefaut()
}

/** Never fails: a first start has no settings, and the program must still come up when they are damaged. */
export async function chargerParametresGlobaux(): Promise<ParametresEnregistres> {
  try {
    const contenu = await hostBridge.readJsonFile(await obtenirCheminFichier(FICHIER))
    if (contenu) return contenu
  } catch (erreur) {
    console.error('Erreur lors du chargement des paramètres globaux:', erreur)
  }
  return creerParametresParDefaut()
}

/** The global settings as the file holds them now; one that cannot be read is an error, not an absence. */
export const lireParametresGlobaux = () => lire(null)

/** Puts the given keys over those of the global file. */
export async function sauvegarderParametresGlobaux(parametres: ParametresEnregistres): Promise<void> {
  try {
    await modifierParametres(parametres)
  } catch (erreur) {
    console.error('Erreur lors de la sauvegarde des paramètres globaux:', erreur)
    throw erreur
  }
}
