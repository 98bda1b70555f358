import { describe, expect, it } from 'vitest'
import type { ActiviteCarte, ActivitesParJour, TypeActivite } from '../../shared/activiteCarte'
import { utcAffiche } from '../../shared/fuseaux'
import { CARTE } from '../../test/cartes'
import { joinPath } from './chemins'
import { type ActiviteParsee, convertirActivitesEnJson } from './conversionActivites'
import { obtenirDateHeure } from './dateHeure'
import { calculerDistancesParJour } from './distances'
import { prochainHorodatage, trierParHorodatageDecroissant } from './horodatage'
import { grouperParJourCarte, regrouperParJourLocal } from './postTraitement'
import { decouperActiviteSelonVehicules, normaliserImmatriculation } from './vehicules'

function changement(date: string, minutes: number, type: TypeActivite): ActiviteParsee {
  const debut = Date.parse(`${date}T00:00:00Z`) + minutes * 60_000
  return {
    date,
    dateTimeUTC: utcAffiche(debut, 'Europe/Paris'),
    activite: ['Pause', 'Disponibilité', 'Travail', 'Conduite'][type] as string,
    type,
    conducteur: 'Conducteur principal',
    statutCarte: 'Carte insérée (Conducteur seul)',
    heure: new Date(debut).toISOString().slice(11, 16),
    minutesDepuisMinuit: minutes,
    distanceJournee: 250,
  }
}

const usage = (debut: string, fin: string, Immatriculation = 'AB-123-CD') => ({
  Immatriculation,
  PremierUsage: `2024-05-22T${debut}.000Z`,
  DernierUsage: `2024-05-22T${fin}.000Z`,
})

describe('vehicles of a record', () => {
  const [travail] = convertirActivitesEnJson(
    [changement('2024-05-22', 480, 2), changement('2024-05-22', 720, 0)],
    CARTE,
    [],
  )
  it.each([
    {
      cas: 'one use inside it, which the card tells to the second',
      usages: [usage('09:00:30', '10:59:08')],
      attendu: [
        [480, 60, '09:00', undefined],
        [540, 120, '11:00', 'AB-123-CD'],
        [660, 60, '12:00', undefined],
      ],
    },
    {
      cas: 'three vehicles within a minute',
      usages: [
        usage('10:00:47', '13:00:00', 'XY-999-ZZ'),
        usage('10:00:20', '10:00:30', 'EF-456-GH'),
        usage('07:00:00', '10:00:08'),
      ],
      attendu: [
        [480, 120, '10:00', 'AB-123-CD'],
        [600, 120, '12:00', 'XY-999-ZZ'],
      ],
    },
    {
      cas: 'two vehicles at the same time',
      usages: [usage('07:00:00', '10:00:00'), usage('09:00:00', '13:00:00', 'XY-999-ZZ')],
      attendu: [
        [480, 60, '09:00', 'AB-123-CD'],
        [540, 60, '10:00', undefined],
        [600, 120, '12:00', 'XY-999-ZZ'],
      ],
    },
    {
      cas: 'a record of the driver',
      champs: { IsOverride: true },
      usages: [usage('07:00:00', '13:00:00')],
      attendu: [[480, 240, '12:00', undefined]],
    },
  ])('$cas', ({ usages, attendu, champs }) => {
    const morceaux = decouperActiviteSelonVehicules({ ...(travail as ActiviteCarte), ...champs }, usages, 'UTC')
    expect(
      morceaux.map((m) => [m.MinutesDepuisMinuit, m.DureeMinutes, m.HeureFin, m.Vehicule?.Immatriculation]),
    ).toEqual(attendu)
  })

  it('compares registrations whatever hyphens and blanks they carry', () => {
    expect(normaliserImmatriculation(' ab\u2011123 \u2013 cd ')).toBe('AB123CD')
  })
})

it.each([
  { minute: 0, duree: 60, fin: '00:00' },
  { minute: 10, duree: null, fin: null },
])('an activity at 23:00 with the next one $minute minutes after midnight', ({ minute, duree, fin }) => {
  const [activite] = convertirActivitesEnJson(
    [changement('2024-05-22', minute, 0), changement('2024-05-21', 1380, 3)],
    CARTE,
    [],
  )
  expect(activite).toMatchObject({ Date: '2024-05-21', Type: 3, DureeMinutes: duree, HeureFin: fin })
})

