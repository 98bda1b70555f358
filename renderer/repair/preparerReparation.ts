/*
 * Works out what a repair of a driver's history would change, without storing anything. The zone
 * is checked and the records are rebuilt first; then the stored and the rebuilt records go through
 * the same analysis and statistics, with the same settings, manual corrections and clock reading,
 * so that differences come from the records alone. Two checks compare the results with the list of
 * corrections and throw if it doesn't account for them. What passes becomes a preview and the
 * request that carries the repair out. A caller may do the reconstruction beforehand and hand it
 * in, which saves doing it twice.
 */
import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import type { HistoryRepairRequest, HistoryRepairSnapshot } from '../../shared/bridge/reparation'
import { fuseauParDefaut, fuseauValide, instant } from '../../shared/fuseaux'
import { estCoherente } from '../../shared/reconstructionHistorique'
import { type HistoryRepairDetail, reconstruireHistorique } from '../../shared/reparationHistorique'
import { analyserInfractions } from '../analysis/engine/analyserInfractions'
import type { EvenementReglementaire } from '../analysis/engine/evenement'
import { choisirActes } from '../analysis/entrees'
import { calculerStatistiquesAvancees } from '../statistics/calculerStatistiquesAvancees'
import type { StatistiquesAvancees } from '../statistics/statistiquesAvancees'
import { calculerVelmoScore } from '../statistics/velmoScore'
import { appliquerOverrides, type CorrectionActivite } from '../store/corrections'
import { corrigerDistanceMinuitHistorique } from '../store/distances'
import { sansIntrus } from '../store/lectureHistorique'
import { creerParametresParDefaut, type ParametresEnregistres } from '../store/parametres'
import { VERSION_REPARATION } from './reponses'

/** What a repair would change, for the driver to judge, and the request that does it. */
export interface ApercuReparation {
  /**
   * Holds the snapshot that the preview was made from as well as the rebuilt records, so the two
   * stay together.
   */
  request: HistoryRepairRequest
  details: HistoryRepairDetail[]
  /** Starts of the records that still disagree after the repair. */
  restants: string[]
  /** Minutes of rest, availability, work and driving. */
  tempsAvant: number[]
  tempsApres: number[]
  avantStats: StatistiquesAvancees
  apresStats: StatistiquesAvancees
  /**
   * Under French rules this counts the stored events, not those recomputed from the records, to
   * match what the driver was shown.
   */
  scoreAvant: number
  scoreApres: number
  /** Events found in the records as they are. */
  beforeRecomputed: number
}

/** The corrections that the records themselves prove; most drivers have none. */
export interface Reconstruction {
  parametres: ParametresEnregistres
  fuseau: string
  activities: ActivitesParJour
  details: HistoryRepairDetail[]
}

export function reconstruireSnapshot({ card, activities, preuves, parameters }: HistoryRepairSnapshot): Reconstruction {
  const parametres: ParametresEnregistres = parameters ?? creerParametresParDefaut()
  // An empty zone in the settings falls back to the default one, just as an absent zone does.
  const fuseau = parametres.fuseauHoraire || fuseauParDefaut()
  // The rebuilt times depend on the zone, so an unknown one stops here, before any record is
  // touched.
  if (!fuseauValide(fuseau)) throw new Error('Fuseau horaire invalide. Vérifiez les paramètres.')
  return { parametres, fuseau, ...reconstruireHistorique(activities, card, fuseau, preuves) }
}

/**
 * Simulates a repair. One whose effect on lengths and statistics the corrections don't explain is refused.
 *
 * Each step takes up to half a second with four years of history: the pages answer in between, until `signal` ends it.
 */
