// @vitest-environment jsdom

import { act, renderHook } from '@testing-library/react'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { FicheConducteur } from '../../shared/conducteurs'
import type { NumeroCarte } from '../../shared/numeroCarte'
import { numeroCarte } from '../../test/cartes'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { ConducteurProvider, useConducteur } from './ConducteurContext'
import { enregistrerCache } from './caches'
import { annoncer, concerneDonnees, type DetailChangementDonnees, type DomaineDonnees } from './evenements'
import { useRafraichissement } from './useRafraichissement'

const A = numeroCarte('A')
const B = numeroCarte('B')

describe('refresh key of a page', () => {
  const vider = vi.fn()
  enregistrerCache(vider)

  it.each<[string, DetailChangementDonnees, boolean, DomaineDonnees[] | undefined, number, number]>([
    ['a new history', { numeroCarte: A }, false, undefined, 1, 1],
    [
      'corrections received',
      { numeroCarte: A, extrasSeulement: false, domaines: ['corrections'] },
      false,
      undefined,
      1,
      1,
    ],
    ['another driver', { numeroCarte: B }, false, undefined, 0, 0],
    [
      'notes, on a page without side data',
      { numeroCarte: A, extrasSeulement: true, domaines: ['notes'] },
      false,
      undefined,
      0,
      0,
    ],
    ['leave, on the pay page', { numeroCarte: A, extrasSeulement: true, domaines: ['conges'] }, true, ['conges'], 1, 0],
    [
      'places, on the pay page',
      { numeroCarte: A, extrasSeulement: true, domaines: ['places'] },
      true,
      ['conges'],
      0,
      0,
    ],
    ['side data without a name', { numeroCarte: A, extrasSeulement: true }, true, ['conges'], 1, 0],
  ])('%s', (_cas, detail, inclure, domaines, cle, vidages) => {
    vider.mockClear()
    const { result, unmount } = renderHook(() => useRafraichissement(A, inclure, domaines))
    act(() => annoncer('velmora:data-refreshed', detail))
    expect(result.current.cleRafraichissement).toBe(cle)
    expect(vider).toHaveBeenCalledTimes(vidages)
    unmount()
    annoncer('velmora:data-refreshed', { numeroCarte: A })
    expect(vider).toHaveBeenCalledTimes(vidages)
  })
})

it.each<[DetailChangementDonnees | NumeroCarte, (DomaineDonnees | 'frais')[], boolean]>([
  [A, [], true],
  [B, ['frais'], false],
  [{ numeroCarte: A }, [], true],
  [{ numeroCarte: A, extrasSeulement: true }, [], false],
  [{ numeroCarte: A, extrasSeulement: true }, ['frais'], true],
  [{ numeroCarte: A, extrasSeulement: true, domaines: ['notes'] }, ['conges'], false],
])('an event with %j concerns a listener for %j: %s', (detail, domaines, attendu) => {
  expect(concerneDonnees(new CustomEvent('velmora:data-refreshed', { detail }), A, domaines)).toBe(attendu)
})

describe('current driver', () => {
  const fiche = (numero: NumeroCarte) => ({ NumeroCarteConduite: numero, PaysEmission: 'FR' }) as FicheConducteur
  let bridge: BridgeDeTest
  beforeEach(async () => {
    bridge = await installerHostBridge()
    vi.spyOn(console, 'log').mockImplementation(() => {})
    await hostBridge.writeJsonFile(`${bridge.dossier}/exports/conducteurs.json`, [fiche(A), fiche(B)])
  })

  it('stays the one chosen last, whatever answers come later', async () => {
    const { result } = renderHook(useConducteur, { wrapper: ConducteurProvider })
    await act(() => result.current.chargerConducteurParNumeroCarte(A))
    expect(result.current.numeroCarteActuel).toBe('A')

    let liberer = () => {}
    const attente = new Promise<void>((resoudre) => {
      liberer = resoudre
    })
    bridge.avantRequete = () => attente
    await act(async () => {
      // The reload of A is under way when the driver chooses B.
      annoncer('velmora:data-refreshed', { numeroCarte: A })
      const choix = result.current.setConducteurActuel(fiche(B))
      liberer()
      await choix
    })
    await expect.poll(() => result.current.isLoading).toBe(false)
    expect(result.current.numeroCarteActuel).toBe('B')
  })

  it('keeps the driver when the card chosen belongs to nobody', async () => {
    const { result } = renderHook(useConducteur, { wrapper: ConducteurProvider })
    await act(() => result.current.setConducteurActuel(fiche(A)))
    await act(() => result.current.chargerConducteurParNumeroCarte(numeroCarte('C')))
    expect(result.current).toMatchObject({ numeroCarteActuel: 'A', isLoading: false })
    await act(() => result.current.setConducteurActuel(null))
    expect(result.current.conducteurActuel).toBeNull()
  })
})
