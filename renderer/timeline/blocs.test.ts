import { expect, it } from 'vitest'
import type { ActiviteCarte } from '../../shared/activiteCarte'
import { lireNotation } from '../../test/notation'
import { saisirActivite } from '../../test/saisirActivite'
import { calculerPlageServicesTimeline } from '../duties/axeServices'
import { construireServicesVueService } from '../duties/construireServicesVueService'
import { listerReposEntiers } from '../duties/reposEntiers'
import { COULEURS_PAR_DEFAUT } from '../store/parametres'
import { calculerBlocs, type LigneADessiner } from './blocs'

const JOUR = { debutMinutes: 0, finMinutes: 1440, largeurPx: 1200 }

const des = (heure: string, notation: string) => lireNotation(notation, `2024-05-22T${heure}+02:00`)

const dessinerJour = (activites: ActiviteCarte[], ligne?: Partial<LigneADessiner>) =>
  calculerBlocs(
    {
      date: new Date(2024, 4, 22),
      activites,
      minutesRepos: listerReposEntiers(activites, activites),
      enConges: false,
      ...ligne,
    },
    JOUR,
    COULEURS_PAR_DEFAUT,
  )

it.each<{ cas: string; activites: ActiviteCarte[]; attendu: [gauche: number, largeur: number][] }>([
  { cas: 'a record', activites: des('08:15', 'C2h30'), attendu: [[412.5, 125]] },
  { cas: 'one that goes on after midnight', activites: des('22:00', 'R8h'), attendu: [[1100, 100]] },
  {
    cas: 'three without length at the same minute',
    activites: [1, 2, 3].flatMap(() => des('12:00', 'T')).map((activite) => ({ ...activite, HeureFin: '12:00' })),
    attendu: [
      [600, 2],
      [602, 4],
      [604, 4],
    ],
  },
  {
    cas: 'one that ends where the next begins, and a last one without end',
    activites: [...des('06:00', 'C'), ...des('08:00', 'T')],
    attendu: [[300, 100]],
  },
  {
    cas: 'a last one without end before a manual activity',
    activites: [...des('17:00', 'T'), saisirActivite('2024-05-22 20:00', 60, 'Conduite')],
    attendu: [[1000, 50]],
  },
  {
    cas: 'one that ends at 00:00',
    activites: des('18:00', 'R').map((activite) => ({ ...activite, HeureFin: '00:00' })),
    attendu: [[900, 300]],
  },
])('places $cas', ({ activites, attendu }) => {
  expect(dessinerJour(activites).map(({ positionX, largeur }) => [positionX, largeur])).toEqual(attendu)
})

it('shows a rest in several records as the long one that it is, and pales it on a day of leave', () => {
  const activites = des('00:00', 'R5h R4h C1h')
  expect(dessinerJour(activites).map(({ nature, opacite }) => `${nature} ${opacite}`)).toEqual([
    'longRepos 0.7',
    'longRepos 0.7',
    'conduite 0.7',
  ])
  expect(dessinerJour(activites, { enConges: true }).map(({ opacite }) => opacite)).toEqual([0.2, 0.2, 0.7])
})

it('draws a rest, or an unknown time, in several records as one, with one pictogram, but apart from what the driver corrected', () => {
  const [repos, ...suite] = des('00:00', 'R1h R4h20 R10 C1h R5h')
  const decrire = (activites: ActiviteCarte[]) =>
    dessinerJour(activites).map(({ estProlonge, estIllustre }) => [estProlonge, estIllustre])
  expect(decrire([repos!, ...suite])).toEqual([
    [true, false],
    [true, true],
    [false, false],
    [false, true],
    [false, true],
  ])
  expect(decrire(des('00:00', 'R1hx R4hx'))).toEqual([
    [true, false],
    [false, true],
  ])
  expect(decrire([{ ...repos!, IsOverride: true }, ...suite]).slice(0, 2)).toEqual([
    [false, true],
    [true, true],
  ])
})

it('places the records of a duty on the axis of all duties, unrecorded time in red', () => {
  const activites = [...des('22:30', 'C1h'), ...des('24:00', 'T2h')]
  const [service] = construireServicesVueService(activites, 'Europe/Paris')
  const axe = { ...calculerPlageServicesTimeline([service!])!, largeurPx: 240 }
  const ligne = { date: new Date(2024, 4, 22, 22, 30), activites: service!.activites, service, enConges: false }
  const blocs = calculerBlocs(ligne, axe, COULEURS_PAR_DEFAUT)
  expect(blocs.map(({ positionX, largeur, couleur }) => [positionX, largeur, couleur])).toEqual([
    [30, 60, '#4CAF50'],
    [90, 30, '#dc2626'],
    [120, 120, '#9C27B0'],
  ])
})
