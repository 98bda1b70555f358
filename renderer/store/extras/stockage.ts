import type { NumeroCarte } from '../../../shared/numeroCarte'
import { estConducteurConnu } from '../conducteurs'
import { FICHIER_DECOUCHES, lireDecouches } from '../decouches'
import { annoncer, type DomaineDonnees } from '../evenements'
import { lireIdDetection } from '../expenses/detection'
import { type RegistreFrais, registreFraisVide } from '../expenses/modele'
import { type BlocFrais, fusionnerRegistresFrais, modifierRegistreFrais, type ValeurFrais } from '../expenses/registre'
import { validerRegistreFrais } from '../expenses/validation'
import { conserverEndommage, estContenuInvalide, estObjet, lireAttendu } from '../fichiers'
import { cheminFichier, FICHIER_RECORD as FICHIER, read, write } from '../fichiersConducteur'
import { formeStable } from '../formeStable'
import { estJourCivil } from '../jourCivil'
import { withDriverDataLock } from '../verrou'
import { decrireFichiers, ecrireFichier, type FichierDecrit, lireFichiersLocaux } from './fichiersLocaux'
import { actualiserExtras, revisionSuivante } from './instantane'
import { fusionnerRecu } from './reception'
import { emptyExtras, type SyncCorrections, type SyncExtras } from './syncExtras'
import { validateExtras } from './validation'

/**
 * The record of a driver's side data in his folder, kept in step with his side files.
 *
 * The files are what the program works with; the record knows when each entry changed, for the synchronisation, and
 * restores a file that was damaged. The expense registry has no file of its own: it lives in the record alone. So there
 * is a copy of the record, which each save writes first, and the record last.
 */
const FICHIER_COPIE = 'sync_extras_copie.json'

export const loadLocalExtras = (numeroCarte: NumeroCarte): Promise<SyncExtras> =>
  withDriverDataLock(numeroCarte, () => loadUnlocked(numeroCarte))

/** The record as the files are now, written when it changed. The caller holds the driver's lock. */
async function loadUnlocked(numeroCarte: NumeroCarte): Promise<SyncExtras> {
  const copie = await lireOuEcarter(numeroCarte, FICHIER_COPIE)
  const stocke = await lireOuEcarter(numeroCarte, FICHIER)
  const connu = joindre(stocke, copie)
  const precedent = validateExtras(connu ?? emptyExtras(numeroCarte), numeroCarte)
  const { fichiers, retablis } = await lireFichiersLocaux(numeroCarte, precedent)
  annoncerRetablis(numeroCarte, retablis, stocke === undefined)

  const etat = { premier: !connu, maintenant: Date.now(), copie }
  const extras = validateExtras(actualiserExtras(precedent, fichiers, etat), numeroCarte)
  const texte = JSON.stringify(extras)
  const estAJour = [copie, stocke].every((record) => JSON.stringify(record) === texte)
  // Whoever still works for a driver who was just deleted must not bring his folder back.
  if (!estAJour && (await estConducteurConnu(numeroCarte))) await ecrireRecord(extras)
  return extras
}

/**
 * The record, or its copy in its place. The expenses of both count: none of their revisions is ever taken back, so one
 * that only the copy knows was lost when somebody put an older record back.
 */
function joindre(stocke: SyncExtras | null | undefined, copie: SyncExtras | null | undefined) {
  if (!stocke || !copie?.frais) return stocke ?? copie
  // Nearly always: joining years of expenses takes a tenth of a second, after each edit.
  if (JSON.stringify(stocke.frais) === JSON.stringify(copie.frais)) return stocke
  try {
    return { ...stocke, frais: fusionnerRegistresFrais(stocke.frais, copie.frais) }
  } catch (erreur) {
    console.warn('Copie des frais ignorée:', erreur)
    return stocke
  }
}

