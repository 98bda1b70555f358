// @vitest-environment jsdom
import '../../../test/page'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { act, render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { creerCampagne } from '../../../test/campagnes'
import type { BridgeDeTest } from '../../../test/hostBridge'
import {
  ANCIENNE_APPLICATION,
  ANNA,
  ecrireFichiers,
  INSTALLATIONS,
  installation,
  JEAN,
} from '../../../test/installations'
import { installerService } from '../../../test/service/installerService'
import type { ServiceVelmora } from '../../../test/service/ServiceVelmora'
import { annoncer } from '../../store/evenements'
import { oublierParametres } from '../../store/parametres'
import i18n from '../../texts'
import type { UpdateDialog } from '../../updates/UpdateDialog'
import type { UpdateCheck } from '../../updates/useUpdateCheck'
import { App } from '../App'
import { calculerAvis } from './controleQuotidien'

const miseAJour = vi.hoisted(() => ({ actuelle: {} as Partial<UpdateCheck>, occuper: (_occupee: boolean) => {} }))
vi.mock('../../updates/useUpdateCheck', async (original) => {
  const module = await original<typeof import('../../updates/useUpdateCheck')>()
  return { ...module, useUpdateCheck: () => ({ ...module.useUpdateCheck(), ...miseAJour.actuelle }) }
})
vi.mock('../../card/LectureCarte', () => ({ LectureCarte: () => null }))
vi.mock('../../home/Home', async () => {
  const { useDialog } = await import('../../dialogs/DialogProvider')
  return {
    Home() {
      const { showSaveDialog, showNotification } = useDialog()
      return (
        <>
          <button type="button" aria-label="Save" onClick={() => void showSaveDialog({})} />
          <button type="button" aria-label="Tell" onClick={() => showNotification({ title: 'Toast', message: '' })} />
        </>
      )
    },
  }
})
vi.mock('../../updates/UpdateDialog', () => ({
  UpdateDialog: ({ open, onOpenChange, onOccupee }: Parameters<typeof UpdateDialog>[0]) => {
    miseAJour.occuper = onOccupee
    return open && <button type="button" aria-label="Update dialog" onClick={() => onOpenChange(false)} />
  },
}))

const REGLAGES_JEAN = `exports/${JEAN.NumeroCarteConduite}/parametres.json`

let bridge: BridgeDeTest
let service: ServiceVelmora

beforeEach(async () => {
  ;({ bridge, service } = await installerService())
  oublierParametres()
  localStorage.clear()
  location.hash = ''
  miseAJour.actuelle = {}
  for (const niveau of ['log', 'warn', 'error'] as const) vi.spyOn(console, niveau).mockReturnValue()
})
afterEach(() => void vi.useRealTimers())

async function demarrer(fichiers: Record<string, unknown>) {
  await ecrireFichiers(bridge.dossier, fichiers)
  render(<App />)
}

/** The page in the frame, by its entry in the menu. */
const lienActuel = (name: string) => screen.findByRole('link', { current: 'page', name })
/** A page that fills the window. */
const page = (name: string) => screen.findByRole('heading', { level: 1, name })
/** The sidebar names the driver once the account was looked up, two seconds after the start. */
const conducteurMontre = () => screen.findByText(JEAN.NumeroCarteConduite)
const requetesVers = (chemin: string) => service.requetes.filter(({ demande }) => demande.endsWith(chemin)).length

describe('first page', () => {
  it('reads a card where nobody has read one, and leaves no page to go back to', async () => {
    const avant = history.length
    await demarrer(installation())
    await lienActuel('Lire la carte')
    expect([location.hash, history.length]).toEqual(['#/lecture-carte', avant])
    await waitFor(() => expect(requetesVers('/installations')).toBe(1))
  })

  it('is the home page of the only driver', async () => {
    await demarrer(INSTALLATIONS.unConducteur)
    await lienActuel('Tableau de bord')
    await conducteurMontre()
    await waitFor(() => expect(requetesVers('/installations')).toBe(1))
  })

  it('asks which of several drivers, without a frame', async () => {
    await demarrer(INSTALLATIONS.deuxConducteurs)
    await page('Sélectionner votre compte')
    expect(screen.queryByRole('navigation')).toBeNull()
  })

  it.each(['{', '[]'])(
    'shows the history of a driver whose settings are %s, and keeps them as they are',
    async (abimes) => {
      await demarrer({ ...INSTALLATIONS.unConducteur, [REGLAGES_JEAN]: abimes })
      await lienActuel('Tableau de bord')
      await conducteurMontre()
      expect(readFileSync(join(bridge.dossier, REGLAGES_JEAN), 'utf8')).toBe(abimes)
    },
  )

  it('says why settings cannot be read at this moment, and tries again', async () => {
    const chemin = join(bridge.dossier, REGLAGES_JEAN)
    bridge.echouer('read-json-file', chemin, new Error(`Lecture JSON impossible : ${chemin}`), 'toujours')
    await demarrer({ ...INSTALLATIONS.unConducteur, [REGLAGES_JEAN]: { theme: 'Light' } })
    expect((await screen.findByRole('alert')).textContent).toContain('Lecture JSON impossible')
    bridge.retablir()
    await userEvent.click(screen.getByRole('button', { name: 'Réessayer' }))
    await lienActuel('Tableau de bord')
    expect(document.documentElement.className).toBe('light')
  })
})

it('opens the page that reads a card when one is put in', async () => {
  await demarrer(INSTALLATIONS.unConducteur)
  await lienActuel('Tableau de bord')
  // A note that the driver is writing stays.
  document.body.insertAdjacentHTML('beforeend', '<div role="dialog"><textarea></textarea></div>')
  act(() => bridge.shell.window.send('tray:card-inserted'))
  await userEvent.type(document.querySelector('textarea')!, 'Quai fermé')
  document.body.lastElementChild!.remove()
  await lienActuel('Tableau de bord')
  // So does an expense, whose editor is a part of its page.
  await userEvent.click(screen.getByRole('link', { name: 'Frais' }))
  await userEvent.click(await screen.findByRole('button', { name: 'Ajouter un frais' }))
  await userEvent.type(await screen.findByLabelText('Commentaire (facultatif)'), 'Restaurant')
  act(() => bridge.shell.window.send('tray:card-inserted'))
  await userEvent.keyboard(' du port')
  expect(screen.getByDisplayValue('Restaurant du port')).toBeTruthy()
  await userEvent.click(screen.getByRole('button', { name: 'Annuler' }))
  act(() => bridge.shell.window.send('tray:card-inserted'))
  await lienActuel('Lire la carte')
})

describe('questions of the first start', () => {
  it('come once, also when their answers cannot be stored', async () => {
    await demarrer(INSTALLATIONS.reglagesGlobauxAbimes)
    await page('Bienvenue sur Velmora !')
    for (const liste of screen.getAllByRole('combobox')) await userEvent.selectOptions(liste, 'Autre')
    await userEvent.click(screen.getByRole('checkbox'))
    await userEvent.click(screen.getByRole('button', { name: /^Valider/ }))
    await lienActuel('Tableau de bord')
    expect(readFileSync(join(bridge.dossier, 'parametres.json'), 'utf8')).toBe('{')
  })

  it('begin with the data of the earlier application', async () => {
    const LOCALAPPDATA = join(bridge.dossier, 'local')
    Object.assign(bridge.shell.facts, { platform: 'win32' })
    Object.assign(bridge.shell.facts.environment, { LOCALAPPDATA })
    await ecrireFichiers(LOCALAPPDATA, ANCIENNE_APPLICATION)
    bridge.echouer('write-json-file', join(bridge.dossier, '.migration-complete'), 'ENOSPC')
    await demarrer({})
    await userEvent.click(await screen.findByRole('button', { name: 'Migrer les données' }))
    expect(await screen.findByText('Autres fichiers · 2')).toBeTruthy()
    expect(requetesVers('/installations')).toBe(0)
    await page('Bienvenue sur Velmora !')
    expect(document.documentElement.className).toBe('light')
    expect(existsSync(join(bridge.dossier, '.migration-complete'))).toBe(false)
  })
})

it('a ban replaces everything, and gives it back when it is lifted', async () => {
  const hash = createHash('sha256').update(JEAN.NumeroCarteConduite).digest('hex')
  service.etat.cartesBannies = [{ hash, publicMessage: 'Test' }]
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  await demarrer(INSTALLATIONS.unConducteur)
  expect(await screen.findByText('Test')).toBeTruthy()
  expect(screen.getByText(/#SEC_BAN_ENFORCED/)).toBeTruthy()
  expect(screen.queryByRole('navigation')).toBeNull()

  service.etat.cartesBannies = []
  act(() => void vi.advanceTimersByTime(600_000))
  await lienActuel('Tableau de bord')
})

it('offers an update five seconds after it is known, and again two hours after it was put off', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const checkForUpdate = vi.fn(async () => null)
  miseAJour.actuelle = { checkForUpdate }
  await demarrer(INSTALLATIONS.unConducteur)
  await lienActuel('Tableau de bord')
  vi.setTimerTickMode('manual')
  const avancer = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
  const dialogue = () => screen.queryByRole('button', { name: 'Update dialog' })
  await avancer(3000)
  expect(checkForUpdate).toHaveBeenCalledOnce()

  miseAJour.actuelle = { checkForUpdate, hasUpdate: true, updateInfo: { version: '1.0.44' } }
  // Draws everything anew.
  act(() => annoncer('velmora:history-repaired', { numeroCarte: JEAN.NumeroCarteConduite }))
  await avancer(4900)
  expect(dialogue()).toBeNull()
  // Whoever is typing keeps his keys.
  const champ = document.body.appendChild(document.createElement('textarea'))
  champ.focus()
  await avancer(200)
  expect(dialogue()).toBeNull()
  champ.remove()
  await avancer(5000)
  dialogue()!.click()
  await avancer(2 * 3600_000 - 100)
  expect(dialogue()).toBeNull()
  await avancer(61_000)
  dialogue()!.click()
  await avancer(0)

  const action = screen.getByTitle('Mise à jour disponible (v1.0.44) — Cliquez pour installer')
  act(() => action.click())
  expect(dialogue()).toBeTruthy()

  // Weeks later the updater finds what is offered already, then something newer, at first in the middle of an update.
  for (const { version, occupee = false, lectures } of [
    { version: '1.0.44', lectures: 1 },
    { version: '1.0.45', occupee: true, lectures: 1 },
    { version: '1.0.45', lectures: 2 },
  ]) {
    miseAJour.occuper(occupee)
    bridge.shell.window.send('update:available', { version })
    expect(checkForUpdate).toHaveBeenCalledTimes(lectures)
  }

  miseAJour.actuelle = { checkForUpdate }
  act(() => annoncer('velmora:history-repaired', { numeroCarte: JEAN.NumeroCarteConduite }))
  expect(screen.queryByTitle(/^Mise à jour disponible/)).toBeNull()
})

it('invites the driver to nothing while something else asks or tells him', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  vi.spyOn(document, 'hasFocus').mockReturnValue(true)
  service.support.campagnes = [creerCampagne({ title: 'Invitation' })]
  miseAJour.actuelle = { checkForUpdate: async () => null, hasUpdate: true, updateInfo: { version: '1.0.44' } }
  await demarrer(INSTALLATIONS.unConducteur)
  const invitation = () => screen.queryByRole('dialog', { name: 'Invitation' })
  await waitFor(() => expect(requetesVers('/api/campaigns/active')).toBe(1))
  await act(() => vi.advanceTimersByTimeAsync(5000))
  const offre = await screen.findByRole('button', { name: 'Update dialog' })
  expect(invitation()).toBeNull()
  act(() => offre.click())

  for (const devant of ['Save', 'Tell']) {
    await waitFor(() => expect(invitation()).toBeTruthy())
    act(() => screen.getByLabelText(devant).click())
    // At once, not only when the invitation itself notices another window.
    expect(invitation()).toBeNull()
    // The window's own comes first.
    act(() => screen.getAllByRole('button', { name: 'Fermer' }).at(-1)!.click())
  }
})

it('tells of a card an hour later where the desktop was not ready', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const dans = (jours: number) => new Date(Date.now() + jours * 86_400_000).toISOString()
  const essais = () => bridge.requetes.filter(({ canal }) => canal === 'show-system-notification')
  bridge.shell.offersNotifications = false
  await demarrer(installation({ ...JEAN, DateExpirationCarte: dans(9), DateDernierTelechargement: dans(-1) }))
  await lienActuel('Tableau de bord')
  await act(() => vi.advanceTimersByTimeAsync(10_000))
  await waitFor(() => expect(essais()).toHaveLength(1))
  await act(() => vi.advanceTimersByTimeAsync(3600_000))
  await waitFor(() => expect(essais()).toHaveLength(2))
})

