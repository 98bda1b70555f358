// @vitest-environment jsdom
import '../../../test/page'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { FicheConducteur } from '../../../shared/conducteurs'
import { type BridgeDeTest, installerHostBridge } from '../../../test/hostBridge'
import { ANNA, ecrireFichiers, installation, JEAN } from '../../../test/installations'
import { ConducteurProvider, useConducteur } from '../../store/ConducteurContext'
import { COULEURS_PAR_DEFAUT, oublierParametres } from '../../store/parametres'
import { ParametresProvider } from '../ParametresContext'
import { Parametres } from './Parametres'

let bridge: BridgeDeTest

beforeEach(async () => {
  bridge = await installerHostBridge()
  oublierParametres()
  await ecrireFichiers(bridge.dossier, installation(JEAN, ANNA))
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(() => vi.restoreAllMocks())

const lire = (carte?: string) =>
  JSON.parse(readFileSync(join(bridge.dossier, carte ? `exports/${carte}` : '', 'parametres.json'), 'utf8'))

let conducteurs: ReturnType<typeof useConducteur>
function Contexte() {
  conducteurs = useConducteur()
  return null
}

async function ouvrir(onglet: string, conducteur: FicheConducteur | null = null) {
  const { unmount } = render(
    <ConducteurProvider>
      <ParametresProvider>
        <Contexte />
        <Parametres />
      </ParametresProvider>
    </ConducteurProvider>,
  )
  await act(() => conducteurs.setConducteurActuel(conducteur))
  await userEvent.click(await screen.findByRole('tab', { name: onglet }))
  return { unmount, panneau: within(screen.getByRole('tabpanel', { name: onglet })) }
}

describe('rules', () => {
  const CATEGORIE = /Catégorie marchandises/
  const PAUSE = /Pause 30 min/
  const ETRANGERE = /carte émise hors de France/
  it.each([
    { cas: 'no driver', conducteur: null, montre: [CATEGORIE, PAUSE], cache: [ETRANGERE] },
    { cas: 'a French card', conducteur: JEAN, montre: [CATEGORIE, PAUSE], cache: [ETRANGERE] },
    { cas: 'a German card', conducteur: ANNA, montre: [ETRANGERE], cache: [CATEGORIE, PAUSE] },
  ])('$cas', async ({ conducteur, montre, cache }) => {
    const { panneau } = await ouvrir('Réglementation', conducteur)
    for (const texte of montre) expect(panneau.getByText(texte)).toBeTruthy()
    for (const texte of cache) expect(panneau.queryByText(texte)).toBeNull()
    await userEvent.click(panneau.getByLabelText('Transport de voyageurs'))
    expect(panneau.queryByText(CATEGORIE)).toBeNull()
    await userEvent.selectOptions(panneau.getByLabelText('Service voyageurs habituel'), 'regulier')
    await waitFor(() => expect(lire(conducteur?.NumeroCarteConduite).serviceVoyageurs).toBe('regulier'))
  })

  it('the hours of the night are whole and on the clock', async () => {
    const { panneau } = await ouvrir('Réglementation', JEAN)
    const champ = panneau.getByLabelText(/Début de nuit/)
    const cas = [
      ['', 0],
      ['7.9', 7],
      ['-3', 0],
      ['30', 23],
      ['22:00', 22],
    ] as const
    for (const [saisie, heureDebutNuit] of cas) {
      fireEvent.change(champ, { target: { value: saisie } })
      fireEvent.blur(champ)
      await waitFor(() => expect(lire(JEAN.NumeroCarteConduite)).toMatchObject({ heureDebutNuit, heureFinNuit: 6 }))
    }
  })
})

it('offers the zone of the driver also where the platform does not list it', async () => {
  await ecrireFichiers(bridge.dossier, { 'parametres.json': { fuseauHoraire: 'UTC' } })
  vi.spyOn(Intl, 'supportedValuesOf').mockReturnValue(['Africa/Abidjan', 'Europe/Paris'])
  const { panneau } = await ouvrir('Général')
  expect(panneau.getByRole<HTMLSelectElement>('combobox').value).toBe('UTC')
})

it.each([
  { onglet: 'Général', reglage: 'Heures en centièmes' },
  { onglet: 'Général', reglage: 'Démarrage automatique' },
  { onglet: 'Réglementation', reglage: 'Transport de voyageurs' },
  { onglet: 'Confidentialité', reglage: 'Partager les statistiques d’utilisation' },
])('$reglage: a change that cannot be stored says so, and goes back', async ({ onglet, reglage }) => {
  const { panneau } = await ouvrir(onglet)
  const interrupteur = panneau.getByLabelText<HTMLInputElement>(reglage)
  await waitFor(() => expect(interrupteur.disabled).toBe(false))
  bridge.avantRequete = (canal) => {
    if (/^write-json|:set-/.test(canal)) throw new Error('ENOSPC')
  }
  await userEvent.click(interrupteur)
  expect((await panneau.findByRole('alert')).textContent).toContain('Impossible d’enregistrer ces préférences')
  expect(interrupteur.checked).toBe(false)
})

describe('colours', () => {
  const ecritures = () => bridge.requetes.filter(({ canal }) => canal === 'write-json-file')
  const choisir = (nom: RegExp, value: string) => fireEvent.change(screen.getByLabelText(nom), { target: { value } })

  it('are stored once, when the picker rests', async () => {
    await ouvrir('Apparence', JEAN)
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    choisir(/^Conduite/, '#111111')
    vi.advanceTimersByTime(399)
    choisir(/^Repos/, '#222222')
    vi.advanceTimersByTime(399)
    expect(ecritures()).toEqual([])
    vi.advanceTimersByTime(1)
    vi.useRealTimers()
    await screen.findByText('Enregistré')
    expect(ecritures()).toHaveLength(1)
    const attendues = { ...COULEURS_PAR_DEFAUT, conduite: '#111111', repos: '#222222' }
    expect(lire(JEAN.NumeroCarteConduite).couleurs).toEqual(attendues)
  })

  it('are stored when the program ends before the picker rests', async () => {
    await ouvrir('Apparence', JEAN)
    choisir(/^Conduite/, '#111111')
    bridge.avantRequete = (canal) => {
      if (canal.startsWith('read-')) throw new Error('No answer reaches a page that closes')
    }
    window.dispatchEvent(new Event('pagehide'))
    await waitFor(() => expect(lire(JEAN.NumeroCarteConduite).couleurs.conduite).toBe('#111111'))
  })

  it('are stored at once when the page closes, and never after a reset', async () => {
    const { unmount } = await ouvrir('Apparence', JEAN)
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    choisir(/^Conduite/, '#111111')
    fireEvent.click(screen.getByRole('button', { name: 'Réinitialiser' }))
    vi.advanceTimersByTime(400)
    vi.useRealTimers()
    await screen.findByText('Enregistré')
    expect(lire(JEAN.NumeroCarteConduite).couleurs).toEqual(COULEURS_PAR_DEFAUT)
    choisir(/^Conduite/, '#333333')
    unmount()
    await waitFor(() => expect(lire(JEAN.NumeroCarteConduite).couleurs.conduite).toBe('#333333'))
    expect(ecritures()).toHaveLength(2)
  })
})
