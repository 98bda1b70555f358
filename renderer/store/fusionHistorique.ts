import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { locale, MINUTE } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { cheminDans, separerChemin } from './chemins'
import { decrireCouverture, estJournee, jours } from './couverture'
import { debutCoherent } from './debuts'
import { ecrireJson, obtenirCheminDossierConducteur } from './fichiers'
import { creerCheminHistorique, listerParHorodatage } from './historique'
import { jourPrecedent, jourSuivant } from './jourCivil'
import {
  estHistorique,
  estIllisible,
  lireHistoriqueLisible,
  lireSauvegardeOubliee,
  listerCartes,
  nomme,
  sansIntrus,
} from './lectureHistorique'
import { chargerFuseauHoraire } from './parametres'
import { estAilleurs, fusionnerConsecutivesDeMemeType, recalculerDurees } from './suiteActivites'
import { attribuerVehicules, decouperActivitesSelonVehicules } from './vehicules'

/** Told when the newest history was damaged or gone: the date of the copy that took its place, or null when there was none. */
export type SignalerPerte = (copieDu: Date | null) => void

/**
 * Writes a new history file with everything that only the older ones know besides it, and answers that history.
 *
 * The file appears once it is whole: until then the driver keeps the history he had. The older files stay until the
 * clean-up. Call it inside `withHistoryLock`.
 */
export async function fusionnerAvecAncienJson(
  lecture: ActivitesParJour,
  numeroCarte: NumeroCarte,
  signaler: SignalerPerte = () => {},
): Promise<ActivitesParJour> {
  const dossier = await obtenirCheminDossierConducteur(numeroCarte)
  const fuseau = await chargerFuseauHoraire(numeroCarte)
  const anciens = await lireAnciens(dossier, fuseau, signaler)
  const { parJour, reintegres, completes } = fusionnerHistoriques(lecture, anciens, fuseau)
  const liste = completes.length > 0 ? ` : ${enumerer(completes)}` : ''
  journaliser(`${reintegres.length} date(s) réintégrée(s), ${completes.length} journée(s) complétée(s)${liste}`)
  const chemin = await creerCheminHistorique(dossier, 'activites_traitees_')
  await ecrireJson(chemin, parJour)
  journaliser('Fusion terminée:', chemin)
  return parJour
}

const journaliser = (...textes: string[]) => console.log('[fusionnerAvecAncienJson]', ...textes)

/** Histories that the last merge could not read: their days are still to come, so the clean-up leaves them in place. */
export const historiquesReportes = new Set<string>()

/** The driver's history or its copy, then the older ones that can be read. */
async function lireAnciens(dossier: string, fuseau: string, signaler: SignalerPerte): Promise<ActivitesParJour[]> {
  // It raises when the file is only busy at this moment: a new history without it would take its place.
  const lu = await lireHistoriqueLisible(dossier)
  if (!lu) return []
  const { historique, copieDu = null } = lu
  if (!historique || copieDu) signaler(copieDu)
  const historiques = historique ? [await reprendreOublies(dossier, historique, fuseau)] : []
  const cartes = [separerChemin(dossier).nom, ...listerCartes(historique ?? {})]
  for (const nom of (await listerParHorodatage(dossier, 'activites_traitees_*.json')).slice(1)) {
    const chemin = cheminDans(dossier, nom)
    historiquesReportes.delete(chemin)
    const contenu = await hostBridge.readJsonFile(chemin).catch((erreur) => {
      if (!estIllisible(erreur)) historiquesReportes.add(chemin)
    })
    if (estHistorique(contenu) && nomme(sansIntrus(contenu), cartes)) historiques.push(sansIntrus(contenu))
    else console.warn("[fusionnerAvecAncienJson] Ancien fichier illisible ou d'un autre conducteur, ignoré:", nom)
  }
  return historiques
}

/** The driver's history with what only its newest backup still knows. */
export async function reprendreOublies(
  dossier: string,
  historique: ActivitesParJour,
  fuseau: string,
): Promise<ActivitesParJour> {
  const sauvegarde = await lireSauvegardeOubliee(dossier, historique)
  return sauvegarde ? fusionnerHistoriques(historique, [sauvegarde], fuseau).parJour : historique
}

/** The first ten, and dots for the others. */
export const enumerer = (jours: readonly string[]): string =>
  jours.slice(0, 10).join(', ') + (jours.length > 10 ? ', ...' : '')

export interface Fusion {
  parJour: ActivitesParJour
  /** Days that only an older file held. */
  reintegres: string[]
  /** Days to which an older file added something. */
  completes: string[]
}

/**
 * A new reading with everything that older histories, newest first, know besides it.
 *
 * The newest of them also completes days. The others only give back whole days: their records may have been repaired
 * since.
 */
