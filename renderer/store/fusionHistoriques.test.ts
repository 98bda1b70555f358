import { expect, it } from 'vitest'
import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { instant, JOUR, MINUTE, utcAffiche } from '../../shared/fuseaux'
import { CARTE } from '../../test/cartes'
import { creerHasard } from '../../test/hasard'
import { carte, mars, vivre } from '../../test/vie'
import { convertirActivitesEnJson, type VehiculeCarte } from './conversionActivites'
import { fusionnerHistoriques } from './fusionHistorique'
import { grouperParJourCarte, regrouperParJourLocal } from './postTraitement'

const FUSEAU = 'Europe/Paris'

/** What a driver did in some weeks, with a lorry or two each day. */
function conduire(hasard: ReturnType<typeof creerHasard>, jours: number) {
  const vie = vivre(jours, hasard)
  const vehicules: VehiculeCarte[] = []
  for (let jour = 1; jour <= jours; jour++) {
    let debut = mars(jour) + hasard(14_400, 30_000) * 1000
    for (let i = hasard(1, 2); i > 0; i--) {
      const fin = debut + hasard(6000, 24_000) * 1000
      const odometre = { odometreDebut: 0, odometreFin: 0 }
      vehicules.push({ immatriculation: `GH-${hasard(1, 3)}-JK`, premierUsage: debut, dernierUsage: fin, ...odometre })
      debut = fin + hasard(10, 3600) * 1000
    }
  }
  return { vie, vehicules }
}

/** The history that a card read at a moment becomes: whole UTC days, and fewer vehicles than days. */
function lire(
  { vie, vehicules }: ReturnType<typeof conduire>,
  { premierJour, lecture, usages }: { premierJour: number; lecture: number; usages: number },
): ActivitesParJour {
  const connus = vehicules
    .filter(({ premierUsage }) => premierUsage < lecture)
    .slice(-usages)
    // A file made with the card in the lorry leaves the end open: it counts until midnight.
    .map((usage) =>
      usage.dernierUsage <= lecture
        ? usage
        : { ...usage, dernierUsage: Math.ceil(usage.premierUsage / JOUR) * JOUR - 1000 },
    )
  const activites = carte(vie, premierJour, lecture)
  return regrouperParJourLocal(grouperParJourCarte(convertirActivitesEnJson(activites, CARTE, connus)), FUSEAU)
}

/** A history as a driver sees it: when something begins, with which lorry; "…" where no end is known. */
function raconter(historique: ActivitesParJour): string[] {
  const records = Object.values(historique)
    .flat()
    .map((activite) => ({ activite, debut: instant(activite, FUSEAU) }))
    .sort((a, b) => a.debut - b.debut)
  const recit: string[] = []
  let [dernier, fin] = ['', NaN]
  for (const { activite, debut } of records) {
    const quoi = `${activite.Type} ${activite.Vehicule?.Immatriculation ?? '-'}`
    if (fin !== debut && recit.length > 0) recit.push(fin > debut ? 'overlap' : `${ecrire(fin)} …`)
    if (quoi !== dernier || fin !== debut) recit.push(`${ecrire(debut)} ${quoi}`)
    dernier = quoi
    fin = activite.DureeMinutes ? debut + activite.DureeMinutes * MINUTE : NaN
  }
  return [...recit, `${ecrire(fin)} …`]
}

const ecrire = (ms: number) => (Number.isNaN(ms) ? '?' : new Date(ms).toISOString().slice(5, 16))

/** The pages go on showing the histories that are merged. */
function fusionner(a: ActivitesParJour, b: ActivitesParJour, fuseau = FUSEAU) {
  const avant = structuredClone([a, b])
  const fusion = fusionnerHistoriques(a, [b], fuseau)
  expect([a, b]).toEqual(avant)
  return fusion
}

it('gives the same minutes and vehicles whichever history comes first, and nothing more the next time', () => {
  for (let graine = 1; graine <= 150; graine++) {
    const hasard = creerHasard(graine)
    const vie = conduire(hasard, 30)
    const relever = () => {
      const premierJour = hasard(1, 22)
      const lecture = mars(premierJour) + hasard(600, 12_000) * MINUTE
      return lire(vie, { premierJour, lecture, usages: hasard(2, 12) })
    }
    const premier = hasard(0, 1) ? relever() : fusionner(relever(), relever()).parJour
    const second = hasard(0, 1) ? relever() : fusionner(relever(), relever()).parJour
    const { parJour } = fusionner(premier, second)
    const recit = raconter(parJour)
    expect(raconter(fusionner(second, premier).parJour), `seed ${graine}`).toEqual(recit)
    expect(recit).not.toContain('overlap')
    for (const connu of [premier, second]) {
      const encore = fusionner(parJour, connu)
      expect(raconter(encore.parJour)).toEqual(recit)
      expect([encore.reintegres, encore.completes]).toEqual([[], []])
    }
  }
})

