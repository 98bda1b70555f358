// @vitest-environment jsdom
import '../../test/page'
import { act, render, screen } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { installerHostBridge } from '../../test/hostBridge'
import type { CommunityInvitationState } from './communaute'

const CLE = 'velmora:community-invitation:v1'
const JOUR = 24 * 3600_000
const DEBUT = Date.parse('2024-05-01T08:00:00Z')

/** A regular user, long after his first days. */
const etat = (champs: Partial<CommunityInvitationState> = {}): CommunityInvitationState => ({
  firstSeenAt: DEBUT,
  activeDays: ['2024-05-01', '2024-05-02', '2024-05-03'],
  lastShownAt: null,
  impressions: 0,
  disabled: false,
  visited: [],
  ...champs,
})

/** What this run remembers is forgotten, as after a restart. */
async function redemarrer() {
  vi.resetModules()
  return import('./communaute')
}

const lire = (): CommunityInvitationState => JSON.parse(localStorage.getItem(CLE)!)

beforeEach(() => localStorage.clear())

const MONTREE = { lastShownAt: DEBUT + 7 * JOUR, impressions: 1 }
it.each([
  { cas: '7 days after the first use', champs: {}, apres: 7 * JOUR, montrable: true },
  { cas: 'a moment before', champs: {}, apres: 7 * JOUR - 1, montrable: false },
  {
    cas: 'with two days of use',
    champs: { activeDays: ['2024-05-01', '2024-05-02'] },
    apres: 99 * JOUR,
    montrable: false,
  },
  { cas: '45 days after the last time', champs: MONTREE, apres: 52 * JOUR, montrable: true },
  { cas: 'a moment before that', champs: MONTREE, apres: 52 * JOUR - 1, montrable: false },
  { cas: 'after three times', champs: { ...MONTREE, impressions: 3 }, apres: 999 * JOUR, montrable: false },
  { cas: 'against his wish', champs: { disabled: true }, apres: 99 * JOUR, montrable: false },
  { cas: 'with one place left', champs: { visited: ['discord' as const] }, apres: 99 * JOUR, montrable: true },
  {
    cas: 'after both were visited',
    champs: { visited: ['discord', 'facebook'] as const },
    apres: 99 * JOUR,
    montrable: false,
  },
])('invites a regular user $cas: $montrable', async ({ champs, apres, montrable }) => {
  const { canShowCommunityInvitation } = await redemarrer()
  expect(canShowCommunityInvitation(etat(champs as Partial<CommunityInvitationState>), DEBUT + apres)).toBe(montrable)
})

it.each([
  '{',
  JSON.stringify(etat({ activeDays: ['2024-05-01', '2024-05-02', '2024-05-03', '2024-05-04'] })),
  JSON.stringify(etat({ activeDays: ['2024-02-30'] })),
  JSON.stringify(etat({ visited: ['discord', 'discord'] })),
  JSON.stringify(etat({ lastShownAt: DEBUT })),
  JSON.stringify(etat({ ...MONTREE, impressions: 4 })),
])('leaves a record alone that makes no sense, and invites nobody: %s', async (texte) => {
  localStorage.setItem(CLE, texte)
  const { recordCommunityUsage, visitCommunity } = await redemarrer()
  expect(recordCommunityUsage()).toBeNull()
  visitCommunity('discord')
  expect(localStorage.getItem(CLE)).toBe(texte)
})

it('counts three days of use, each once, and none of a clock that went back', async () => {
  const { recordCommunityUsage } = await redemarrer()
  for (const jours of [0, 0.1, 1, -3, 5, 6]) recordCommunityUsage(DEBUT + jours * JOUR)
  expect(lire()).toEqual(etat({ activeDays: ['2024-05-01', '2024-05-02', '2024-05-06'] }))
})

it('shows the invitation, counts it once it was seen, and ends it when nothing is left to visit', async () => {
  await installerHostBridge()
  let voir = (_part: number) => {}
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(prevenir: (mesures: { intersectionRatio: number }[]) => void) {
        voir = (intersectionRatio) => act(() => prevenir([{ intersectionRatio }]))
      }
      observe() {}
      disconnect() {}
    },
  )
  vi.spyOn(document, 'hasFocus').mockReturnValue(true)
  localStorage.setItem(CLE, JSON.stringify(etat()))
  await redemarrer()
  const { CommunityInvitation } = await import('./CommunityInvitation')
  const { rerender } = render(<CommunityInvitation ready allowed={false} />)
  expect(screen.queryByRole('region')).toBeNull()
  rerender(<CommunityInvitation ready allowed />)
  voir(0.2)
  expect(lire().impressions).toBe(0)
  voir(0.3)
  expect(lire().impressions).toBe(1)

  await userEvent.click(screen.getByRole('link', { name: 'Rejoindre le groupe' }))
  expect(screen.queryByRole('link', { name: 'Rejoindre le groupe' })).toBeNull()
  await userEvent.click(screen.getByRole('link', { name: 'Rejoindre le Discord' }))
  expect(screen.queryByRole('region')).toBeNull()
  expect(lire()).toMatchObject({ impressions: 1, visited: ['facebook', 'discord'] })
})
