// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { installerService } from '../../test/service/installerService'
import type { ServiceVelmora } from '../../test/service/ServiceVelmora'
import { SupportService } from './SupportService'

const DEMANDE = { reason: 'bug', problemDescription: 'Bonjour, mon lecteur est muet.', cardNumber: null }
const RAPPORT = { filename: 'signalement-infraction-6-1.json', content: '{}', type: 'application/json' }

let service: ServiceVelmora
let client: SupportService
let evenements: string[]

beforeEach(async () => {
  localStorage.clear()
  localStorage.setItem('supportUserId', 'jean')
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  vi.spyOn(console, 'warn').mockReturnValue()
  ;({ service } = await installerService())
  client = new SupportService()
  evenements = []
  for (const nom of ['conversation-id', 'conversation-status', 'connect', 'messages', 'message'] as const) {
    client.on(nom, () => evenements.push(nom))
  }
  for (const nom of ['new-admin-message', 'conversation-deleted', 'error'] as const) {
    client.on(nom, () => evenements.push(nom))
  }
  return () => {
    client.disconnect()
    vi.useRealTimers()
  }
})

const attendre = (verifier: () => void) => vi.waitFor(verifier, { timeout: 15_000 })
const demandes = (debut: string) => service.requetes.filter(({ demande }) => demande.startsWith(debut)).length
const LISTE = 'GET /api/support/conversations'
const MESSAGES = '/api/support/conversations/c1/messages'

/** One poll from its first request to the answer of its last. */
async function relever() {
  const avant = evenements.filter((nom) => nom === 'messages').length
  vi.advanceTimersByTime(3000)
  await attendre(() => expect(evenements.filter((nom) => nom === 'messages').length).toBeGreaterThan(avant))
}

it('tells what was said before, then each new answer once', async () => {
  service.support.ouvrir('jean')
  service.support.ecrire('Bonjour', { senderType: 'user' })
  service.support.ecrire('Bonjour Jean')
  await client.connect('Jean')
  await attendre(() => expect(evenements).toHaveLength(6))
  expect(evenements.join()).toBe('conversation-id,conversation-status,connect,messages,message,message')

  evenements = []
  // Stored a moment before the driver's own message, of which the answer to the sending tells first.
  service.support.ecrire('Quel lecteur ?', { timestamp: new Date(Date.now() - 1000).toISOString() })
  await client.sendMessage('Le bleu')
  expect(evenements.join()).toBe('message')
  await relever()
  expect(evenements.join()).toBe('message,messages,message,new-admin-message')
  await relever()
  expect(evenements.join()).toBe('message,messages,message,new-admin-message,messages')
})

it('drops a list that was on its way when the driver sent a message', async () => {
  service.support.ouvrir('jean')
  await client.connect('Jean')
  await attendre(() => expect(demandes(LISTE)).toBe(3))
  evenements = []
  service.surRequete = ({ demande }) => {
    if (demande === `GET ${MESSAGES}`) service.humeurs[demande] ??= { apres: client.sendMessage('Bonjour'), corps: [] }
  }
  await sonderJusqua(() => expect(demandes(LISTE)).toBe(5))
  expect(evenements).toEqual(['message'])
})

it('opens one conversation, however often and from wherever it is asked to connect', async () => {
  await Promise.all([client.connect('Pseudo', DEMANDE), client.connect('Pseudo', DEMANDE), client.resume('Jean')])
  expect(demandes('POST')).toBe(1)
  await client.sendMessage('Bonjour')
  expect(service.support.conversation?.messages).toMatchObject([{ senderName: 'Pseudo', message: 'Bonjour' }])
})

it.each([
  { trouvee: 'active', avecDemande: true, tenue: 'c1 active' },
  { trouvee: 'closed', avecDemande: true, tenue: 'c2 active' },
  { trouvee: 'closed', avecDemande: false, tenue: 'c1 closed' },
  { trouvee: null, avecDemande: false, tenue: 'null null' },
] as const)('finds a conversation $trouvee, asked for help: $avecDemande, and holds $tenue', async (cas) => {
  if (cas.trouvee) service.support.ouvrir('jean').status = cas.trouvee
  await client.connect('Jean', cas.avecDemande ? DEMANDE : null)
  expect(`${client.getConversationId()} ${client.getConversationStatus()}`).toBe(cas.tenue)
})

it('holds a new conversation of which the answer tells nothing', async () => {
  service.humeurs['POST /api/support/conversations'] = { reponse: {} }
  await client.connect('Jean', DEMANDE)
  expect(`${client.getConversationId()} ${client.getConversationStatus()}`).toBe('c1 active')
})

