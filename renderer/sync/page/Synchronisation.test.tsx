// @vitest-environment jsdom
import '../../../test/page'
import { screen } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { expect, it, vi } from 'vitest'
import { ouvrirPage } from '../../../test/ouvrirPage'
import { installerService } from '../../../test/service/installerService'
import { SyncProvider } from '../SyncContext'
import { syncService } from '../SyncService'
import { Synchronisation } from './Synchronisation'

const [PAUL, PASSE] = ['paul@example.org', 'Velmora-2026!']

const ouvrir = async () => {
  for (const niveau of ['log', 'warn'] as const) vi.spyOn(console, niveau).mockReturnValue()
  const { service } = await installerService()
  service.comptes.ajouter({ email: PAUL, password: PASSE, dataTransferEnabled: true })
  await syncService.login(PAUL, PASSE)
  ouvrirPage(
    <SyncProvider>
      <Synchronisation />
    </SyncProvider>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Synchroniser maintenant' }))
}

it('tells a driver on his new computer that it waits for his card', async () => {
  await ouvrir()
  const phrase = await screen.findByText(/^Aucun conducteur enregistré sur cet ordinateur/)
  await vi.waitFor(() => expect(phrase.closest('[hidden]')).toBeNull())
})
