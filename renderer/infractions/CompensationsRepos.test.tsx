// @vitest-environment jsdom
import '../../test/page'
import { render, screen } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { aucuneCompensation } from '../analysis/engine/compensations'
import type { LigneCompensation } from '../analysis/engine/dettesCompensation'
import type { ProfilAnalyse } from '../analysis/engine/profil'
import { CompensationsRepos } from './CompensationsRepos'

const PASSEE = '2024-06-16T22:00:00.000Z'
const FUTURE = '2024-06-23T22:00:00.000Z'
const RATTACHEMENT = {
  debutReposUtc: '2024-06-08T16:00:00.000Z',
  finReposUtc: '2024-06-11T04:00:00.000Z',
  debutCompensationUtc: '2024-06-10T07:00:00.000Z',
  finCompensationUtc: '2024-06-11T04:00:00.000Z',
  reserveMinutes: 2340,
}

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-06-20T12:00Z') }))
afterEach(() => void vi.useRealTimers())

let numero = 0
/** 24 hours of rest in place of 45. */
const ligne = (champs: Partial<LigneCompensation>): LigneCompensation => ({
  id: String(numero++),
  carte: '',
  debutReposUtc: '2024-05-25T16:00:00.000Z',
  finReposUtc: '2024-05-26T16:00:00.000Z',
  reposMinutes: 1440,
  minutes: 1260,
  semainesPossibles: [],
  echeancesUtc: [FUTURE],
  etat: 'en_attente',
  motif: 'obligation',
  ...champs,
})

const onRefresh = vi.fn()
function montrer(lignes: LigneCompensation[], params: ProfilAnalyse = {}) {
  const bilanExterne = { ...aucuneCompensation('Europe/Paris'), observeJusquaUtc: PASSEE, lignes }
  render(
    <MemoryRouter>
      <CompensationsRepos params={params} bilanExterne={bilanExterne} onRefresh={onRefresh} />
    </MemoryRouter>,
  )
}

it.each([
  { champs: {}, montant: 'à récupérer', etat: 'En attente' },
  { champs: { echeancesUtc: [PASSEE] }, montant: 'de réduction examinée', etat: 'Impossible de conclure' },
  { champs: { etat: 'a_verifier' }, montant: 'potentiellement à récupérer', etat: 'Impossible de conclure' },
  {
    champs: { etat: 'depassee', echeancesUtc: [PASSEE] },
    montant: 'manquantes à l’échéance',
    etat: 'Échéance dépassée',
  },
  { champs: { etat: 'couverte', rattachement: RATTACHEMENT }, montant: 'couvertes', etat: 'Couvert' },
  { champs: { etat: 'compensee', rattachement: RATTACHEMENT }, montant: 'couvertes', etat: 'Couvert' },
  {
    champs: { etat: 'a_verifier', rattachement: RATTACHEMENT },
    montant: 'retrouvées avant l’échéance',
    etat: 'Récupération trouvée',
  },
] as const)('calls 21 hours $montant: $etat', ({ champs, montant, etat }) => {
  montrer([ligne(champs as Partial<LigneCompensation>)])
  expect(screen.getByText('21 h 00').parentElement?.textContent).toBe(`21 h 00 ${montant}`)
  screen.getByText(etat)
  const groupe = screen.queryByText(/\(1\)$/)?.textContent
  const groupes: Record<string, string> = {
    Couvert: 'Repos couverts (1)',
    'Récupération trouvée': 'Récupérations trouvées — réserves à examiner (1)',
  }
  expect(groupe).toBe(groupes[etat])
})

it('puts what presses first, and judges each deadline by itself', async () => {
  montrer([
    ...Array.from({ length: 6 }, () => ligne({ etat: 'a_verifier' })),
    ligne({ echeancesUtc: [PASSEE, FUTURE] }),
    ligne({ etat: 'depassee', echeancesUtc: [PASSEE] }),
  ])
  const etats = () => screen.getAllByText(/^(Échéance dépassée|En attente|Impossible de conclure)$/)
  expect(
    etats()
      .slice(0, 3)
      .map((etat) => etat.textContent),
  ).toEqual(['Échéance dépassée', 'En attente', 'Impossible de conclure'])
  screen.getByText('Échéance passée : 17/06/2024 00:00 / À terminer avant le 24/06/2024 00:00')
  expect(etats()).toHaveLength(6)
  await userEvent.click(screen.getByRole('button', { name: 'Voir les 2 autres lignes' }))
  expect(etats()).toHaveLength(8)
  screen.getByRole('button', { name: 'Réduire la liste' })
})

it.each([
  { profil: { exemptRSE: true }, texte: /exempté de RSE/ },
  { profil: { regimeTransport: 'voyageurs' }, texte: /^Choisissez votre type de service/ },
] as const)('is off for $profil', ({ profil, texte }) => {
  montrer([ligne({})], profil)
  screen.getByText(texte)
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Actualiser les compensations' }).disabled).toBe(true)
  expect(screen.queryByText('21 h 00')).toBeNull()
})
