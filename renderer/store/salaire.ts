import type { NumeroCarte } from '../../shared/numeroCarte'
import { annoncer } from './evenements'
import { ecrireJson, estObjet, lireAttendu, lireAvantModification, obtenirCheminFichier } from './fichiers'
import { FICHIER_RECORD, lireObjet } from './fichiersConducteur'
import { withDriverDataLock } from './verrou'

/** Pay grid and named pay profiles: those of a driver, or those at the root while no driver is current. */

/** Amounts in euros, mark-ups in percent. */
export interface GrilleSalaire {
  tauxHoraire: number
  heuresBase: number
  heuresEquivalence: number
  majorationEquivalence: number
  panierRepasNuit: number
  repasJour: number
  repasSoir: number
  prixDecouche: number
  primeNuitParHeure: number
  primeDimancheMoins3h: number
  primeDimanchePlus3h: number
  autresPrimes: number
  petitDejeuner: number
  /** Hours of the month from which overtime is paid at 50 %; 0 means never. */
  seuilHeuresSupp50: number
  /** Overtime is taken as time off. */
  heuresSupEnRecup?: boolean
}

export type ProfilsSalaire = Record<string, GrilleSalaire>

export function creerSalaireParDefaut(): GrilleSalaire {
  return {
    tauxHoraire: 0,
    heuresBase: 152,
    heuresEquivalence: 17,
    majorationEquivalence: 25,
    panierRepasNuit: 9.71,
    repasJour: 15.96,
    repasSoir: 15.96,
    prixDecouche: 0,
    primeNuitParHeure: 3.1075,
    primeDimancheMoins3h: 12.45,
    primeDimanchePlus3h: 28,
    autresPrimes: 0,
    petitDejeuner: 4,
    seuilHeuresSupp50: 0,
  }
}

/** A grid, and not another file in its place. */
export const estGrille = (contenu: unknown): contenu is GrilleSalaire =>
  estObjet(contenu) && Object.keys(creerSalaireParDefaut()).some((champ) => champ in contenu)

const estProfils = (contenu: unknown): contenu is ProfilsSalaire =>
  estObjet(contenu) && (Object.keys(contenu).length === 0 || Object.values(contenu).some(estGrille))

export const FICHIER_SALAIRE = 'salaire.json'
const FICHIER_PROFILS = 'salaire-profiles.json'

const cheminGrille = (numeroCarte?: NumeroCarte | null) => obtenirCheminFichier(FICHIER_SALAIRE, numeroCarte)
const cheminProfils = (numeroCarte?: NumeroCarte | null) => obtenirCheminFichier(FICHIER_PROFILS, numeroCarte)

let cache: { carte: NumeroCarte | null; grille: GrilleSalaire } | undefined
/** Raised by every load and save: an older one that ends late no longer fills the cache. */
let revision = 0

/**
 * The first load of a driver writes the default grid.
 *
 * After a read error that grid only stands in, unless `strict` asks to tell the two apart: its amounts are not his.
 */
export async function chargerSalaire(
  numeroCarte?: NumeroCarte | null,
  { strict = false }: { strict?: boolean } = {},
): Promise<GrilleSalaire> {
  const carte = numeroCarte || null
  if (cache?.carte === carte) return cache.grille
  const maRevision = ++revision
  try {
    const chemin = await cheminGrille(carte)
    // A driver's damaged grid comes back from his record. Without a driver there is none: he begins anew.
    const contenu = await (carte ? hostBridge.readJsonFile(chemin) : lireAvantModification(chemin, estGrille))
    if (contenu !== null && !estGrille(contenu)) throw new Error('Grille de salaire illisible')
    const grille = contenu ?? (await creerGrille(chemin, carte))
    if (maRevision === revision) cache = { carte, grille }
    return cache?.carte === carte ? cache.grille : grille
  } catch (erreur) {
    console.error('Erreur lors du chargement du salaire:', erreur)
    if (strict) throw erreur
    return creerSalaireParDefaut()
  }
}

/**
 * Writes the default grid, unless received side data brought one since it was found missing. A driver whose file is gone
 * gets his own grid back from his record: zeros would replace it on all his computers.
 */
