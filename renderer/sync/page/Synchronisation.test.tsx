// @vitest-environment jsdom
import '../../../test/page'
import { screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { expect, it, vi } from 'vitest'
import { CARTE } from '../../../test/cartes'
import { CONDUCTEUR, DOSSIER_CLOUD } from '../../../test/ordinateur'
import { ouvrirPage } from '../../../test/ouvrirPage'
import { installerService } from '../../../test/service/installerService'
import { isFormOpen } from '../../dialogs/typing'
import { sauvegarderConducteur } from '../../store/conducteurs'
import { annoncer } from '../../store/evenements'
import { SyncProvider } from '../SyncContext'
import { syncService } from '../SyncService'
import { Synchronisation } from './Synchronisation'

const [PAUL, LEA, PASSE] = ['paul@example.org', 'lea@example.org', 'Velmora-2026!']

const connecter = async () => {
  for (const niveau of ['log', 'warn', 'error'] as const) vi.spyOn(console, niveau).mockReturnValue()
  const { service } = await installerService()
  for (const email of [PAUL, LEA]) service.comptes.ajouter({ email, password: PASSE, dataTransferEnabled: true })
  await syncService.login(PAUL, PASSE)
  return service
}

const montrer = () =>
  ouvrirPage(
    <SyncProvider>
      <Synchronisation />
    </SyncProvider>,
  )

const ouvrir = async () => {
  const service = await connecter()
  montrer()
  await userEvent.click(await screen.findByRole('button', { name: 'Synchroniser maintenant' }))
  return service
}

it('tells a driver on his new computer that it waits for his card', async () => {
  await ouvrir()
  const phrase = await screen.findByText(/^Aucun conducteur enregistré sur cet ordinateur/)
  await waitFor(() => expect(phrase.closest('[hidden]')).toBeNull())
})

it.each([
  { compte: 'the same account', email: PAUL },
  { compte: 'another account', email: LEA },
])('lets a driver whose sign-in is refused sign in again, with $compte', async ({ email }) => {
  const service = await ouvrir()
  const cle = () => screen.getByLabelText<HTMLInputElement>('Clé de Récupération E2E').value
  await waitFor(() => expect(cle()).toHaveLength(44))
  const ancienne = cle()
  service.humeur = { statut: 401 }
  await userEvent.click(await screen.findByRole('button', { name: 'Synchroniser maintenant' }))

  const champ = await screen.findByLabelText<HTMLInputElement>('Email')
  expect([champ.value, cle()]).toEqual([PAUL, ancienne])
  // The old sign-in stays refused for as long as the driver types.
  service.surRequete = ({ demande }) => {
    if (demande === 'POST /api/auth/login') service.humeur = {}
  }
  await userEvent.clear(champ)
  await userEvent.type(champ, email)
  expect(isFormOpen()).toBe(email === LEA)
  await userEvent.type(screen.getByLabelText('Mot de passe'), `${PASSE}{Enter}`)
  await waitFor(() => expect(screen.queryByText(/^Connectez-vous/)).toBeNull())
  expect(screen.queryByLabelText('Email')).toBeNull()
  await waitFor(() => expect(cle() === ancienne).toBe(email === PAUL))
})

it('says by itself that the driver has to bring his key, until the account opens', async () => {
  const { dossiers } = (await connecter()).comptes.comptes.get(PAUL)!
  await sauvegarderConducteur(CONDUCTEUR)
  dossiers.set(DOSSIER_CLOUD, { octets: new Uint8Array(99), lastModifiedUtc: '2024-05-22T10:00:00Z' })
  montrer()
  const alerte = () => screen.queryByText(/^Aucune clé de cet ordinateur/)
  await waitFor(() => expect(alerte()).toBeTruthy())
  dossiers.clear()
  annoncer('velmora:extras-changed', { numeroCarte: CARTE })
  await waitFor(() => expect(alerte()).toBeNull())
})
