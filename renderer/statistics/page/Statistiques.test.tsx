// @vitest-environment jsdom
import '../../../test/page'
import { screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../../test/installations'
import { lireNotation } from '../../../test/notation'
import { ouvrirPage } from '../../../test/ouvrirPage'
import { trackingService } from '../../server/usage/trackingService'
import { viderCaches } from '../../store/caches'
import { toggleDecouche } from '../../store/decouches'
import { Statistiques } from './Statistiques'

const HISTORIQUE = `exports/${JEAN.NumeroCarteConduite}/activites_traitees_20240601_000000.json`
const Vehicule = { Immatriculation: 'AB-123-CD', PremierUsage: '', DernierUsage: '' }
const JOURNEE = lireNotation('C4h R45 C4h T2h', '2024-05-22T08:00+02:00').map((activite) => ({
  ...activite,
  Vehicule,
  DateUTC: '2024-05-22',
  DistanceJournee: 612,
}))

let bridge: BridgeDeTest

beforeEach(async () => {
  bridge = await installerHostBridge()
  viderCaches()
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  )
})
afterEach(() => void vi.restoreAllMocks())

const ouvrir = async (historique: unknown) => {
  await ecrireFichiers(bridge.dossier, { ...installation(JEAN), [HISTORIQUE]: historique })
  ouvrirPage(<Statistiques />)
}

it('shows a career, the place among all drivers, and a score that follows the marked nights', async () => {
  vi.spyOn(trackingService, 'getGlobalRanking').mockResolvedValue({ percentile: 2, rank: 31 })
  await ouvrir({ '2024-05-22': JOURNEE })
  await screen.findByText('Analyse Velmo-Score')
  expect(screen.getByText('Données du 22 mai 2024 au 22 mai 2024')).toBeTruthy()
  expect(screen.getByText('Top 2%').parentElement?.textContent).toBe('Tu es dans le Top 2% (Classement: #31)')
  expect(screen.getAllByRole('listitem').filter(({ textContent }) => textContent?.startsWith('#'))).toHaveLength(1)
  const valeurs = screen.getAllByRole('row').map(({ textContent }) => textContent)
  expect(valeurs).toEqual(['mai 24612 km', 'Conduite480 min', 'Autre travail120 min', '22 mai612 km'])

  const nuits = () => screen.getByText('Découchés').textContent
  expect(nuits()).toBe('Découchés0 XP')
  await toggleDecouche(JEAN.NumeroCarteConduite, '2024-05-22', true)
  await waitFor(() => expect(nuits()).toBe('Découchés50 XP'))
})

it('says when a history cannot be read, and reads it again', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await ouvrir('{"2024-05-')
  expect((await screen.findByRole('alert')).textContent).toMatch(/^Analyse indisponible/)
  await ecrireFichiers(bridge.dossier, { [HISTORIQUE]: { '2024-05-22': JOURNEE } })
  await userEvent.click(screen.getByRole('button', { name: 'Actualiser' }))
  await screen.findByText('AB-123-CD')
})