it('keeps the lorry of every day through a year of readings', () => {
  const vie = conduire(creerHasard(3), 365)
  const lectures = Array.from({ length: 13 }, (_, i) =>
    lire(vie, { premierJour: Math.max(1, 28 * i - 27), lecture: mars(28 * i + 29), usages: 60 }),
  )
  const avecVehicule = (historique: ActivitesParJour) =>
    raconter(historique).filter((ligne) => ligne.endsWith('JK') && ligne.startsWith('03-') && ligne < '03-28').length
  const [premiere, ...suivantes] = lectures as [ActivitesParJour, ...ActivitesParJour[]]
  let historique = premiere
  for (const lecture of suivantes) historique = fusionner(lecture, historique).parJour
  expect(avecVehicule(historique)).toBe(avecVehicule(premiere))
})

const record = (heure: string, champs: Partial<ActiviteCarte>): ActiviteCarte => ({
  Date: '2024-05-21',
  DateUTC: '2024-05-21',
  DateTimeLocal: `2024-05-21 ${heure}:00`,
  DateTimeUTC: utcAffiche(instant({ DateTimeLocal: `2024-05-21 ${heure}:00` }, FUSEAU), FUSEAU),
  Activite: 'Pause',
  Type: 0,
  Conducteur: 'Conducteur principal',
  StatutCarte: 'Carte insérée (Conducteur seul)',
  Heure: heure,
  MinutesDepuisMinuit: Number(heure.slice(0, 2)) * 60 + Number(heure.slice(3)),
  DistanceJournee: 0,
  NumeroCarteConduite: CARTE,
  HeureFin: null,
  Vehicule: null,
  ...champs,
})
const travail = { Activite: 'Travail', Type: 2 } as const

it('gives the last minute before midnight UTC to the lorry in which the card stayed', () => {
  const usage = (PremierUsage: string, DernierUsage: string) => ({
    Immatriculation: 'GH-789-JK',
    PremierUsage: `2024-05-${PremierUsage}:00.000Z`,
    DernierUsage: `2024-05-${DernierUsage}:00.000Z`,
  })
  const [hier, aujourdhui] = [usage('20T04:00', '20T23:59'), usage('21T00:00', '21T15:00')]
  const connu = {
    '2024-05-21': [
      record('00:00', { DureeMinutes: 119, HeureFin: '01:59', Vehicule: hier }),
      record('01:59', { DureeMinutes: 1, HeureFin: '02:00' }),
      record('02:00', { DureeMinutes: 900, HeureFin: '17:00', Vehicule: aujourdhui }),
    ],
  }
  const { parJour, completes } = fusionner(connu, {})
  expect(parJour['2024-05-21']).toMatchObject([
    { Heure: '00:00', DureeMinutes: 120, HeureFin: '02:00', Vehicule: hier },
    { Heure: '02:00', DureeMinutes: 900, HeureFin: '17:00', Vehicule: aujourdhui },
  ])
  expect(completes).toEqual(['2024-05-21'])
  expect(fusionner(parJour, connu)).toEqual({ parJour, reintegres: [], completes: [] })
})

it('gives the first seconds of a day to its lorry, where an older version left them without one', () => {
  const Vehicule = {
    Immatriculation: 'GH-789-JK',
    PremierUsage: '2024-05-21T04:00:45.000Z',
    DernierUsage: '2024-05-21T15:00:08.000Z',
  }
  const suite = { DateTimeLocal: '2024-05-21 06:00:45', DateTimeUTC: '2024-05-21 04:00:45 UTC' }
  const connu = {
    '2024-05-21': [
      record('06:00', { ...travail, DureeMinutes: 0.75, HeureFin: '06:00' }),
      record('06:00', { ...travail, ...suite, DureeMinutes: 59.25, HeureFin: '07:00', Vehicule }),
    ],
  }
  // The card no longer holds that day.
  const { parJour } = fusionner({ '2024-06-21': [record('06:00', dater('2024-06-21 06:00:00', FUSEAU))] }, connu)
  expect(parJour['2024-05-21']).toMatchObject([{ Heure: '06:00', DureeMinutes: 60, HeureFin: '07:00', Vehicule }])
})

