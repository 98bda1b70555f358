// @vitest-environment jsdom
import '../../test/page'
import { render } from '@testing-library/react'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { creerEvenement, type MesureEvenement, type TitreEvenement } from '../analysis/engine/evenement'
import { disposer } from './Calendrier'
import { MesuresEvenement, StatutEvenement } from './Evenement'
import { compterParGravite, decrireEvenements, grouperParJour, listerParGravite } from './evenements'

const evenement = (titre: TitreEvenement, debut: string, fin = debut, mesure: MesureEvenement = {}) =>
  creerEvenement({
    titre,
    debut: Date.parse(debut),
    fin: Date.parse(fin),
    fuseau: 'Europe/Paris',
    texte: '',
    mesure,
  })

it('groups by the day on the driver’s clock, and colours it by its worst infraction', () => {
  const evenements = decrireEvenements(
    [
      evenement('Supplément', '2024-03-29T10:00Z'),
      evenement('repos 30 min. pour 6 h de travail', '2024-03-30T23:30Z'),
      evenement('Amplitude voyageurs excessive', '2024-03-31T08:00Z'),
      evenement('Supplément', '2024-03-31T12:00Z'),
      evenement('repos 30 min. pour 6 h de travail', '2024-04-02T08:00Z'),
    ],
    false,
    'fr',
  )
  const jours = [...grouperParJour(evenements)].map(([jour, { infractions, ...nombres }]) => ({ jour, ...nombres }))
  expect(jours).toEqual([
    { jour: '2024-03-29', nombreInfractions: 0, nombreSignalements: 1 },
    { jour: '2024-03-31', nombreInfractions: 2, nombreSignalements: 1, maxGravite: 'tres_serieuse' },
    { jour: '2024-04-02', nombreInfractions: 1, nombreSignalements: 0, maxGravite: 'mineure' },
  ])
  expect(compterParGravite(evenements)).toEqual({ suspecte: 2, mineure: 2, serieuse: 0, tres_serieuse: 1 })
  expect(listerParGravite(evenements, 'suspecte').map(({ event }) => event.DateHeureDebutLocale)).toEqual([
    '2024-03-31T14:00:00',
    '2024-03-29T11:00:00',
  ])
})

it.each([
  { mois: 'a Sunday', premier: new Date(2024, 8), vides: 6, jours: 30 },
  { mois: 'a Monday', premier: new Date(2024, 6), vides: 0, jours: 31 },
  { mois: 'a Thursday in a leap year', premier: new Date(2024, 1), vides: 3, jours: 29 },
])('begins a month on $mois', ({ premier, vides, jours }) => {
  const disposition = disposer(premier)
  expect([disposition.vides.length, disposition.jours.length]).toEqual([vides, jours])
})

describe('an event', () => {
  afterEach(() => void vi.useRealTimers())

  it.each([
    { age: 'on the 55th day', maintenant: '2024-07-16T12:00', attendu: '0x191 jours restants' },
    { age: 'on the 56th day', maintenant: '2024-07-17T12:00', attendu: '0x19Historique' },
  ])('can be checked at the roadside $age', ({ maintenant, attendu }) => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(maintenant) })
    const event = evenement('Temps de service hebdomadaire marchandises excessif', '2024-05-22T08:00Z')
    expect(render(<StatutEvenement event={event} />).container.textContent).toBe(attendu)
  })

  const repos = { minimumMinutes: 660, delaiHeures: 24, fractionne: false, equipage: false, rangReduction: 0 } as const
  it.each([
    {
      cas: 'at one instant',
      event: evenement('Supplément', '2024-05-22T08:00Z'),
      attendu: 'X10:00',
    },
    {
      cas: 'into the next day, with the rest that was missing',
      event: evenement('Repos journalier insuffisant', '2024-05-22T08:00Z', '2024-05-23T08:00Z', {
        ReposJournalier: { ...repos, reposMinutes: 595 },
      }),
      attendu: 'XDéficit · 1:0522/05/2024 10:00 → 23/05/2024 10:00',
    },
    {
      cas: 'a rest that began late',
      event: evenement('Repos journalier insuffisant', '2024-05-22T18:00Z', '2024-05-22T19:00Z', {
        ReposJournalier: {
          ...repos,
          reposMinutes: 660,
          debutTardif: { debutReposUtc: '', finReposUtc: '', retardMinutes: 60 },
        },
      }),
      attendu: 'Retard de XHeure limite de début du repos · 20:00',
    },
  ])('tells its measures: $cas', ({ event, attendu }) => {
    expect(render(<MesuresEvenement event={event} duree="X" />).container.textContent).toBe(attendu)
  })
})
