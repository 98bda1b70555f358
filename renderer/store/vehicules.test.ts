import { expect, it } from 'vitest'
import type { ActiviteCarte, ActivitesParJour } from '../../shared/activiteCarte'
import { attribuerVehicules } from './vehicules'

const conduite = (heure: string, Vehicule: ActiviteCarte['Vehicule']) =>
  ({
    DateTimeUTC: `2024-05-21 ${heure}:00 UTC`,
    DureeMinutes: 10,
    Activite: 'Conduite',
    StatutCarte: 'Carte insérée (Conducteur seul)',
    Vehicule,
  }) as ActiviteCarte

it('finds the last vehicle among thousands that a damaged card says were used for thirty years', () => {
  const usages = Array.from({ length: 5000 }, (_, i) => ({
    Immatriculation: 'AB-123-CD',
    PremierUsage: new Date(Date.UTC(2000, 0, 1, 0, 0, i)).toISOString(),
    DernierUsage: i % 2 ? '2033-05-18T00:00:00.000Z' : '2020-01-01T00:00:00.000Z',
  }))
  const historique: ActivitesParJour = { '2024-05-21': [conduite('08:00', null)] }
  const ancien = { '2024-05-20': usages.map((usage) => conduite('07:00', usage)) }
  expect(attribuerVehicules(historique, [ancien], 'UTC')).toEqual(['2024-05-21'])
  expect(historique['2024-05-21']).toMatchObject([{ DureeMinutes: 10, Vehicule: usages.at(-1) }])
})
