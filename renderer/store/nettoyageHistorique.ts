import type { ActivitesParJour } from '../../shared/activiteCarte'
import { errorMessage } from '../../shared/errorMessage'
import { horodatageFichier } from '../../shared/horodatageFichier'
import { cheminDans } from './chemins'
import { estJournee } from './couverture'
import { estObjet } from './fichiers'
import { enumerer, historiquesReportes } from './fusionHistorique'
import { creerCheminHistorique, dossierSauvegardes, lireDernierHistorique, listerParHorodatage } from './historique'
import { listerCartes, nomme } from './lectureHistorique'

const SAUVEGARDES_CONSERVEES = 10

/**
 * Backs the history up and removes the files that it replaces, after a reading and its merge.
 *
 * A file that holds a day unknown to the history is first copied into the backups, for good. Never fails: what stays is
 * removed the next time. Call it inside `withHistoryLock`.
 */
export async function nettoyerAnciensJson(dossier: string): Promise<void> {
  journaliser('Démarrage du nettoyage:', dossier)
  try {
    const historique = await lireDernierHistorique(dossier, 'activites_traitees_')
    const conserves = listerJours(historique)
    if (conserves.size === 0) throw new Error('Historique illisible')
    await sauvegarderHistorique(dossier, conserves)
    await supprimer(dossier, (await listerParHorodatage(dossier, 'activites_parsees_*.json')).slice(1), 'parsé')
    await supprimerHistoriquesRemplaces(dossier, conserves, listerCartes(historique as ActivitesParJour))

    const infractions = await listerParHorodatage(dossier, 'infractions_*.json')
    const calcul = infractions.filter((nom) => nom === 'infractions_calcul.json')
    const autres = infractions.filter((nom) => nom !== 'infractions_calcul.json')
    await supprimer(dossier, [...calcul, ...autres].slice(1), 'infraction')
    journaliser('Nettoyage terminé')
  } catch (erreur) {
    console.error('[nettoyerAnciensJson] Erreur lors du nettoyage:', erreur)
  }
}

const journaliser = (...textes: string[]) => console.log('[nettoyerAnciensJson]', ...textes)

async function supprimer(dossier: string, noms: readonly string[], genre: string): Promise<void> {
  for (const nom of noms) {
    await hostBridge.deleteFile(cheminDans(dossier, nom))
    journaliser(`Fichier ${genre} supprimé:`, nom)
  }
}

async function supprimerHistoriquesRemplaces(
  dossier: string,
  conserves: ReadonlySet<string>,
  cartes: readonly string[],
): Promise<void> {
  const [conserve, ...anciens] = await listerParHorodatage(dossier, 'activites_traitees_*.json')
  if (!conserve || anciens.length === 0) return
  journaliser('Fichier le plus récent (conservé):', conserve)
  for (const nom of anciens.filter((nom) => !historiquesReportes.has(cheminDans(dossier, nom)))) {
    const motif = await trouverObstacle(dossier, nom, conserves, cartes)
    if (motif && !(await mettreAlAbri(dossier, nom, dossierSauvegardes(dossier), motif))) continue
    await supprimer(dossier, [nom], 'traité')
  }
}

/** The days that hold at least one record. */
function listerJours(contenu: unknown): Set<string> {
  if (!estObjet(contenu)) throw new Error('Historique illisible')
  return new Set(Object.keys(contenu).filter((jour) => estJournee(contenu[jour])))
}

/** Why deleting a file could lose something; null when the history knows all its days, and one of its cards. */
async function trouverObstacle(
  dossier: string,
  nom: string,
  conserves: ReadonlySet<string>,
  cartes?: readonly string[],
): Promise<string | null> {
  try {
    const contenu = await hostBridge.readJsonFile(cheminDans(dossier, nom))
    const jours = listerJours(contenu)
    if (jours.size > 0 && cartes && !nomme(contenu as ActivitesParJour, cartes)) return "est d'un autre conducteur"
    const perdus = [...jours].filter((jour) => !conserves.has(jour)).sort()
    if (perdus.length === 0) return null
    return `contient ${perdus.length} journée(s) absente(s) du fichier conservé (${enumerer(perdus)})`
  } catch (erreur) {
    return `illisible, contenu invérifiable (${errorMessage(erreur)})`
  }
}

async function mettreAlAbri(dossier: string, nom: string, sauvegardes: string, motif: string): Promise<boolean> {
  console.warn(`${nom} ${motif}. Suppression directe annulée.`)
  const copie = `rescape_${nom.replace(/\.json$/i, '')}_${horodatageFichier()}.json`
  const abri = cheminDans(sauvegardes, copie)
  try {
    await hostBridge.copyFile(cheminDans(dossier, nom), abri, true)
    console.warn("[sauvegardeActivites] Fichier mis à l'abri:", abri)
    return true
  } catch (erreur) {
    console.error("[sauvegardeActivites] Échec de la mise à l'abri:", erreur)
    return false
  }
}

/** Why a backup must stay: a day in it that neither the history nor the next newer backup knows. */
async function trouverPerte(sauvegardes: string, nom: string, suivante: string, conserves: ReadonlySet<string>) {
  if (!(await trouverObstacle(sauvegardes, nom, conserves))) return null
  const contenu = await hostBridge.readJsonFile(cheminDans(sauvegardes, suivante)).catch(() => null)
  const connus = estObjet(contenu) ? listerJours(contenu) : []
  return trouverObstacle(sauvegardes, nom, new Set([...conserves, ...connus]))
}

/** Copies the history into the backups and keeps the ten newest; copies of rescued files are never removed. */
async function sauvegarderHistorique(dossier: string, conserves: ReadonlySet<string>): Promise<void> {
  const sauvegardes = dossierSauvegardes(dossier)
  try {
    const [historique] = await listerParHorodatage(dossier, 'activites_traitees_*.json')
    if (!historique) return
    const copie = await creerCheminHistorique(sauvegardes, 'activites_traitees_')
    await hostBridge.copyFile(cheminDans(dossier, historique), copie, true)
    console.log('[sauvegardeActivites] Historique sauvegardé:', copie)
    const noms = await listerParHorodatage(sauvegardes, 'activites_traitees_*.json')
    // The oldest first: each is compared with the next newer one while that is still there.
    for (let i = noms.length - 1; i >= SAUVEGARDES_CONSERVEES; i--) {
      const [suivante = '', nom = ''] = noms.slice(i - 1)
      const motif = await trouverPerte(sauvegardes, nom, suivante, conserves)
      if (motif && !(await mettreAlAbri(sauvegardes, nom, sauvegardes, motif))) continue
      await hostBridge.deleteFile(cheminDans(sauvegardes, nom))
    }
  } catch (erreur) {
    console.error("[sauvegardeActivites] Échec de la sauvegarde de l'historique:", erreur)
  }
}
