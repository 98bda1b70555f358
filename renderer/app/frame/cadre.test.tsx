// @vitest-environment jsdom
import '../../../test/page'
import { render, screen, within } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, it, vi } from 'vitest'
import { installerHostBridge } from '../../../test/hostBridge'
import { ConducteurProvider } from '../../store/ConducteurContext'
import { SyncProvider } from '../../sync/SyncContext'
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
