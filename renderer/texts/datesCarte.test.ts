// @vitest-environment jsdom
import '../../test/page'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { formatDateString, isDateExpired, isDateExpiringSoon } from './datesCarte'
import i18n from './index'

afterEach(() => vi.unstubAllEnvs())

it.each([
  { texte: '1980-05-02', zone: 'Europe/Berlin', langue: 'de', ecrit: '02.05.1980' },
  { texte: '1980-05-12', zone: 'America/Martinique', ecrit: '12/05/1980' },
  { texte: '1980-05-12', zone: 'Pacific/Kiritimati', ecrit: '12/05/1980' },
  { texte: '2024-05-27T23:30:00Z', zone: 'Europe/Paris', ecrit: '28/05/2024' },
  { texte: '', zone: 'Europe/Paris', ecrit: 'N/A' },
  { texte: 'inconnue', zone: 'Europe/Paris', ecrit: 'inconnue' },
])('writes "$texte" in $zone', async ({ texte, zone, ecrit, langue = 'fr' }) => {
  vi.stubEnv('TZ', zone)
  await i18n.changeLanguage(langue)
  expect(formatDateString(texte)).toBe(ecrit)
})

describe('expiry', () => {
  const dans = (jours: number) => new Date(Date.now() + jours * 86_400_000).toISOString()
  it.each([
    { date: dans(-1), expiree: true, bientot: false },
    { date: dans(10), expiree: false, bientot: true },
    { date: dans(40), expiree: false, bientot: false },
    { date: 'inconnue', expiree: false, bientot: false },
  ])('$date', ({ date, expiree, bientot }) => {
    expect([isDateExpired(date), isDateExpiringSoon(date)]).toEqual([expiree, bientot])
  })
})
