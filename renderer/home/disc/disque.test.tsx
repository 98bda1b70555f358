// @vitest-environment jsdom
import '../../../test/page'
import { render, screen } from '@testing-library/react'
import { expect, it, vi } from 'vitest'
import { lireNotation } from '../../../test/notation'
import { construireServicesVueService } from '../../duties/construireServicesVueService'
import { COULEURS_PAR_DEFAUT } from '../../store/parametres'
import { TachographDisc } from './TachographDisc'
import { tracesDuJour } from './traces'

vi.mock('../../settings/ParametresContext', () => ({
  useParametres: () => ({ couleurs: COULEURS_PAR_DEFAUT, theme: 'Dark' }),
}))

const PARIS = 'Europe/Paris'

it.each([
  {
    nuit: 'the clocks go forward',
    debut: '2024-03-31T01:00+01:00',
    notation: 'C2h',
    arcs: [
      [60, 60],
      [180, 60],
    ],
  },
  {
    nuit: 'the clocks go back',
    debut: '2024-10-27T01:00+02:00',
    notation: 'C4h',
    arcs: [
      [60, 120],
      [120, 120],
    ],
  },
  {
    nuit: 'the clocks do not change',
    debut: '2024-05-22T23:00+02:00',
    notation: 'C2h',
    arcs: [
      [1380, 60],
      [0, 60],
    ],
  },
])('arcs from minute and length when $nuit', ({ debut, notation, arcs }) => {
  const traces = tracesDuJour(lireNotation(notation, debut), PARIS)
  expect(traces.map((trace) => [trace.debut, trace.duree])).toEqual(arcs)
})

const ordinaire = { fuseau: PARIS, distanceJour: 0, travailNuitJour: 0, filtreVehiculeActif: false }

const montrerJour = (notation: string, debut: string) =>
  render(
    <TachographDisc {...ordinaire} activites={lireNotation(notation, debut)} date={new Date(debut)} services={[]} />,
  ).container

it('draws driving from 6:00 to 8:30 on a dial with midnight at the top', () => {
  const disque = montrerJour('C2h30', '2024-05-22T06:00+02:00')
  const arc = disque.querySelector('circle[pathLength]')!
  const attributs = ['r', 'stroke-dasharray', 'stroke-width', 'transform', 'stroke']
  expect(attributs.map((nom) => arc.getAttribute(nom))).toEqual([
    '94',
    '150 1290',
    '16',
    'rotate(0 150 150)',
    '#4CAF50',
  ])
  expect(arc.textContent).toBe('Conduite · 06:00 – 08:30')
  const six = screen.getByText('06')
  expect([six.getAttribute('x'), six.getAttribute('y')]).toEqual(['278', '150'])
})

const montrerService = (notation: string, debut: string) =>
  render(
    <TachographDisc
      {...ordinaire}
      activites={[]}
      date={new Date(debut)}
      services={construireServicesVueService(lireNotation(notation, debut), PARIS)}
      modeAffichage="service"
    />,
  ).container

it.each([
  { cas: 'a night', debut: '2024-05-22T22:00+02:00', notation: 'T8h R11h', cadrans: ['Service22:00 – 06:00'] },
  {
    cas: '24 hours of the clock',
    debut: '2024-10-26T12:00+02:00',
    notation: 'T25h R11h',
    cadrans: ['Service12:00 – 12:00'],
  },
  {
    cas: '25 hours',
    debut: '2024-05-22T06:00+02:00',
    notation: 'T25h R11h',
    cadrans: ['22 mai 202424 h', '23 mai 202424 h'],
  },
])('a duty of $cas has its dials', ({ debut, notation, cadrans }) => {
  montrerService(notation, debut)
  const centres = screen.getAllByRole('img').map((cadran) => cadran.querySelectorAll('svg > text:not([stroke-width])'))
  expect(centres.map((textes) => [...textes].map(({ textContent }) => textContent).join(''))).toEqual(cadrans)
})

it('counts begun minutes only by civil days', () => {
  const activites = lireNotation('T1h', '2024-05-22T08:00+02:00').map((a) => ({ ...a, DureeMinutes: 59.5 }))
  const services = construireServicesVueService(
    [...activites, ...lireNotation('R11h', '2024-05-22T09:00+02:00')],
    PARIS,
  )
  const date = new Date(2024, 4, 22)
  const valeur = () => screen.getByText('Autre travail').parentElement?.querySelector('dd')?.textContent
  const { unmount } = render(<TachographDisc {...ordinaire} {...{ activites, date }} services={[]} />)
  expect([valeur(), screen.getByText('—')]).toMatchObject(['01 h 00', {}])
  unmount()
  render(<TachographDisc {...ordinaire} {...{ activites, date, services }} modeAffichage="service" />)
  expect(valeur()).toBe('00 h 59')
})