/** One after the other: at any moment at least one of the two files is whole. */
async function ecrireRecord(extras: SyncExtras): Promise<void> {
  await write(extras.cardNumber, FICHIER_COPIE, extras)
  await write(extras.cardNumber, FICHIER, extras)
}

/** The record as one of its two files holds it: null when the file is missing, undefined when it is damaged. */
async function lireRecord(numeroCarte: NumeroCarte, fichier: string): Promise<SyncExtras | null | undefined> {
  const lire = async (nom: string) => lireAttendu(await cheminFichier(numeroCarte, nom), estRecord)
  const record = await lire(fichier)
  if (!record || record.cardNumber === numeroCarte) return record
  // Another driver's, unless both files name that card: then he renamed the folder after he got a new one.
  const autre = await lire(fichier === FICHIER ? FICHIER_COPIE : FICHIER)
  return autre?.cardNumber === record.cardNumber ? { ...record, cardNumber: numeroCarte } : undefined
}

const estRecord = (contenu: unknown): contenu is SyncExtras =>
  estObjet(contenu) && typeof contenu.cardNumber === 'string' && estObjet(contenu.notes)

/** The same; a damaged file leaves its place, once there is a copy of it. */
async function lireOuEcarter(numeroCarte: NumeroCarte, fichier: string): Promise<SyncExtras | null | undefined> {
  const record = await lireRecord(numeroCarte, fichier)
  if (record === undefined) {
    const chemin = await cheminFichier(numeroCarte, fichier)
    await conserverEndommage(chemin)
    await hostBridge.deleteFile(chemin)
  }
  return record
}

function annoncerRetablis(numeroCarte: NumeroCarte, retablis: readonly FichierDecrit[], recordEndommage: boolean) {
  const fichiers = retablis.map(({ nom }) => nom)
  if (recordEndommage) fichiers.unshift(FICHIER)
  if (fichiers.length === 0) return
  annoncer('velmora:files-restored', { fichiers })
  if (recordEndommage) annoncer('velmora:frais-changed', numeroCarte)
  annoncerDomaines(numeroCarte, new Set(retablis.map(({ domaine }) => domaine)))
}

/** Tells the pages which side files were written. */
function annoncerDomaines(numeroCarte: NumeroCarte, domaines: ReadonlySet<DomaineDonnees>) {
  if (domaines.size === 0) return
  const extrasSeulement = !domaines.has('corrections')
  annoncer('velmora:data-refreshed', { numeroCarte, extrasSeulement, domaines: [...domaines] })
}

/** Where a record comes from, or just went. */
export interface EchangeExtras {
  userId: string
  /** The driver's folder in that account. */
  dossier: string
}

/**
 * Merges a received record, validated for its card, with what is here, and brings the side files up to date.
 *
 * `base` is what was here when the record was made, if it was made here: what changed meanwhile is newer than the record.
 */
export function saveReceivedExtras(recu: SyncExtras, echange?: EchangeExtras, base?: SyncExtras): Promise<SyncExtras> {
  const numeroCarte = recu.cardNumber
  return withDriverDataLock(numeroCarte, async () => {
    const avant = await loadUnlocked(numeroCarte)
    const echangees = base
      ? { entries: base.activityCorrections?.entries ?? [], updatedAt: 0 }
      : echange && (await lireCorrectionsEchangees(numeroCarte, echange))
    const extras = fusionnerRecu(recu, avant, echangees)
    if (!(await estConducteurConnu(numeroCarte))) return extras

    await write(numeroCarte, FICHIER_COPIE, extras)
    const domaines = new Set<DomaineDonnees>()
    for (const decrit of decrireFichiers(extras)) {
      const { nom, domaine, contenu } = decrit
      if (contenu === undefined) continue
      const siAbsent = domaine === 'corrections' ? [] : null
      if (formeStable(await read(numeroCarte, nom, siAbsent)) === formeStable(contenu)) continue
      await ecrireFichier(numeroCarte, decrit)
      domaines.add(domaine)
    }
    await write(numeroCarte, FICHIER, extras)
    // Last: were it there without the received corrections, they would look deleted.
    if (echange) await noterCorrectionsEchangees(recu, echange)

    if (formeStable(avant.frais) !== formeStable(extras.frais)) annoncer('velmora:frais-changed', numeroCarte)
    annoncerDomaines(numeroCarte, domaines)
    return extras
  })
}

