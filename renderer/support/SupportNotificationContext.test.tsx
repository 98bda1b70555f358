// @vitest-environment jsdom
import '../../test/page'
import { render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { Fragment, type ReactNode, useEffect } from 'react'
import { beforeEach, expect, it, vi } from 'vitest'
import type { BridgeDeTest } from '../../test/hostBridge'
import { JEAN } from '../../test/installations'
import { installerService } from '../../test/service/installerService'
import type { ServiceVelmora } from '../../test/service/ServiceVelmora'
import { DialogProvider } from '../dialogs/DialogProvider'
import { ConducteurProvider, useConducteur } from '../store/ConducteurContext'
import { SupportNotificationProvider, useSupportNotification } from './SupportNotificationContext'
import { supportService } from './SupportService'

vi.mock(import('./SupportService'), async (original) => {
  const reel = await original()
  return { ...reel, supportService: new reel.SupportService({ pollMs: 100, reconnectMs: 300 }) }
})

let bridge: BridgeDeTest
let service: ServiceVelmora

beforeEach(async () => {
  localStorage.clear()
  location.hash = ''
  vi.spyOn(console, 'warn').mockReturnValue()
  ;({ bridge, service } = await installerService())
  return () => supportService.disconnect()
})

function AvecJean({ children }: { children: ReactNode }) {
  const { conducteurActuel, setConducteurActuel } = useConducteur()
  useEffect(() => void setConducteurActuel(JEAN), [setConducteurActuel])
  return conducteurActuel && children
}

function Compteur() {
  const { unreadCount, clearUnreadCount } = useSupportNotification()
  return (
    <button type="button" aria-label="non lus" onClick={clearUnreadCount}>
      {unreadCount}
    </button>
  )
}

const demarrer = (Conducteur: typeof AvecJean | typeof Fragment = AvecJean) =>
  render(
    <ConducteurProvider>
      <DialogProvider>
        <SupportNotificationProvider>
          <Conducteur>
            <Compteur />
          </Conducteur>
        </SupportNotificationProvider>
      </DialogProvider>
    </ConducteurProvider>,
  )

const attendreNonLus = (nombre: number) =>
  waitFor(() => expect(screen.getByLabelText('non lus').textContent).toBe(String(nombre)))

// First: once somebody has written, the service knows him for as long as the program runs.
it('asks nothing for a driver who never wrote to the support', async () => {
  const regards = vi.spyOn(supportService, 'resume')
  demarrer()
  // The second look waits for the first one's questions.
  await waitFor(() => expect(regards.mock.calls.length).toBeGreaterThan(1))
  expect(service.requetes).toEqual([])
  expect(localStorage.getItem('supportUserId')).toBeNull()
})

it.each([
  { qui: 'a driver', Conducteur: AvecJean },
  { qui: 'whoever could not read his first card', Conducteur: Fragment },
])('counts the unread answers to $qui, and announces only those that come now', async ({ Conducteur }) => {
  localStorage.setItem('supportUserId', 'jean')
  service.support.ouvrir('jean')
  service.support.ecrire('Réponse d’hier')
  demarrer(Conducteur)
  await attendreNonLus(1)
  expect(bridge.shell.notifications).toEqual([])

  await userEvent.click(screen.getByLabelText('non lus'))
  await attendreNonLus(0)
  service.support.ecrire('é'.repeat(101))
  await screen.findByRole('heading', { name: 'Nouveau message du support' })
  await attendreNonLus(1)
  const notification = { title: 'Nouveau message du support', body: `${'é'.repeat(100)}...` }
  await waitFor(() => expect(bridge.shell.notifications).toMatchObject([notification]))
})

it.each([
  { fenetre: 'in front', annonces: 0 },
  { fenetre: 'closed or behind another', annonces: 1 },
])('with the support page open and its window $fenetre, announces $annonces', async ({ fenetre, annonces }) => {
  localStorage.setItem('supportUserId', 'jean')
  location.hash = '#/support'
  vi.spyOn(document, 'hasFocus').mockReturnValue(fenetre === 'in front')
  service.support.ouvrir('jean')
  demarrer()
  const releves = () => service.requetes.filter(({ demande }) => demande.endsWith('/c1/messages')).length
  await waitFor(() => expect(releves()).toBe(1))
  service.support.ecrire('Bonjour Jean')
  await attendreNonLus(1)
  expect(bridge.shell.notifications).toHaveLength(annonces)
})
