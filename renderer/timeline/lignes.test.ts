import { expect, it } from 'vitest'
import { lireNotation } from '../../test/notation'
import { construireServicesVueService } from '../duties/construireServicesVueService'
import { cleDateCivile } from '../period/periode'
import { construireLignesServices } from './lignes'

it('gives a marked night to the duty that covers it, else a row of its own', () => {
  const services = construireServicesVueService(
    [...lireNotation('C8h', '2024-05-20T22:00+02:00'), ...lireNotation('C8h', '2024-05-22T16:00+02:00')],
    'Europe/Paris',
  )
  const decouches = new Set(['2024-05-21', '2024-05-23', '2024-06-01'])
  const { lignes, joursNotes } = construireLignesServices(
    services,
    new Date(2024, 4, 21),
    new Date(2024, 4, 25),
    decouches,
  )
  const resumer = ({ jour, service, nuits }: (typeof lignes)[number]) =>
    [jour, service ? 'service' : 'nuit', ...nuits.map(cleDateCivile)].join(' ')
  expect(lignes.map(resumer)).toEqual([
    '2024-05-20 service 2024-05-21',
    // It ends at midnight, and so before the next day.
    '2024-05-22 service',
    '2024-05-23 nuit 2024-05-23',
  ])
  expect(joursNotes.map(cleDateCivile)).toEqual(['2024-05-20', '2024-05-21', '2024-05-22', '2024-05-23', '2024-05-24'])
})