it.each([
  {
    cas: 'an old card file that ends where later work is stored',
    lecture: [record('08:00', { DureeMinutes: 540 }), record('17:00', {})],
    connu: [record('08:00', { DureeMinutes: 540 }), record('17:00', { ...travail, DureeMinutes: 90 })],
    attendu: ['05-21T06:00 0 -', '05-21T15:00 2 -', '05-21T16:30 …'],
  },
  {
    cas: 'the same reading once more, whose last activity goes on',
    lecture: [record('08:00', { DureeMinutes: 300 }), record('13:00', travail)],
    connu: [record('08:00', { DureeMinutes: 300 }), record('13:00', travail)],
    attendu: ['05-21T06:00 0 -', '05-21T11:00 2 -', '? …'],
  },
  {
    cas: 'a reading that ended in the night, and one whose oldest day begins after it',
    lecture: [record('02:00', { DureeMinutes: 300 })],
    connu: [record('00:00', { DureeMinutes: 70 }), record('01:10', travail)],
    attendu: ['05-20T22:00 0 -', '05-20T23:10 2 -', '? …', '05-21T00:00 0 -', '05-21T05:00 …'],
  },
])('invents and loses no hour: $cas', ({ lecture, connu, attendu }) => {
  const lendemain = {
    '2024-05-22': [
      record('00:00', {
        Date: '2024-05-22',
        DateTimeLocal: '2024-05-22 00:00:00',
        DateTimeUTC: '2024-05-21 22:00:00 UTC +02:00',
        DureeMinutes: 60,
      }),
    ],
  }
  for (const [a, b] of [
    [lecture, connu],
    [connu, lecture],
  ]) {
    const { parJour } = fusionner({ '2024-05-21': a! }, { '2024-05-21': b!, ...lendemain })
    expect(raconter({ '2024-05-21': parJour['2024-05-21']! })).toEqual(attendu)
  }
})

/** Both stamps of a start. */
const dater = (DateTimeLocal: string, fuseau: string) => ({
  Date: DateTimeLocal.slice(0, 10),
  DateTimeLocal,
  DateTimeUTC: utcAffiche(instant({ DateTimeLocal }, fuseau), fuseau),
})

it('keeps the minutes before a midnight that was stored in another zone', () => {
  const paris = {
    '2024-05-20': [record('20:00', { ...dater('2024-05-20 20:00:00', FUSEAU), ...travail, DureeMinutes: 240 })],
    '2024-05-21': [record('00:00', { ...travail, DureeMinutes: 50 }), record('00:50', {})],
  }
  const londres = {
    '2024-05-20': [record('23:50', { ...dater('2024-05-20 23:50:00', 'Europe/London'), DureeMinutes: 10 })],
    '2024-05-21': [record('00:00', { ...dater('2024-05-21 00:00:00', 'Europe/London'), DureeMinutes: 480 })],
  }
  const recit = ['05-20T18:00 2 -', '05-20T22:50 0 -', '05-21T07:00 …']
  expect(raconter(fusionner(paris, londres).parJour)).toEqual(recit)
  expect(raconter(fusionner(londres, paris).parJour)).toEqual(recit)
})

it('ends a day of another zone where the next one begins', () => {
  const soir = record('18:00', { ...dater('2024-05-20 18:00:00', 'Europe/London'), DureeMinutes: 360 })
  const { parJour } = fusionner({ '2024-05-21': [record('00:00', { DureeMinutes: 480 })] }, { '2024-05-20': [soir] })
  expect(parJour['2024-05-20']).toEqual([{ ...soir, DureeMinutes: 300, HeureFin: '00:00' }])
})

it('leaves wrong stamps as they are, with their minutes, until a repair puts them right', () => {
  const usage = {
    Immatriculation: 'GH-1-JK',
    PremierUsage: '2024-05-20T05:00:00.000Z',
    DernierUsage: '2024-05-20T10:00:00.000Z',
  }
  const veille = record('07:00', { ...dater('2024-05-20 07:00:00', FUSEAU), DureeMinutes: 300, Vehicule: usage })
  const minuit = record('00:00', { ...travail, DateTimeUTC: '2024-05-21 00:00:00 UTC +02:00', DureeMinutes: 120 })
  const unJourTropTot = record('08:00', { ...travail, DateTimeUTC: '2024-05-20 06:00:00 UTC +02:00', DureeMinutes: 60 })
  const relue = record('02:00', { DureeMinutes: 360 })
  const { parJour } = fusionner(
    { '2024-05-21': [relue] },
    { '2024-05-20': [veille], '2024-05-21': [minuit, unJourTropTot] },
  )
  expect(parJour).toEqual({ '2024-05-20': [veille], '2024-05-21': [minuit, relue, unJourTropTot] })
})

it('finds the place of a wrong stamp in the zone where it was stored', () => {
  const minuit = record('00:00', { ...travail, DateTimeUTC: '2024-05-21 00:00:00 UTC +02:00', DureeMinutes: 120 })
  const relue = record('00:00', { ...dater('2024-05-21 00:00:00', 'Europe/London'), DureeMinutes: 360 })
  const { parJour } = fusionner({ '2024-05-21': [relue] }, { '2024-05-21': [minuit] }, 'Europe/London')
  expect(parJour['2024-05-21']).toEqual([{ ...minuit, DureeMinutes: 60, HeureFin: '00:00' }, relue])
})
