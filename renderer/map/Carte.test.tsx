// @vitest-environment jsdom
import '../../test/page'
import { screen, within } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../test/installations'
import { ouvrirPage } from '../../test/ouvrirPage'
import { annoncer } from '../store/evenements'
import { FICHIER_SITES } from '../store/places'
import { Carte } from './Carte'

const carte = JEAN.NumeroCarteConduite
let bridge: BridgeDeTest

beforeEach(async () => {
  bridge = await installerHostBridge()
  await ecrireFichiers(bridge.dossier, installation(JEAN))
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  )
})

const ecrireSites = (sites: readonly unknown[]) =>
  ecrireFichiers(bridge.dossier, { [`exports/${carte}/${FICHIER_SITES}`]: sites })

/** A day of driving in May 2024, from eight to five. */
const journee = (jour: number) =>
  [8, 17].map((heure, type) => ({
    timestamp: new Date(2024, 4, jour, heure).getTime() / 1000,
    type,
    pays: 17,
    region: 0,
    odometre: 1000 * jour + 30 * heure,
    latitude: 48 + type,
    longitude: 2,
  }))

const sessions = () => within(screen.getByRole('list')).getAllByRole('button')
const choisie = () => sessions().find((session) => session.ariaCurrent === 'true')?.textContent
const reperes = () => [...document.querySelectorAll('.leaflet-marker-icon')].map((repere) => repere.ariaLabel)

it('keeps the session on the screen when the card brings newer ones', async () => {
  await ecrireSites([21, 22].flatMap(journee))
  ouvrirPage(<Carte />)
  await screen.findByText('2 sessions')
  expect(choisie()).toMatch(/^mer. 22 mai/)
  await userEvent.click(sessions()[1]!)
  const attendus = ['Prise de service — 21/05/2024 08:00:00', 'Fin de service — 21/05/2024 17:00:00']
  expect(reperes()).toEqual(attendus)

  await ecrireSites([21, 22, 23].flatMap(journee))
  annoncer('velmora:data-refreshed', { numeroCarte: carte, extrasSeulement: true, domaines: ['notes'] })
  annoncer('velmora:data-refreshed', { numeroCarte: carte, extrasSeulement: true, domaines: ['places'] })
  await screen.findByText('3 sessions')
  expect(choisie()).toMatch(/^mar. 21 mai/)
  expect(reperes()).toEqual(attendus)

  await ecrireSites([22, 23].flatMap(journee))
  await userEvent.click(screen.getByRole('button', { name: 'Rafraîchir' }))
  await screen.findByText('2 sessions')
  expect(choisie()).toMatch(/^jeu. 23 mai/)
})
