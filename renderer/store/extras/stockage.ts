import type { NumeroCarte } from '../../../shared/numeroCarte'
import { estConducteurConnu } from '../conducteurs'
import { FICHIER_CONGES, lireConges } from '../conges'
import { type CorrectionActivite, FICHIER_CORRECTIONS } from '../corrections'
import { FICHIER_DECOUCHES, lireDecouches } from '../decouches'
import { annoncer, type DomaineDonnees } from '../evenements'
import { lireIdDetection } from '../expenses/detection'
import { type RegistreFrais, registreFraisVide } from '../expenses/modele'
import { type BlocFrais, modifierRegistreFrais, type ValeurFrais } from '../expenses/registre'
import { estContenuInvalide, estObjet } from '../fichiers'
import { lireListe, lireObjet, read, write } from '../fichiersConducteur'
import { formeStable } from '../formeStable'
import { estJourCivil } from '../jourCivil'
import { assainirPositions, assainirSites, FICHIER_GNSS, FICHIER_SITES } from '../places'
import { type GrilleSalaire, reinitialiserCache } from '../salaire'
import { withDriverDataLock } from '../verrou'
import { actualiserExtras, revisionSuivante } from './instantane'
import { fusionnerRecu } from './reception'
import { emptyExtras, type SyncExtras } from './syncExtras'
import { validateExtras } from './validation'

/**
 * The record of a driver's side data in his folder, kept in step with his side files.
 *
 * The files are what the program works with; the record knows when each entry changed, for the synchronisation. The
 * expense registry has no file of its own: it lives in the record alone.
 */
const FICHIER = 'sync_extras.json'
const FICHIER_SALAIRE = 'salaire.json'
export const FICHIER_NOTES = 'notes.json'

/** Raises when the file cannot be read: a change must not start from nothing. */
export const lireNotes = async (numeroCarte: NumeroCarte) =>
  (await lireObjet(numeroCarte, FICHIER_NOTES, 'Fichier de notes invalide')) as Record<string, string>

export const loadLocalExtras = (numeroCarte: NumeroCarte): Promise<SyncExtras> =>
  withDriverDataLock(numeroCarte, () => loadUnlocked(numeroCarte))

/** The record as the files are now, written when it changed. The caller holds the driver's lock. */
async function loadUnlocked(numeroCarte: NumeroCarte): Promise<SyncExtras> {
  const stocke = await read(numeroCarte, FICHIER, null)
  const precedent = validateExtras(stocke ?? emptyExtras(numeroCarte), numeroCarte)
  const actuel = actualiserExtras(precedent, await lireFichiers(numeroCarte), {
    premier: stocke === null,
    maintenant: Date.now(),
  })
  const extras = validateExtras(actuel, numeroCarte)
  const aChange = JSON.stringify(extras) !== JSON.stringify(stocke)
  // Whoever still works for a driver who was just deleted must not bring his folder back.
  if (aChange && (await estConducteurConnu(numeroCarte))) await write(numeroCarte, FICHIER, extras)
  return extras
}

async function lireFichiers(numeroCarte: NumeroCarte) {
  const salaire = await read(numeroCarte, FICHIER_SALAIRE, null)
  if (salaire !== null && !estObjet(salaire)) throw new Error('Fichier de grille de salaire invalide')
  const corrections = await read(numeroCarte, FICHIER_CORRECTIONS, null)
  if (corrections !== null && !Array.isArray(corrections)) throw new Error('Corrections locales invalides')
  return {
    notes: await lireNotes(numeroCarte),
    placesGnss: assainirPositions(await lireListe(numeroCarte, FICHIER_GNSS, LIEUX_INVALIDES)),
    placesSites: assainirSites(await lireListe(numeroCarte, FICHIER_SITES, LIEUX_INVALIDES)),
    decouches: await lireDecouches(numeroCarte),
    conges: await lireConges(numeroCarte),
    salaire: salaire as GrilleSalaire | null,
    corrections: corrections as CorrectionActivite[] | null,
  }
}

const LIEUX_INVALIDES = 'Format de synchronisation des notes et lieux invalide'

/** The account from which a record comes, or to which it just went. */
export interface EchangeExtras {
  userId: string
  /** The corrections that were here when the record was made: what changed meanwhile is newer than the record. */
  corrections?: readonly CorrectionActivite[]
}

/** Merges a received record, validated for its card, with what is here, and brings the side files up to date. */
export function saveReceivedExtras(recu: SyncExtras, echange?: EchangeExtras): Promise<SyncExtras> {
  const numeroCarte = recu.cardNumber
  return withDriverDataLock(numeroCarte, async () => {
    const avant = await loadUnlocked(numeroCarte)
    const echangees = echange && (echange.corrections ?? (await lireCorrectionsEchangees(numeroCarte, echange.userId)))
    const extras = fusionnerRecu(recu, avant, echangees)
    if (!(await estConducteurConnu(numeroCarte))) return extras

    const domaines = new Set<DomaineDonnees>()
    for (const [fichier, domaine, contenu] of projeter(extras)) {
      if (contenu === undefined) continue
      const siAbsent = domaine === 'corrections' ? [] : null
      if (formeStable(await read(numeroCarte, fichier, siAbsent)) === formeStable(contenu)) continue
      await write(numeroCarte, fichier, contenu)
      domaines.add(domaine)
      if (domaine === 'salaire') reinitialiserCache()
    }
    await write(numeroCarte, FICHIER, extras)
    // Last: were it there without the received corrections, they would look deleted.
    if (echange) await write(numeroCarte, FICHIER_ECHANGE, decrireEchange(recu, echange.userId))

    if (formeStable(avant.frais) !== formeStable(extras.frais)) annoncer('velmora:frais-changed', numeroCarte)
    if (domaines.size > 0) {
      const extrasSeulement = !domaines.has('corrections')
      annoncer('velmora:data-refreshed', { numeroCarte, extrasSeulement, domaines: [...domaines] })
    }
    return extras
  })
}

