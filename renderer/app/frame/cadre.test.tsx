// @vitest-environment jsdom
import '../../../test/page'
import { act, render, screen, within } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, it, vi } from 'vitest'
import { JOUR } from '../../../shared/fuseaux'
import { installerHostBridge } from '../../../test/hostBridge'
import { installerService } from '../../../test/service/installerService'
import { ConducteurProvider } from '../../store/ConducteurContext'
import { refreshUser, SyncProvider } from '../../sync/SyncContext'
import { syncService } from '../../sync/SyncService'
import { Layout } from './Layout'

vi.mock('../../support/SupportNotificationContext', () => ({
  useSupportNotification: () => ({ unreadCount: 120, hasUnreadMessages: true }),
}))

beforeEach(async () => {
  await installerHostBridge()
  localStorage.clear()
})

const ouvrir = (chemin: string) =>
  render(
    <MemoryRouter initialEntries={[chemin]}>
      <ConducteurProvider>
        <SyncProvider>
          <Layout>contenu</Layout>
        </SyncProvider>
      </ConducteurProvider>
    </MemoryRouter>,
  )

it.each([
  { chemin: '/', pages: ['Tableau de bord'] },
  { chemin: '/lecture-carte', pages: ['Lire la carte'] },
  { chemin: '/carte', pages: ['Carte'] },
  { chemin: '/parametres', pages: ['Paramètres'] },
])('on $chemin only $pages is current', ({ chemin, pages }) => {
  ouvrir(chemin)
  const actuelles = screen.getAllByRole('link', { current: 'page' }).map((lien) => lien.getAttribute('aria-label'))
  expect(actuelles).toEqual(pages)
})

it('counts unread answers exactly for those who hear the page', () => {
  ouvrir('/')
  expect(screen.getByRole('link', { name: 'Support (120)' }).textContent).toBe('Support99+')
})

it('shows no running backup once the server refuses the sign-in, until the driver signs in again', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const { service } = await installerService()
  const compte = { email: 'paul@example.org', password: 'Velmora-2026!' }
  service.comptes.ajouter({ ...compte, dataTransferEnabled: true })
  const regarder = async (humeur: typeof service.humeur, etat: string) => {
    service.humeur = humeur
    await act(refreshUser)
    await screen.findByText(etat)
  }
  await syncService.login(compte.email, compte.password)
  const { unmount } = ouvrir('/')
  await regarder({}, 'Sauvegarde Cloud E2E')
  // A refusal that passes goes with the next request, whoever makes it.
  await regarder({ statut: 401 }, 'Connectez-vous pour synchroniser vos données.')
  service.humeur = {}
  await act(() => syncService.getCurrentUser())
  screen.getByText('Sauvegarde Cloud E2E')
  // The password was changed on another device; then the network is gone, too.
  await regarder({ statut: 401 }, 'Connectez-vous pour synchroniser vos données.')
  unmount()
  ouvrir('/')
  await regarder({ coupure: 'avant' }, 'Connectez-vous pour synchroniser vos données.')
  service.humeur = {}
  await syncService.login(compte.email, compte.password)
  await regarder({}, 'Sauvegarde Cloud E2E')
  // A sign-in also ends by itself.
  service.comptes.heure = () => Date.now() - 31 * JOUR
  await syncService.login(compte.email, compte.password)
  await regarder({}, 'Connectez-vous pour synchroniser vos données.')
})

it('folds to icons that keep their names, and stays folded', async () => {
  const { unmount } = ouvrir('/')
  await userEvent.click(screen.getByRole('button', { name: 'Menu' }))
  unmount()
  ouvrir('/')
  const activites = screen.getByRole('link', { name: 'Activités' })
  expect([activites.textContent, activites.title]).toEqual(['', 'Activités'])
  await userEvent.click(screen.getByRole('button', { name: /^Conducteur : Aucun conducteur/ }))
  expect(screen.getByRole('link', { name: 'Activités' }).textContent).toBe('Activités')
})

it.each([
  { platform: 'linux', boutons: 3, bande: true },
  { platform: 'darwin', boutons: 0, bande: true },
  { platform: 'win32', boutons: 0, bande: false },
] as const)('draws $boutons window buttons on $platform', ({ platform, boutons, bande }) => {
  Object.assign(hostBridge, { platform })
  ouvrir('/')
  expect(within(screen.getAllByRole('banner')[0]!).queryByAltText('Velmora') !== null).toBe(bande)
  expect(screen.queryAllByRole('button', { name: /^(Minimiser|Agrandir|Restaurer|Fermer)$/ })).toHaveLength(boutons)
})
