import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { instant, locale, MINUTE } from '../../shared/fuseaux'
import { cheminDans, separerChemin } from './chemins'
import { ecrireJson, estObjet } from './fichiers'
import { invaliderCacheActivites } from './historique'
import { trierParHorodatageDecroissant } from './horodatage'
import { jourPrecedent, jourSuivant } from './jourCivil'
import { chargerFuseauHoraire } from './parametres'
import { memeNature, minuitLocal, recalculerDurees } from './suiteActivites'
import { decouperActivitesSelonVehicules } from './vehicules'

/**
 * Puts into a new history file what only the older ones know, and answers the path of the history to use.
 *
 * The older files stay until the clean-up: stopped at any point, the next reading finds them and merges again. Call it
 * inside `withHistoryLock`.
 */
export async function fusionnerAvecAncienJson(chemin: string): Promise<string> {
  journaliser('Démarrage de la fusion:', chemin)
  try {
    const { dossier, nom } = separerChemin(chemin)
    const [courant, precedent, ...anciens] = trierParHorodatageDecroissant(
      await hostBridge.listFiles(dossier, 'activites_traitees_*.json'),
    )
    if (!courant) {
      journaliser('Aucun fichier précédent trouvé, pas de fusion nécessaire')
      return chemin
    }
    if (!precedent) {
      journaliser('Un seul fichier trouvé, pas de fusion nécessaire')
      return chemin
    }
    if (courant !== nom) {
      journaliser("Le fichier courant n'est pas le nouveau, pas de fusion")
      return chemin
    }

    const [actuel, ancien] = [await lireHistorique(dossier, courant), await lireHistorique(dossier, precedent)]
    if (!actuel || !ancien) {
      console.warn('[fusionnerAvecAncienJson] Impossible de lire les fichiers')
      return chemin
    }
    const historiques = [ancien]
    for (const fichier of anciens) {
      const historique = await lireHistorique(dossier, fichier).catch((erreur) => {
        console.warn('[fusionnerAvecAncienJson] Ancien fichier illisible, ignoré:', fichier, erreur)
      })
      if (historique) historiques.push(historique)
    }
    const fuseau = await chargerFuseauHoraire(separerChemin(dossier).nom)
    const { parJour, reintegres, completes } = fusionnerHistoriques(actuel, historiques, fuseau)
    if (reintegres.length + completes.length === 0) {
      journaliser('Rien à récupérer, pas de fusion nécessaire')
      return chemin
    }
    const liste = completes.length > 0 ? ` : ${enumerer(completes)}` : ''
    journaliser(`${reintegres.length} date(s) réintégrée(s), ${completes.length} journée(s) complétée(s)${liste}`)
    await ecrireJson(chemin, parJour)
    // The file keeps its name: a page may have read it before the merge.
    invaliderCacheActivites()
    journaliser('Fusion terminée, fichier mis à jour:', chemin)
    return chemin
  } catch (erreur) {
    console.error('[fusionnerAvecAncienJson] Erreur lors de la fusion:', erreur)
    throw erreur
  }
}

const journaliser = (...textes: string[]) => console.log('[fusionnerAvecAncienJson]', ...textes)

async function lireHistorique(dossier: string, fichier: string): Promise<ActivitesParJour | null> {
  const contenu = await hostBridge.readJsonFile(cheminDans(dossier, fichier))
  return estObjet(contenu) ? (contenu as ActivitesParJour) : null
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
    recalculerDurees(completee, estJournee(parJour[lendemain]) || estJournee(precedent[lendemain]), jour, fuseau)
    parJour[jour] = decouperActivitesSelonVehicules(completee, fuseau)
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
  const [minuit, debut] = [minuitLocal(jour, fuseau), instant(connues[0]!, fuseau)]
  const avant = anciennes.filter((activite) => {
    const ms = instant(activite, fuseau)
    return minuit <= ms && ms < debut
  })
  if (avant.length === 0) return
  parJour[jour] = [...avant, ...connues]
  recalculerDurees(parJour[jour], estJournee(parJour[jourSuivant(jour)]), jour, fuseau)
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
