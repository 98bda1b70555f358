import { describe, expect, it } from 'vitest'
import { lireNotation } from '../../../test/notation'
import { analyserInfractions } from './analyserInfractions'
import type { LigneCompensation } from './dettesCompensation'
import type { EvenementReglementaire, MesureReposJournalier } from './evenement'
import type { ProfilAnalyse } from './profil'
import type { SuiviHebdomadaire } from './suiviHebdomadaire'

/** Days of the cases, in the notation of their histories. */
const JOURNEES: Record<string, string> = {
  J: 'T15 C4h R45 C4h T15',
  L15: 'C2h D3h C2h R1h C2h D3h C2h',
  L13: 'C2h D2h C2h R1h C2h D2h C2h',
  P: 'C3h30 R45 C3h30 R45 T4h30',
  Q: 'C3h R45 C3h R17h15',
  Z: 'J R45h T1h',
  SEMAINE_NORMALE: '4{P R11h} P R45h T3h R11h',
  SEMAINE_REDUITE: '4{P R11h} P R24h P R22h',
}

const deplier = (notation: string): string =>
  notation.replace(/\b(J|L15|L13|P|Q|Z|SEMAINE_\w+)\b/g, (nom) => deplier(JOURNEES[nom] ?? ''))

interface Cas {
  histoire: string
  /** Start of the weekly rest before the first activity; else the driver starts on Monday 20 May 2024 at 04:00 UTC. */
  depuis?: string
  profil?: ProfilAnalyse
  carteEtrangere?: boolean
  maintenant?: string
  evenements: readonly Attendu[]
  suivi?: { conduite?: Partial<SuiviHebdomadaire['conduite']>; repos?: Partial<SuiviHebdomadaire['repos']> }
  /** The compensation of the rest that began at the instant given. */
  compensation?: Partial<LigneCompensation>
}

/** Code, start and end, UTC, and what else the event must hold. */
type Attendu = readonly [code: number, debut: string, fin: string, champs?: Partial<EvenementReglementaire>]

function analyser({ histoire, depuis = '2024-05-18T07:00Z', profil, carteEtrangere, maintenant = '2026-01-01' }: Cas) {
  const activites = lireNotation(deplier(`R45h ${histoire}`), depuis)
  return analyserInfractions(
    activites,
    { fuseauHoraire: 'Europe/Paris', ...profil },
    Date.parse(maintenant),
    !carteEtrangere,
  )
}

const texte = (debut: string) => ({ DonneesComplementaires: expect.stringContaining(debut) })
const commencant = (debut: string) => ({ DonneesComplementaires: expect.stringMatching(new RegExp(`^${debut}`)) })

const repos = (mesure: Partial<MesureReposJournalier>) => ({
  ReposJournalier: expect.objectContaining(mesure) as MesureReposJournalier,
})
const tardif = (retardMinutes: number) => expect.objectContaining({ retardMinutes })

const OCCASIONNEL = { regimeTransport: 'voyageurs', serviceVoyageurs: 'occasionnel' } as const
const REGULIER = { regimeTransport: 'voyageurs', serviceVoyageurs: 'regulier' } as const

/** Four weeks with reduced weekly rests only, between weeks with normal ones. */
const SEMAINES_REDUITES = {
  histoire: '4{SEMAINE_NORMALE} 4{SEMAINE_REDUITE} 2{SEMAINE_NORMALE} T1h',
  depuis: '2024-01-06T07:00Z',
  carteEtrangere: true,
}
const QUATRE_SEMAINES = ['2024-02-05', '2024-02-12', '2024-02-19', '2024-02-26']
const PREMIERE_REDUCTION = '2024-02-09T17:00:00.000Z'

