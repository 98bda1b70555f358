import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { debutJour, instant, locale, MINUTE } from '../../shared/fuseaux'
import { cheminDans } from './chemins'
import { ecrireJson, estContenuInvalide, estObjet, obtenirCheminDossierConducteur } from './fichiers'
import { creerCheminHistorique } from './historique'
import { trierParHorodatageDecroissant } from './horodatage'
import { jourPrecedent, jourSuivant } from './jourCivil'
import { chargerFuseauHoraire } from './parametres'
import { completerJournee, memeNature, minuitLocal } from './suiteActivites'

/**
 * Writes a new history file with everything that only the older ones know besides it, and answers that history.
 *
 * The file appears once it is whole: until then the driver keeps the history he had. The older files stay until the
 * clean-up. Call it inside `withHistoryLock`.
 */
export async function fusionnerAvecAncienJson(
  lecture: ActivitesParJour,
  numeroCarte: string,
): Promise<ActivitesParJour> {
  const dossier = await obtenirCheminDossierConducteur(numeroCarte)
  const fuseau = await chargerFuseauHoraire(numeroCarte)
  const { parJour, reintegres, completes } = fusionnerHistoriques(lecture, await lireAnciens(dossier), fuseau)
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

/** The histories of the folder, newest first, without those that cannot be read. */
async function lireAnciens(dossier: string): Promise<ActivitesParJour[]> {
  const historiques: ActivitesParJour[] = []
  for (const nom of trierParHorodatageDecroissant(await hostBridge.listFiles(dossier, 'activites_traitees_*.json'))) {
    const chemin = cheminDans(dossier, nom)
    historiquesReportes.delete(chemin)
    const contenu = await hostBridge.readJsonFile(chemin).catch((erreur) => {
      if (estContenuInvalide(erreur)) return
      // The driver's history may only be busy at this moment: a new one without it would take its place.
      if (historiques.length === 0) throw erreur
      historiquesReportes.add(chemin)
    })
    if (estObjet(contenu)) historiques.push(contenu as ActivitesParJour)
    else console.warn('[fusionnerAvecAncienJson] Ancien fichier illisible, ignoré:', nom)
  }
  return historiques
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
 * A new reading with everything that older histories, newest first, know besides it. Records are changed in place.
 *
 * The newest of them also completes days. The others only give back whole days: their records may have been repaired
 * since.
 */
export function fusionnerHistoriques(
  lecture: ActivitesParJour,
  [precedent = {}, ...anciens]: readonly ActivitesParJour[],
  fuseau: string,
): Fusion {
  const fusion: Fusion = { parJour: { ...lecture }, reintegres: [], completes: [] }
  const { parJour, reintegres, completes } = fusion
  const autreFuseau = estDansAutreFuseau(precedent, lecture, fuseau)
  const couverture = decrireCouverture(lecture, fuseau, autreFuseau)

  const reintegrer = (jour: string, activites: ActiviteCarte[]) => {
    const inedites = activites.filter(
      (activite) => !couverture.estRelue(activite, jour) && !couverture.commenceAussi(activite, jour),
    )
    if (inedites.length === 0) return
    parJour[jour] = inedites.length === activites.length ? activites : inedites
    reintegres.push(jour)
  }

  for (const [jour, precedentes] of jours(precedent)) {
    const relues = parJour[jour]
    if (!estJournee(relues)) {
      reintegrer(jour, precedentes)
      continue
    }
    const restantes = precedentes.filter((activite) => !couverture.estRelue(activite, jour))
    if (restantes.length === 0) continue
    const inedites = restantes.filter((activite) => !couverture.commenceAussi(activite, jour))
    const completee = fusionnerConsecutivesDeMemeType(ordonner([...inedites, ...relues], fuseau))
    if (completee.length !== relues.length || completee.some((activite, i) => activite !== relues[i])) {
      completes.push(jour)
    }
    const lendemain = jourSuivant(jour)
    parJour[jour] = completerJournee(completee, jour, parJour[lendemain]?.[0] ?? precedent[lendemain]?.[0], fuseau)
  }
  for (const jour of autreFuseau ? completes : []) finirAvantVoisines(parJour, jour, fuseau)
  for (const ancien of anciens) {
    const manquants = jours(ancien).filter(([jour]) => !estJournee(parJour[jour]))
    for (const [jour, activites] of manquants) reintegrer(jour, activites)
    for (const [jour] of manquants) completerNuit(parJour, ancien, jourSuivant(jour), fuseau)
  }
  return fusion
}

/**
 * Whether the days that both hold were cut in another zone: the setting changed, or the computer was taken abroad.
 *
 * Most records have to say so, since single ones may carry a wrong stamp that a repair will still put right.
 */
function estDansAutreFuseau(precedent: ActivitesParJour, lecture: ActivitesParJour, fuseau: string): boolean {
  const communes = jours(precedent).flatMap(([jour, activites]) => (estJournee(lecture[jour]) ? activites : []))
  const decalees = communes.filter((activite) => {
    const ms = instant(activite, fuseau)
    return activite.DateTimeLocal && ms && locale(ms, fuseau) !== activite.DateTimeLocal.replace(' ', 'T')
  })
  return decalees.length * 2 > communes.length
}

/** Days cut in different zones overlap: none of their records may go on while one of the next or previous day runs. */
function finirAvantVoisines(parJour: ActivitesParJour, jour: string, fuseau: string): void {
  const voisines = [jourPrecedent(jour), jourSuivant(jour)].flatMap((voisin) => parJour[voisin] ?? [])
  const debuts = voisines.map((activite) => instant(activite, fuseau)).sort((a, b) => a - b)
  for (const activite of parJour[jour] ?? []) {
    const debut = instant(activite, fuseau)
    const limite = debuts.find((autre) => autre > debut) ?? NaN
    if (debut + (activite.DureeMinutes ?? 0) * MINUTE <= limite || Number.isNaN(limite)) continue
    activite.DureeMinutes = (limite - debut) / MINUTE
    activite.HeureFin = locale(limite, fuseau).slice(11, 16)
  }
}

/**
 * The oldest day of a reading begins at 00:00 UTC, in the middle of the local night: what went on before stands in the
 * file that gave back the day before.
 */
function completerNuit(parJour: ActivitesParJour, ancien: ActivitesParJour, jour: string, fuseau: string): void {
  const [connues, anciennes] = [parJour[jour], ancien[jour]]
  if (!estJournee(connues) || !estJournee(anciennes) || connues === anciennes) return
  const [minuit, debut] = [debutJour(jour, fuseau), instant(connues[0]!, fuseau)]
  const avant = anciennes.filter((activite) => {
    const ms = instant(activite, fuseau)
    return minuit <= ms && ms < debut
  })
  if (avant.length === 0) return
  parJour[jour] = completerJournee([...avant, ...connues], jour, parJour[jourSuivant(jour)]?.[0], fuseau)
}

const estJournee = (activites: unknown): activites is ActiviteCarte[] =>
  Array.isArray(activites) && activites.length > 0

const jours = (parJour: ActivitesParJour) => Object.entries(parJour).filter(([, activites]) => estJournee(activites))

/**
 * What a reading tells anew about a record that an older history holds under `jour`.
 *
 * Where the older days were cut in another zone, the reading may hold the same activity under a neighbouring day.
 */
function decrireCouverture(parJour: ActivitesParJour, fuseau: string, autreFuseau: boolean) {
  const plages: { debut: number; fin: number }[] = []
  const debuts = new Set<number>()
  const minutes = new Set<string>()
  const cleMinute = (activite: ActiviteCarte, jour: string) => `${jour} ${activite.MinutesDepuisMinuit ?? 0}`

  for (const [jour, activites] of jours(parJour)) {
    const minuit = minuitLocal(jourSuivant(jour), fuseau) || Number.POSITIVE_INFINITY
    for (const activite of activites) {
      const debut = instant(activite, fuseau)
      if (Number.isNaN(debut)) minutes.add(cleMinute(activite, jour))
      else debuts.add(debut)
      const fin = Math.min(debut + (activite.DureeMinutes ?? 0) * MINUTE, minuit)
      if (fin > debut) plages.push({ debut, fin })
    }
  }
  const etendues = joindre(plages)
  const memeJour = (ms: number, jour: string) => autreFuseau || locale(ms, fuseau).startsWith(jour)

  return {
    /** Whether the reading says what went on when the record began. */
    estRelue(activite: ActiviteCarte, jour: string): boolean {
      const ms = instant(activite, fuseau)
      return etendues.some(({ debut, fin }) => debut <= ms && ms < fin) && memeJour(ms, jour)
    },
    /** Whether a record of the reading begins at the same moment. */
    commenceAussi(activite: ActiviteCarte, jour: string): boolean {
      const ms = instant(activite, fuseau)
      return Number.isNaN(ms) ? minutes.has(cleMinute(activite, jour)) : debuts.has(ms) && memeJour(ms, jour)
    },
  }
}

/** Stretches of time without those that touch each other: of a whole reading few remain. */
function joindre(plages: { debut: number; fin: number }[]): { debut: number; fin: number }[] {
  const jointes: { debut: number; fin: number }[] = []
  for (const plage of plages.sort((a, b) => a.debut - b.debut)) {
    const derniere = jointes.at(-1)
    if (derniere && plage.debut <= derniere.fin) derniere.fin = Math.max(derniere.fin, plage.fin)
    else jointes.push(plage)
  }
  return jointes
}

/** In time order; by the minute where a record has no instant. */
function ordonner(activites: readonly ActiviteCarte[], fuseau: string): ActiviteCarte[] {
  return activites
    .map((activite) => ({ activite, debut: instant(activite, fuseau), minute: activite.MinutesDepuisMinuit ?? 0 }))
    .sort((a, b) => (Number.isNaN(a.debut - b.debut) ? a.minute - b.minute : a.debut - b.debut))
    .map(({ activite }) => activite)
}

/** Leaves out records that say the same as the one before: it then lasts until the next. */
export function fusionnerConsecutivesDeMemeType(activites: readonly ActiviteCarte[]): ActiviteCarte[] {
  const gardees: ActiviteCarte[] = []
  for (const activite of activites) {
    const derniere = gardees.at(-1)
    const repete = derniere && memeNature(derniere, activite) && derniere.DistanceJournee === activite.DistanceJournee
    if (!repete) gardees.push(activite)
  }
  return gardees
}
