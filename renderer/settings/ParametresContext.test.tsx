// @vitest-environment jsdom
import '../../test/page'

import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { act, render, waitFor } from '@testing-library/react'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { Channel } from '../../shared/bridge/contract'
import type { FicheConducteur } from '../../shared/conducteurs'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { ConducteurProvider, useConducteur } from '../store/ConducteurContext'
import { oublierParametres } from '../store/parametres'
import { ParametresProvider, useParametres } from './ParametresContext'

let bridge: BridgeDeTest
let conducteurs: ReturnType<typeof useConducteur>
let reglages: ReturnType<typeof useParametres>

function Page() {
  conducteurs = useConducteur()
  reglages = useParametres()
  return null
}

beforeEach(async () => {
  bridge = await installerHostBridge()
  oublierParametres()
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(() => vi.restoreAllMocks())

/** The settings file of a driver, or the global one. */
const fichier = (carte?: string) => join(bridge.dossier, carte ? `exports/${carte}` : '', 'parametres.json')
const lire = (carte?: string) => JSON.parse(readFileSync(fichier(carte), 'utf8'))
function ecrire(contenu: unknown, carte?: string) {
  mkdirSync(dirname(fichier(carte)), { recursive: true })
  writeFileSync(fichier(carte), typeof contenu === 'string' ? contenu : JSON.stringify(contenu))
}

async function ouvrir(carte?: string) {
  render(
    <ConducteurProvider>
      <ParametresProvider>
        <Page />
      </ParametresProvider>
    </ConducteurProvider>,
  )
  await waitFor(() => expect(reglages.isLoading).toBe(false))
  if (carte) await choisir(carte)
}

async function choisir(carte: string) {
  const fiche = { NumeroCarteConduite: carte } as FicheConducteur
  await act(() => conducteurs.setConducteurActuel(fiche).catch(() => {}))
  await waitFor(() => expect(reglages.isLoading).toBe(false))
}

/** Holds requests for a file back until they are let go. */
function retenir(canal: Channel, chemin: string) {
  let liberer = () => {}
  const attente = new Promise<void>((resoudre) => {
    liberer = resoudre
  })
  bridge.avantRequete = async (demande, [fichier]) => {
    if (demande === canal && fichier === chemin) await attente
  }
  return liberer
}

describe('load', () => {
  it.each([
    { cas: 'a file without colours', contenu: { heureFinNuit: 0 }, nuit: [21, 0], conduite: '#0ea5e9' },
    { cas: 'no file', contenu: null, nuit: [21, 6], conduite: '#4CAF50' },
  ])('$cas', async ({ contenu, nuit, conduite }) => {
    if (contenu) ecrire(contenu, 'A')
    await ouvrir('A')
    expect([reglages.heureDebutNuit, reglages.heureFinNuit]).toEqual(nuit)
    expect(reglages.couleurs.conduite).toBe(conduite)
    expect(reglages.fuseauHoraire).toBe('Europe/Paris')
  })

  it('another driver, another theme and language; what belongs to the installation stays', async () => {
    const ditLangue = vi.spyOn(hostBridge, 'setInterfaceLanguage')
    ecrire({ langue: 'pt', theme: 'Neon', iconeVehicule: 'bus', accepteStatistiques: true })
    ecrire({ langue: 'de', theme: 'Light', iconeVehicule: 'car' }, 'A')
    const { lang, classList } = document.documentElement
    expect(lang).toBe('fr')

    await ouvrir()
    expect([reglages.langue, reglages.theme]).toEqual(['pt', 'Dark'])
    expect([document.documentElement.lang, classList.value]).toEqual(['pt-PT', 'dark'])
    await choisir('A')
    expect([document.documentElement.lang, classList.value]).toEqual(['de', 'light'])
    expect([reglages.iconeVehicule, reglages.accepteStatistiques]).toEqual(['bus', true])
    await choisir('B')
    expect([document.documentElement.lang, classList.value]).toEqual(['pt-PT', 'dark'])
    expect(ditLangue.mock.calls.flat()).toEqual(['pt', 'de', 'pt'])
  })

  it('speaks the language of the computer to a driver who never chose one', async () => {
    vi.spyOn(globalThis, 'navigator', 'get').mockReturnValue({ language: 'pl-PL' } as Navigator)
    await ouvrir()
    expect(reglages.langue).toBe('fr')
    await choisir('A')
    expect(reglages.langue).toBe('pl')
  })

  it('drops the settings of a driver who is no longer current', async () => {
    ecrire({ theme: 'Light' }, 'A')
    ecrire({ theme: 'Amber' }, 'B')
    await ouvrir()
    const liberer = retenir('read-json-file', fichier('A'))
    await act(async () => void conducteurs.setConducteurActuel({ NumeroCarteConduite: 'A' } as FicheConducteur))
    await choisir('B')
    await act(async () => liberer())
    expect(reglages.theme).toBe('Amber')
  })

  it('never takes the settings of one driver for those of another that cannot be read now', async () => {
    ecrire({ regimeTransport: 'voyageurs' }, 'A')
    ecrire({ regimeTransport: 'marchandises', exemptRSE: true }, 'B')
    await ouvrir('A')
    bridge.echouer('read-json-file', fichier('B'), 'EBUSY', 'toujours')
    await choisir('B')
    expect([reglages.regimeTransport, reglages.parametres]).toEqual(['marchandises', null])
  })

  it('reads again what the first start has written', async () => {
    await ouvrir()
    ecrire({ theme: 'Light', accepteStatistiques: true })
    await act(() => reglages.rechargerParametres())
    expect([reglages.theme, reglages.accepteStatistiques]).toEqual(['Light', true])
  })
})

describe('change', () => {
  it('stores the one key, in the right file', async () => {
    ecrire({ accepteStatistiques: false, autre: 1 })
    ecrire({ theme: 'Light', couleurs: { conduite: '#111111' }, inconnue: [1] }, 'A')
    await ouvrir('A')
    await act(() => Promise.all([reglages.mettreAJourHeuresNuit(22, 5), reglages.mettreAJourExemptionRSE(true)]))
    await act(() => reglages.mettreAJourIconeVehicule('semi'))
    await act(() => reglages.mettreAJourStatistiques(true))
    expect(lire('A')).toEqual({
      theme: 'Light',
      couleurs: { conduite: '#111111' },
      inconnue: [1],
      heureDebutNuit: 22,
      heureFinNuit: 5,
      exemptRSE: true,
    })
    expect(lire()).toMatchObject({ accepteStatistiques: true, autre: 1, iconeVehicule: 'semi' })
    expect(reglages).toMatchObject({
      heureFinNuit: 5,
      exemptRSE: true,
      iconeVehicule: 'semi',
      accepteStatistiques: true,
    })
  })

  it('shows the stored value again when storing fails', async () => {
    ecrire({ regimeTransport: 'marchandises' }, 'A')
    await ouvrir('A')
    bridge.echouer('write-json-file', fichier('A'), 'ENOSPC')
    let echec: Promise<void> | undefined
    act(() => {
      echec = expect(reglages.mettreAJourRegimeTransport('voyageurs')).rejects.toThrow('ENOSPC')
    })
    expect(reglages.regimeTransport).toBe('voyageurs')
    await act(() => echec)
    expect(reglages.regimeTransport).toBe('marchandises')
  })

  it('keeps the unreadable file of a driver beside his first change', async () => {
    ecrire({ fuseauHoraire: 'Europe/Lisbon', theme: 'Dark' }, 'A')
    ecrire('{', 'B')
    await ouvrir('A')
    await choisir('B')
    await act(() => reglages.appliquerTheme('Light'))
    expect([document.documentElement.className, reglages.theme]).toEqual(['light', 'Light'])
    expect(lire('B')).toMatchObject({ theme: 'Light' })
    expect(lire('B')).not.toHaveProperty('fuseauHoraire')
    const copie = readdirSync(dirname(fichier('B'))).find((nom) => nom.includes('_endommage_'))
    expect(readFileSync(join(dirname(fichier('B')), copie ?? ''), 'utf8')).toBe('{')
  })

  it('keeps the global file when it cannot be read for a moment', async () => {
    ecrire({ theme: 'Light', regimeTransport: 'voyageurs' })
    await ouvrir()
    bridge.echouer('read-json-file', fichier(), 'EBUSY')
    await act(() => expect(reglages.mettreAJourIconeVehicule('bus')).rejects.toThrow('EBUSY'))
    expect(lire()).toEqual({ theme: 'Light', regimeTransport: 'voyageurs' })
    expect(reglages.iconeVehicule).toBe('truck')
  })

  it('refuses an unknown zone before anything is written', async () => {
    await ouvrir('A')
    await expect(reglages.mettreAJourFuseauHoraire('Europe/Brest')).rejects.toThrow(
      'Fuseau horaire inconnu : Europe/Brest',
    )
    expect(bridge.requetes.filter(({ canal }) => canal === 'write-json-file')).toEqual([])
  })

  it('leaves the language alone when another driver has come meanwhile', async () => {
    ecrire({ langue: 'fr' }, 'B')
    await ouvrir('A')
    const liberer = retenir('write-json-file', fichier('A'))
    const changement = reglages.mettreAJourLangue('de')
    await choisir('B')
    liberer()
    await act(() => changement)
    expect(lire('A').langue).toBe('de')
    expect([reglages.langue, document.documentElement.lang]).toEqual(['fr', 'fr'])
  })
})