const CAS: Record<string, Cas> = {
  'four and a half hours of driving': { histoire: 'C4h30 R45 C4h30 R45h T1h', evenements: [] },
  'a minute more': {
    histoire: 'C4h31 R45 C2h R45h T1h',
    evenements: [
      [4, '05-20 04:00', '05-20 08:31', { DureeConduiteMinutes: 271, ...commencant('Durée: 4h31 — limite 4h30') }],
    ],
  },
  'a first break one minute too short': {
    histoire: 'C2h R14 C2h30 R31 C1h R45h T1h',
    evenements: [[4, '05-20 04:00', '05-20 10:15', { DureeConduiteMinutes: 330 }]],
  },
  'a split break the wrong way round': {
    histoire: 'C2h R30 C2h30 R15 C1h R45h T1h',
    evenements: [[4, '05-20 04:00', '05-20 10:15', { DureeConduiteMinutes: 330 }]],
  },
  'other work neither counts as driving nor interrupts it': {
    histoire: 'C2h T1h C2h31 R45h T1h',
    evenements: [[4, '05-20 04:00', '05-20 09:31', { DureeConduiteMinutes: 271 }]],
  },
  'availability of a crew as a break': {
    histoire: 'C4h30e D45e C4h30e R45he T1h',
    evenements: [
      [
        98,
        '05-20 04:00',
        '05-20 13:45',
        {
          TypeEvenement: 'Disponibilité en équipage — qualification à vérifier',
          ...texte(' : 540 min ; disponibilité en équipage : 45 min ; pauses enregistrées retenues : 0 min.'),
        },
      ],
    ],
  },
  'a third long day of driving in the week': {
    histoire: '3{C4h30 R45 C4h30 R45 C30 R13h} C4h30 R45 C4h30 R45h T1h',
    suivi: { conduite: { nombre: 3 } },
    evenements: [
      [
        6,
        '05-22 04:00',
        '05-22 15:00',
        {
          TypeEvenement: 'Conduite journalière > 9h',
          ...commencant('Durée: 9h30 — limite 9h ; prolongation n°3 de la semaine du 2024-05-20 \\(2 autorisées\\)'),
        },
      ],
    ],
  },
  'ten hours of driving in a day': {
    histoire: 'C4h30 R45 C4h30 R45 C1h R45h T1h',
    evenements: [],
    suivi: { conduite: { nombre: 1 } },
  },
  'ten hours and a minute': {
    histoire: 'C4h30 R45 C4h30 R45 C1h1 R45h T1h',
    evenements: [[6, '05-20 04:00', '05-20 15:31', { TypeEvenement: 'Conduite journalière > 10h' }]],
  },
  'a rest of 6h59 between two drives': {
    histoire: 'C4h30 R45 C30 R6h59 C4h30 R45 C31 R11h Z',
    evenements: [
      [6, '05-20 04:00', '05-20 22:30', { TypeEvenement: 'Conduite journalière > 10h' }],
      [8, '05-20 19:00', '05-20 19:00', repos({ reposMinutes: 419, debutTardif: tardif(210) })],
      [15, '05-20 04:00', '05-20 22:30', commencant('Durée: 10:01 \\(dépassement: 00:01\\)')],
    ],
  },
  'a rest of 7 hours separates driving times, but is no daily rest': {
    histoire: 'C4h30 R45 C30 R7h C4h30 R45 C31 R11h Z',
    evenements: [
      [8, '05-20 19:00', '05-20 19:00', repos({ reposMinutes: 420, debutTardif: tardif(211) })],
      [15, '05-20 04:00', '05-20 22:31'],
    ],
  },
  '56 hours of driving in a week': {
    histoire: '2{C4h30 R45 C4h30 R45 C1h R12h30} 3{C4h30 R45 C4h30 R14h15} C4h30 R45 C4h30 R45h T1h',
    evenements: [],
  },
  '56 hours and a minute': {
    histoire: '2{C4h30 R45 C4h30 R45 C1h R12h30} 3{C4h30 R45 C4h30 R14h15} C4h30 R45 C4h30 R45 C1 R45h T1h',
    evenements: [
      [
        6,
        '05-25 04:00',
        '05-25 14:31',
        { TypeEvenement: 'Conduite journalière > 9h', ...texte('9h01 — limite 9h ; prolongation n°3 ') },
      ],
      [17, '05-25 14:30', '05-25 14:31', { DureeConduiteMinutes: 3361 }],
    ],
  },
  'three reduced daily rests': {
    histoire: '3{L15 R9h} J Rx',
    evenements: [],
    suivi: { repos: { depuisUtc: '2024-05-20T04:00:00.000Z', nombre: 3, partiel: false } },
  },
  'a fourth one that can still become normal': { histoire: '3{L15 R9h} L13 R10h Rx', evenements: [] },
  'a fourth one that was over when the card was read': {
    histoire: '3{L15 R9h} L13 R10h C',
    evenements: [[8, '05-24 03:00', '05-24 03:00', repos({ reposMinutes: 600, minimumMinutes: 660 })]],
  },
  'a fourth one that can no longer become normal': {
    histoire: '3{L15 R9h} L13 D1h R10h Rx',
    evenements: [
      [8, '05-24 04:00', '05-24 04:00', repos({ reposMinutes: 600, minimumMinutes: 660, rangReduction: 4 })],
    ],
  },
  'after three reduced rests, one of 3 and 9 hours': {
    histoire: '3{L15 R9h} C2h R3h C2h D4h C2h D2h R9h Z',
    evenements: [],
  },
  'its first part one minute short': {
    histoire: '3{L15 R9h} C2h R2h59 C2h D4h1 C2h D2h R9h Z',
    evenements: [
      [8, '05-24 04:00', '05-24 04:00', repos({ reposMinutes: 540, minimumMinutes: 660, rangReduction: 4 })],
    ],
  },
  'its second part one minute short': {
    histoire: '3{L15 R9h} C2h R3h C2h D4h C2h D2h1 R8h59 Z',
    evenements: [
      [
        8,
        '05-24 04:00',
        '05-24 04:00',
        repos({ reposMinutes: 539, minimumMinutes: 540, fractionne: true, rangReduction: 3 }),
      ],
    ],
  },
  'a daily rest cut short': {
    histoire: 'C4h R45 C4h D3h15 R8h C4h R11h Z',
    evenements: [
      [
        8,
        '05-21 00:00',
        '05-21 00:00',
        commencant('Repos accompli: 8h00 ; minimum: 9h00 dans les 24h depuis le 2024-05-20 06:00:00 '),
      ],
      [15, '05-20 04:00', '05-21 04:00', texte(' 12:00 ')],
    ],
  },
  'two days without rest: the late rest is told once': {
    histoire: 'D50h R11h Z',
    evenements: [
      [8, '05-20 19:00', '05-20 19:00', repos({ reposMinutes: 0, debutTardif: tardif(2100) })],
      [8, '05-22 04:00', '05-22 04:00', commencant('Repos accompli: 0h00 ')],
    ],
  },
  'a night on a ferry': {
    histoire: 'J R14h45f Z',
    evenements: [
      [
        98,
        '05-20 13:15',
        '05-20 13:15',
        texte(
          '1 périodes ferry/train non conclues. Périodes concernées : du 2024-05-20 06:00:00 au 2024-05-21 06:00:00 ',
        ),
      ],
    ],
  },
  'a crew with 9 hours of rest in 30': {
    histoire: 'C4h30e D4h30e C4h30e D4h30e T1he D2he R9he Z',
    evenements: [[98, '05-20 04:00', '05-21 01:00']],
  },
  'a crew one minute short of it': {
    histoire: 'C4h30e D4h30e C4h30e D4h30e T1he D2h1e R8h59e T1e R11he Z',
    evenements: [
      [
        8,
        '05-21 10:00',
        '05-21 10:00',
        repos({ reposMinutes: 539, minimumMinutes: 540, delaiHeures: 30, equipage: true }),
      ],
      [98, '05-20 04:00', '05-21 10:01'],
      [15, '05-20 04:00', '05-21 10:01', texte(' 10:01 ')],
    ],
  },
  'an occasional service that may rest within 25 hours': {
    histoire: 'C3h R45 C3h R45 D8h30 R11h Z',
    depuis: '2024-06-01T07:00Z',
    profil: OCCASIONNEL,
    carteEtrangere: true,
    evenements: [[19, '06-04 04:00', '06-04 04:00', repos({ reposMinutes: 480, minimumMinutes: 540 })]],
  },
  'an occasional service that drove too long for it': {
    histoire: 'C4h R45 C4h R45 D6h30 R11h Z',
    depuis: '2024-06-01T07:00Z',
    profil: OCCASIONNEL,
    carteEtrangere: true,
    evenements: [[8, '06-03 19:00', '06-03 19:00', repos({ debutTardif: tardif(60) })]],
  },
  'an occasional service whose reduced rests may have been normal ones': {
    histoire: '3{C3h R45 C3h D7h15 R11h} L15 R9h Z',
    depuis: '2024-06-01T07:00Z',
    profil: OCCASIONNEL,
    carteEtrangere: true,
    evenements: [
      [19, '06-07 07:00', '06-07 07:00', repos({ reposMinutes: 540, minimumMinutes: 660, rangReduction: 4 })],
    ],
  },
  'an occasional service without a weekly rest in sight': {
    histoire: '6{J R14h45} J',
    profil: OCCASIONNEL,
    carteEtrangere: true,
    evenements: [[21, '05-26 04:00', '05-26 13:15', texte('Retard minimal observé : 9h15. Service occasionnel')]],
  },
  'six periods of 24 hours while the clocks go forward': {
    histoire: '5{J R14h45} J R14h45 T1h R24h T1h',
    depuis: '2024-03-28T08:00Z',
    evenements: [
      [
        20,
        '04-05 05:00',
        '04-05 06:00',
        texte('au plus tard le 2024-04-05 07:00:00 (Europe/Paris). Retard observé : 1h00.'),
      ],
    ],
  },
  'ten and a half hours of work that end a minute after midnight': {
    histoire: 'T1h30 C4h30 R45 C4h30 R45h T1h',
    depuis: '2024-05-18T13:46Z',
    evenements: [[15, '05-20 10:46', '05-20 22:01', commencant('Durée: 10:30 \\(dépassement: 00:30\\)')]],
  },
  'the same that end at midnight': {
    histoire: 'T1h30 C4h30 R45 C4h30 R45h T1h',
    depuis: '2024-05-18T13:45Z',
    evenements: [],
  },
  'six hours of work with a rest of 10 minutes': {
    histoire: 'C3h T1h R10 C1h T1h10 R45 T1h R45h T1h',
    evenements: [[1, '05-20 04:00', '05-20 10:20', commencant('Durée: 6h20min$')]],
  },
  'the same with a break of 15 minutes': { histoire: 'C3h T1h R15 C1h T1h10 R45 T1h R45h T1h', evenements: [] },
  'nine hours of work with 40 minutes of breaks': {
    histoire: 'T4h R20 T4h R20 T1h1 R45h T1h',
    evenements: [[2, '05-20 04:00', '05-20 13:41', commencant('Temps travail: 541 min, Pause: 40 min$')]],
  },
  'a night that nobody filled in, stored in pieces': {
    histoire: 'J R8h45x R2hx R4hx Z',
    evenements: [[99, '05-20 13:15', '05-21 04:00', commencant('Période non renseignée : 885 min$')]],
  },
  'a card taken out without a word': {
    histoire: 'J R14h45a Z',
    evenements: [
      [
        98,
        '05-20 13:15',
        '05-20 13:15',
        commencant(
          "Contrôle partiel : 0 périodes examinées ; 0 horodatages reconstruits en mémoire ; 0 horodatages UTC/local incohérents, 0 chevauchements, 1 ruptures de continuité, 0 dates invalides, 0 durées inconnues/invalides, 0 périodes d'équipage mixte et 0 périodes ferry/train non conclues. Périodes concernées : du 2024-05-20 15:15:00 au 2024-05-21 06:00:00 \\(Europe/Paris\\). Ce signalement",
        ),
      ],
    ],
  },
  'a second driver for half of the day': {
    histoire: 'C4h R45 C4he R11h Z',
    evenements: [[98, '05-20 04:00', '05-20 04:00', texte(" 1 périodes d'équipage mixte ")]],
  },
  '94 hours of driving in two weeks': {
    histoire: '2{2{C4h30 R45 C4h30 R45 C1h R12h30} 2{C4h30 R45 C4h30 R14h15} C4h30 R45 C4h30 R62h15} T1h',
    evenements: [[18, '05-31 09:45', '05-31 13:45', { DureeConduiteMinutes: 5640 }]],
  },
  'half an hour of service above the weekly limit of the category': {
    histoire: '4{T1h C4h R45 T1h30 C4h R12h45} T1h C4h R45 T1h30 C4h R62h T1h',
    profil: { categorieMarchandises: 'autre_roulant' },
    evenements: [
      [
        25,
        '05-24 14:45',
        '05-24 15:15',
        {
          TravailHebdomadaire: {
            semaine: '2024-05-20',
            minutes: 3150,
            limiteMinutes: 3120,
            categorie: 'autre_roulant',
          },
        },
      ],
    ],
  },
  'a minute above 48 hours of parcel service': {
    histoire: '5{C4h R45 C4h R15h15} C4h R45 C4h T1 R62h T1h',
    profil: { categorieMarchandises: 'messagerie_fonds' },
    evenements: [[25, '05-25 12:45', '05-25 12:46', commencant('Minimum enregistré : 48h01 ; plafond 48h')]],
  },
  'a minute above 56 hours of long-distance service': {
    histoire: '5{T40 C4h R45 T40 C4h R13h55} T40 C4h R45 T40 C4h T1 R62h T1h',
    profil: { categorieMarchandises: 'grand_routier' },
    evenements: [[25, '05-25 14:05', '05-25 14:06', commencant('Minimum enregistré : 56h01 ; plafond 56h')]],
  },
  'breaks due before the sixth hour of work': {
    histoire: 'T4h R15 T2h1 R15 T1h R45h T1h',
    profil: { interpretationPause6h: 'avant6h' },
    evenements: [[3, '05-20 04:00', '05-20 11:31', commencant('Temps travail: 421 min, Pause: 30 min$')]],
  },
  'the same with a foreign card': {
    histoire: 'T4h R15 T2h1 R15 T1h R45h T1h',
    profil: { interpretationPause6h: 'avant6h' },
    carteEtrangere: true,
    evenements: [],
  },
  'a driver exempt from the European rules still needs breaks': {
    histoire: 'C5h R20 C4h1 R45h T1h',
    profil: { exemptRSE: true },
    evenements: [[2, '05-20 04:00', '05-20 13:21']],
  },
  'a long day on a regular bus service': {
    histoire: 'T4h R45 T4h R45 T4h1 R45h T1h',
    profil: REGULIER,
    evenements: [
      [16, '05-20 04:00', '05-20 17:31', texte('721 min')],
      [7, '05-20 04:00', '05-20 17:31', commencant('Amplitude: 13h31min ; limite: 13h ; service: regulier$')],
    ],
  },
  'a day of 13 and a half hours, with little work and three hours of rest': {
    histoire: 'T4h R3h T4h D2h30 R45h T1h',
    profil: REGULIER,
    evenements: [],
  },
  'the same with a minute less of rest': {
    histoire: 'T4h R2h59 T4h D2h31 R45h T1h',
    profil: REGULIER,
    evenements: [[7, '05-20 04:00', '05-20 17:30']],
  },
  'a passenger driver whose service is not known': {
    histoire: 'C5h R14hx Z',
    profil: { regimeTransport: 'voyageurs' },
    evenements: [[99, '05-20 09:00', '05-20 23:00']],
  },
  'a reduced weekly rest made up for in the next week': {
    histoire: '4{SEMAINE_NORMALE} SEMAINE_REDUITE 3{P R11h} P R69h T3h R11h 2{SEMAINE_NORMALE} T1h',
    depuis: '2024-01-06T07:00Z',
    profil: REGULIER,
    carteEtrangere: true,
    evenements: [],
    compensation: {
      debutReposUtc: PREMIERE_REDUCTION,
      etat: 'compensee',
      motif: 'obligation',
      rattachement: expect.objectContaining({
        debutCompensationUtc: '2024-02-17T14:00:00.000Z',
        finCompensationUtc: '2024-02-18T11:00:00.000Z',
      }),
    },
  },
  'two reduced weekly rests and room for one of them': {
    histoire:
      '4{SEMAINE_NORMALE} SEMAINE_REDUITE SEMAINE_NORMALE SEMAINE_REDUITE 3{P R11h} P R69h T3h R11h 4{SEMAINE_NORMALE} T1h',
    depuis: '2024-01-06T07:00Z',
    profil: REGULIER,
    carteEtrangere: true,
    evenements: [],
    compensation: { debutReposUtc: PREMIERE_REDUCTION, etat: 'a_verifier', motif: 'rattachement' },
  },
  'a normal weekly rest between two weeks that both need it': {
    histoire:
      '5{Q} C3h R45 C3h R24h T1h R16h15 2{Q} C3h R45 C3h R24h T1h R16h15 2{Q} C3h R45 C3h R45h T1h R19h15 5{Q} C3h R24h T1h R20h 5{Q} T30',
    depuis: '2024-05-18T01:00Z',
    profil: REGULIER,
    carteEtrangere: true,
    evenements: [
      [
        23,
        '05-19 22:00',
        '06-16 22:00',
        { ReposDeuxSemaines: expect.objectContaining({ motif: 'affectation_incompatible', reposMaxMinutes: null }) },
      ],
    ],
  },
  'a month without a normal weekly rest, regular service': {
    ...SEMAINES_REDUITES,
    profil: REGULIER,
    evenements: [
      [
        22,
        '02-04 23:00',
        '03-03 23:00',
        {
          ReposDeuxSemaines: {
            semaines: QUATRE_SEMAINES,
            motif: 'repos_normal_manquant',
            reposMaxMinutes: 1440,
            derogation: null,
          },
        },
      ],
      [
        24,
        '03-03 23:00',
        '03-03 23:00',
        { CompensationRepos: expect.objectContaining({ minutes: 1260, reposDebutUtc: PREMIERE_REDUCTION }) },
      ],
    ],
  },
  'the same, before the first compensation is due': {
    ...SEMAINES_REDUITES,
    profil: REGULIER,
    maintenant: '2024-03-01T00:00Z',
    evenements: [[22, '02-04 23:00', '03-03 23:00']],
    compensation: { debutReposUtc: PREMIERE_REDUCTION, etat: 'en_attente', motif: 'obligation' },
  },
  'the same in goods transport, where it may be allowed': {
    ...SEMAINES_REDUITES,
    evenements: [
      [
        23,
        '02-04 23:00',
        '03-03 23:00',
        { ReposDeuxSemaines: expect.objectContaining({ semaines: QUATRE_SEMAINES, derogation: 'international' }) },
      ],
    ],
    compensation: { debutReposUtc: PREMIERE_REDUCTION, etat: 'a_verifier', motif: 'derogation' },
  },
}

