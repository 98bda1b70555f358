/*
 * Checks the totals of a period, the summary of a career, and when a career is computed again. The
 * first two groups hand their records over directly, written in a short notation that rouler
 * expands, so they need no driver and no files. The last test stores a history through the host
 * bridge and follows it through a shared computation, a correction and a file that can't be read.
 * Expected values are worked out by hand from the durations in the notation.
 */
import { describe, expect, it, vi } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { CARTE } from '../../test/cartes'
import { noterEvenements } from '../../test/evenements'
import { installerHostBridge } from '../../test/hostBridge'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import { joinPath } from '../store/chemins'
import { sauvegarderOverride } from '../store/corrections'
import { obtenirCheminDossierConducteur } from '../store/fichiers'
import { invaliderCacheActivites } from '../store/historique'
import { calculerStatistiquesAvancees } from './calculerStatistiquesAvancees'
import { calculerStatistiques } from './statistiquesPeriode'

/** Records that follow each other from an instant on, with what the vehicle tells. */
function rouler(debut: string, notation: string, DistanceJournee = 0, Immatriculation = ''): ActiviteCarte[] {
  // The distance is repeated on all the records of the call, as prendreDistance expects of a card.
  // Without a registration there is no vehicle at all.
  const Vehicule = Immatriculation ? { Immatriculation, PremierUsage: '', DernierUsage: '' } : null
  return lireNotation(notation, debut).map((activite) => ({ ...activite, DistanceJournee, Vehicule }))
}

/**
 * No driver, and a night from 21:00 to 6:00.
 */
const avancees = (activites: ActiviteCarte[]) => calculerStatistiquesAvancees(null, 21, 6, activites)

describe('figures of a period', () => {
  // Months count from 0, so this is the week from Monday 20 May 2024 up to midnight before Monday
  // the 27th.
  const semaine = (activites: ActiviteCarte[], de = 21, a = 6) =>
    calculerStatistiques(new Date(2024, 4, 20), new Date(2024, 4, 27), null, de, a, activites)

  // The work runs from 20:30 to 22:15. A night from 21 leaves 75 minutes of it, one from 20 to 22
  // takes the 90 minutes up to 22:00, and one that starts and ends at the same hour is empty.
  it.each([
    { de: 21, a: 6, nuit: 75 },
    { de: 0, a: 5, nuit: 0 },
    { de: 20, a: 22, nuit: 90 },
    { de: 21, a: 21, nuit: 0 },
  ])('count the night from $de to $a', async ({ de, a, nuit }) => {
    expect(await semaine(rouler('2024-05-22T20:30+02:00', 'T1h45'), de, a)).toMatchObject({
      tempsAutreTravailAujourdhui: 105,
      tempsTravailTotal: 105,
      tempsTravailNuit: nuit,
      aTravailDeNuit: nuit > 0,
    })
  })

  it('take what begins in the period, and its kilometres', async () => {
    // The first drive begins an hour before the period and is left out whole, with its 90 km. The
    // last begins an hour before the end and counts whole. That gives 120 + 120 minutes of
    // driving, 180 + 120 of night and 250 + 80 km.
    const activites = [
      ...rouler('2024-05-19T23:00+02:00', 'C2h', 90),
      ...rouler('2024-05-20T01:00+02:00', 'D1h C2h R1h', 250),
      ...rouler('2024-05-26T23:00+02:00', 'C2h', 80),
    ]
    expect(await semaine(activites)).toMatchObject({
      tempsConduiteAujourdhui: 240,
      tempsDisponibiliteAujourdhui: 60,
      tempsTravailNuit: 300,
      distanceAujourdhui: 330,
    })
  })

  it('do not stretch the last record of the card to what the driver added days later', async () => {
    const [derniere] = rouler('2024-05-21T17:50+02:00', 'T')
    const saisie = saisirActivite('2024-05-23 08:00', 60, 'Travail')
    // A record without a duration is still open: what follows it decides how long it lasts.
    const ouverte = { ...derniere!, DureeMinutes: undefined }
    // Only the hour the driver entered counts. The open record isn't stretched over the two days
    // up to it.
    expect((await semaine([ouverte, saisie])).tempsAutreTravailAujourdhui).toBe(60)
    // A rest from the card at 18:20 does close the work begun at 17:50: 30 minutes, plus the 60
    // entered.
    expect((await semaine([ouverte, ...rouler('2024-05-21T18:20+02:00', 'R1h'), saisie])).tempsTravailTotal).toBe(90)
    // The career follows the same rule as the period.
    expect((await avancees([ouverte, saisie])).minutesTravail).toBe(60)
  })
})

