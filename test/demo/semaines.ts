import type { TitreEvenement } from '../../renderer/analysis/engine/evenement'

/**
 * What a driver does in one go, written as "05:00 T15 C240 P45": the local start, then activities with their minutes.
 *
 * C drives, T works, D is available, P pauses; M is work that he typed into the tachograph before he put the card in,
 * X a time without card that nobody filled in.
 */
export type Journal = string

/** A week that differs from the usual Monday to Friday. Days count from 1, Monday, to 7, Sunday. */
export interface SemaineParticuliere {
  /** How many weeks before the driver's last one. */
  ilYA: number
  /** One line for each use of the card; none for a day off. The other days are as usual. */
  jours: Partial<Record<1 | 2 | 3 | 4 | 5 | 6 | 7, readonly Journal[]>>
  /** The day on which each event of the rules engine starts. */
  infractions?: readonly { jour: number; titre: TitreEvenement }[]
}

const COURTE = ['06:00 T15 C190 P45 C150 T20']
const LONGUE = ['05:00 T10 C270 P45 C270 T10']
const TRES_LONGUE = ['05:00 T10 C270 P45 C270 P45 C60 T10']

const CHARGEE = ['06:00 T60 C240 P45 T60 C210 P45 T110']

/** What the demonstration shows besides ordinary weeks. Whatever is not listed as an infraction is legal. */
export const SEMAINES_PARTICULIERES: readonly SemaineParticuliere[] = [
  {
    ilYA: 2,
    jours: { 3: ['06:00 T15 C290 P45 C180 T20'] },
    infractions: [{ jour: 3, titre: 'Conduite continue' }],
  },
  {
    // Two duties on Tuesday; on Thursday the card was out of the vehicle for an hour and a half.
    ilYA: 3,
    jours: { 2: ['05:00 T15 C210 T15', '13:30 T15 C180 T20'], 4: ['06:00 T15 C120 X90 C150 P45 C90 T20'] },
    infractions: [{ jour: 4, titre: 'Supplément' }],
  },
  {
    // Eight hours between two duties.
    ilYA: 4,
    jours: { 3: ['07:00 T30 C210 P45 T60 C120 P120 D60 C120 T75'], 4: ['05:00 T15 C240 P45 C210 T30'] },
    infractions: [{ jour: 4, titre: 'Repos journalier insuffisant' }],
  },
  {
    ilYA: 6,
    jours: { 1: TRES_LONGUE, 3: TRES_LONGUE, 4: ['05:00 T10 C270 P45 C270 P45 C20 T10'] },
    infractions: [{ jour: 4, titre: 'Conduite journalière > 9h' }],
  },
  {
    // A duty of 25 hours.
    ilYA: 8,
    jours: {
      2: ['05:00 T15 C240 P45 T30 D300 P170 C120 D300 P170 T30 C60 T20'],
      3: [],
      4: ['05:00 T15 C200 P45 C180 T20'],
    },
    infractions: [{ jour: 2, titre: 'Repos journalier insuffisant' }],
  },
  {
    ilYA: 10,
    jours: {
      2: ['06:00 T15 C225 P45 C210 T30'],
      3: ['13:00 T15 C220 P45 C200 T20'],
      4: ['20:00 T60 C240 P45 C210 T110'],
      5: [],
    },
    infractions: [{ jour: 4, titre: 'Travail de nuit > 10h' }],
  },
  {
    // A reduced weekly rest, made up for at the following weekends.
    ilYA: 12,
    jours: { 1: COURTE, 2: COURTE, 3: COURTE, 4: COURTE, 5: COURTE, 6: ['09:00 T15 C190 P45 C150 T60'] },
  },
  {
    ilYA: 14,
    jours: {
      2: ['06:00 T150 C130 P30 T150 C130'],
      4: ['06:00 T120 C75 P20 T100 C95'],
      5: ['06:00 T60 C120 T190 P45 C120'],
    },
    infractions: [
      { jour: 2, titre: 'repos 45 min. pour 9 h de travail' },
      { jour: 4, titre: 'repos 30 min. pour 6 h de travail' },
      { jour: 5, titre: 'Dépassement de 6h de travail consécutif sans pause valide' },
    ],
  },
  {
    // Seven days on end.
    ilYA: 17,
    jours: { 1: COURTE, 2: COURTE, 3: COURTE, 4: COURTE, 5: COURTE, 6: COURTE, 7: ['06:00 T15 C120 P45 C60 T15'] },
    infractions: [{ jour: 7, titre: 'Dépassement du délai de repos hebdomadaire' }],
  },
  { ilYA: 16, jours: { 1: [], 2: ['08:00 T15 C200 P45 C180 T20'] } },
  { ilYA: 30, jours: { 1: LONGUE, 2: LONGUE, 3: TRES_LONGUE, 4: TRES_LONGUE, 5: LONGUE } },
  {
    // 94 hours at the wheel with the week before; the 90th ends on Friday.
    ilYA: 29,
    jours: { 1: LONGUE, 2: LONGUE, 3: TRES_LONGUE, 4: TRES_LONGUE, 5: LONGUE },
    infractions: [{ jour: 5, titre: 'Conduite sur deux semaines > 90h' }],
  },
  {
    ilYA: 35,
    jours: { 1: CHARGEE, 2: CHARGEE, 3: CHARGEE, 4: CHARGEE, 5: CHARGEE },
    infractions: [{ jour: 5, titre: 'Temps de service hebdomadaire marchandises excessif' }],
  },
  {
    ilYA: 40,
    jours: { 3: ['06:00 T10 C270 P45 C270 P45 C75 T10'] },
    infractions: [{ jour: 3, titre: 'Conduite journalière > 10h' }],
  },
]

/** Whole weeks without work, from Monday on. */
export const ABSENCES: readonly { ilYA: number; semaines: number; type: 'CONGES' | 'FORMATION' }[] = [
  { ilYA: 24, semaines: 3, type: 'CONGES' },
  { ilYA: 44, semaines: 1, type: 'FORMATION' },
  { ilYA: 52, semaines: 1, type: 'CONGES' },
  { ilYA: 76, semaines: 3, type: 'CONGES' },
  { ilYA: 104, semaines: 1, type: 'CONGES' },
  { ilYA: 128, semaines: 3, type: 'CONGES' },
]