describe('finds exactly what the rules tell', () => {
  it.each(Object.entries(CAS))('%s', (_, cas) => {
    const { evenements, suivi, compensations } = analyser(cas)
    const annee = (cas.depuis ?? '2024').slice(0, 4)
    const utc = (instant: string) => new Date(`${annee}-${instant.replace(' ', 'T')}Z`).toISOString()
    expect(evenements.map(resumer)).toEqual(
      cas.evenements.map(([code, debut, fin]) => `${code} ${utc(debut)} ${utc(fin)}`),
    )
    expect(evenements).toMatchObject(cas.evenements.map(([, , , champs = {}]) => champs))
    if (cas.suivi) expect(suivi).toMatchObject(cas.suivi)
    if (cas.compensation) expect(compensations.lignes).toContainEqual(expect.objectContaining(cas.compensation))
  })
})

it('stamps without offset, read in another zone than today’s', () => {
  const activites = lireNotation('R45h C5h R45h T1h', '2024-05-18T07:00Z', 'Europe/Paris').map((activite) => ({
    ...activite,
    DateTimeUTC: activite.DateTimeUTC.replace(' +02:00', ''),
  }))
  const { evenements } = analyserInfractions(activites, { fuseauHoraire: 'Europe/London' }, Date.UTC(2026, 0, 1))
  expect(evenements.map(resumer)).toEqual(['4 2024-05-20T04:00:00.000Z 2024-05-20T09:00:00.000Z'])
  expect(evenements).toMatchObject([{ DateHeureDebutLocale: '2024-05-20T05:00:00' }])
})

const resumer = ({ CodeEvenement, DateHeureDebutUtc, DateHeureFinUtc }: EvenementReglementaire) =>
  `${CodeEvenement} ${DateHeureDebutUtc} ${DateHeureFinUtc}`