describe('local days', () => {
  const traiter = (...jours: [string, [number, TypeActivite][]][]): ActivitesParJour => {
    const changements = jours.flatMap(([jour, liste]) =>
      liste.map(([minutes, type]) => changement(jour, minutes, type)),
    )
    return regrouperParJourLocal(grouperParJourCarte(convertirActivitesEnJson(changements, CARTE, [])), 'Europe/Paris')
  }

  it('the day on which summer time begins has 23 hours', () => {
    const journee: [number, TypeActivite][] = [
      [0, 3],
      [240, 0],
      [1140, 3],
    ]
    const historique = traiter(['2024-03-30', journee], ['2024-03-31', journee], ['2024-04-01', journee])
    expect(historique['2024-03-31']?.map(({ Heure, DureeMinutes }) => [Heure, DureeMinutes])).toEqual([
      ['00:00', 60],
      ['01:00', 240],
      ['06:00', 900],
      ['21:00', 180],
    ])
  })

  it('begins a day with what went on before midnight, without its kilometres', () => {
    const historique = traiter(
      [
        '2024-05-21',
        [
          [0, 2],
          [1290, 0],
        ],
      ],
      [
        '2024-05-22',
        [
          [0, 0],
          [300, 3],
        ],
      ],
    )
    expect(historique['2024-05-22']).toMatchObject([
      { Heure: '00:00', DateUTC: '2024-05-21', DistanceJournee: 0, DureeMinutes: 120 },
      { Heure: '02:00', DateUTC: '2024-05-22', DistanceJournee: 250, DureeMinutes: 300 },
      { Heure: '07:00', DateTimeLocal: '2024-05-22 07:00:00', DateTimeUTC: '2024-05-22 05:00:00 UTC +02:00' },
    ])
    expect(historique['2024-05-22']?.at(-1)).not.toHaveProperty('DureeMinutes')
    expect(calculerDistancesParJour(Object.values(historique).flat())).toEqual(
      new Map([
        ['2024-05-21', 250],
        ['2024-05-22', 250],
      ]),
    )
  })

  it('reads nothing into a day that the card does not hold', () => {
    const historique = traiter(['2024-05-19', [[600, 2]]], ['2024-05-21', [[600, 2]]])
    expect(historique['2024-05-21']).toMatchObject([{ Heure: '12:00', HeureFin: null }])
  })
})

it.each([
  { noms: [], attendu: '20240522_133000' },
  {
    noms: ['activites_traitees_20240522_140000.json', 'activites_traitees_20240101_120000.json'],
    attendu: '20240522_140001',
  },
  { noms: ['activites_traitees_20241231_235959.json'], attendu: '20250101_000000' },
])('stamp of a file written at 13:30 beside $noms', ({ noms, attendu }) => {
  expect(prochainHorodatage(noms, new Date('2024-05-22T11:30:00Z'))).toBe(attendu)
})

it('puts names without a stamp last', () => {
  const noms = ['notes.json', 'a_20240101_120000.json', 'a_20240102_080000.json']
  expect(trierParHorodatageDecroissant(noms)).toEqual([noms[2], noms[1], noms[0]])
})

it.each([
  { segments: ['C:\\Users\\x\\AppData', 'exports', '', '/123/'], attendu: 'C:/Users/x/AppData/exports/123' },
  { segments: ['\\\\server\\share', 'exports'], attendu: '//server/share/exports' },
])('joins $segments', ({ segments, attendu }) => {
  expect(joinPath(...segments)).toBe(attendu)
})

it.each([
  { activite: { DateTimeLocal: '2024-05-22 07:15:00', Date: '2024-05-21' }, attendu: new Date(2024, 4, 22, 7, 15) },
  { activite: { Date: '2024-05-22', Heure: '07:15' }, attendu: new Date(2024, 4, 22, 7, 15) },
  { activite: { DateTimeUTC: '2024-05-22 22:30:00 UTC +02:00' }, attendu: new Date(2024, 4, 23, 0, 30) },
  { activite: { Date: '2024-05-22' }, attendu: new Date(2024, 4, 22) },
])('local start of $activite', ({ activite, attendu }) => {
  expect(obtenirDateHeure(activite)).toEqual(attendu)
})
