import type { NumeroCarte } from '../../../shared/numeroCarte'
import { FICHIER_CONGES, sontConges } from '../conges'
import { FICHIER_CORRECTIONS, sontCorrections } from '../corrections'
import { FICHIER_DECOUCHES, sontMarques } from '../decouches'
import type { DomaineDonnees, FichierRetabli } from '../evenements'
import { conserverEndommage, lireAttendu } from '../fichiers'
import { cheminFichier, estParJour, lireObjet, write } from '../fichiersConducteur'
import { assainirPositions, assainirSites, FICHIER_GNSS, FICHIER_SITES, sontPositions, sontSites } from '../places'
import { estGrille, FICHIER_SALAIRE, reinitialiserCache } from '../salaire'
import type { FichiersLocaux } from './instantane'
import type { SyncExtras } from './syncExtras'

export const FICHIER_NOTES = 'notes.json'

/** Nights away and histories are by day, too. */
const sontNotes = estParJour((note) => typeof note !== 'boolean' && typeof note !== 'object')

/** Raises when the file cannot be read: a change must not start from nothing. */
export const lireNotes = async (numeroCarte: NumeroCarte) =>
  (await lireObjet(numeroCarte, FICHIER_NOTES, 'Fichier de notes invalide', sontNotes)) as Record<string, string>

/** A side file of the driver, as his record describes it. */
export interface FichierDecrit {
  cle: keyof FichiersLocaux
  nom: FichierRetabli
  domaine: DomaineDonnees
  /** Undefined where the record says nothing of the file. */
  contenu: object | undefined
  /** Whether what stands in the file is its own, and not another file's. */
  estSien: (contenu: unknown) => contenu is object
}

const estVide = (contenu: object) => Object.keys(contenu).length === 0

export function decrireFichiers(extras: SyncExtras): FichierDecrit[] {
  const notes = Object.entries(extras.notes).flatMap(([jour, { text }]) => (text === null ? [] : [[jour, text]]))
  const marques = Object.entries(extras.decouches ?? {}).flatMap(([jour, { marque }]) => (marque ? [[jour, true]] : []))
  const conges = Object.entries(extras.conges ?? {})
    .flatMap(([id, { periode }]) => (periode ? [{ id, ...periode }] : []))
    .sort((a, b) => (a.dateDebut + a.id < b.dateDebut + b.id ? -1 : 1))
  const grille = extras.salaire?.grille
  // Other computers may still send what a card writes for an unknown position.
  const [positions, sites] = [assainirPositions(extras.placesGnss), assainirSites(extras.placesSites)]
  return [
    { cle: 'notes', nom: FICHIER_NOTES, domaine: 'notes', contenu: Object.fromEntries(notes), estSien: sontNotes },
    { cle: 'placesGnss', nom: FICHIER_GNSS, domaine: 'places', contenu: positions, estSien: sontPositions },
    { cle: 'placesSites', nom: FICHIER_SITES, domaine: 'places', contenu: sites, estSien: sontSites },
    {
      cle: 'decouches',
      nom: FICHIER_DECOUCHES,
      domaine: 'decouches',
      contenu: extras.decouches && Object.fromEntries(marques),
      estSien: sontMarques,
    },
    { cle: 'conges', nom: FICHIER_CONGES, domaine: 'conges', contenu: extras.conges && conges, estSien: sontConges },
    {
      cle: 'salaire',
      nom: FICHIER_SALAIRE,
      domaine: 'salaire',
      contenu: estGrille(grille) ? grille : undefined,
      estSien: estGrille,
    },
    {
      cle: 'corrections',
      nom: FICHIER_CORRECTIONS,
      domaine: 'corrections',
      contenu: extras.activityCorrections?.entries,
      estSien: sontCorrections,
    },
  ]
}

/** Writes the file as the record describes it. */
export async function ecrireFichier(numeroCarte: NumeroCarte, { cle, nom, contenu }: FichierDecrit): Promise<void> {
  await write(numeroCarte, nom, contenu)
  if (cle === 'salaire') reinitialiserCache()
}

/**
 * What the side files hold, and which of them had to be restored.
 *
 * One that is damaged or gone is first written again as the record describes it: taken for empty, it would delete on all
 * computers of the driver what he typed. The damaged one stays beside it.
 */
export async function lireFichiersLocaux(
  numeroCarte: NumeroCarte,
  extras: SyncExtras,
): Promise<{ fichiers: FichiersLocaux; retablis: FichierDecrit[] }> {
  const retablis: FichierDecrit[] = []
  const lus: Partial<Record<keyof FichiersLocaux, object>> = {}
  for (const decrit of decrireFichiers(extras)) {
    const { cle, nom, contenu, estSien } = decrit
    const chemin = await cheminFichier(numeroCarte, nom)
    const lu = await lireAttendu(chemin, estSien)
    lus[cle] = lu ?? contenu
    if (lu || (lu === null && estVide(contenu ?? {}))) continue
    if (lu === undefined) await conserverEndommage(chemin)
    if (contenu) await ecrireFichier(numeroCarte, decrit)
    else await hostBridge.deleteFile(chemin)
    retablis.push(decrit)
  }
  const { notes = {}, decouches = {}, conges = [], salaire = null, corrections = null } = lus as Partial<FichiersLocaux>
  const placesGnss = assainirPositions((lus.placesGnss ?? []) as unknown[])
  const placesSites = assainirSites((lus.placesSites ?? []) as unknown[])
  return { fichiers: { notes, placesGnss, placesSites, decouches, conges, salaire, corrections }, retablis }
}
