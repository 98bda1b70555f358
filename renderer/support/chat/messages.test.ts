// @vitest-environment jsdom
import '../../../test/page'
import { expect, it } from 'vitest'
import i18n from '../../texts'
import type { SupportMessage } from '../conversations'
import { creerEntree, recevoirMessage, remplacerMessages } from './entrees'
import { citer, formatTime, getDisplayMessage } from './texteMessage'

const recu = (champs: Partial<SupportMessage>): SupportMessage => ({
  id: 'm1',
  conversationId: 'c1',
  senderId: 'jean',
  senderName: 'Jean',
  senderType: 'user',
  message: 'Bonjour',
  timestamp: '2024-05-22T08:00:00.000Z',
  read: false,
  ...champs,
})

it.each([
  { secondes: -30, texte: 'À l’instant' },
  { secondes: 59, texte: 'À l’instant' },
  { secondes: 59 * 60, texte: 'Il y a 59 min' },
  { secondes: 61 * 60, texte: 'Il y a 1 h' },
  { secondes: 1439 * 60, texte: 'Il y a 23 h' },
  { secondes: 1440 * 60, texte: '22/05 10:00' },
])('writes the time of a message after $secondes s: $texte', ({ secondes, texte }) => {
  const { timestamp } = recu({})
  const ecrit = formatTime(timestamp, i18n.t, 'fr', Date.parse(timestamp) + secondes * 1000)
  expect(ecrit.replace("'", '’')).toBe(texte)
})

it('shows what was said, without the mark for the support', () => {
  const premier = recu({ message: '📋 **Raison du contact**: Autre\n\nBonjour,\n\nmon lecteur' })
  expect(getDisplayMessage(premier, i18n.t, 'fr')).toBe('Bonjour,\n\nmon lecteur')
  expect([citer(`${'a'.repeat(60)} \n ${'b'.repeat(59)}`).length, citer('a'.repeat(121)).length]).toEqual([120, 120])
})

it('shows no more of a message than the page can draw', () => {
  const affiche = getDisplayMessage(
    recu({ senderType: 'admin', message: `a${'\u0301'.repeat(1_000_000)}` }),
    i18n.t,
    'fr',
  )
  expect(affiche).toHaveLength(10_001)
})

it('replaces the reminder of the server in Portuguese only', () => {
  const rappel = recu({ id: 'msg_politesse_c1', senderId: 'system', senderType: 'admin', message: 'Rappel' })
  const montrer = (message: SupportMessage, langue: string) => getDisplayMessage(message, i18n.t, langue) === 'Rappel'
  expect([montrer(rappel, 'fr'), montrer(rappel, 'pt-PT'), montrer({ ...rappel, id: 'm2' }, 'pt-PT')]).toEqual([
    true,
    false,
    true,
  ])
})

it('shows a message once while it is on its way, whichever answer comes first', () => {
  const envoyee = creerEntree({ senderId: 'jean', senderName: 'Jean', message: 'Bonjour' })
  const maintenant = new Date().toISOString()
  const parListe = remplacerMessages([envoyee], [recu({ timestamp: maintenant })])
  expect(parListe.map(({ id }) => id)).toEqual(['m1'])
  expect(recevoirMessage(parListe, recu({ timestamp: maintenant }))).toHaveLength(1)
  expect(recevoirMessage([envoyee], recu({})).map(({ id }) => id)).toEqual(['m1'])
  expect(remplacerMessages(parListe, [recu({ timestamp: maintenant })])).toBe(parListe)
})