export async function preparerReparationHistorique(
  snapshot: HistoryRepairSnapshot,
  reconstruction = reconstruireSnapshot(snapshot),
  signal?: AbortSignal,
): Promise<ApercuReparation> {
  const { card, overrides, appliquerReglesFrancaises } = snapshot
  const { parametres, fuseau, activities, details } = reconstruction
  // Damaged corrections are refused rather than taken for an empty list, because they shape the
  // statistics compared below.
  if (!Array.isArray(overrides)) throw new Error('Corrections manuelles illisibles.')
  // Read once for both runs, so the time that passes between them can't make their results differ.
  const maintenant = Date.now()
  const simuler = (actes: ActiviteCarte[]) =>
    simulerEtat(actes, overrides, parametres, maintenant, appliquerReglesFrancaises, signal)

  // Both sides go through the same selection, otherwise a record dropped from one alone would look
  // like an effect of the repair.
  const source = choisirActes(sansIntrus(snapshot.activities), card)
  const reparees = choisirActes(sansIntrus(activities), card)
  const avant = await simuler(source)
  // Without corrections the second run would repeat the first, so its result is reused.
  const apres = details.length === 0 ? avant : await simuler(reparees)
  // These totals are taken from the records without the driver's manual corrections, which
  // simulerEtat applies for the statistics only.
  const tempsAvant = totaliser(source)
  const tempsApres = totaliser(reparees)
  verifierStatistiques(details, avant.statistiques, apres.statistiques)
  verifierDurees(details, tempsAvant, tempsApres)

  const evenementsApres = apres.evenements.map((evenement) => ({ ...evenement, NumeroCarteConduite: card }))
  // Under French rules the driver compares with the events that he was shown, which only a repair stores.
  const evenementsAvant = appliquerReglesFrancaises
    ? (snapshot.infractions as EvenementReglementaire[])
    : avant.evenements
  // Looks at the rebuilt records, so what it lists is what the repair leaves unsolved. A record
  // without a local stamp is named by its UTC one.
  const restants = reparees
    .filter((acte) => !estCoherente(acte, instant(acte, fuseau), fuseau))
    .map(({ DateTimeLocal, DateTimeUTC }) => DateTimeLocal || DateTimeUTC)
  const calculerScore = (statistiques: StatistiquesAvancees, evenements: EvenementReglementaire[]) =>
    calculerVelmoScore(statistiques, evenements, parametres.exemptRSE).totalXP
  // The first ten characters of a local stamp are its day. Three corrections of which two fall on
  // 2026-06-24 thus count as three corrections but give two dates, sorted as text.
  return {
    request: {
      snapshot,
      activities,
      infractions: evenementsApres,
      report: {
        version: VERSION_REPARATION,
        zone: fuseau,
        corrections: details.length,
        unresolved: restants.length,
        dates: [...new Set(details.map(({ local }) => local.slice(0, 10)))].sort(),
        eventsBefore: evenementsAvant.length,
        eventsAfter: evenementsApres.length,
      },
    },
    details,
    restants,
    tempsAvant,
    tempsApres,
    avantStats: avant.statistiques,
    apresStats: apres.statistiques,
    scoreAvant: calculerScore(avant.statistiques, evenementsAvant),
    scoreApres: calculerScore(apres.statistiques, evenementsApres),
    beforeRecomputed: avant.evenements.length,
  }
}

async function simulerEtat(
  actes: ActiviteCarte[],
  corrections: CorrectionActivite[],
  parametres: ParametresEnregistres,
  maintenant: number,
  reglesFrancaises: boolean,
  signal: AbortSignal | undefined,
) {
  // The work between two pauses can't be interrupted, so the signal is looked at before each heavy
  // step.
  await laisserRepondre(signal)
  const { evenements } = analyserInfractions(actes, parametres, maintenant, reglesFrancaises)
  await laisserRepondre(signal)
  const { heureDebutNuit, heureFinNuit } = parametres
  // The midnight distances are corrected first, so that the driver's own corrections are laid over
  // the result and not the other way round.
  const vues = appliquerOverrides(actes.map(corrigerDistanceMinuitHistorique), corrections)
  const statistiques = await calculerStatistiquesAvancees(null, heureDebutNuit, heureFinNuit, vues)
  return { evenements, statistiques }
}

async function laisserRepondre(signal: AbortSignal | undefined): Promise<void> {
  // A timer, unlike a promise that is already resolved, gives the browser a turn to handle input
  // and draw.
  await new Promise((reprendre) => setTimeout(reprendre))
  // Throws the reason of the abort, which rejects the whole preparation. Without a signal this is
  // only a pause.
  signal?.throwIfAborted()
}

const TYPES = [0, 1, 2, 3]

const totaliser = (actes: readonly ActiviteCarte[]): number[] => {
  const minutes = [0, 0, 0, 0]
  // The index is the activity type. Types outside 0 to 3 are skipped and a null length adds
  // nothing: two records of type 3 with 45 and 270 minutes give [0, 0, 0, 315].
  for (const { Type, DureeMinutes } of actes) if (Type in minutes) minutes[Type]! += DureeMinutes ?? 0
  return minutes
}

/** New stamps alone change no figure of a driver's career. */
function verifierStatistiques(
  details: readonly HistoryRepairDetail[],
  avant: StatistiquesAvancees,
  apres: StatistiquesAvancees,
): void {
  // Once a correction changes a length or an activity, other statistics are expected, and
  // verifierDurees alone judges the result.
  if (details.some(({ dureeChange, activiteChange }) => dureeChange || activiteChange)) return
  // Comparing as text depends on the order of the keys, which holds since both objects come from
  // the same function.
  if (JSON.stringify(avant) === JSON.stringify(apres)) return
  throw new Error('La simulation modifie les statistiques d’activité. Réparation automatique suspendue.')
}

/**
 * Replays the corrections on the totals from before and expects to land on those from after. If 60
 * minutes of type 2 become 90 of type 0, [100, 0, 200, 50] must turn into [190, 0, 140, 50]; any
 * other shift means that something changed without being listed.
 */
function verifierDurees(details: readonly HistoryRepairDetail[], avant: number[], apres: number[]): void {
  // Copied because the caller still returns the array as tempsAvant.
  const prevu = [...avant]
  for (const { typeAvant, typeApres, dureeAvant, dureeApres } of details) {
    if (typeAvant in prevu) prevu[typeAvant]! -= dureeAvant ?? 0
    if (typeApres in prevu) prevu[typeApres]! += dureeApres ?? 0
  }
  // The tolerance absorbs rounding, since adding and subtracting fractions in a different order
  // may not give exactly the same sum.
  if (TYPES.some((type) => Math.abs(apres[type]! - prevu[type]!) > 0.00001)) {
    throw new Error('Variation des durées non expliquée.')
  }
}
