import type { ActiviteCarte } from '../../shared/activiteCarte'
import { deuxChiffres } from '../../shared/deuxChiffres'
import { MINUTE } from '../../shared/fuseaux'
import { dureeMesure, type Mesure, mesureSuivante } from '../duties/mesures'
import { listerReposEntiers } from '../duties/reposEntiers'
import { cleDateCivile } from '../period/periode'
import { obtenirDateHeureFin } from '../store/dateHeure'
import type { CouleursActivites } from '../store/parametres'
import type { Historique } from '../store/parHistorique'
import { couleurNature, type Nature, natureActivite } from '../timeline/couleurs'

/** An activity as the list shows it. */
export interface LigneActivite {
  activite: ActiviteCarte
  /** Wall-clock date-times, both. */
  dateDebut: Date
  dateFin: Date
  dureeMinutes: number
  dureeFormatee: string
  cleType: CleType | undefined
  typeActivite: string
  couleur: string
}

/** The types to filter by, in the order in which they are offered. */
export const CLES_TYPES = [
  'pages.activites.types.conduite',
  'pages.activites.types.repos',
  'pages.activites.types.travail',
  'pages.activites.types.disponibilite',
  'pages.timeline.unknown_period',
] as const
export type CleType = (typeof CLES_TYPES)[number]

const CLE_PAR_NATURE: Record<Nature, CleType | undefined> = {
  conduite: 'pages.activites.types.conduite',
  repos: 'pages.activites.types.repos',
  longRepos: 'pages.activites.types.repos',
  travail: 'pages.activites.types.travail',
  disponibilite: 'pages.activites.types.disponibilite',
  inconnu: 'pages.timeline.unknown_period',
  autre: undefined,
}

export const cleTypeActivite = (activite: ActiviteCarte): CleType | undefined =>
  CLE_PAR_NATURE[natureActivite(activite)]

/** The rows of a period of the history; what lasted no time has none. `nommer` writes the type of a record. */
export function construireLignes(
  historique: Historique,
  suite: readonly Mesure[],
  couleurs: Partial<CouleursActivites>,
  nommer: (activite: ActiviteCarte, cleType: CleType | undefined) => string,
): LigneActivite[] {
  const repos = listerReposEntiers(
    historique,
    suite.map(({ activite }) => activite),
  )
  return suite.flatMap(({ activite, debut }, rang) => {
    const dureeMinutes = mesurerLigne(suite, rang)
    if (!(dureeMinutes > 0)) return []
    const nature = natureActivite(activite, repos[rang])
    const cleType = CLE_PAR_NATURE[nature]
    return {
      activite,
      dateDebut: new Date(debut),
      dateFin: new Date(debut + dureeMinutes * MINUTE),
      dureeMinutes,
      dureeFormatee: formaterDuree(dureeMinutes),
      cleType,
      typeActivite: nommer(activite, cleType),
      couleur: couleurNature(nature, couleurs),
    }
  })
}

/** Where no record follows, the end time of the last one still tells its length. */
function mesurerLigne(suite: readonly Mesure[], rang: number): number {
  const { activite, debut } = suite[rang]!
  const minutes = dureeMesure(suite, rang)
  if (minutes !== 0 || mesureSuivante(suite, rang)) return minutes
  const fin = obtenirDateHeureFin(activite)
  return fin ? Math.round((fin.getTime() - debut) / MINUTE) : 0
}

/** Hours and minutes: 2h, 1h 05m. */
export function formaterDuree(minutes: number): string {
  // A change of vehicle cuts records to the second.
  const entieres = Math.round(minutes)
  const reste = entieres % 60
  const heures = `${Math.floor(entieres / 60)}h`
  return reste === 0 ? heures : `${heures} ${deuxChiffres(reste)}m`
}

/** Minutes by the type as it is written, in the colour of its first row. */
export type Totaux = ReadonlyMap<string, { minutes: number; couleur: string }>

export function totaliserParType(lignes: readonly LigneActivite[]): Totaux {
  const totaux = new Map<string, { minutes: number; couleur: string }>()
  for (const { typeActivite, dureeMinutes, couleur } of lignes) {
    const total = totaux.get(typeActivite)
    if (total) total.minutes += dureeMinutes
    else totaux.set(typeActivite, { minutes: dureeMinutes, couleur })
  }
  return totaux
}

export interface GroupeJour {
  /** YYYY-MM-DD, the day on which its rows begin. */
  dateKey: string
  dateObj: Date
  rows: readonly LigneActivite[]
  totauxParType: Totaux
  totalMinutes: number
}

/** The days of some rows, oldest first. What the driver added stands at the end of a history and finds its place here. */
export function grouperParJour(lignes: readonly LigneActivite[]): GroupeJour[] {
  const jours = new Map<number, LigneActivite[]>()
  for (const ligne of lignes) {
    const { dateDebut } = ligne
    const minuit = new Date(dateDebut.getFullYear(), dateDebut.getMonth(), dateDebut.getDate()).getTime()
    const siennes = jours.get(minuit)
    if (siennes) siennes.push(ligne)
    else jours.set(minuit, [ligne])
  }
  return [...jours]
    .sort(([a], [b]) => a - b)
    .map(([minuit, rows]) => {
      const dateObj = new Date(minuit)
      return {
        dateKey: cleDateCivile(dateObj),
        dateObj,
        rows: rows.sort((a, b) => a.dateDebut.getTime() - b.dateDebut.getTime()),
        totauxParType: totaliserParType(rows),
        totalMinutes: rows.reduce((total, { dureeMinutes }) => total + dureeMinutes, 0),
      }
    })
}
