import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { MINUTES_JOUR } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { enregistrerCache } from './caches'
import { cheminDans } from './chemins'
import { obtenirDateHeure } from './dateHeure'
import { corrigerDistanceMinuitHistorique } from './distances'
import { annoncer } from './evenements'
import { estContenuInvalide, estObjet, obtenirCheminDossierConducteur, obtenirCheminExports } from './fichiers'
import { lireDernierHistorique, listerParHorodatage } from './historique'
import { trierParHorodatageDecroissant } from './horodatage'

/**
 * A driver's history when its newest file may be damaged: then the newest copy that can be read stands in for it, from
 * the older files and the backups, until the next reading writes a new one.
 */
export interface HistoriqueLisible {
  /** Null when nothing that could be read is left. */
  historique: ActivitesParJour | null
  /** Local time of the copy; absent when nothing is wrong. */
  copieDu?: Date
}

/** Damaged content, or a disk that fails: trying again later changes nothing. Any other failure may pass. */
export const estIllisible = (erreur: unknown): boolean =>
  estContenuInvalide(erreur) || (erreur instanceof Error && /\bEIO\b/.test(erreur.message))

/** Null in place of what will never be read. What is only busy raises: without it the driver would lose years. */
function passerIllisible(erreur: unknown): null {
  if (estIllisible(erreur)) return null
  throw erreur
}

/** What the folder's newest history tells; undefined when it has none. A file that is only busy raises. */
export async function lireHistoriqueLisible(dossier: string): Promise<HistoriqueLisible | undefined> {
  const contenu = await lireDernierHistorique(dossier, 'activites_traitees_').catch(passerIllisible)
  if (contenu === undefined) return undefined
  return estObjet(contenu) ? { historique: sansIntrus(contenu) } : lireCopie(dossier)
}

/** The last copy read: it is as long as the history, and every page asks for it. */
let derniere: { dossier: string; nom: string; lue: HistoriqueLisible } | undefined
enregistrerCache(() => {
  derniere = undefined
})

/** The newest readable copy of a history whose newest file is damaged. */
export async function lireCopie(dossier: string): Promise<HistoriqueLisible> {
  const sauvegardes = cheminDans(dossier, 'backups')
  const [endommage = '', ...anciens] = await listerParHorodatage(dossier, 'activites_traitees_*.json')
  if (derniere?.dossier === dossier && derniere.nom === endommage) return derniere.lue
  const copies = await listerParHorodatage(sauvegardes, '*activites_traitees_*.json').catch(passerIllisible)
  const chemins = new Map([
    ...(copies ?? []).map((nom) => [nom, cheminDans(sauvegardes, nom)] as const),
    ...anciens.map((nom) => [nom, cheminDans(dossier, nom)] as const),
  ])
  let lue: HistoriqueLisible = { historique: null }
  for (const nom of trierParHorodatageDecroissant([...chemins.keys()])) {
    const contenu = await hostBridge.readJsonFile(chemins.get(nom)!).catch(passerIllisible)
    if (!estObjet(contenu)) continue
    lue = { historique: sansIntrus(contenu), copieDu: dater(nom) }
    break
  }
  console.warn(`[historique] ${endommage} illisible, copie retenue:`, lue.copieDu ?? 'aucune')
  derniere = { dossier, nom: endommage, lue }
  return lue
}

function dater(nom: string): Date {
  const [annee = 0, mois = 1, jour = 1, heure = 0, minute = 0] = (
    /(\d{4})(\d{2})(\d{2})_(\d{2})(\d{2})/.exec(nom)?.slice(1) ?? []
  ).map(Number)
  return new Date(annee, mois - 1, jour, heure, minute)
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
  const jours = Object.values(contenu)
  const activites = jours.filter((jour): jour is ActiviteCarte[] => Array.isArray(jour)).flat()
  const lecture = { activites: trierParDebutLocal(activites), entiere: jours.every(Array.isArray) }
  lectures.set(contenu, lecture)
  return lecture
}

function trierParDebutLocal(activites: readonly ActiviteCarte[]): ActiviteCarte[] {
  return activites
    .map((activite) => ({ activite: corrigerDistanceMinuitHistorique(activite), debut: +obtenirDateHeure(activite) }))
    .sort((a, b) => a.debut - b.debut)
    .map(({ activite }) => activite)
}