it('names the cards that expire or were not read in time', () => {
  const maintenant = Date.parse('2024-06-01T12:00:00Z')
  const dans = (jours: number) => new Date(maintenant + jours * 86_400_000).toISOString()
  const fiches = [
    { ...JEAN, DateExpirationCarte: dans(59.5), DateDernierTelechargement: dans(-30) },
    { ...ANNA, DateExpirationCarte: dans(-0.5), DateDernierTelechargement: dans(-28) },
    { ...JEAN, Prenom: '', DateExpirationCarte: dans(60), DateDernierTelechargement: undefined },
    // His employer is late; he is not.
    { ...JEAN, DateExpirationCarte: dans(60), DateDernierTelechargement: dans(-40), DateDerniereLecture: dans(-1) },
  ]
  expect(calculerAvis(fiches, maintenant).map(({ conducteurs }) => conducteurs.join(', '))).toEqual([
    'Jean Dupont (59j), Anna Schneider-Wiśniewska (expirée)',
    'Jean Dupont (+2j de retard)',
  ])
})

it('tells of the cards in the driver’s language', async () => {
  await i18n.changeLanguage('de')
  const maintenant = Date.parse('2024-06-01T12:00:00Z')
  const demain = new Date(maintenant + 1.5 * 86_400_000).toISOString()
  const avis = calculerAvis([{ ...JEAN, DateExpirationCarte: demain }], maintenant)
  await i18n.changeLanguage('fr')
  expect(avis[0]).toEqual({ titre: 'Velmora — Ablauf der Karte', conducteurs: ['Jean Dupont (1 Tag)'] })
})
