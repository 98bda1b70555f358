import type { TitreEvenement } from '../../renderer/analysis/engine/evenement'
import { decalerJour } from '../../renderer/store/jourCivil'
import { instantLocal, JOUR, MINUTE } from '../../shared/fuseaux'
import { creerHasard } from '../hasard'
import { ABSENCES, type Journal, SEMAINES_PARTICULIERES, type SemaineParticuliere } from './semaines'

export const FUSEAU_DEMO = 'Europe/Paris'

/** One use of the card: what the driver did from its insertion to its withdrawal. */
export interface Tournee {
  jour: string
  /** Vehicles change from week to week. */
  semaine: number
  etapes: readonly Etape[]
}

export interface Etape {
  debut: number
  fin: number
  code: CodeEtape
}

/** The letters of a `Journal`; R is the rest between two tours, which the driver types in. */
export type CodeEtape = 'C' | 'T' | 'D' | 'P' | 'M' | 'X' | 'R'

export interface InfractionPrevue {
  /** Local day on which the event starts. */
  jour: string
  titre: TitreEvenement
}

export interface Absence {
  type: 'CONGES' | 'FORMATION'
  dateDebut: string
  dateFin: string
}

const SEMAINES = 156

/**
 * Three years of a long-distance driver up to `dernierJour`, a week of nights at every change of the clocks among them.
 * The two days before the end are free, so that whatever follows on a card begins after a weekly rest.
 */
export function planifier(dernierJour: string) {
  const hasard = creerHasard(2026)
  const dernierLundi = decalerJour(dernierJour, 1 - rangDansSemaine(dernierJour))
  const tournees: Tournee[] = []
  const infractions: InfractionPrevue[] = []
  for (let semaine = SEMAINES; semaine >= 0; semaine--) {
    const lundi = decalerJour(dernierLundi, -7 * semaine)
    const { jours, infractions: prevues = [] } = choisirSemaine(semaine, dernierLundi)
    for (const rang of [1, 2, 3, 4, 5, 6, 7] as const) {
      const jour = decalerJour(lundi, rang - 1)
      const journaux = jours[rang] ?? (rang <= 5 ? [journalOrdinaire(hasard)] : [])
      if (jour > decalerJour(dernierJour, -2)) continue
      for (const journal of journaux) tournees.push({ jour, semaine, etapes: lireJournal(jour, journal) })
    }
    infractions.push(...prevues.map(({ jour, titre }) => ({ jour: decalerJour(lundi, jour - 1), titre })))
  }
  const absences = ABSENCES.map(({ ilYA, semaines, type }): Absence => {
    const dateDebut = decalerJour(dernierLundi, -7 * ilYA)
    return { type, dateDebut, dateFin: decalerJour(dateDebut, 7 * semaines - 3) }
  })
  return { debut: decalerJour(dernierLundi, -7 * SEMAINES - 1), tournees, infractions, absences }
}

const VIDE = { 1: [], 2: [], 3: [], 4: [], 5: [] }
const NUIT = ['21:00 T15 C240 P45 C150 T30']
const NUITS = { 1: [], 2: NUIT, 3: NUIT, 4: NUIT, 5: NUIT, 6: NUIT }

function choisirSemaine(semaine: number, dernierLundi: string): Pick<SemaineParticuliere, 'jours' | 'infractions'> {
  const particuliere = SEMAINES_PARTICULIERES.find(({ ilYA }) => ilYA === semaine)
  if (particuliere) return particuliere
  if (ABSENCES.some(({ ilYA, semaines }) => semaine <= ilYA && semaine > ilYA - semaines)) return { jours: VIDE }
  if (estSemaineDeNuits(semaine, dernierLundi)) return { jours: NUITS }
  // After a Saturday night the weekly rest lasts until Tuesday.
  return { jours: estSemaineDeNuits(semaine + 1, dernierLundi) ? { 1: [], 2: ['07:00 T15 C200 P45 C180 T20'] } : {} }
}

/** Whether the clocks change on the Sunday of the week, and the next one can begin a day later. */
function estSemaineDeNuits(semaine: number, dernierLundi: string): boolean {
  if (semaine < 2 || SEMAINES_PARTICULIERES.some(({ ilYA }) => ilYA === semaine || ilYA === semaine - 1)) return false
  const dimanche = decalerJour(dernierLundi, 6 - 7 * semaine)
  return instantDemo(decalerJour(dimanche, 1)) - instantDemo(dimanche) !== JOUR
}

function journalOrdinaire(hasard: (min: number, max: number) => number): Journal {
  const cinqMinutes = (min: number, max: number) => 5 * hasard(min / 5, max / 5)
  const depart = `05:${String(cinqMinutes(0, 55)).padStart(2, '0')}`
  const matin = `${hasard(1, 4) === 1 ? 'M' : 'T'}15 C${hasard(200, 255)} P${hasard(45, 60)}`
  const attente = hasard(1, 3) === 1 ? ` D${cinqMinutes(10, 30)}` : ''
  return `${depart} ${matin}${attente} T${cinqMinutes(20, 40)} C${hasard(150, 225)} T${cinqMinutes(15, 30)}`
}

function lireJournal(jour: string, journal: Journal): Etape[] {
  const [heure = '', ...activites] = journal.split(' ')
  let fin = instantDemo(jour, heure)
  return activites.map((activite) => {
    const debut = fin
    fin += Number(activite.slice(1)) * MINUTE
    return { debut, fin, code: activite[0] as CodeEtape }
  })
}

/** The instant of a local time, midnight by default. */
const instantDemo = (jour: string, heure = '00:00'): number =>
  instantLocal(Date.parse(`${jour}T${heure}:00Z`), FUSEAU_DEMO)

/** 1 for Monday to 7 for Sunday. */
const rangDansSemaine = (jour: string): number => new Date(`${jour}T00:00:00Z`).getUTCDay() || 7
