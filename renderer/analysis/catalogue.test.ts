import { describe, expect, it } from 'vitest'
import { fr } from '../texts/fr'
import { estSignalementEvenement, infractionDatabase, obtenirInfoInfraction } from './catalogue'
import type { EvenementReglementaire, MesureEvenement } from './engine/evenement'
import { deficitReposJournalier, formaterDureeInfraction, libelleEvenementRapport } from './libelles'

const evenement = (TypeEvenement: string, champs: Partial<EvenementReglementaire> = {}) =>
  ({
    TypeEvenement,
    CodeEvenement: 0,
    DateHeureDebutUtc: '2024-05-22T04:00:00.000Z',
    DateHeureFinUtc: '2024-05-22T04:00:00.000Z',
    DonneesComplementaires: '',
    ...champs,
  }) as EvenementReglementaire

const repos = (reposMinutes: number, minimumMinutes: number, retardMinutes?: number) =>
  ({
    ReposJournalier: {
      reposMinutes,
      minimumMinutes,
      ...(retardMinutes && { debutTardif: { retardMinutes } }),
    },
  }) as MesureEvenement

const retard = (retardMinutes: number) => ({ ReposHebdomadaire: { retardMinutes } }) as MesureEvenement
const reposMax = (reposMaxMinutes: number | null) => ({ ReposDeuxSemaines: { reposMaxMinutes } }) as MesureEvenement

it.each<[string, MesureEvenement, string]>([
  ['Repos journalier insuffisant', repos(600, 660), 'mineure'],
  ['Repos journalier insuffisant', repos(599, 660), 'serieuse'],
  ['Repos journalier insuffisant', repos(509, 660), 'tres_serieuse'],
  ['Repos journalier insuffisant', repos(480, 540), 'mineure'],
  ['Repos journalier insuffisant', repos(479, 540), 'serieuse'],
  ['Repos journalier insuffisant', repos(419, 540), 'tres_serieuse'],
  ['Repos journalier insuffisant', repos(0, 540, 900), 'mineure'],
  ['Dépassement du délai de repos hebdomadaire', retard(179), 'mineure'],
  ['Dépassement du délai de repos hebdomadaire', retard(180), 'serieuse'],
  ['Dépassement du délai de repos hebdomadaire', retard(720), 'tres_serieuse'],
  ['Repos normal hebdomadaire manquant', reposMax(2520), 'mineure'],
  ['Repos normal hebdomadaire manquant', reposMax(2519), 'serieuse'],
  ['Repos normal hebdomadaire manquant', reposMax(2159), 'tres_serieuse'],
  ['Repos normal hebdomadaire manquant', reposMax(null), 'mineure'],
  ['Conduite hebdomadaire > 56h', { DureeConduiteMinutes: 3599 }, 'mineure'],
  ['Conduite hebdomadaire > 56h', { DureeConduiteMinutes: 3600 }, 'serieuse'],
  ['Conduite sur deux semaines > 90h', { DureeConduiteMinutes: 6300 }, 'tres_serieuse'],
  ['Conduite continue', { DureeConduiteMinutes: 300 }, 'serieuse'],
  ['Conduite continue', {}, 'tres_serieuse'],
  ['constructor', {}, 'suspecte'],
])('%s with %j is %s', (titre, mesure, gravite) => {
  expect(obtenirInfoInfraction(evenement(titre, mesure)).gravite).toBe(gravite)
})

describe('infractions and notices', () => {
  it('has a French title for every rule', () => {
    const sansTitre = Object.entries(infractionDatabase).filter(([, { key }]) => !(key in fr.pages.infractions.content))
    expect(sansTitre).toEqual([])
    const tardif = evenement('Repos journalier insuffisant', repos(0, 540, 60))
    expect(libelleEvenementRapport(tardif, 'fr')).toBe('Début du repos journalier en retard')
    expect(libelleEvenementRapport(evenement('Autre chose'), 'fr')).toBe('Autre chose')
  })

  it('tells a notice by its code or by its grade', () => {
    expect(estSignalementEvenement(evenement('Travail de nuit > 10h', { CodeEvenement: 15 }))).toBe(false)
    expect(estSignalementEvenement(evenement('Travail de nuit > 10h', { CodeEvenement: 98 }))).toBe(true)
    expect(estSignalementEvenement(evenement('Autre chose'))).toBe(true)
  })
})

it.each<[string, Partial<EvenementReglementaire>, string, string]>([
  ['Conduite continue', { DureeConduiteMinutes: 271.25 }, '4h 31m 15s', '4 h 31 min 15 s'],
  ['Repos journalier insuffisant', repos(539, 540), '8h 59m', '8 h 59 min'],
  ['Repos journalier insuffisant', repos(0, 540, 65), '1h 05m', '1 h 05 min'],
  [
    'Dépassement du délai de repos hebdomadaire',
    { ReposHebdomadaire: { retardMinutes: 60, retardMinimum: true } as EvenementReglementaire['ReposHebdomadaire'] },
    '≥ 1h 00m',
    '≥ 1 h 00 min',
  ],
  [
    'Temps de service hebdomadaire marchandises excessif',
    { TravailHebdomadaire: { semaine: '2024-05-20', minutes: 3390, limiteMinutes: 3120, categorie: 'autre_roulant' } },
    '56h 30m / 52h',
    '56 h 30 min / 52 h',
  ],
  [
    'Travail de nuit > 10h',
    { DonneesComplementaires: 'Durée: 10:30 (dépassement: 00:30)' },
    '10:30 (dépassement: 00:30)',
    '10 h 30 min',
  ],
  [
    'Conduite journalière > 9h',
    { DonneesComplementaires: 'Durée: 9h20 — limite 9h ; prolongation n°3 de la semaine du 2024-05-20 (2 autorisées)' },
    '9h20 — limite 9h ; prolongation n°3 de la semaine du 2024-05-20 (2 autorisées)',
    '9 h 20 min / 9 h',
  ],
  [
    'Travail voyageurs > 12h',
    { DonneesComplementaires: 'Travail effectif: 840.5 min ; plafond contrôlé: 720 min (D3312-6)' },
    '14h 00m',
    '14 h 00 min',
  ],
  ['Supplément', { DateHeureFinUtc: '2024-05-22T04:45:00.000Z' }, '45 min', '45 min'],
  ['Supplément', { DateHeureFinUtc: '2024-05-23T05:00:00.000Z' }, '1 j 1h 00m', '1 día 1 h 00 min'],
])('duration of %s', (titre, champs, francais, espagnol) => {
  expect(formaterDureeInfraction(evenement(titre, champs), 'fr')).toBe(francais)
  expect(formaterDureeInfraction(evenement(titre, champs), 'es')).toBe(espagnol)
})

it('tells the rest that was missing', () => {
  expect(deficitReposJournalier(evenement('Repos journalier insuffisant', repos(475, 540)))).toBe('1:05')
  expect(deficitReposJournalier(evenement('Repos journalier insuffisant', repos(0, 540, 60)))).toBeNull()
})

it.each([
  { langue: 'fr', attendu: '2 j 3h 00m' },
  { langue: 'en', attendu: '2 d 3h 00m' },
  { langue: 'de', attendu: '2 T 3h 00m' },
  { langue: 'es', attendu: '2 días 3 h 00 min' },
])('writes more than a day for a reader of $langue', ({ langue, attendu }) => {
  const champs = { DateHeureDebutUtc: '2024-05-20T00:00:00Z', DateHeureFinUtc: '2024-05-22T03:00:00Z' }
  expect(formaterDureeInfraction(evenement('Supplément', champs), langue)).toBe(attendu)
})
