import { expect, it } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { creerHasard } from '../../test/hasard'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import { obtenirSourceActiviteVehicule } from '../store/sources'
import { FILTRE_SANS_VEHICULE } from '../store/vehicules'
import { construireServicesVueService } from './construireServicesVueService'
import { preparerActivitesPourFiltreVehicule } from './fragments'
import { bornesPeriode } from './jours'
import { calculerReleveVehicule, preparerReleveVehiculeService } from './releveVehicule'

const PARIS = 'Europe/Paris'

function preparer(activites: readonly ActiviteCarte[], premier: Date, dernier = premier, fuseau = PARIS) {
  const lendemain = new Date(dernier.getFullYear(), dernier.getMonth(), dernier.getDate() + 1)
  const { debut, fin } = bornesPeriode(premier, lendemain, fuseau)
  return preparerActivitesPourFiltreVehicule(activites, debut, fin, fuseau)
}

const resumer = (fragments: readonly ActiviteCarte[]) =>
  fragments.map((f) => `${f.Date.slice(8)} ${f.Heure}-${f.HeureFin} ${f.Activite} ${f.DureeMinutes}`)

const [MAI22, MAI23] = [new Date(2024, 4, 22), new Date(2024, 4, 23)]

it('cuts records at the midnights of the zone and leads back to them', () => {
  const activites = lireNotation('C2h R8h', '2024-05-22T20:00+02:00')
  const fragments = preparer(activites, MAI22, MAI23)
  expect(resumer(fragments)).toEqual([
    '22 20:00-22:00 Conduite 120',
    '22 22:00-00:00 Pause 120',
    '23 00:00-06:00 Pause 360',
  ])
  expect(fragments[2]?.DateTimeUTC).toBe('2024-05-22 22:00:00 UTC +02:00')
  expect(fragments.map(obtenirSourceActiviteVehicule)).toEqual([activites[0], activites[1], activites[1]])
  expect(resumer(preparer(activites, MAI23))).toEqual(['23 00:00-06:00 Pause 360'])
})

const sansDuree = (notation: string, debut: string) =>
  lireNotation(notation, debut).map((activite) => ({ ...activite, DureeMinutes: undefined }))

it.each<{ cas: string; activites: ActiviteCarte[]; attendu: string[] }>([
  {
    cas: 'a manual activity',
    activites: [
      ...lireNotation('R12h', '2024-05-22T12:00+02:00'),
      saisirActivite('2024-05-22 12:00', 30, 'Travail'),
      saisirActivite('2024-05-22 13:00', 60, 'Travail'),
    ],
    attendu: [
      '22 12:00-12:30 Saisie manuelle : Travail 30',
      '22 12:30-13:00 Pause 30',
      '22 13:00-14:00 Saisie manuelle : Travail 60',
      '22 14:00-00:00 Pause 600',
    ],
  },
  {
    cas: 'a manual activity that runs over the card’s midnight',
    activites: [
      ...lireNotation('R2h R6h', '2024-05-22T00:00+02:00'),
      saisirActivite('2024-05-22 00:30', 120, 'Travail'),
    ],
    attendu: ['22 00:00-00:30 Pause 30', '22 00:30-02:30 Saisie manuelle : Travail 120', '22 02:30-08:00 Pause 330'],
  },
  {
    cas: 'the next record',
    activites: [...lireNotation('R12h', '2024-05-22T08:00+02:00'), ...lireNotation('C1h', '2024-05-22T10:00+02:00')],
    attendu: ['22 08:00-10:00 Pause 120', '22 10:00-11:00 Conduite 60'],
  },
  {
    cas: 'nothing, with the next record more than 24 hours later',
    activites: [...sansDuree('C', '2024-05-22T08:00+02:00'), ...lireNotation('C1h', '2024-05-23T10:00+02:00')],
    attendu: [],
  },
  {
    cas: 'a manual activity, without an end of its own',
    activites: [...sansDuree('C', '2024-05-22T17:50+02:00'), saisirActivite('2024-05-22 19:00', 60, 'Travail')],
    attendu: ['22 19:00-20:00 Saisie manuelle : Travail 60'],
  },
])('ends a record at $cas', ({ activites, attendu }) => {
  expect(resumer(preparer(activites, MAI22))).toEqual(attendu)
})