it('takes a message for sent that a list has shown before the line broke', async () => {
  service.support.ouvrir('jean')
  await client.connect('Jean')
  await attendre(() => expect(evenements).toContain('messages'))
  const montre = new Promise<void>((resoudre) => client.on('message', () => resoudre()))
  service.humeurs[`POST ${MESSAGES}`] = { apres: montre, coupure: 'avant' }
  service.surRequete = ({ demande }) => {
    if (demande === `POST ${MESSAGES}`) service.support.ecrire('Le bleu', { senderType: 'user' })
  }
  const envoi = client.sendMessage('Le bleu')
  await sonderJusqua(() => expect(evenements).toContain('message'))
  await envoi
})

it('drops what it hears of a conversation that it no longer holds', async () => {
  await client.connect('Jean', DEMANDE)
  await relever()
  service.humeurs[`${LISTE}/c1/messages`] = { delaiMs: 300 }
  vi.advanceTimersByTime(3000)
  await attendre(() => expect(demandes(`${LISTE}/c1/messages`)).toBeGreaterThan(1))
  client.disconnect()
  service.support.changerStatut('closed')
  await client.connect('Jean', DEMANDE)
  evenements = []
  await new Promise((fin) => setTimeout(fin, 400))
  expect(evenements.filter((nom) => nom === 'messages').length).toBeLessThanOrEqual(1)
  expect(client.getConversationId()).toBe('c2')
})

it('tells that the conversation was closed or deleted, but not when the list cannot be read', async () => {
  await client.connect('Jean', DEMANDE)
  service.support.changerStatut('closed')
  await relever()
  await attendre(() => expect(client.getConversationStatus()).toBe('closed'))
  await expect(client.sendMessage('Encore')).rejects.toThrow('Cette conversation est fermée')

  service.humeurs[LISTE] = { statut: 500 }
  service.support.supprimer()
  const listes = () => service.requetes.filter(({ demande }) => demande === LISTE).length
  const avant = listes()
  await sonderJusqua(() => expect(listes()).toBeGreaterThan(avant + 1))
  expect(evenements).not.toContain('conversation-deleted')
  delete service.humeurs[LISTE]
  await sonderJusqua(() => expect(evenements).toContain('conversation-deleted'))
})

const sonderJusqua = (verifier: () => void) =>
  attendre(() => {
    vi.advanceTimersByTime(3000)
    verifier()
  })

describe('report of an infraction', () => {
  const signaler = () => client.sendInfractionReport('Bonjour, c’est faux', 'CARTE', RAPPORT)
  const marque = () => localStorage.getItem('supportInfractionReport:c1')

  it('is sent once for each conversation, also when this computer has forgotten it', async () => {
    await client.connect('Jean', DEMANDE)
    const deux = await Promise.allSettled([signaler(), signaler()])
    expect(deux).toMatchObject([{ status: 'fulfilled' }, { reason: { message: 'INFRACTION_REPORT_EXISTS' } }])
    expect(marque()).toBe('sent')
    localStorage.removeItem('supportInfractionReport:c1')
    await expect(signaler()).rejects.toThrow('INFRACTION_REPORT_EXISTS')
    expect(marque()).toBe('sent')
    expect(service.support.conversation?.messages).toHaveLength(1)
  })

  it.each([
    { echec: { statut: 500 }, message: 'Erreur HTTP: 500' },
    { echec: { coupure: 'apres' }, message: 'injoignable' },
  ] as const)('is never sent a second time when the first may have arrived: $message', async ({ echec, message }) => {
    await client.connect('Jean', DEMANDE)
    service.humeurs[`POST ${MESSAGES}`] = echec
    await expect(signaler()).rejects.toThrow(message)
    expect(marque()).toBe('pending')
    const avant = demandes('')
    await expect(signaler()).rejects.toThrow('INFRACTION_REPORT_EXISTS')
    expect(demandes('')).toBe(avant)
  })

  it.each([
    { refus: { statut: 413, corps: {} }, statut: 413 },
    { refus: { statut: 503, corps: {} }, statut: 503 },
    // A wireless network that wants a sign-in first.
    { refus: { corps: Uint8Array.from(Buffer.from('\n<!doctype html>')) }, statut: 503 },
  ])('can be sent again after it was refused: $refus', async ({ refus, statut }) => {
    await client.connect('Jean', DEMANDE)
    service.humeurs[`POST ${MESSAGES}`] = refus
    await expect(signaler()).rejects.toThrow(`Erreur HTTP: ${statut}`)
    delete service.humeurs[`POST ${MESSAGES}`]
    await signaler()
    expect(service.support.conversation?.messages).toHaveLength(1)
  })
})