export function fusionnerHistoriques(
  lecture: ActivitesParJour,
  [precedent = {}, ...anciens]: readonly ActivitesParJour[],
  fuseau: string,
): Fusion {
  const parJour = { ...lecture }
  const [reintegres, completes]: [string[], string[]] = [[], []]
  const { estRelue, estConnue, estSansFin } = decrireCouverture(lecture, fuseau)
  const inedites = new Map<string, ActiviteCarte[]>()
  const termines = new Set<number>()
  for (const [jour, precedentes] of jours(precedent)) {
    const duJour = precedentes.filter((activite) => {
      if (!estConnue(activite, jour)) return true
      // The reading ended while this went on; here its end is known.
      if (estRelue(activite) || !activite.DureeMinutes || !estSansFin(activite)) return false
      termines.add(debutCoherent(activite, fuseau))
      return true
    })
    if (duJour.length > 0) inedites.set(jour, duJour)
  }
  if (termines.size > 0) {
    const estTerminee = (activite: ActiviteCarte) =>
      !activite.DureeMinutes && termines.has(debutCoherent(activite, fuseau))
    for (const [jour, relues] of jours(lecture)) {
      if (relues.some(estTerminee)) parJour[jour] = relues.filter((activite) => !estTerminee(activite))
    }
  }
  for (const [jour, duJour] of inedites) {
    const relues = parJour[jour]
    if (estJournee(relues) || estJournee(lecture[jour])) {
      completes.push(jour)
      parJour[jour] = ordonner([...duJour, ...(relues ?? [])], fuseau)
    } else {
      reintegres.push(jour)
      parJour[jour] = duJour
    }
  }
  for (const jour of completes) {
    recalculerDurees(parJour[jour]!, jour, parJour[jourSuivant(jour)], fuseau, { garderFins: true })
  }
  for (const jour of [...reintegres, ...completes]) finirAvantVoisines(parJour, jour, fuseau)
  for (const jour of completes) {
    const decoupees = decouperActivitesSelonVehicules(parJour[jour]!, fuseau)
    parJour[jour] = fusionnerConsecutivesDeMemeType(decoupees, fuseau)
  }

  for (const ancien of anciens) reintegres.push(...reintegrerJours(parJour, ancien, fuseau))
  const connus = new Set([...reintegres, ...completes])
  const attribues = attribuerVehicules(parJour, [lecture, precedent, ...anciens], fuseau)
  // A piece that had no vehicle until now may be the end of the record before it.
  for (const jour of attribues) parJour[jour] = fusionnerConsecutivesDeMemeType(parJour[jour]!, fuseau)
  completes.push(...attribues.filter((jour) => !connus.has(jour)))
  return { parJour, reintegres, completes }
}

/** Puts in the days that only an older history holds, and answers them. */
function reintegrerJours(parJour: ActivitesParJour, ancien: ActivitesParJour, fuseau: string): string[] {
  const manquants = jours(ancien).filter(([jour]) => !estJournee(parJour[jour]))
  if (manquants.length === 0) return []
  const { estConnue } = decrireCouverture(parJour, fuseau)
  const reintegres: string[] = []
  for (const [jour, anciennes] of manquants) {
    const inedites = anciennes.filter((activite) => !estConnue(activite, jour))
    if (inedites.length === 0) continue
    parJour[jour] = inedites
    reintegres.push(jour)
  }
  for (const jour of reintegres) finirAvantVoisines(parJour, jour, fuseau)
  // The oldest day of a reading begins at 00:00 UTC, in the middle of the local night: what went on before stands in the
  // file that gave back the day before.
  for (const jour of reintegres.map(jourSuivant).filter((jour) => !reintegres.includes(jour))) {
    const [premiere, ...suite] = parJour[jour] ?? []
    const debut = premiere ? debutCoherent(premiere, fuseau) : NaN
    const avant = (ancien[jour] ?? []).filter((a) => debutCoherent(a, fuseau) < debut && !estConnue(a, jour))
    if (!premiere || avant.length === 0) continue
    const journee = [...avant, premiere, ...suite].map((activite) => ({ ...activite }))
    recalculerDurees(journee, jour, parJour[jourSuivant(jour)], fuseau)
    parJour[jour] = decouperActivitesSelonVehicules(journee, fuseau)
  }
  return reintegres
}

/** Days cut in different zones overlap: none of their records may go on while one of the next or previous day runs. */
function finirAvantVoisines(parJour: ActivitesParJour, jour: string, fuseau: string): void {
  const journees = [jourPrecedent(jour), jour, jourSuivant(jour)].map((voisin) => parJour[voisin] ?? [])
  const bornes = journees.flatMap((activites) => [...activites.slice(0, 1), ...activites.slice(-1)])
  if (!bornes.some((activite) => estAilleurs(activite, fuseau))) return
  const [veille = [], journee = [], lendemain = []] = journees
  const debuts = [...veille, ...lendemain].map((activite) => debutCoherent(activite, fuseau)).sort((a, b) => a - b)
  parJour[jour] = journee.map((activite) => {
    const debut = debutCoherent(activite, fuseau)
    const limite = debuts.find((autre) => autre > debut) ?? NaN
    if (debut + (activite.DureeMinutes ?? 0) * MINUTE <= limite || Number.isNaN(limite)) return activite
    return { ...activite, DureeMinutes: (limite - debut) / MINUTE, HeureFin: locale(limite, fuseau).slice(11, 16) }
  })
}

/** Copies of the records in time order; by the minute where one has no instant. */
function ordonner(activites: readonly ActiviteCarte[], fuseau: string): ActiviteCarte[] {
  return activites
    .map((activite) => ({
      activite,
      debut: debutCoherent(activite, fuseau),
      minute: activite.MinutesDepuisMinuit ?? 0,
    }))
    .sort((a, b) => (Number.isNaN(a.debut - b.debut) ? a.minute - b.minute : a.debut - b.debut))
    .map(({ activite }) => ({ ...activite }))
}
