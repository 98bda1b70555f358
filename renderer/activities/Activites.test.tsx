// @vitest-environment jsdom
import '../../test/page'
import { screen, within } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { useEffect } from 'react'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../test/installations'
import { lireNotation } from '../../test/notation'
import { ouvrirPage } from '../../test/ouvrirPage'
import { useNavigation } from '../period/NavigationContext'
import { viderCaches } from '../store/caches'
import { Activites } from './Activites'

const DOSSIER = `exports/${JEAN.NumeroCarteConduite}`
const HISTORIQUE = `${DOSSIER}/activites_traitees_20240601_000000.json`
const Vehicule = { Immatriculation: 'AB-123-CD', PremierUsage: '', DernierUsage: '' }
const SEMAINE = {
  '2024-05-21': lireNotation('C2h T30', '2024-05-21T08:00+02:00').map((activite) => ({ ...activite, Vehicule })),
  '2024-05-22': lireNotation('T1h', '2024-05-22T09:00+02:00'),
}

let bridge: BridgeDeTest

beforeEach(async () => {
  bridge = await installerHostBridge()
  viderCaches()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-05-22T12:00') })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const ouvrir = async (historique: unknown) => {
  await ecrireFichiers(bridge.dossier, { ...installation(JEAN), [HISTORIQUE]: historique })
  ouvrirPage(<Activites />)
}
const lignes = () => screen.queryAllByRole('button', { name: /^\d\d\/\d\d\// }).map(({ ariaLabel }) => ariaLabel)

it('finds activities by type and by vehicle, and tells all about one', async () => {
  await ouvrir(SEMAINE)
  await screen.findByText('Résumé de la période')
  expect(lignes()).toEqual([
    '22/05/2024, 09:00, 10:00, Autre travail, 1h',
    '21/05/2024, 08:00, 10:00, Conduite, 2h, AB-123-CD',
    '21/05/2024, 10:00, 10:30, Autre travail, 0h 30m, AB-123-CD',
  ])
  await userEvent.selectOptions(screen.getByLabelText("Type d'activité"), 'Autre travail')
  await userEvent.selectOptions(screen.getByLabelText('Véhicule'), 'AB-123-CD')
  expect(lignes()).toEqual(['21/05/2024, 10:00, 10:30, Autre travail, 0h 30m, AB-123-CD'])

  const ligne = screen.getByRole('button', { name: /^21/ })
  await userEvent.click(ligne)
  const details = screen.getByRole('dialog', { name: "Détails de l'activité" })
  expect(within(details).getByText('AB-123-CD')).toBeTruthy()
  await userEvent.click(details.previousElementSibling!)
  expect(details.isConnected).toBe(true)
  await userEvent.keyboard('{Escape}')
  expect([details.isConnected, document.activeElement]).toEqual([false, ligne])

  // The filter still names the vehicle that the next week has not.
  await userEvent.click(screen.getByRole('button', { name: 'Période suivante' }))
  expect(screen.getByText('Aucune activité pour cette période')).toBeTruthy()
  expect(screen.getByLabelText<HTMLSelectElement>('Véhicule').value).toBe('AB-123-CD')
})

/** Shows two days of a year long past, as the driver may from any page. */
function PeriodePassee() {
  const { setDateRange, periodeCourante } = useNavigation()
  useEffect(() => setDateRange(new Date(2022, 2, 9), new Date(2022, 2, 11)), [setDateRange])
  return <output aria-label="Période">{periodeCourante}</output>
}

it('takes a month from the year that it shows', async () => {
  await ecrireFichiers(bridge.dossier, { ...installation(JEAN), [HISTORIQUE]: SEMAINE })
  ouvrirPage(
    <>
      <PeriodePassee />
      <Activites />
    </>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Choisir le mois' }))
  await userEvent.click(screen.getByRole('option', { name: 'Avril' }))
  expect(screen.getByLabelText('Période').textContent).toBe('Avril 2022')
})

it('says when a history cannot be read, and reads it again', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  await ouvrir('{"2024-05-')
  expect((await screen.findByRole('alert')).textContent).toMatch(/^Vos activités n’ont pas pu être chargées/)
  await ecrireFichiers(bridge.dossier, { [HISTORIQUE]: SEMAINE })
  await userEvent.click(screen.getByRole('button', { name: 'Rafraîchir' }))
  await screen.findByText('Résumé de la période')
  expect(lignes()).toHaveLength(3)
})
