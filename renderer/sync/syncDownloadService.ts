import { dossierCloud } from '../../shared/conducteurs'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { chargerConducteurs } from '../store/conducteurs'
import { obtenirCheminDossierConducteur } from '../store/fichiers'
import { lireHorodatage } from '../store/horodatage'
import type { ResultatTelechargement } from './exchange/historiqueLocal'
import { syncService } from './SyncService'
import { texte } from './textes'

export interface ComparisonResult {
  /** The driver's copy on the server should come down. */
  hasMoreOnServer: boolean
  numeroCarte?: NumeroCarte
  serverRevision?: string
}

const MARGE_MS = 60_000

/** Whether the server's copy of a driver, the first of the registry without a card, is newer than his history here. */
async function comparerActivitesLocalesEtServeur(carte?: NumeroCarte): Promise<ComparisonResult> {
  try {
    const conducteurs = await chargerConducteurs()
    const conducteur = conducteurs.find(({ NumeroCarteConduite }) => !carte || NumeroCarteConduite === carte)
    if (!conducteur) return { hasMoreOnServer: false }
    const { NumeroCarteConduite: numeroCarte, Nom } = conducteur
    const dossier = dossierCloud(numeroCarte, Nom)
    const info = await syncService.getFileInfo(dossier)
    if (!info) {
      journaliser(`Aucun fichier sur le serveur pour ${dossier}.`)
      return { hasMoreOnServer: false, numeroCarte }
    }
    const local = await lireHeureLocale(numeroCarte)
    const serverRevision = info.lastModifiedUtc
    const serveur = new Date(serverRevision)
    const hasMoreOnServer = +serveur > local + MARGE_MS && !revisionDejaExaminee(numeroCarte, serverRevision)
    const [ici, la] = [new Date(local), serveur].map((date) => date.toISOString())
    journaliser(`Comparaison: Local=${ici} Serveur=${la} => Téléchargement requis: ${hasMoreOnServer}`)
    return { hasMoreOnServer, numeroCarte, serverRevision }
  } catch (erreur) {
    console.error('[syncDownloadService] Erreur lors de la comparaison:', erreur)
    return { hasMoreOnServer: false }
  }
}

/** When the newest history here was written; 0 without one. */
async function lireHeureLocale(carte: NumeroCarte): Promise<number> {
  const entrees = await hostBridge.readDirectory(await obtenirCheminDossierConducteur(carte))
  const noms = entrees.filter(({ isDirectory }) => !isDirectory).map(({ name }) => name)
  const dernier = noms
    .filter((nom) => /^activites_(traitees|parsees)_/.test(nom))
    .sort()
    .at(-1)
  if (!dernier) return 0
  const heure = lireHorodatage(dernier)
  if (!heure) console.warn(`[syncDownloadService] Format du fichier local ignoré: ${dernier}`)
  // From a clock that was ahead: no copy would be newer until that time has come.
  return heure > Date.now() + MARGE_MS ? 0 : heure
}

/** Fills the gaps of a driver's history here with what the account knows. */
async function telechargerEtRemplacerActivites(carte: NumeroCarte): Promise<ResultatTelechargement> {
  try {
    journaliser('Début du téléchargement du fichier chiffré...')
    const conducteurs = await chargerConducteurs()
    const conducteur = conducteurs.find(({ NumeroCarteConduite }) => NumeroCarteConduite === carte)
    if (!conducteur) throw new Error(texte('errors.driverMissing', { card: carte }))
    return await syncService.downloadBundle(dossierCloud(carte, conducteur.Nom))
  } catch (erreur) {
    console.error('[syncDownloadService] Erreur lors du téléchargement:', erreur)
    throw erreur
  }
}

const journaliser = (ligne: string) => console.log(`[syncDownloadService] ${ligne}`)

const cleRevisionExaminee = (carte: string) => `velmora:revisionServeurExaminee:${carte}`

/** This copy told nothing new: it need not come down again. */
function marquerRevisionExaminee(carte: string, revision: string): void {
  try {
    localStorage.setItem(cleRevisionExaminee(carte), revision)
  } catch {
    // It comes down once more.
  }
}

function revisionDejaExaminee(carte: string, revision: string): boolean {
  try {
    return localStorage.getItem(cleRevisionExaminee(carte)) === revision
  } catch {
    return false
  }
}

/** For the parts that load them on demand. */
export const syncDownloadService = Object.freeze({
  comparerActivitesLocalesEtServeur,
  telechargerEtRemplacerActivites,
  marquerRevisionExaminee,
})
