import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { instant, locale, utcAffiche } from '../../shared/fuseaux'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { ecrireJson, obtenirCheminDossierConducteur } from './fichiers'
import { creerCheminHistorique } from './historique'
import { estJourCivil, jourPrecedent, jourSuivant } from './jourCivil'
import { chargerFuseauHoraire } from './parametres'
import { fusionnerConsecutivesDeMemeType, minuitLocal, recalculerDurees } from './suiteActivites'
import { decouperActivitesSelonVehicules } from './vehicules'

/** A new reading is stored as decoded, in UTC days, and becomes a history in the driver's local days. */

/** Writes the decoded records by card day. */
export async function sauvegarderActivitesParsees(
  activites: readonly ActiviteCarte[],
  numeroCarte: NumeroCarte,
): Promise<void> {
  const chemin = await creerCheminHistorique(await obtenirCheminDossierConducteur(numeroCarte), 'activites_parsees_')
  await ecrireJson(chemin, grouperParJourCarte(activites))
}

/** The history that a reading becomes. */
export async function traiterActivites(
  activites: readonly ActiviteCarte[],
  numeroCarte: NumeroCarte,
): Promise<ActivitesParJour> {
  return regrouperParJourLocal(grouperParJourCarte(activites), await chargerFuseauHoraire(numeroCarte))
}

/** The records by the UTC day under which the card holds them. */
export function grouperParJourCarte(activites: readonly ActiviteCarte[]): ActivitesParJour {
  const parJour = new Map<string, ActiviteCarte[]>()
  for (const activite of activites) {
    const jour = activite.Date || activite.DateTimeUTC?.split(' ')[0] || new Date().toISOString().slice(0, 10)
    ajouter(parJour, jour, activite)
  }
  return Object.fromEntries(parJour)
}

/** The decoded records in the driver's local days, each day whole from midnight to midnight where its neighbours are known. */
export function regrouperParJourLocal(parJourUtc: ActivitesParJour, fuseau: string): ActivitesParJour {
  const jours = repartirParJourLocal(parJourUtc, fuseau)
  poserMarqueursMinuit(jours, fuseau)
  const resultat: ActivitesParJour = {}
  for (const [jour, debuts] of jours) {
    const activites = debuts.map(({ activite }) => activite)
    const lendemain = jours.get(jourSuivant(jour))?.map(({ activite }) => activite)
    recalculerDurees(activites, jour, lendemain, fuseau)
    resultat[jour] = fusionnerConsecutivesDeMemeType(decouperActivitesSelonVehicules(activites, fuseau), fuseau)
  }
  return resultat
}

/** A record with its start, so that the instant is computed once. */
interface Debut {
  activite: ActiviteCarte
  debut: number
}

function repartirParJourLocal(parJourUtc: ActivitesParJour, fuseau: string): Map<string, Debut[]> {
  const jours = new Map<string, Debut[]>()
  for (const jourUtc of Object.keys(parJourUtc).sort()) {
    if (!estJourCivil(jourUtc)) {
      console.warn('[traiterActivites] Date invalide:', jourUtc)
      continue
    }
    for (const activite of parJourUtc[jourUtc] ?? []) {
      const debut = instant(activite, fuseau)
      if (Number.isNaN(debut)) continue
      const replacee = { ...activite, DateUTC: activite.DateUTC || activite.Date, ...decrireDebut(debut, fuseau) }
      ajouter(jours, replacee.Date, { activite: replacee, debut })
    }
  }
  for (const debuts of jours.values()) debuts.sort((a, b) => a.debut - b.debut)
  return jours
}

function decrireDebut(ms: number, fuseau: string) {
  const local = locale(ms, fuseau)
  return {
    Date: local.slice(0, 10),
    DateTimeUTC: utcAffiche(ms, fuseau),
    DateTimeLocal: local.replace('T', ' '),
    Heure: local.slice(11, 16),
    MinutesDepuisMinuit: Number(local.slice(11, 13)) * 60 + Number(local.slice(14, 16)),
  }
}

/** What went on at the end of a day goes on after midnight: the new day begins with a copy of it. */
function poserMarqueursMinuit(jours: Map<string, Debut[]>, fuseau: string): void {
  for (const [jour, debuts] of jours) {
    const veille = jours.get(jourPrecedent(jour))?.at(-1)
    const minuit = minuitLocal(jour, fuseau)
    if (!veille || !debuts[0] || !(minuit < debuts[0].debut)) continue
    const DateUTC = new Date(minuit).toISOString().slice(0, 10)
    const activite = { ...veille.activite, DateUTC, ...decrireDebut(minuit, fuseau), DistanceJournee: 0 }
    debuts.unshift({ activite, debut: minuit })
  }
}

function ajouter<T>(jours: Map<string, T[]>, jour: string, element: T): void {
  const liste = jours.get(jour)
  if (liste) liste.push(element)
  else jours.set(jour, [element])
}
