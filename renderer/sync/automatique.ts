import icone from '../../build/icon.png'
import { chargerConducteurs } from '../store/conducteurs'
import { loadLocalExtras } from '../store/extras/stockage'
import { NoKeyOpens } from './SessionSync'
import { syncService } from './SyncService'
import { syncDownloadService } from './syncDownloadService'
import { texte } from './textes'

/** What happens by itself while an account is signed in. Nothing of it fails towards its timers. */

/** Fetches a newer copy of the first driver, announced before; answers whether it still waits on the server. */
export async function telechargerSiPlusRecent(annoncer: () => void): Promise<boolean> {
  const { comparerActivitesLocalesEtServeur, telechargerEtRemplacerActivites, marquerRevisionExaminee } =
    syncDownloadService
  const { hasMoreOnServer, numeroCarte, serverRevision } = await comparerActivitesLocalesEtServeur()
  if (!hasMoreOnServer || !numeroCarte) return hasMoreOnServer
  annoncer()
  journaliser(`Données plus récentes détectées sur le serveur (${numeroCarte}). Téléchargement automatique...`)
  try {
    const { misAJour } = await telechargerEtRemplacerActivites(numeroCarte)
    if (misAJour) {
      notifier()
    } else if (serverRevision) {
      marquerRevisionExaminee(numeroCarte, serverRevision)
      journaliser('Fichier serveur sans activités plus récentes : aucune alerte.')
    }
    journaliser('Téléchargement automatique terminé avec succès.')
    return false
  } catch (erreur) {
    console.error('[SyncContext] Erreur lors du téléchargement automatique:', erreur)
    return true
  }
}

const journaliser = (ligne: string) => console.log(`[SyncContext] ${ligne}`)

function notifier(): void {
  if (typeof Notification === 'undefined' || Notification.permission !== 'granted') return
  new Notification('Velmora Cloud', { body: texte('notifications.cloud_update_msg'), icon: icone })
}

/** The folders of earlier surnames change rarely: one pass of so many looks into them. */
const PASSES_PAR_TOUR = 15

let enCours = false
let passes = 0

/**
 * One exchange for every driver. While one runs, another is not begun.
 *
 * Answers whether the driver has to bring the key of another computer; undefined when nothing could tell.
 */
export async function echangerExtras(): Promise<boolean | undefined> {
  if (enCours) return
  enCours = true
  try {
    const conducteurs = await chargerConducteurs()
    // Also without a connection: a change gets the time at which it was made, not that of the next exchange.
    for (const { NumeroCarteConduite } of conducteurs) await loadLocalExtras(NumeroCarteConduite).catch(signalerReport)
    if (!(await syncService.getCurrentUser())?.dataTransferEnabled) return
    const avecAnciensNoms = passes++ % PASSES_PAR_TOUR === 0
    let manqueCle: boolean | undefined = false
    for (const { NumeroCarteConduite, Nom } of conducteurs) {
      try {
        if (await syncService.syncExtrasForDriver(NumeroCarteConduite, Nom, avecAnciensNoms)) notifier()
      } catch (erreur) {
        signalerReport(erreur)
        manqueCle = manqueCle || erreur instanceof NoKeyOpens || undefined
      }
    }
    return manqueCle
  } catch (erreur) {
    console.error('[SyncContext] Synchronisation notes/lieux', erreur)
  } finally {
    enCours = false
  }
}

const signalerReport = (erreur: unknown) =>
  console.warn('[SyncContext] Notes/lieux : réessai au prochain passage', erreur)
