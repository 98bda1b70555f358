// @vitest-environment jsdom
import '../../../test/page'
import { act, render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, it, vi } from 'vitest'
import { installerService } from '../../../test/service/installerService'
import type { ServiceVelmora } from '../../../test/service/ServiceVelmora'
import { DialogProvider } from '../../dialogs/DialogProvider'
import { ConducteurProvider } from '../../store/ConducteurContext'
import { SupportNotificationProvider } from '../SupportNotificationContext'
import { supportService } from '../SupportService'
import { viderBrouillon } from './brouillon'
import { enregistrerDemande, noterPremierMessageEnvoye } from './demande'
import { Support } from './Support'

vi.mock(import('../SupportService'), async (original) => {
  const reel = await original()
  return { ...reel, supportService: new reel.SupportService({ pollMs: 100, reconnectMs: 300 }) }
})

const ENVOI = 'POST /api/support/conversations/c1/messages'
const LISTE_MESSAGES = 'GET /api/support/conversations/c1/messages'

let service: ServiceVelmora

beforeEach(async () => {
  localStorage.clear()
  viderBrouillon()
  for (const niveau of ['warn', 'error'] as const) vi.spyOn(console, niveau).mockReturnValue()
  ;({ service } = await installerService())
  return () => supportService.disconnect()
})

const ouvrir = () =>
  render(
    <ConducteurProvider>
      <DialogProvider>
        <SupportNotificationProvider>
          <MemoryRouter>
            <Support />
          </MemoryRouter>
        </SupportNotificationProvider>
      </DialogProvider>
    </ConducteurProvider>,
  )

const bouton = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name })
const champ = () => screen.getByRole<HTMLTextAreaElement>('textbox')
const messages = () => screen.queryAllByRole('listitem').map(({ textContent }) => textContent)

async function demander(description: string) {
  await userEvent.selectOptions(screen.getByLabelText(/Raison du contact/), 'question')
  await userEvent.type(screen.getByLabelText(/Décrivez votre problème/), description)
  await userEvent.click(bouton('Continuer vers le chat'))
}

/** As after a restart: the driver has written to the support before. */
function dejaEcrit() {
  localStorage.setItem('supportUserId', 'jean')
  enregistrerDemande({ reason: 'bug', displayName: 'Jean', problemDescription: 'Vieux problème' })
  noterPremierMessageEnvoye()
}

async function ecrire(texte: string) {
  await waitFor(() => expect(champ().disabled).toBe(false))
  await userEvent.type(champ(), `${texte}{Enter}`)
}

it('opens a conversation with the request as its first message, then shows the answers', async () => {
  ouvrir()
  await demander('Bonjour')
  await screen.findByText('Bonjour')
  const { demande, messages } = service.support.conversation!
  expect(demande).toMatchObject({ userName: 'Utilisateur', reason: 'question', problemDescription: 'Bonjour' })
  expect(messages).toMatchObject([{ message: "📋 **Raison du contact**: Question sur l'utilisation\n\nBonjour" }])

  vi.spyOn(document, 'hasFocus').mockReturnValue(true)
  const reponse = service.support.ecrire('Bonjour, je regarde.')
  await screen.findByText('Bonjour, je regarde.')
  await waitFor(() => expect(reponse.read).toBe(true))
})

it('leaves out an answer that no chat can show, and stays open', async () => {
  dejaEcrit()
  service.support.ouvrir(supportService.getUserId()!)
  service.support.ecrire('Bonjour', { senderName: { nom: 'Claire' } as never })
  service.support.ecrire('Toujours là ?')
  ouvrir()
  await screen.findByText('Toujours là ?')
  expect(messages()).toHaveLength(1)
})

it('gives a message back that could not be sent, before what was typed meanwhile', async () => {
  dejaEcrit()
  service.support.ouvrir(supportService.getUserId()!)
  ouvrir()
  const saisie = ecrire('Perdu ?').then(() => userEvent.type(champ(), 'Suite'))
  service.humeurs[ENVOI] = { statut: 503, corps: {}, apres: saisie }
  await saisie
  await screen.findByRole('alert')
  expect(champ().value).toBe('Perdu ?\nSuite')
  expect(messages()).toEqual([expect.stringContaining('Aucun message')])
})

it('takes a message back out of the field that has arrived although the line broke', async () => {
  dejaEcrit()
  service.support.ouvrir(supportService.getUserId()!)
  service.support.ecrire('Perdu ?', { senderType: 'user' })
  ouvrir()
  await screen.findByText('Perdu ?')
  service.humeurs[LISTE_MESSAGES] = { statut: 500 }
  service.humeurs[ENVOI] = { coupure: 'apres' }
  await ecrire('Perdu ?')
  await screen.findByRole('alert')
  await userEvent.type(champ(), 'Et')
  expect(champ().value).toBe('Perdu ?Et')
  delete service.humeurs[LISTE_MESSAGES]
  await waitFor(() => expect(champ().value).toBe('Et'))
  expect(messages()).toHaveLength(2)
})

it('shows a sent message of which the answer tells nothing', async () => {
  dejaEcrit()
  service.support.ouvrir(supportService.getUserId()!)
  service.humeurs[ENVOI] = { reponse: {} }
  ouvrir()
  await ecrire('Bonjour')
  await waitFor(() => expect(service.support.conversation?.messages).toHaveLength(1))
  await waitFor(() => expect(document.querySelector('[data-status="delivered"]')).not.toBeNull())
  expect(messages()).toEqual([expect.stringContaining('Bonjour')])
  expect(screen.queryByRole('alert')).toBeNull()
})

