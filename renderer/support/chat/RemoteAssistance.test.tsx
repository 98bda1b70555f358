// @vitest-environment jsdom
import '../../../test/page'
import { render, screen } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { installerService } from '../../../test/service/installerService'
import type { ServiceVelmora } from '../../../test/service/ServiceVelmora'
import { supportService } from '../SupportService'
import { RemoteAssistance } from './RemoteAssistance'

let service: ServiceVelmora

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  ;({ service } = await installerService())
  hostBridge.platform = 'win32'
  await supportService.connect('Jean', { reason: 'bug', problemDescription: '' })
  return () => supportService.disconnect()
})

const demarrer = async (reponse: () => Promise<string | null>) => {
  hostBridge.startRemoteAssistance = reponse
  render(<RemoteAssistance disabled={false} />)
  await userEvent.click(screen.getByRole('button', { name: 'Assistance à distance' }))
}
const recus = () => service.support.conversation?.messages.map(({ message }) => message.split('\n')[0])

it('tells the support the ID of the tool', async () => {
  await demarrer(async () => '123456789')
  await screen.findByText('Demande envoyée — gardez RustDesk ouvert.')
  expect(recus()).toEqual(['[Assistance Velmora] ID=123456789'])
})

it('takes the ID from the driver when the tool does not tell it', async () => {
  await demarrer(async () => null)
  await userEvent.type(await screen.findByRole('textbox'), '12 34')
  await userEvent.click(screen.getByRole('button', { name: 'Envoyer au support' }))
  expect(screen.getByRole('alert').textContent).toBe('Saisissez l’identifiant affiché dans RustDesk.')
  await userEvent.type(screen.getByRole('textbox'), ' 56789')
  await userEvent.click(screen.getByRole('button', { name: 'Envoyer au support' }))
  await screen.findByRole('status')
  expect(recus()).toEqual(['[Assistance Velmora] ID=123456789'])
})

it('never tells the ID in another conversation than the one in which help was asked for', async () => {
  await demarrer(async () => {
    service.support.changerStatut('closed')
    supportService.disconnect()
    await supportService.connect('Jean', { reason: 'bug', problemDescription: '' })
    return '123456789'
  })
  expect((await screen.findByRole('alert')).textContent).toBe('La conversation a changé. Relancez l’assistance.')
  expect(recus()).toEqual([])
})