describe('a career', () => {
  it('gives a day’s kilometres to the vehicle that showed them first', async () => {
    // Both vehicles carry the day's 300 km. The first takes them all, which leaves 0 for the
    // second, though its hour of driving still counts. The spaces and small letters of the second
    // plate must disappear.
    const activites = [
      ...rouler('2024-05-22T08:00+02:00', 'C2h', 300, 'AA-1'),
      ...rouler('2024-05-22T14:00+02:00', 'C1h', 300, ' bb-2 '),
    ]
    const { vehicules, indicateurs } = await avancees(activites)
    const textes = vehicules.map((v) => [v.immatriculation, v.distanceFormatee, v.heuresFormatees, v.partFormatee])
    expect(textes).toEqual([
      ['AA-1', '300 km', '2 h', '100%'],
      ['BB-2', '0 km', '1 h', '0%'],
    ])
    expect(indicateurs.map(({ valeurPrincipale }) => valeurPrincipale)).toEqual(['300 km', '300 km', '3h00'])
  })

  it('counts a later, greater distance of the day for the second vehicle, and shares over all of them', async () => {
    // The day's distance reads 100, 400, 900, then 1,600 km, so the vehicles get the increases:
    // 100, 300, 500 and 700. Shares are taken of the full 1,600, including the fourth vehicle that
    // isn't listed: 700 / 1,600 is 43.75, shown as 43.8.
    const plaques = ['D-4', 'C-3', 'B-2', 'A-1']
    const activites = plaques.flatMap((plaque, i) =>
      rouler(`2024-05-22T0${i}:00+02:00`, 'C1h', 100 * (i + 1) ** 2, plaque),
    )
    const { vehicules } = await avancees(activites)
    expect(vehicules.map((v) => `${v.rang} ${v.immatriculation} ${v.distanceKm} ${v.partDistance}`)).toEqual([
      '1 A-1 700 43.8',
      '2 B-2 500 31.3',
      '3 C-3 300 18.8',
    ])
  })

  // One tour is 40,075 km, and a kilometre less shows no extra. At one and a half tours the text
  // says '1,5' while the count is the whole number 2.
  it.each([
    { km: 40_074, extra: undefined },
    { km: 40_075, extra: { count: 1, value: '1' } },
    { km: 60_112.5, extra: { count: 2, value: '1,5' } },
    { km: 400_750, extra: { count: 10, value: '10' } },
  ])('goes round the Earth in $km km', async ({ km, extra }) => {
    const { indicateurs } = await avancees(rouler('2024-05-22T08:00+02:00', 'C1h', km))
    expect(indicateurs[0]?.extra?.params).toEqual(extra)
  })

  it('shows the last seven days, the last twelve months and the last fourteen nights', async () => {
    // 460 evenings from 27 July 2023 to 28 October 2024. Day 100 falls on 4 November with the
    // shortest distance, day 200 on 12 February with the longest.
    const jours = Array.from({ length: 460 }, (_, i) => new Date(Date.UTC(2023, 6, 27 + i, 21)))
    const activites = jours.flatMap((jour, i) =>
      rouler(jour.toISOString(), 'T1h', i === 100 ? 40 : i === 200 ? 900 : 100),
    )
    const { periode, dernieresJournees, journeesMarquantes, distancesMensuelles, indicateurs, minutesNuit } =
      await avancees(activites)
    // The clocks went back on the 27th: seven days, but 145 hours.
    expect(periode).toEqual({ debut: new Date(2023, 6, 27), fin: new Date(2024, 9, 28) })
    // Seven dates must come out in spite of the extra hour, which a count of 7 × 24 hours would
    // get wrong.
    expect(dernieresJournees.map(({ date }) => date.getDate())).toEqual([22, 23, 24, 25, 26, 27, 28])
    expect(
      journeesMarquantes.map(({ libelle, distance, params }) => [libelle, distance, params.date?.getMonth()]),
    ).toEqual([
      ['longest_day', 900, 1],
      ['shortest_day', 40, 10],
      ['last_7_days', 700, undefined],
    ])
    // The list keeps twelve months, November to October, while the indicator below counts all 16
    // from July 2023 on.
    expect(distancesMensuelles.map(({ mois }) => mois)).toEqual([11, 12, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10])
    expect(indicateurs[1]).toMatchObject({ description: 'months_analyzed', params: { count: 16 } })
    expect(minutesNuit).toHaveLength(14)
    expect(minutesNuit.at(-1)).toEqual({ date: new Date(2024, 9, 28), heures: 1 })
  })

  // Work without a distance still makes a career: the indicators are there, but say that there is
  // nothing to measure.
  it('is empty without records, and says what is missing without kilometres', async () => {
    const vide = await avancees([])
    expect(vide).toMatchObject({ periode: 'vide', indicateurs: [], journeesMarquantes: [], minutesConduite: 0 })
    const { indicateurs } = await avancees(rouler('2024-05-22T08:00+02:00', 'T1h'))
    expect(indicateurs.map((i) => [i.valeurPrincipale, i.description])).toEqual([
      ['0 km', 'no_days_activity'],
      ['—', 'not_enough_data'],
      ['0h00', 'driving_activities_count'],
    ])
  })
})

