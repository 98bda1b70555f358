// @vitest-environment jsdom
import '../../test/page'

import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter, Route, Routes } from 'react-router'
import { expect, it, vi } from 'vitest'
import { installerHostBridge } from '../../test/hostBridge'
import { ConducteurProvider, useConducteur } from '../store/ConducteurContext'
import { SelectionConducteur } from './SelectionConducteur'

const fiche = (NumeroCarteConduite: string, Prenom: string) => ({
  NumeroCarteConduite,
  Prenom,
  Nom: 'DUPONT',
  PaysEmission: 'FR',
})

/**
 * Shows the current driver outside the routes, so it stays visible after the page has gone to the
 * home route. An `output` element has the role "status", by which the tests find it.
 */
const Actuel = () => <output>{useConducteur().conducteurActuel?.Prenom ?? 'personne'}</output>

/** Jean in the registry, Anne only in her folder, and a folder whose record is damaged. */
async function ouvrir() {
  const { dossier } = await installerHostBridge()
  // The damaged record makes the page log an error, which is expected here.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await hostBridge.writeJsonFile(`${dossier}/exports/conducteurs.json`, [fiche('JEAN1', 'JEAN')])
  // This folder holds a history but no driver record, so Jean's name has to come from the
  // registry.
  await hostBridge.writeJsonFile(`${dossier}/exports/JEAN1/activites_traitees_20240522_080000.json`, {})
  await hostBridge.writeJsonFile(`${dossier}/exports/ANNE1/conducteur.json`, [fiche('ANNE1', 'ANNE')])
  await hostBridge.writeJsonFile(`${dossier}/exports/ABIME/conducteur.json`, {})
  // The first write creates the file, and this one replaces its content with a byte that is not
  // valid JSON, so reading it fails.
  await hostBridge.writeBinaryFile(`${dossier}/exports/ABIME/conducteur.json`, [123])
  render(
    <ConducteurProvider>
      <Actuel />
      <MemoryRouter initialEntries={['/selection-conducteur']}>
        <Routes>
          <Route path="/selection-conducteur" element={<SelectionConducteur />} />
          <Route path="/" element="accueil" />
        </Routes>
      </MemoryRouter>
    </ConducteurProvider>,
  )
  // The heading appears only once loading is over, so the tests can query the list at once.
  await screen.findByRole('heading', { name: 'Sélectionner votre compte' })
  return dossier
}

it('lists every driver and opens the one chosen', async () => {
  await ouvrir()
  // A row's text is the name followed directly by the card number. The damaged folder shows its
  // number twice, as it has no name. The order of rows is left open.
  expect(screen.getAllByRole('listitem').map((ligne) => ligne.textContent)).toEqual(
    expect.arrayContaining(['JEAN DUPONTJEAN1', 'ANNE DUPONTANNE1', 'ABIMEABIME']),
  )
  await userEvent.click(screen.getByText('ANNE DUPONT'))
  await screen.findByText('accueil')
  expect(screen.getByRole('status').textContent).toBe('ANNE')
})

it('deletes a driver only after a confirmation, and does not open him', async () => {
  const dossier = await ouvrir()
  await userEvent.click(screen.getByRole('button', { name: 'Supprimer ce conducteur : JEAN DUPONT' }))
  await userEvent.click(screen.getByRole('button', { name: 'Annuler' }))
  expect(await hostBridge.checkPathExists(`${dossier}/exports/JEAN1`)).toBe(true)

  await userEvent.click(screen.getByRole('button', { name: 'Supprimer ce conducteur : JEAN DUPONT' }))
  await userEvent.click(screen.getByRole('button', { name: 'Supprimer' }))
  // Deleting and reloading take time; two of the three rows must remain.
  await waitFor(() => expect(screen.getAllByRole('listitem')).toHaveLength(2))
  expect(await hostBridge.checkPathExists(`${dossier}/exports/JEAN1`)).toBe(false)
  // The delete button must not also trigger the row's own button, which would have opened Jean.
  expect(screen.getByRole('status').textContent).toBe('personne')
})