it('tells the support that an answer was read only once the window is open', async () => {
  dejaEcrit()
  service.support.ouvrir(supportService.getUserId()!)
  const focus = vi.spyOn(document, 'hasFocus').mockReturnValue(false)
  ouvrir()
  const reponse = service.support.ecrire('Toujours là ?')
  await screen.findByText('Toujours là ?')
  expect(reponse.read).toBe(false)
  focus.mockReturnValue(true)
  act(() => void window.dispatchEvent(new Event('focus')))
  await waitFor(() => expect(reponse.read).toBe(true))
})

it('shows the form again when the support has deleted the conversation meanwhile', async () => {
  dejaEcrit()
  ouvrir()
  await screen.findByRole('heading', { name: 'Contacter le support' })
  expect(service.requetes.filter(({ demande }) => demande.startsWith('POST'))).toEqual([])
  expect(localStorage.getItem('supportFormSubmitted')).toBeNull()
})

it('does the same when the conversation was deleted while the chat was shut', async () => {
  dejaEcrit()
  service.support.ouvrir(supportService.getUserId()!)
  await supportService.connect('Jean')
  service.support.supprimer()
  ouvrir()
  await screen.findByRole('heading', { name: 'Contacter le support' })
  expect(service.requetes.filter(({ demande }) => demande.startsWith('POST'))).toEqual([])
})

it('leaves the driver the request that he began to write, while the service is asked and on other pages', async () => {
  localStorage.setItem('supportUserId', 'jean')
  service.support.ouvrir(supportService.getUserId()!).status = 'closed'
  const { unmount } = ouvrir()
  const description = screen.getByLabelText(/Décrivez votre problème/)
  const saisie = userEvent.type(description, 'Ma carte')
  service.humeurs['GET /api/support/conversations'] = { apres: saisie }
  await saisie
  await new Promise((fin) => setTimeout(fin, 1000))
  expect(description.isConnected).toBe(true)
  unmount()
  ouvrir()
  await demander(' est muette')
  await screen.findByText('Ma carte est muette')
})

it('takes a request for told that has opened its conversation, whatever the service writes there first', async () => {
  service.support.rappel = 'Un bonjour fait toujours plaisir.'
  ouvrir()
  await demander('Mon lecteur est muet')
  await screen.findByText('Un bonjour fait toujours plaisir.')
  expect(champ().value).toBe('')
})

it('keeps a closed conversation readable, and opens another one only when asked', async () => {
  dejaEcrit()
  service.support.ouvrir(supportService.getUserId()!)
  service.support.ecrire('Au revoir')
  ouvrir()
  await screen.findByText('Au revoir')
  await waitFor(() => expect(champ().disabled).toBe(false))
  await userEvent.type(champ(), 'Encore')
  service.support.changerStatut('closed')
  await waitFor(() => expect(champ().disabled).toBe(true))
  await userEvent.click(await screen.findByRole('button', { name: 'Ouvrir un nouveau ticket' }))
  await demander(' une question')
  await waitFor(() => expect(service.support.conversation?.id).not.toBe('c1'))
  expect(service.support.conversation?.demande.problemDescription).toBe('Encore une question')
})

it('shows a request made in a dead zone until it can leave, which it does by itself', async () => {
  await service.disparaitre()
  ouvrir()
  await demander('Bonjour')
  await screen.findByText('Déconnecté')
  expect(messages()).toEqual([expect.stringMatching(/Bonjour.*En attente de connexion/)])
  await service.apparaitre()
  await screen.findByText('Connecté')
  expect(messages()).toEqual([expect.stringMatching(/Bonjour$/)])
  await waitFor(() => expect(service.support.conversation?.messages).toHaveLength(1))
  await waitFor(() => expect(document.querySelector('[data-status="delivered"]')).not.toBeNull())
  expect(messages()).toEqual([expect.stringContaining('Bonjour')])
})

it('leaves a request in the field that finds a conversation with other messages', async () => {
  enregistrerDemande({ reason: 'bug', displayName: 'Jean', problemDescription: 'Nouveau problème' })
  localStorage.setItem('supportUserId', 'jean')
  service.support.ouvrir(supportService.getUserId()!)
  service.support.ecrire('Bonjour Jean')
  ouvrir()
  await screen.findByText('Bonjour Jean')
  expect(champ().value).toBe('Nouveau problème')
  await ecrire(' aussi')
  await waitFor(() => expect(service.support.conversation?.messages.at(-1)?.message).toBe('Nouveau problème aussi'))
})

it('sends a request made in a dead zone, although an older conversation is closed', async () => {
  localStorage.setItem('supportUserId', 'jean')
  service.support.ouvrir(supportService.getUserId()!).status = 'closed'
  enregistrerDemande({ reason: 'bug', displayName: 'Jean', problemDescription: 'Nouveau problème' })
  ouvrir()
  await screen.findByText('Nouveau problème')
  expect(service.support.conversation).toMatchObject({ id: 'c2', demande: { problemDescription: 'Nouveau problème' } })
})

it('says when the log of the reader is missing, or could not be sent', async () => {
  dejaEcrit()
  service.support.ouvrir(supportService.getUserId()!)
  ouvrir()
  await screen.findByText('Connecté')
  await userEvent.click(bouton('Envoyer le fichier de log de lecture de carte'))
  await screen.findByText(/Aucun fichier de log disponible/)

  const journal = { path: 'C:\\logs\\lecture.log', content: 'ATR', size: 1536, modified: '2024-05-22T08:00:00Z' }
  hostBridge.cardReading.readLogFile = async () => journal
  service.humeurs[ENVOI] = { statut: 500, corps: {} }
  await userEvent.click(bouton('Envoyer le fichier de log de lecture de carte'))
  await screen.findByText(/Erreur lors de l'envoi du fichier de log: Erreur HTTP: 500/)
  expect(screen.queryByText(/Taille: 1.50 KB/)).toBeNull()
})
