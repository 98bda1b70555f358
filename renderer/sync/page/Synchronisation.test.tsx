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

const [PAUL, LEA, PASSE] = ['paul@example.org', 'lea@example.org', 'Velmora-2026!']

const ouvrir = async () => {
  for (const niveau of ['log', 'warn'] as const) vi.spyOn(console, niveau).mockReturnValue()
  const { service } = await installerService()
  for (const email of [PAUL, LEA]) service.comptes.ajouter({ email, password: PASSE, dataTransferEnabled: true })
  await syncService.login(PAUL, PASSE)
  ouvrirPage(
    <SyncProvider>
      <Synchronisation />
    </SyncProvider>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Synchroniser maintenant' }))
  return service
}

it('tells a driver on his new computer that it waits for his card', async () => {
  await ouvrir()
  const phrase = await screen.findByText(/^Aucun conducteur enregistré sur cet ordinateur/)
  await vi.waitFor(() => expect(phrase.closest('[hidden]')).toBeNull())
})

it.each([
  { compte: 'the same account', email: PAUL },
  { compte: 'another account', email: LEA },
])('lets a driver whose sign-in is refused sign in again, with $compte', async ({ email }) => {
  const service = await ouvrir()
  const cle = () => screen.getByLabelText<HTMLInputElement>('Clé de Récupération E2E').value
  await vi.waitFor(() => expect(cle()).toHaveLength(44))
  const ancienne = cle()
  service.humeur = { statut: 401 }
  await userEvent.click(await screen.findByRole('button', { name: 'Synchroniser maintenant' }))

  const champ = await screen.findByLabelText<HTMLInputElement>('Email')
  expect([champ.value, cle()]).toEqual([PAUL, ancienne])
  service.humeur = {}
  await userEvent.clear(champ)
  await userEvent.type(champ, email)
  await userEvent.type(screen.getByLabelText('Mot de passe'), `${PASSE}{Enter}`)
  await vi.waitFor(() => expect(screen.queryByText(/^Connectez-vous/)).toBeNull())
  expect(screen.queryByLabelText('Email')).toBeNull()
  await vi.waitFor(() => expect(cle() === ancienne).toBe(email === PAUL))
})