it('finds the days whose midnight exists twice or never', () => {
  const nuit = lireNotation('C30h', '2024-10-26T12:00Z', 'Atlantic/Azores')
  const jour = (date: number) =>
    resumer(preparer(nuit, new Date(2024, 9, date), undefined, 'Atlantic/Azores')).map((texte) => texte.slice(3))
  expect([jour(26), jour(27)]).toEqual([['12:00-00:00 Conduite 720'], ['00:00-17:00 Conduite 1080']])

  const beyrouth = lireNotation('C3h', '2024-03-30T21:00Z', 'Asia/Beirut')
  expect(resumer(preparer(beyrouth, new Date(2024, 2, 31), undefined, 'Asia/Beirut'))).toEqual([
    '31 01:00-03:00 Conduite 120',
  ])
})

it('gives each minute to one record, whatever the period', () => {
  const hasard = creerHasard(11)
  for (let essai = 0; essai < 40; essai++) {
    const notation = Array.from({ length: 80 }, () => `${'RDTC'[hasard(0, 3)]}${hasard(1, 900)}`).join(' ')
    const carte = lireNotation(notation, '2024-10-20T04:30Z')
    const saisies = Array.from({ length: 6 }, () =>
      saisirActivite(`2024-10-${hasard(21, 28)} ${hasard(10, 20)}:00`, hasard(1, 300), 'Travail'),
    )
    const historique = [...carte, ...saisies]
    const semaine = preparer(historique, new Date(2024, 9, 20), new Date(2024, 9, 30))
    const jours = Array.from({ length: 11 }, (_, i) => preparer([...historique], new Date(2024, 9, 20 + i))).flat()
    expect(resumer(jours), notation).toEqual(resumer(semaine))

    const instants = semaine.map((f) => Date.parse(f.DateTimeUTC.replace(/ UTC.*/, 'Z')))
    const fins = semaine.map((f, i) => instants[i]! + f.DureeMinutes! * 60_000)
    expect(instants.slice(1), notation).toEqual(fins.slice(0, -1))
  }
})

const AVEC = (Immatriculation: string) => ({
  Vehicule: { Immatriculation, PremierUsage: '2024-05-22T06:00:00Z', DernierUsage: '2024-05-23T20:00:00Z' },
})

it('adds up the hours on one vehicle, by day and by duty', () => {
  const [conduite, travail, repos, reste, nuit] = lireNotation('C4h T1h R30 C3h R2h', '2024-05-22T22:00+02:00')
  const historique = [
    { ...conduite!, ...AVEC('AB-123-CD') },
    { ...travail!, ...AVEC('ab 123 cd') },
    { ...repos!, ...AVEC('AB-123-CD') },
    { ...reste!, ...AVEC('EF-456-GH') },
    nuit!,
  ]
  const fragments = preparer(historique, MAI22, MAI23)
  const releve = calculerReleveVehicule(fragments, 'AB123CD')
  expect(releve.jours).toMatchObject([
    { date: '2024-05-22', conduite: 120, service: 120 },
    { date: '2024-05-23', conduite: 120, travail: 60, repos: 30, travailEffectif: 180, service: 180 },
  ])
  expect(releve.totaux).toMatchObject({ conduite: 240, repos: 30, service: 300 })
  expect(releve).not.toHaveProperty('attributionHistorique')
  expect(calculerReleveVehicule(fragments, FILTRE_SANS_VEHICULE)).toMatchObject({
    jours: [{ date: '2024-05-23', repos: 120, service: 0 }],
  })

  const services = construireServicesVueService(historique, PARIS)
  const parService = preparerReleveVehiculeService(services, 'EF-456-GH', PARIS)
  expect(parService).toMatchObject({
    fuseauService: PARIS,
    jours: [{ date: '2024-05-23', debut: services[0]?.debut, conduite: 180, travail: 0, amplitude: 510 }],
    totaux: { conduite: 180, amplitude: 510 },
  })
  expect(preparerReleveVehiculeService(services, 'ZZ-1', PARIS).jours).toEqual([])
})

it('tells when an older reading attributed vehicles by whole days', () => {
  const [conduite] = lireNotation('C1h', '2024-05-22T08:00+02:00')
  const Vehicule = { Immatriculation: 'AB-123-CD', PremierUsage: '2024-05-22', DernierUsage: '2024-05-22' }
  expect(calculerReleveVehicule(preparer([{ ...conduite!, Vehicule }], MAI22), '').attributionHistorique).toBe(true)
})
