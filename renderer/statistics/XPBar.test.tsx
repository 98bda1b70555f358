// @vitest-environment jsdom
import '../../test/page'
import { render } from '@testing-library/react'
import { expect, it } from 'vitest'
import { XPBar } from './XPBar'

it.each([
  { distanceXP: 40_074, km: '40 074', tour: null },
  { distanceXP: 60_500, km: '60 500 🌍 1,5', tour: '🌍 Soit 1,5 tour de la Terre' },
  { distanceXP: 1_000_000, km: '1 000 000 🌍 25', tour: '🌍 Soit 25 tours de la Terre' },
])('tells $km km and how far the next rank is', ({ distanceXP, km, tour }) => {
  const details = { distanceXP, serviceXP: 0, nuitXP: 0, disciplineXP: 0, polyvalenceXP: 0, decouchesXP: 0 }
  const rang = { level: 'beginner', totalXP: 9_999, nextLevelXP: 10_000, progress: 0.9999 } as const
  const { container } = render(<XPBar velmoScore={{ ...rang, details, pointsForts: [], pointsAmelioration: [] }} />)
  const texte = container.textContent?.replace(/\s/g, ' ')
  expect(texte).toContain('Progression Carrière100%Plus que 1 XP avant le grade suivant')
  expect(texte).toContain(`KM${km}DISC.`)
  expect(container.querySelector('[title]')?.getAttribute('title') ?? null).toBe(tour)
})