const creerGrille = (chemin: string, carte: NumeroCarte | null): Promise<GrilleSalaire> =>
  withDriverDataLock(carte ?? '', async () => {
    const recue = await hostBridge.readJsonFile(chemin)
    if (estGrille(recue)) return recue
    const { salaire } = carte ? await lireObjet(carte, FICHIER_RECORD, 'Données du conducteur illisibles') : {}
    const connue = estObjet(salaire) && salaire.grille
    const grille = estGrille(connue) ? connue : creerSalaireParDefaut()
    await ecrireJson(chemin, grille)
    return grille
  })

export async function sauvegarderSalaire(grille: GrilleSalaire, numeroCarte?: NumeroCarte | null): Promise<void> {
  const carte = numeroCarte || null
  try {
    const chemin = await cheminGrille(carte)
    await withDriverDataLock(carte ?? '', async () => {
      await lireAvantModification(chemin, estGrille)
      await ecrireJson(chemin, grille)
    })
  } catch (erreur) {
    console.error('Erreur lors de la sauvegarde du salaire:', erreur)
    throw erreur
  }
  revision++
  cache = { carte, grille }
}

export const reinitialiserSalaire = (numeroCarte?: NumeroCarte | null): Promise<void> =>
  sauvegarderSalaire(creerSalaireParDefaut(), numeroCarte)

/**
 * Hands a driver the grid and the profiles that were saved before anybody's card was read: that was him. They leave their
 * place, or whoever has this computer after him would read his wage.
 */
export const transmettreSalaire = (numeroCarte: NumeroCarte): Promise<void> =>
  withDriverDataLock(numeroCarte, async () => {
    for (const [chemin, estAttendu] of [
      [cheminGrille, estGrille],
      [cheminProfils, estProfils],
    ] as const) {
      const [commun, sien] = await Promise.all([chemin(), chemin(numeroCarte)])
      const contenu = await hostBridge.readJsonFile(commun).catch(() => null)
      if (!estAttendu(contenu) || (await hostBridge.checkPathExists(sien))) continue
      await ecrireJson(sien, contenu)
      await hostBridge.deleteFile(commun)
    }
    reinitialiserCache()
  })

/** For a driver who leaves: what he saved before his card was read would pass to the next first driver here. */
export async function supprimerSalaireCommun(): Promise<void> {
  for (const chemin of [cheminGrille, cheminProfils]) await hostBridge.deleteFile(await chemin())
}

/** For whoever wrote the file without this store. */
export function reinitialiserCache(): void {
  revision++
  cache = undefined
}

/** Never fails: profiles that cannot be read are not shown. */
export async function chargerProfilsSalaire(numeroCarte?: NumeroCarte | null): Promise<ProfilsSalaire> {
  try {
    const profils = await lireAttendu(await cheminProfils(numeroCarte), estProfils)
    if (profils === undefined) {
      // Begun anew beside the damaged one, so that the driver is told once.
      await modifierProfils(numeroCarte, (actuels) => actuels)
      annoncer('velmora:files-restored', { fichiers: [FICHIER_PROFILS] })
    }
    return profils ?? {}
  } catch (erreur) {
    console.error('Erreur lors du chargement des profils de salaire:', erreur)
    return {}
  }
}

/** Adds a profile, or replaces the one with that name. */
export const sauvegarderProfil = (
  nom: string,
  grille: GrilleSalaire,
  numeroCarte?: NumeroCarte | null,
): Promise<void> => modifierProfils(numeroCarte, (profils) => ({ ...profils, [nom]: { ...grille } }))

export const supprimerProfil = (nom: string, numeroCarte?: NumeroCarte | null): Promise<void> =>
  modifierProfils(numeroCarte, ({ [nom]: _supprime, ...autres }) => autres)

async function modifierProfils(
  numeroCarte: NumeroCarte | null | undefined,
  modifier: (profils: ProfilsSalaire) => ProfilsSalaire,
): Promise<void> {
  const chemin = await cheminProfils(numeroCarte)
  await withDriverDataLock(numeroCarte || '', async () =>
    ecrireJson(chemin, modifier((await lireAvantModification(chemin, estProfils)) ?? {})),
  )
}
