import { errorMessage } from '../../../shared/errorMessage'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { cheminDans } from '../../store/chemins'
import { estConducteurConnu, noterLectureAilleurs } from '../../store/conducteurs'
import { annoncer } from '../../store/evenements'
import { ecrireJson, obtenirCheminDossierConducteur } from '../../store/fichiers'
import { reprendreOublies } from '../../store/fusionHistorique'
import { creerCheminHistorique, listerParHorodatage, withHistoryLock } from '../../store/historique'
import { lireHorodatage } from '../../store/horodatage'
import { estIllisible, lireHistoriqueLisible } from '../../store/lectureHistorique'
import { chargerFuseauHoraire } from '../../store/parametres'
import { calculer } from './calculer'
import { HISTORIQUE_ILLISIBLE, type HistoriqueLocal, latestActivityDay } from './travaux'

/**
 * The name of the driver's newest history. It raises where the folder cannot be read: the account's copy would take the
 * place of all that stands there.
 */
async function trouverHistorique(dossier: string): Promise<string | undefined> {
  const [nom] = await listerParHorodatage(dossier, 'activites_traitees_*.json')
  return nom
}

/** Changes with every new history of the driver. */
export async function versionHistorique(carte: NumeroCarte): Promise<string> {
  const dossier = await obtenirCheminDossierConducteur(carte)
  const nom = await trouverHistorique(dossier)
  const fichier = (await hostBridge.readDirectory(dossier)).find(({ name }) => name === nom)
  return `${nom} ${fichier?.version}`
}

/**
 * Hands over the driver's history, or the copy that stands in for a damaged or lost one; null without any.
 *
 * It comes as bytes: only the worker reads all of it, and the page goes on.
 */
export async function avecHistorique<T>(
  carte: NumeroCarte,
  utiliser: (historique: HistoriqueLocal | null, chemin: string) => Promise<T>,
): Promise<T> {
  const dossier = await obtenirCheminDossierConducteur(carte)
  const nom = await trouverHistorique(dossier)
  const chemin = nom ? cheminDans(dossier, nom) : ''
  if (nom) {
    try {
      return await utiliser({ contenu: await hostBridge.readBinaryFile(chemin), revision: lireHorodatage(nom) }, chemin)
    } catch (erreur) {
      if (errorMessage(erreur) !== HISTORIQUE_ILLISIBLE && !estIllisible(erreur)) throw erreur
    }
  }
  const { historique = null, copieDu } = (await lireHistoriqueLisible(dossier)) ?? {}
  return utiliser(
    historique && { contenu: historique, revision: copieDu ? +copieDu : lireHorodatage(nom ?? '') },
    chemin,
  )
}

export interface ResultatTelechargement {
  /** The history that holds all that the account knows. */
  chemin: string
  /** Whether it is a new one. */
  misAJour: boolean
}

/**
 * Gives this computer's history the days and half days that only the account's copy knows.
 *
 * `verifier` raises when the copy is no longer the business of the account signed in.
 */
export async function completerHistoriqueLocal(
  carte: NumeroCarte,
  copie: Uint8Array,
  verifier: () => Promise<void>,
): Promise<ResultatTelechargement> {
  const resultat = await withHistoryLock(carte, async () => {
    const fuseau = await chargerFuseauHoraire(carte)
    const { complet, ancien } = await avecHistorique(carte, async (historique, ancien) => ({
      complet: await calculer('completerHistorique', copie, carte, fuseau, historique),
      ancien,
    }))
    await verifier()
    if (!complet || !(await estConducteurConnu(carte))) return { chemin: ancien, misAJour: false }
    const dossier = await obtenirCheminDossierConducteur(carte)
    const parJour = await reprendreOublies(dossier, complet, fuseau)
    const chemin = await creerCheminHistorique(dossier, 'activites_traitees_')
    await ecrireJson(chemin, parJour)
    console.log('[syncDownloadService] Fichier synchronisé sauvegardé:', chemin)
    await noterLectureAilleurs(carte, latestActivityDay(parJour) ?? '').catch((erreur) => {
      console.warn('Date de lecture non enregistrée:', erreur)
    })
    return { chemin, misAJour: true }
  })
  if (resultat.misAJour) annoncer('velmora:data-refreshed', { numeroCarte: carte })
  return resultat
}
