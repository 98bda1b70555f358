import type { ActivitesParJour } from '../../../shared/activiteCarte'
import type { NumeroCarte } from '../../../shared/numeroCarte'
import { packSync, type SyncBundle, unpackSync } from '../../store/extras/paquet'
import { fusionnerRecu } from '../../store/extras/reception'
import type { SyncCorrections, SyncExtras } from '../../store/extras/syncExtras'
import { formeStable } from '../../store/formeStable'
import { fusionnerHistoriques } from '../../store/fusionHistorique'
import { dateKey } from '../../store/jourCivil'
import { estHistorique, nomme, sansIntrus } from '../../store/lectureHistorique'

/**
 * The heavy steps of an exchange: four years take half a second to read, join and write. They run in a worker, so
 * bytes go in and come out, and nothing here needs a page.
 *
 * Each side keeps what it has, the other fills the gaps.
 */
export interface Preparation {
  carte: NumeroCarte
  fuseau: string
  /** What the account holds; null without a copy. */
  copie: Uint8Array | null
  /** The side data of this computer, and the corrections on which it last agreed with the account. */
  extras: SyncExtras
  echangees: SyncCorrections | null
}

export interface Envoi {
  /** The side data of both. */
  extras: SyncExtras
  /** What goes up; null when the account holds it already, and without a single activity to carry the side data. */
  paquet: Uint8Array | null
  estVide: boolean
}

export interface HistoriqueLocal {
  /** The file as it is; already read when a copy stands in for it. */
  contenu: Uint8Array | ActivitesParJour
  /** When it was written, in ms; 0 when its name does not tell. */
  revision: number
}

function preparerEchange(
  { carte, fuseau, copie, extras: locaux, echangees }: Preparation,
  historique: HistoriqueLocal | null,
  renvoyer: boolean,
): Envoi & { notesDuCompte: SyncExtras['notes'] } {
  const nuage = copie === null ? null : lireCopie(copie, carte)
  const locales = historique && lireHistorique(historique.contenu, carte)
  const { activites, aChange } = nuage
    ? completer(nuage.activities, locales, fuseau)
    : { activites: locales ?? {}, aChange: locales !== null }

  const extras = nuage ? fusionnerRecu(nuage.extras, locaux, echangees) : { ...locaux }
  extras.activitiesUpdatedAt = nuage?.extras.activitiesUpdatedAt ?? 0
  if (aChange && historique) extras.activitiesUpdatedAt = Math.max(extras.activitiesUpdatedAt, historique.revision)

  const estVide = latestActivityDay(activites) === null
  const aEnvoyer = aChange || renvoyer || formeStable(nuage?.extras) !== formeStable(extras)
  const paquet = aEnvoyer && !estVide ? ecrireJson(packSync(activites, extras)) : null
  return { extras, estVide, paquet, notesDuCompte: nuage?.extras.notes ?? {} }
}

/** After a reading everything goes up: `lecture` with the days that only the account knows. */
function preparerLecture(
  { carte, fuseau, copie, extras: locaux, echangees }: Preparation,
  lecture: ActivitesParJour,
  revision: number,
): Envoi {
  const nuage = copie === null ? null : lireCopie(copie, carte)
  const { activites } = completer(unpackSync(lecture, carte).activities, nuage?.activities ?? null, fuseau)
  const extras = nuage ? fusionnerRecu(nuage.extras, locaux, echangees) : { ...locaux }
  extras.activitiesUpdatedAt = Math.max(nuage?.extras.activitiesUpdatedAt ?? 0, revision)
  return { extras, estVide: false, paquet: ecrireJson(packSync(activites, extras)) }
}

/** This computer's history with what only the copy knows; null when it knows everything. */
function completerHistorique(
  copie: Uint8Array,
  carte: NumeroCarte,
  fuseau: string,
  historique: HistoriqueLocal | null,
): ActivitesParJour | null {
  const locales = historique ? lireHistorique(historique.contenu, carte) : {}
  const { activites, aChange } = completer(locales, lireCopie(copie, carte).activities, fuseau)
  return aChange ? activites : null
}

const lireExtras = (copie: Uint8Array, carte: NumeroCarte) => {
  const { activities, extras } = lireCopie(copie, carte)
  return { extras, dernierJour: latestActivityDay(activities) }
}

const dernierJourLocal = ({ contenu }: HistoriqueLocal, carte: NumeroCarte) =>
  latestActivityDay(lireHistorique(contenu, carte))

function completer(activites: ActivitesParJour, autres: ActivitesParJour | null, fuseau: string) {
  if (!autres) return { activites, aChange: false }
  const { parJour, reintegres, completes } = fusionnerHistoriques(activites, [autres], fuseau)
  return { activites: parJour, aChange: reintegres.length + completes.length > 0 }
}

const lireCopie = (copie: Uint8Array, carte: NumeroCarte): SyncBundle => unpackSync(lireJson(copie), carte)

export const HISTORIQUE_ILLISIBLE = 'Historique illisible'

function lireHistorique(fichier: HistoriqueLocal['contenu'], carte: NumeroCarte): ActivitesParJour {
  let contenu: unknown
  try {
    contenu = fichier instanceof Uint8Array ? lireJson(fichier) : fichier
  } catch (cause) {
    throw new Error(HISTORIQUE_ILLISIBLE, { cause })
  }
  if (!estHistorique(contenu)) throw new Error(HISTORIQUE_ILLISIBLE)
  const historique = sansIntrus(contenu)
  // Another driver's days would reach all computers of this one: the page looks whether a copy is his.
  if (fichier instanceof Uint8Array && !nomme(historique, [carte])) throw new Error(HISTORIQUE_ILLISIBLE)
  return unpackSync(historique, carte).activities
}

const lireJson = (octets: Uint8Array): unknown => JSON.parse(new TextDecoder().decode(octets))
const ecrireJson = (valeur: unknown) => new TextEncoder().encode(JSON.stringify(valeur))

/** The last day that holds an activity. */
export function latestActivityDay(activites: object): string | null {
  const jours = Object.entries(activites).filter(
    ([jour, liste]) => dateKey(jour) && Array.isArray(liste) && liste.length,
  )
  return jours.reduce<string | null>((dernier, [jour]) => (dernier && dernier > jour ? dernier : jour), null)
}

export const travaux = { preparerEchange, preparerLecture, completerHistorique, lireExtras, dernierJourLocal }
