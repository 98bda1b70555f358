import { derniereLecture, type FicheConducteur, trouverFicheConducteur } from '../../shared/conducteurs'
import { creerFilesAttente } from '../../shared/filesAttente'
import { estNumeroCarte, type NumeroCarte } from '../../shared/numeroCarte'
import { normaliserPaysEmission } from '../../shared/pays'
import { joinPath } from './chemins'
import {
  ecrireJson,
  estContenuInvalide,
  estObjet,
  lireAvantModification,
  obtenirCheminDossierConducteur,
  obtenirCheminExports,
} from './fichiers'
import { withHistoryLock } from './historique'
import { reinitialiserCache, supprimerSalaireCommun } from './salaire'
import { withDriverDataLock } from './verrou'

/** The registry of drivers, and their folders in "exports", each named by the card number. */

/** The `Id` of the next new driver. */
let prochainId = 1

/** A driver's infractions are a list of objects, too. */
const estRegistre = (contenu: unknown): contenu is FicheConducteur[] =>
  Array.isArray(contenu) && contenu.every((fiche) => estObjet(fiche) && !('TypeEvenement' in fiche))

const cheminRegistre = async () => joinPath(await obtenirCheminExports(), 'conducteurs.json')

function noterIds(fiches: readonly FicheConducteur[]): void {
  if (fiches.length > 0) prochainId = Math.max(...fiches.map(({ Id }) => Id || 0)) + 1
}

/** Never fails: an unreadable registry shows no driver, whose folders `detecterConducteursDisponibles` still finds. */
export async function chargerConducteurs(): Promise<FicheConducteur[]> {
  try {
    const contenu = await hostBridge.readJsonFile(await cheminRegistre())
    if (!estRegistre(contenu)) return []
    noterIds(contenu)
    return contenu.filter(({ NumeroCarteConduite }) => estNumeroCarte(NumeroCarteConduite))
  } catch (erreur) {
    console.error('Erreur lors du chargement des conducteurs:', erreur)
    return []
  }
}

/** The driver's record; the folder's own file names the country that the registry lacks, or stands in for it. */
export async function chargerConducteurParNumeroCarte(numeroCarte: NumeroCarte): Promise<FicheConducteur | null> {
  const fiche = trouverFicheConducteur(await chargerConducteurs(), numeroCarte)
  if (normaliserPaysEmission(fiche?.PaysEmission) || !/^[\w-]+$/.test(numeroCarte)) return fiche
  const dansDossier = trouverFicheConducteur(await hostBridge.readJsonFile(await cheminFiche(numeroCarte)), numeroCarte)
  if (fiche && dansDossier && normaliserPaysEmission(dansDossier.PaysEmission)) {
    return { ...fiche, PaysEmission: dansDossier.PaysEmission }
  }
  return fiche ?? dansDossier
}

/** The record that can be read; null when it is damaged, too. */
export const chercherConducteur = (numeroCarte: NumeroCarte): Promise<FicheConducteur | null> =>
  chargerConducteurParNumeroCarte(numeroCarte).catch((erreur) => {
    if (!estContenuInvalide(erreur)) throw erreur
    return null
  })

/** The same for a folder that no record names any more: it opens under its card number. */
export async function ouvrirConducteur(numeroCarte: NumeroCarte): Promise<FicheConducteur> {
  const fiche = await chercherConducteur(numeroCarte)
  return fiche ?? { ...FICHE_VIDE, NumeroCarteConduite: numeroCarte, Nom: numeroCarte }
}

const FICHE_VIDE: Omit<FicheConducteur, 'NumeroCarteConduite'> = {
  Id: 0,
  Nom: '',
  Prenom: '',
  DateNaissance: '',
  PaysEmission: '',
  DateDelivranceCarte: '',
  DateExpirationCarte: '',
  DateCreation: '',
  DateModification: '',
}

const cheminFiche = async (numeroCarte: NumeroCarte) =>
  joinPath(await obtenirCheminDossierConducteur(numeroCarte), 'conducteur.json')

/** Keeps who the card says its driver is; the read goes on with the answer. */
export async function sauvegarderIdentiteConducteurLu(
  lu: FicheConducteur,
  existant: FicheConducteur | null,
): Promise<FicheConducteur> {
  if (!existant) {
    await sauvegarderConducteur(lu)
    return lu
  }
  const pays = normaliserPaysEmission(lu.PaysEmission)
  if (!pays) return { ...lu, PaysEmission: existant.PaysEmission || lu.PaysEmission }
  if (pays !== existant.PaysEmission) {
    const complete = { ...existant, PaysEmission: pays }
    if (!(await mettreAJourConducteur(complete))) {
      await ecrireJson(await cheminFiche(existant.NumeroCarteConduite), complete)
    }
  }
  return lu
}

/**
 * Keeps a driver's record in his folder as well, where it stands in for a damaged registry; one that has forgotten him
 * gets him back.
 */
export async function garderFiche(fiche: FicheConducteur): Promise<void> {
  const inscrite = trouverFicheConducteur(await chargerConducteurs(), fiche.NumeroCarteConduite)
  if (!inscrite) await sauvegarderConducteur(fiche)
  await ecrireJson(await cheminFiche(fiche.NumeroCarteConduite), inscrite ?? fiche)
}