it('computes a driver’s career again only when his history or a correction changes', async () => {
  // Silences the messages that the unreadable file further down would bring up.
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await installerHostBridge()
  noterEvenements()
  const chemin = joinPath(await obtenirCheminDossierConducteur(CARTE), 'activites_traitees_20240522_200000.json')
  const ecrire = (contenu: unknown) => hostBridge.writeJsonFile(chemin, contenu)
  const charger = (strict = false) => calculerStatistiquesAvancees(CARTE, 21, 6, undefined, strict)

  await ecrire({ '2024-05-22': rouler('2024-05-22T08:00+02:00', 'C2h T1h', 120) })
  // Two calls at once must share one computation: toBe asks for the very same object, not for an
  // equal one.
  const [premiere, ensemble] = await Promise.all([charger(), charger()])
  expect(premiere).toMatchObject({ minutesConduite: 120, minutesTravail: 60 })
  expect(ensemble).toBe(premiere)

  // 600 minutes after midnight is 10:00, when the hour of work begins. As driving it moves from
  // one total to the other: 120 + 60 = 180.
  await sauvegarderOverride(CARTE, '2024-05-22', 600, 'Conduite')
  expect(await charger()).toMatchObject({ minutesConduite: 180, minutesTravail: 0 })

  // A list in place of records by day can't be read as a history. The strict call must reject,
  // while the other gives an empty career and the period gives zeros.
  await ecrire([])
  invaliderCacheActivites()
  await expect(charger(true)).rejects.toThrow('Activités illisibles')
  expect(await charger()).toMatchObject({ periode: 'vide' })
  expect(await calculerStatistiques(new Date(2024, 4, 1), new Date(2024, 5, 1), CARTE)).toMatchObject({
    tempsTravailTotal: 0,
  })
})
