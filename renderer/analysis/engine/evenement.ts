import { locale } from '../../../shared/fuseaux'

/** Number of the rule behind each title; titles, not numbers, tell events apart. */
const CODES = {
  'Dépassement de 6h de travail consécutif sans pause valide': 1,
  'repos 45 min. pour 9 h de travail': 2,
  'repos 30 min. pour 6 h de travail': 3,
  'Conduite continue': 4,
  'Conduite journalière > 9h': 6,
  'Conduite journalière > 10h': 6,
  'Amplitude voyageurs excessive': 7,
  'Repos journalier insuffisant': 8,
  'Travail de nuit > 10h': 15,
  'Travail voyageurs > 12h': 16,
  'Conduite hebdomadaire > 56h': 17,
  'Conduite sur deux semaines > 90h': 18,
  'Repos journalier — dérogation voyageurs à vérifier': 19,
  'Dépassement du délai de repos hebdomadaire': 20,
  'Repos hebdomadaire — dérogation voyageurs à vérifier': 21,
  'Repos normal hebdomadaire manquant': 22,
  'Repos sur deux semaines — vérification nécessaire': 23,
  'Compensation de repos hebdomadaire non effectuée': 24,
  'Temps de service hebdomadaire marchandises excessif': 25,
  'Analyse des repos incomplète': 98,
  'Disponibilité en équipage — qualification à vérifier': 98,
  Supplément: 99,
} as const

export type TitreEvenement = keyof typeof CODES

/**
 * An infraction or a warning, as the result files and the pages know it.
 *
 * `Utc` texts are ISO instants; `Locale` texts are wall times of the driver's zone, YYYY-MM-DDTHH:MM:SS.
 */
export interface EvenementReglementaire extends MesureEvenement {
  TypeEvenement: string
  CodeEvenement: number
  DateHeureDebutUtc: string
  DateHeureFinUtc: string
  DateHeureDebutLocale: string
  DateHeureFinLocale: string
  NumeroCarteConduite?: string
  /** The explanation for the driver, in French. */
  DonneesComplementaires: string
}

/** What was measured, for the grading and the displays; each rule fills its own. */
export interface MesureEvenement {
  DureeConduiteMinutes?: number
  ReposJournalier?: MesureReposJournalier
  ReposHebdomadaire?: MesureReposHebdomadaire
  ReposDeuxSemaines?: MesureReposDeuxSemaines
  CompensationRepos?: MesureCompensationRepos
  TravailHebdomadaire?: MesureTravailHebdomadaire
}

export interface MesureReposJournalier {
  reposMinutes: number
  minimumMinutes: number
  delaiHeures: 24 | 30
  /** The second part of a split rest was what counted. */
  fractionne: boolean
  equipage: boolean
  /** Reduced rests since the last weekly rest, this one included. */
  rangReduction: number
  debutTardif?: { debutReposUtc: string; finReposUtc: string; retardMinutes: number }
}

export interface MesureReposHebdomadaire {
  finReposPrecedentUtc: string
  echeanceUtc: string
  prochainReposUtc: string | null
  retardMinutes: number
  /** No later weekly rest was seen: the delay may be longer. */
  retardMinimum: boolean
}

export interface MesureReposDeuxSemaines {
  semaines: string[]
  motif: 'affectation_incompatible' | 'repos_normal_manquant' | 'nombre_de_repos'
  reposMaxMinutes: number | null
  derogation: 'international' | 'occasionnel' | null
}

export interface MesureCompensationRepos {
  id: string
  reposDebutUtc: string
  minutes: number
  echeanceUtc: string
}

export interface MesureTravailHebdomadaire {
  semaine: string
  minutes: number
  limiteMinutes: number
  categorie: string
}

interface Constat {
  titre: TitreEvenement
  debut: number
  /** Absent for an event at one instant. */
  fin?: number
  fuseau: string
  carte?: string
  texte: string
  mesure?: MesureEvenement
}

export function creerEvenement(constat: Constat): EvenementReglementaire {
  const { titre, debut, fin = debut, fuseau, carte, texte, mesure } = constat
  return {
    TypeEvenement: titre,
    CodeEvenement: CODES[titre],
    DateHeureDebutUtc: texteUtc(debut),
    DateHeureFinUtc: texteUtc(fin),
    DateHeureDebutLocale: locale(debut, fuseau),
    DateHeureFinLocale: locale(fin, fuseau),
    ...(carte && { NumeroCarteConduite: carte }),
    DonneesComplementaires: texte,
    ...mesure,
  }
}

export const texteUtc = (ms: number) => new Date(ms).toISOString()

/** In order of their start; events of one instant keep the order in which they were found. */
export function trierEvenements(evenements: readonly EvenementReglementaire[]): EvenementReglementaire[] {
  return [...evenements].sort((a, b) => comparerTextes(a.DateHeureDebutUtc, b.DateHeureDebutUtc))
}

export const comparerTextes = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0)