/** Adds or updates a driver and answers his `Id`. */
export function sauvegarderConducteur(fiche: FicheConducteur): Promise<number> {
  return modifierRegistre((fiches) => {
    const existant = trouverFicheConducteur(fiches, fiche.NumeroCarteConduite)
    if (existant) return { fiches: remplacer(fiches, existant, fiche), reponse: existant.Id }
    const maintenant = new Date().toISOString()
    const nouvelle = { ...fiche, Id: prochainId++, DateCreation: maintenant, DateModification: maintenant }
    return { fiches: [...fiches, nouvelle], reponse: nouvelle.Id }
  })
}

/** Answers false when the registry does not hold the card. */
export function mettreAJourConducteur(fiche: FicheConducteur): Promise<boolean> {
  return modifierRegistre((fiches) => {
    const existant = trouverFicheConducteur(fiches, fiche.NumeroCarteConduite)
    return existant ? { fiches: remplacer(fiches, existant, fiche), reponse: true } : { reponse: false }
  })
}

/** The days up to this one have come from another computer of the driver: his card was read there. */
export function noterLectureAilleurs(numeroCarte: NumeroCarte, jour: string): Promise<void> {
  return modifierRegistre((fiches) => {
    const fiche = trouverFicheConducteur(fiches, numeroCarte)
    const connue = fiche && derniereLecture(fiche)
    // Whoever only imports files here is never asked for his card. A card may tell of days to come.
    if (!connue || jour <= connue || jour > new Date().toISOString()) return { reponse: undefined }
    return { fiches: remplacer(fiches, fiche, { ...fiche, DateDerniereLecture: jour }), reponse: undefined }
  })
}

function remplacer(fiches: FicheConducteur[], existant: FicheConducteur, champs: FicheConducteur): FicheConducteur[] {
  const { Id, DateCreation } = existant
  const remplacee = { ...existant, ...champs, Id, DateCreation, DateModification: new Date().toISOString() }
  return fiches.map((fiche) => (fiche === existant ? remplacee : fiche))
}

const enFile = creerFilesAttente()

/** Reads the registry, changes it and writes it whole, one change after another; without `fiches` nothing is written. */
async function modifierRegistre<T>(
  modifier: (fiches: FicheConducteur[]) => { fiches?: FicheConducteur[]; reponse: T },
): Promise<T> {
  const chemin = await cheminRegistre()
  return enFile(chemin, async () => {
    const actuelles = (await lireAvantModification(chemin, estRegistre)) ?? []
    noterIds(actuelles)
    const { fiches, reponse } = modifier(actuelles)
    if (fiches) await sauvegarderTousConducteurs(chemin, fiches)
    return reponse
  })
}

async function sauvegarderTousConducteurs(chemin: string, fiches: FicheConducteur[]): Promise<void> {
  try {
    await ecrireJson(chemin, fiches)
  } catch (erreur) {
    console.error('Erreur lors de la sauvegarde des conducteurs:', erreur)
    throw erreur
  }
}

/** The card numbers of the folders that hold a driver. */
export async function detecterConducteursDisponibles(): Promise<NumeroCarte[]> {
  try {
    const entrees = await hostBridge.readDirectory(await obtenirCheminExports())
    const dossiers = entrees.filter(({ isDirectory }) => isDirectory)
    const contenus = await Promise.all(dossiers.map(({ path }) => hostBridge.readDirectory(path)))
    return dossiers
      .filter((_, i) =>
        contenus[i]?.some(({ name }) => name === 'conducteur.json' || name.startsWith('activites_traitees_')),
      )
      .map(({ name }) => name)
      .filter(estNumeroCarte)
  } catch (erreur) {
    console.error('Erreur lors de la détection des conducteurs:', erreur)
    return []
  }
}

/** Whether anything of the driver is here. Asked inside his locks, it tells whether he was deleted meanwhile. */
export const estConducteurConnu = async (numeroCarte: NumeroCarte): Promise<boolean> =>
  (await hostBridge.checkPathExists(await obtenirCheminDossierConducteur(numeroCarte))) ||
  trouverFicheConducteur(await chargerConducteurs(), numeroCarte) !== null

/** Removes the driver from the registry and deletes his folder; false when there was neither. */
export async function supprimerConducteur(numeroCarte: NumeroCarte): Promise<boolean> {
  try {
    const dossier = await obtenirCheminDossierConducteur(numeroCarte)
    const inscrit = await modifierRegistre((fiches) => {
      const autres = fiches.filter((fiche) => fiche.NumeroCarteConduite !== numeroCarte)
      return autres.length < fiches.length ? { fiches: autres, reponse: true } : { reponse: false }
    })
    await supprimerSalaireCommun()
    // A folder that another program held open outlives its registry entry: it can be deleted again.
    const supprime = await withHistoryLock(numeroCarte, () =>
      withDriverDataLock(numeroCarte, () => hostBridge.deletePath(dossier)),
    )
    reinitialiserCache()
    if (!inscrit && !supprime) console.warn('Conducteur non trouvé pour suppression:', numeroCarte)
    return inscrit || supprime
  } catch (erreur) {
    console.error('Erreur lors de la suppression du conducteur:', erreur)
    throw erreur
  }
}