/**
 * The corrections on which this computer and an account last agreed, one list for each folder there: another surname on
 * a new card means another folder. The file goes with the driver's own folder.
 */
const FICHIER_ECHANGE = 'corrections_echangees.json'

type CorrectionsEchangees = EchangeExtras & SyncCorrections

export async function lireCorrectionsEchangees(
  numeroCarte: NumeroCarte,
  echange: EchangeExtras,
): Promise<SyncCorrections | null> {
  return (await lireEchanges(numeroCarte)).find(estDe(echange)) ?? null
}

/** The driver's folders in an account with which this computer has exchanged: each surname on his cards has its own. */
export const lireDossiersEchanges = async (numeroCarte: NumeroCarte, userId: string): Promise<string[]> =>
  (await lireEchanges(numeroCarte)).filter((connu) => connu.userId === userId).map(({ dossier }) => dossier)

async function noterCorrectionsEchangees(recu: SyncExtras, { userId, dossier }: EchangeExtras): Promise<void> {
  const { entries = [], updatedAt = 0 } = recu.activityCorrections ?? {}
  const autres = (await lireEchanges(recu.cardNumber)).filter((connu) => !estDe({ userId, dossier })(connu))
  await write(recu.cardNumber, FICHIER_ECHANGE, [...autres, { userId, dossier, updatedAt, entries }])
}

const estDe = (echange: EchangeExtras) => (connu: CorrectionsEchangees) =>
  connu.userId === echange.userId && connu.dossier === echange.dossier

/** What is no such list counts as none: both sides then keep all their corrections. */
async function lireEchanges(numeroCarte: NumeroCarte): Promise<CorrectionsEchangees[]> {
  const connus = await read(numeroCarte, FICHIER_ECHANGE, []).catch((erreur) => {
    if (!estContenuInvalide(erreur)) throw erreur
  })
  if (!Array.isArray(connus)) return []
  return connus.filter((connu) => Number.isFinite(connu?.updatedAt) && Array.isArray(connu.entries))
}

/** Asks the record alone: whatever is wrong with another file, or with the disk, hides no expense. */
export async function chargerRegistreFrais(numeroCarte: NumeroCarte): Promise<RegistreFrais> {
  const stocke = await lireRecord(numeroCarte, FICHIER)
  const copie = await lireRecord(numeroCarte, FICHIER_COPIE).catch((erreur) => {
    if (!stocke) throw erreur
    return null // only busy: the next change waits for it
  })
  const extras = joindre(stocke, copie)
  if (extras?.frais) return validerRegistreFrais(extras.frais)
  if (!extras && (stocke === undefined || extras === undefined)) throw new Error('Registre de frais invalide')
  return registreFraisVide()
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
    try {
      if (jour) await effacerMarqueAvecFrais(extras, frais, jour, maintenant)
      else await ecrireRecord({ ...extras, frais })
    } catch (erreur) {
      // The driver will save it again: the revision that the copy already holds would stand against that one.
      await write(numeroCarte, FICHIER_COPIE, extras).catch((echec) => {
        console.error('Copie des frais non rétablie:', echec)
      })
      throw erreur
    }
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
  const effacement = { marque: false, updatedAt: revisionSuivante(maintenant, decouches?.[jour]) }
  const nouveaux = { ...extras, frais, decouches: { ...decouches, [jour]: effacement } }
  await write(cardNumber, FICHIER_COPIE, nouveaux)
  await write(cardNumber, FICHIER_DECOUCHES, restantes)
  try {
    await write(cardNumber, FICHIER, nouveaux)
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