/** The corrections on which this computer and an account last agreed: they go with the driver's folder. */
const FICHIER_ECHANGE = 'corrections_echangees.json'

const decrireEchange = ({ activityCorrections }: SyncExtras, userId: string) => ({
  userId,
  entries: activityCorrections?.entries ?? [],
})

export async function lireCorrectionsEchangees(
  numeroCarte: NumeroCarte,
  userId: string,
): Promise<CorrectionActivite[]> {
  const echange = await read(numeroCarte, FICHIER_ECHANGE, null).catch((erreur) => {
    if (!estContenuInvalide(erreur)) throw erreur
  })
  const estSien = estObjet(echange) && echange.userId === userId && Array.isArray(echange.entries)
  return estSien ? (echange.entries as CorrectionActivite[]) : []
}

/** The side files that the record describes; no content where it says nothing of a file. */
function projeter(extras: SyncExtras): [fichier: string, domaine: DomaineDonnees, contenu: unknown][] {
  const notes = Object.entries(extras.notes).flatMap(([jour, { text }]) => (text === null ? [] : [[jour, text]]))
  const marques = Object.entries(extras.decouches ?? {}).flatMap(([jour, { marque }]) => (marque ? [[jour, true]] : []))
  const conges = Object.entries(extras.conges ?? {})
    .flatMap(([id, { periode }]) => (periode ? [{ id, ...periode }] : []))
    .sort((a, b) => (a.dateDebut + a.id < b.dateDebut + b.id ? -1 : 1))
  return [
    [FICHIER_NOTES, 'notes', Object.fromEntries(notes)],
    // Other computers may still send what a card writes for an unknown position.
    [FICHIER_GNSS, 'places', assainirPositions(extras.placesGnss)],
    [FICHIER_SITES, 'places', assainirSites(extras.placesSites)],
    [FICHIER_DECOUCHES, 'decouches', extras.decouches && Object.fromEntries(marques)],
    [FICHIER_CONGES, 'conges', extras.conges && conges],
    [FICHIER_SALAIRE, 'salaire', extras.salaire?.grille],
    [FICHIER_CORRECTIONS, 'corrections', extras.activityCorrections?.entries],
  ]
}

export async function chargerRegistreFrais(numeroCarte: NumeroCarte): Promise<RegistreFrais> {
  return (await loadLocalExtras(numeroCarte)).frais ?? registreFraisVide()
}

/** Adds a revision to an expense line or rate table; `null` deletes it. */
export async function enregistrerRevisionFrais<Bloc extends BlocFrais>(
  numeroCarte: NumeroCarte,
  bloc: Bloc,
  id: string,
  parents: readonly string[],
  valeur: ValeurFrais<Bloc> | null,
): Promise<RegistreFrais> {
  // A night away that was detected from its mark would be detected again: the mark goes with the expense.
  const detection = bloc === 'lignes' && valeur === null ? lireIdDetection(id) : null
  const jour = detection?.type === 'decoucher' && estJourCivil(detection.jour) ? detection.jour : null
  const registre = await withDriverDataLock(numeroCarte, async () => {
    const extras = await loadUnlocked(numeroCarte)
    const maintenant = Date.now()
    const actuel = extras.frais ?? registreFraisVide()
    const frais = modifierRegistreFrais(actuel, bloc, id, parents, valeur, crypto.randomUUID(), maintenant)
    if (jour) await effacerMarqueAvecFrais(extras, frais, jour, maintenant)
    else await write(numeroCarte, FICHIER, { ...extras, frais })
    return frais
  })
  annoncer('velmora:frais-changed', numeroCarte)
  if (jour) annoncer('velmora:data-refreshed', { numeroCarte, extrasSeulement: true })
  annoncer('velmora:extras-changed', { numeroCarte })
  return registre
}

/** Both files change, or neither. */
async function effacerMarqueAvecFrais(extras: SyncExtras, frais: RegistreFrais, jour: string, maintenant: number) {
  const { cardNumber, decouches } = extras
  const marques = await lireDecouches(cardNumber)
  const { [jour]: _effacee, ...restantes } = marques
  await write(cardNumber, FICHIER_DECOUCHES, restantes)
  const effacement = { marque: false, updatedAt: revisionSuivante(maintenant, decouches?.[jour]) }
  try {
    await write(cardNumber, FICHIER, { ...extras, frais, decouches: { ...decouches, [jour]: effacement } })
  } catch (erreur) {
    await write(cardNumber, FICHIER_DECOUCHES, marques).catch((echec) => {
      console.error('Découché non rétabli:', echec)
    })
    throw erreur
  }
}

/** For the parts that load them on demand. */
export const syncExtrasStorage = Object.freeze({
  chargerRegistreFrais,
  enregistrerRevisionFrais,
  loadLocalExtras,
  saveReceivedExtras,
})
