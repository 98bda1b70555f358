import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { MINUTES_JOUR } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { enregistrerCache } from './caches'
import { cheminDans, separerChemin } from './chemins'
import { estJournee, jours } from './couverture'
import { obtenirDateHeure } from './dateHeure'
import { corrigerDistanceMinuitHistorique } from './distances'
import { annoncer } from './evenements'
import { estContenuInvalide, estObjet, obtenirCheminDossierConducteur, obtenirCheminExports } from './fichiers'
import { dossierSauvegardes, lireDernierHistorique, listerParHorodatage } from './historique'
import { lireHorodatage, trierParHorodatageDecroissant } from './horodatage'
import { dateKey } from './jourCivil'

/**
 * A driver's history when its newest file may be damaged or gone: then the newest copy that can be read stands in for it,
 * from the older files and the backups, until the next reading writes a new one.
 */
export interface HistoriqueLisible {
  /** Null when nothing that could be read is left. */
  historique: ActivitesParJour | null
  /** Local time of the copy; absent when nothing is wrong. */
  copieDu?: Date
}

/**
 * Whether a file holds a history: at least one day with something in it. Velmora writes no other, so an empty object or
 * a driver's settings took the place of one.
 */
export const estHistorique = (contenu: unknown): contenu is Record<string, unknown> =>
  estObjet(contenu) && Object.entries(contenu).some(([jour, activites]) => dateKey(jour) && estJournee(activites))

/** Damaged content, or a disk that fails: trying again later changes nothing. Any other failure may pass. */
export const estIllisible = (erreur: unknown): boolean =>
  estContenuInvalide(erreur) || (erreur instanceof Error && /\bEIO\b/.test(erreur.message))

/** Null in place of what will never be read. What is only busy raises: without it the driver would lose years. */
function passerIllisible(erreur: unknown): null {
  if (estIllisible(erreur)) return null
  throw erreur
}

/** What the folder's newest history tells; undefined for a new driver. A file that is only busy raises. */
export async function lireHistoriqueLisible(dossier: string): Promise<HistoriqueLisible | undefined> {
  const contenu = await lireDernierHistorique(dossier, 'activites_traitees_').catch(passerIllisible)
  if (!estHistorique(contenu)) return lireCopie(dossier)
  const historique = sansIntrus(contenu)
  const { nom: carte } = separerChemin(dossier)
  if (nomme(historique, [carte])) return { historique }
  // Another driver's file took the place of his. Or he renamed the folder after he got a new card: no copy names it then.
  const copie = await lireCopie(dossier)
  return copie?.historique && nomme(copie.historique, [carte]) ? copie : { historique }
}

/** Whether a history holds a record of one of these cards; records without a card number are anybody's. */
export const nomme = (historique: ActivitesParJour, cartes: readonly string[]): boolean =>
  jours(historique).some(([, activites]) =>
    activites.some(({ NumeroCarteConduite: carte }) => !carte || cartes.includes(carte)),
  )

export const listerCartes = (historique: ActivitesParJour): string[] => [
  ...new Set(
    jours(historique).flatMap(([, activites]) => activites.map((activite) => activite.NumeroCarteConduite || '')),
  ),
]

/** The last copy read: it is as long as the history, and every page asks for it. */
let derniere: { copies: string; lue: HistoriqueLisible } | undefined
enregistrerCache(() => {
  derniere = undefined
})

/** The newest readable copy of a history whose newest file is damaged or gone; undefined where there never was one. */
export async function lireCopie(dossier: string): Promise<HistoriqueLisible | undefined> {
  const sauvegardes = dossierSauvegardes(dossier)
  const [endommage, ...anciens] = await listerParHorodatage(dossier, 'activites_traitees_*.json')
  const copies = await listerParHorodatage(sauvegardes, '*activites_traitees_*.json').catch(passerIllisible)
  if (!endommage && copies?.length === 0) return undefined
  const chemins = new Map([
    ...(copies ?? []).map((nom) => [nom, cheminDans(sauvegardes, nom)] as const),
    ...anciens.map((nom) => [nom, cheminDans(dossier, nom)] as const),
  ])
  const cle = [...chemins.values()].join('\n')
  if (derniere?.copies === cle) return derniere.lue
  for (const nom of trierParHorodatageDecroissant([...chemins.keys()])) {
    const contenu = await hostBridge.readJsonFile(chemins.get(nom)!).catch(passerIllisible)
    if (!estHistorique(contenu)) continue
    const lue = { historique: sansIntrus(contenu), copieDu: new Date(lireHorodatage(nom)) }
    console.warn(`[historique] ${endommage ?? dossier} illisible, copie retenue:`, nom)
    derniere = { copies: cle, lue }
    return lue
  }
  console.warn(`[historique] ${endommage ?? dossier} illisible, aucune copie`)
  return { historique: null }
}

/**
 * The newest backup, when it holds a day that the driver's history doesn't: somebody put an older version of the file
 * back. A history written after the backup is taken as it is.
 */
