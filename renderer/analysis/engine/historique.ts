import type { ActiviteCarte } from '../../../shared/activiteCarte'
import { instant, MINUTE } from '../../../shared/fuseaux'
import {
  horlogeLocale,
  horodatageCoherent,
  reconstruireChronologieRepos,
} from '../../../shared/reconstructionHistorique'
import { type Composant, construireBlocsRepos, type Diagnostic } from './blocs'
import { HEURE, JOUR } from './durees'
import { comparerTextes } from './evenement'

/** A record with its start, read once for all checks. */
export interface ActiviteSituee {
  activite: ActiviteCarte
  /** NaN when it can't be read. */
  debut: number
  /** Whether the record's UTC and local stamps agree. */
  coherente: boolean
}

export interface ActiviteDatee extends ActiviteSituee {
  /** NaN when neither the record nor the next one tells the length. */
  fin: number
}

/** One history, with what several checks need of it built once. */
export interface HistoriqueAnalyse {
  fuseau: string
  activites: readonly ActiviteSituee[]
  /** In order of their numbers. */
  cartes: readonly HistoriqueCarte[]
}

export interface HistoriqueCarte {
  carte: string
  /** Each record once, in order of start; none at all when one start can't be read. */
  activites: readonly ActiviteDatee[]
  /** The same after records with a wrong UTC stamp went to their local start. */
  reconstruites: readonly ActiviteDatee[]
  horodatagesReconstruits: number
  composants: readonly Composant[]
  diagnostics: readonly Diagnostic[]
}

export function situerActivites(activites: readonly ActiviteCarte[], fuseau: string): ActiviteSituee[] {
  return activites.map((activite) => situer(activite, fuseau))
}

function situer(activite: ActiviteCarte, fuseau: string): ActiviteSituee {
  const debut = instant(activite, fuseau)
  return { activite, debut, coherente: estCoherente(activite, debut, fuseau) }
}

/**
 * A stamp without offset doesn't tell in which zone its local time was written. Drivers move and zones are changed, so
 * every offset that exists somewhere will do.
 */
function estCoherente(activite: ActiviteCarte, debut: number, fuseau: string): boolean {
  const { DateTimeUTC, DateTimeLocal } = activite
  if (!DateTimeLocal || !/ UTC$/.test(DateTimeUTC)) return horodatageCoherent(activite, debut, fuseau)
  const decalage = horlogeLocale(activite) - debut
  return decalage % (15 * MINUTE) === 0 && decalage >= -12 * HEURE && decalage <= 14 * HEURE
}

export function construireHistorique(activites: readonly ActiviteSituee[], fuseau: string): HistoriqueAnalyse {
  const cartes = [...regrouperParCarte(activites)]
    .sort(([a], [b]) => comparerTextes(a, b))
    .map(([carte, siennes]) => construireCarte(carte, siennes, fuseau))
  return { fuseau, activites, cartes }
}

export function regrouperParCarte(activites: readonly ActiviteSituee[]): Map<string, ActiviteSituee[]> {
  const parCarte = new Map<string, ActiviteSituee[]>()
  for (const situee of activites) {
    const carte = situee.activite.NumeroCarteConduite || ''
    const siennes = parCarte.get(carte)
    if (siennes) siennes.push(situee)
    else parCarte.set(carte, [situee])
  }
  return parCarte
}

function construireCarte(carte: string, stockees: readonly ActiviteSituee[], fuseau: string): HistoriqueCarte {
  const { activites, horodatagesReconstruits } = reconstruire(stockees, fuseau)
  const illisibles = activites.filter(({ debut }) => Number.isNaN(debut))
  if (illisibles.length > 0) {
    const diagnostics = illisibles.map(() => ({ motif: 'datesInvalides' as const, debut: NaN, fin: NaN, carte }))
    return { carte, activites: [], reconstruites: [], horodatagesReconstruits, composants: [], diagnostics }
  }
  const reconstruites = dater(
    sansRepetition(
      [...activites].sort((a, b) => a.debut - b.debut || comparerTextes(contenuComplet(a), contenuComplet(b))),
      contenuComplet,
    ),
  )
  return {
    carte,
    activites: dater(
      sansRepetition(
        [...stockees].sort((a, b) => a.debut - b.debut),
        contenuMesure,
      ),
    ),
    reconstruites,
    horodatagesReconstruits,
    ...construireBlocsRepos(reconstruites, carte),
  }
}

function reconstruire(stockees: readonly ActiviteSituee[], fuseau: string) {
  if (stockees.every(({ coherente }) => coherente)) return { activites: stockees, horodatagesReconstruits: 0 }
  const brutes = stockees.map(({ activite }) => activite)
  const { activites, corrections } = reconstruireChronologieRepos(brutes, fuseau, estCoherente)
  const corrigees = new Set(corrections.map(({ index }) => index))
  return {
    activites: stockees.map((situee, i) => (corrigees.has(i) ? situer(activites[i] as ActiviteCarte, fuseau) : situee)),
    horodatagesReconstruits: new Set([...corrigees].map((i) => JSON.stringify(activites[i]))).size,
  }
}

const contenuMesure = ({ activite: { Type, DureeMinutes } }: ActiviteSituee) => JSON.stringify([Type, DureeMinutes])

const contenuComplet = ({ activite }: ActiviteSituee) => {
  const { Type, DureeMinutes, StatutCarte, DateTimeLocal, Activite } = activite
  return JSON.stringify([Type, DureeMinutes, StatutCarte, DateTimeLocal, Activite])
}

/** Of records in order of start, those that repeat another one of the same instant are left out. */
function sansRepetition(triees: readonly ActiviteSituee[], contenu: (situee: ActiviteSituee) => string) {
  const vus = new Set<string>()
  return triees.filter((situee, i) => {
    const seule = triees[i - 1]?.debut !== situee.debut
    if (seule) vus.clear()
    // Nearly every record stands alone at its instant: no text is written for it.
    if (seule && triees[i + 1]?.debut !== situee.debut) return true
    const texte = contenu(situee)
    return !vus.has(texte) && vus.add(texte)
  })
}

const DERNIER_INSTANT = 8.64e15

function dater(triees: readonly ActiviteSituee[]): ActiviteDatee[] {
  return triees.map((situee, i) => {
    const { activite, debut, coherente } = situee
    const ecart = (triees[i + 1]?.debut ?? NaN) - debut
    const duree = activite.DureeMinutes ?? (ecart <= JOUR ? ecart / MINUTE : NaN)
    const fin = debut + duree * MINUTE
    return { activite, debut, coherente, fin: duree > 0 && fin <= DERNIER_INSTANT ? fin : NaN }
  })
}

/** The history as it was known at an instant. */
export function couperHistorique(historique: HistoriqueAnalyse, instant: number): HistoriqueAnalyse {
  const { activites, fuseau } = historique
  const depasse = ({ activite, debut }: ActiviteSituee) =>
    debut >= instant || debut + (activite.DureeMinutes ?? 0) * MINUTE > instant
  if (!activites.some(depasse)) return historique
  const coupees = activites
    .filter(({ debut }) => !(debut >= instant))
    .map((situee) => {
      if (!depasse(situee)) return situee
      const DureeMinutes = (instant - situee.debut) / MINUTE
      return { ...situee, activite: { ...situee.activite, DureeMinutes } }
    })
  return construireHistorique(coupees, fuseau)
}
