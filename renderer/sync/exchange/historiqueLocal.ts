import { cheminDans } from '../../store/chemins'
import { estConducteurConnu } from '../../store/conducteurs'
import { annoncer } from '../../store/evenements'
import { ecrireJson, obtenirCheminDossierConducteur } from '../../store/fichiers'
import { creerCheminHistorique, withHistoryLock } from '../../store/historique'
import { trierParHorodatageDecroissant } from '../../store/horodatage'
import { chargerFuseauHoraire } from '../../store/parametres'
import { calculer } from './calculer'
import { HISTORIQUE_ILLISIBLE, type HistoriqueLocal } from './travaux'

interface Fichier {
  chemin: string
  nom: string
  version?: string
}

/** The driver's history, then what could stand in for it: older ones and backups, newest first. */
async function listerHistoriques(carte: string): Promise<Fichier[]> {
  const dossier = await obtenirCheminDossierConducteur(carte)
  const [actuels, sauvegardes] = await Promise.all(
    [dossier, cheminDans(dossier, 'backups')].map(async (lieu) => {
      const entrees = (await hostBridge.readDirectory(lieu)).filter(
        ({ name, isDirectory }) => !isDirectory && /^activites_traitees_.*\.json$/.test(name),
      )
      return entrees.map(({ name, version }) => ({ nom: name, chemin: cheminDans(lieu, name), version }))
    }),
  )
  const [dernier, ...anciens] = trier(actuels!)
  return dernier ? [dernier, ...trier([...anciens, ...sauvegardes!])] : []
}

function trier(fichiers: Fichier[]): Fichier[] {
  const parNom = new Map(fichiers.map((fichier) => [fichier.nom, fichier]))
  return trierParHorodatageDecroissant([...parNom.keys()]).map((nom) => parNom.get(nom)!)
}

/** Changes with every new history of the driver. */
export async function versionHistorique(carte: string): Promise<string> {
  const [dernier] = await listerHistoriques(carte)
  return dernier ? `${dernier.nom} ${dernier.version}` : ''
}

/** Hands over the newest history that can be read; null when there is none. */
export async function avecHistorique<T>(
  carte: string,
  utiliser: (historique: HistoriqueLocal | null, chemin: string) => Promise<T>,
): Promise<T> {
  for (const { nom, chemin } of await listerHistoriques(carte)) {
    try {
      return await utiliser({ octets: await hostBridge.readBinaryFile(chemin), revision: lireHorodatage(nom) }, chemin)
    } catch (erreur) {
      if (!(erreur instanceof Error) || erreur.message !== HISTORIQUE_ILLISIBLE) throw erreur
      console.warn('[syncService] Historique illisible, ignoré:', nom)
    }
  }
  return utiliser(null, '')
}

/** The stamp of a file's name, read as local time. */
export function lireHorodatage(nom: string): number {
  const [, jour = '', heure = ''] = /_(\d{8})_(\d{6})/.exec(nom) ?? []
  const texte = `${jour}T${heure}`.replace(/^(....)(..)(..T..)(..)(..)$/, '$1-$2-$3:$4:$5')
  return Date.parse(texte) || 0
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
  carte: string,
  copie: string,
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
    const chemin = await creerCheminHistorique(await obtenirCheminDossierConducteur(carte), 'activites_traitees_')
    await ecrireJson(chemin, complet)
    console.log('[syncDownloadService] Fichier synchronisé sauvegardé:', chemin)
    return { chemin, misAJour: true }
  })
  if (resultat.misAJour) annoncer('velmora:data-refreshed', { numeroCarte: carte })
  return resultat
}