export async function lireSauvegardeOubliee(
  dossier: string,
  connu: ActivitesParJour,
): Promise<ActivitesParJour | undefined> {
  const [historique = ''] = await listerParHorodatage(dossier, 'activites_traitees_*.json')
  const sauvegardes = dossierSauvegardes(dossier)
  try {
    const noms = await listerParHorodatage(sauvegardes, 'activites_traitees_*.json')
    // A short history and its backup can bear the same second.
    const recentes = trierParHorodatageDecroissant([...noms, historique])
    for (const nom of recentes.slice(0, recentes.lastIndexOf(historique))) {
      const contenu = await hostBridge.readJsonFile(cheminDans(sauvegardes, nom)).catch(passerIllisible)
      if (!estHistorique(contenu)) continue
      const sauvegarde = sansIntrus(contenu)
      return jours(sauvegarde).some(([jour]) => !estJournee(connu[jour])) ? sauvegarde : undefined
    }
  } catch (erreur) {
    // Its days are not lost: no backup is deleted before the history knows them all.
    console.warn('[historique] Sauvegarde ignorée:', erreur)
  }
  return undefined
}

const saines = new WeakMap<object, ActivitesParJour>()

/** The same history without entries that are no records: one of them would hide all days. */
export function sansIntrus(contenu: Record<string, unknown>): ActivitesParJour {
  const connue = saines.get(contenu)
  if (connue) return connue
  const sain = { ...contenu }
  let intrus = 0
  for (const [jour, activites] of Object.entries(contenu)) {
    if (!Array.isArray(activites)) continue
    const records = activites.filter(estRecord)
    if (records.length === activites.length) continue
    sain[jour] = records
    intrus += activites.length - records.length
  }
  if (intrus > 0) console.warn('[historique] Entrées illisibles ignorées:', intrus)
  const retenu = (intrus > 0 ? sain : contenu) as ActivitesParJour
  saines.set(contenu, retenu)
  return retenu
}

const estRecord = (activite: unknown): activite is ActiviteCarte => {
  if (!estObjet(activite)) return false
  const { Date: jour, DateTimeLocal, DateTimeUTC, Activite, Vehicule, DureeMinutes } = activite
  const dates = [jour, DateTimeLocal, DateTimeUTC]
  const noms = [Activite, estObjet(Vehicule) ? Vehicule.Immatriculation : null]
  return (
    [...dates, ...noms].every((texte) => typeof (texte ?? '') === 'string') &&
    !dates.some((date) => AUTRE_EPOQUE.test(date as string)) &&
    !(Number(DureeMinutes) > DUREE_MAX)
  )
}

/** The figures look at every hour of a record: one that went on for centuries would keep the pages busy for ever. */
export const DUREE_MAX = 31 * MINUTES_JOUR
const AUTRE_EPOQUE = /^(?!19|20)[-+]?\d{4,}-\d\d-/

/**
 * All records of the driver's history, in the order of their local start.
 *
 * A history that cannot be read shows as empty, unless `strict` asks to tell the two apart.
 */
export async function chargerActivitesDepuisJson(
  numeroCarte?: NumeroCarte | null,
  { strict = false }: { strict?: boolean } = {},
): Promise<ActiviteCarte[]> {
  try {
    const dossier = numeroCarte ? await obtenirCheminDossierConducteur(numeroCarte) : await obtenirCheminExports()
    const lu = await lireHistoriqueLisible(dossier)
    if (lu?.copieDu && !annoncees.has(lu)) {
      annoncees.add(lu)
      annoncer('velmora:history-from-copy', { date: lu.copieDu })
    }
    const contenu = lu ? lu.historique : await lireDernierHistorique(dossier, 'activites_parsees_')
    if (contenu === undefined) return []
    if (!estObjet(contenu)) throw new Error('Activités illisibles')
    const { activites, entiere } = mettreEnOrdre(sansIntrus(contenu))
    if (strict && !entiere) throw new Error('Activités illisibles')
    return activites
  } catch (erreur) {
    console.error('Erreur lors du chargement des activités:', erreur)
    if (strict) throw erreur
    return []
  }
}

/** The driver is told once of each copy. */
const annoncees = new WeakSet<HistoriqueLisible>()

interface Lecture {
  activites: ActiviteCarte[]
  /** False when something else than lists of records stood among the days. */
  entiere: boolean
}

/** The same list for the same file, so that what others computed from it still holds. */
const lectures = new WeakMap<object, Lecture>()

function mettreEnOrdre(contenu: Record<string, unknown>): Lecture {
  const connue = lectures.get(contenu)
  if (connue) return connue
  const listes = Object.values(contenu)
  const activites = listes.filter((liste): liste is ActiviteCarte[] => Array.isArray(liste)).flat()
  const lecture = { activites: trierParDebutLocal(activites), entiere: listes.every(Array.isArray) }
  lectures.set(contenu, lecture)
  return lecture
}

function trierParDebutLocal(activites: readonly ActiviteCarte[]): ActiviteCarte[] {
  return activites
    .map((activite) => ({ activite: corrigerDistanceMinuitHistorique(activite), debut: +obtenirDateHeure(activite) }))
    .sort((a, b) => a.debut - b.debut)
    .map(({ activite }) => activite)
}
