import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, expect, it, vi } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { createRecordingShell, type RecordingShell } from '../../test/recorder'
import { ChannelTable } from '../bridge/channels'
import { ecrireJsonAtomique } from '../files/json'
import { MainWindowService } from './mainWindow'
import { registerTrayChannels, TrayService } from './tray'

vi.mock('../files/json', { spy: true })

let shell: RecordingShell
let fichier: string
let lecteurs: (() => void)[]

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  shell = createRecordingShell({ userData: await creerDossierTest() })
  fichier = join(shell.facts.userData, 'tray-settings.json')
  lecteurs = []
})

async function demarrer(reglages?: string) {
  if (reglages) await writeFile(fichier, reglages)
  const channels = new ChannelTable()
  const tray = new TrayService(shell, (listener) => lecteurs.push(listener))
  const fenetre = new MainWindowService(shell, channels, () => tray.isQuitting())
  registerTrayChannels(channels, tray)
  await fenetre.createWindow()
  await tray.init(fenetre)
  return tray
}

const demander = (canal: string, actif?: boolean) => shell.window.request(canal, [actif])
const menu = () => shell.trays[0]!.labels.slice(2, 4)

it('keeps members of its file that it does not know', async () => {
  await demarrer('{"autostart":true,"foo":1}')
  expect(shell.loginItem?.openAtLogin).toBe(true)
  expect(await demander('tray:set-open-on-card', false)).toBe(true)
  expect(await readFile(fichier, 'utf8')).toBe('{\n  "autostart": true,\n  "openOnCardInsert": false,\n  "foo": 1\n}')
  expect(await demander('tray:get-settings')).toEqual({ autostart: true, openOnCardInsert: false })
  expect(menu()).toEqual(['✓ Démarrage automatique', 'Ouvrir à l’insertion de carte'])
})

it('starts with its own settings when the file is damaged', async () => {
  await demarrer('{"autostart":')
  expect(await demander('tray:get-settings')).toEqual({ autostart: false, openOnCardInsert: true })
  expect(await readFile(fichier, 'utf8')).toBe('{"autostart":')
})

it('two quick changes are both kept', async () => {
  await demarrer()
  await Promise.all([demander('tray:set-autostart', true), demander('tray:set-open-on-card', false)])
  expect(JSON.parse(await readFile(fichier, 'utf8'))).toEqual({ autostart: true, openOnCardInsert: false })
})

it('a change that cannot be kept is undone everywhere, and told', async () => {
  await demarrer()
  vi.mocked(ecrireJsonAtomique).mockRejectedValueOnce(new Error('ENOSPC'))
  await expect(demander('tray:set-autostart', true)).rejects.toThrow('ENOSPC')
  expect(await demander('tray:get-settings')).toEqual({ autostart: false, openOnCardInsert: true })
  expect(shell.loginItem?.openAtLogin).toBe(false)
  expect(menu()[0]).toBe('Démarrage automatique')
})

it('an inserted card shows the window and tells the pages, once, while the setting is on', async () => {
  await demarrer()
  const inserer = async () => {
    shell.window.sent.length = 0
    await shell.window.hide()
    for (const signaler of lecteurs) signaler()
    await new Promise((resoudre) => setTimeout(resoudre, 10))
    return { evenements: shell.window.sent.map(({ event }) => event), visible: shell.window.visible }
  }
  expect(await inserer()).toEqual({ evenements: ['tray:card-inserted'], visible: true })
  for (const actif of [false, true, false]) await demander('tray:set-open-on-card', actif)
  expect(await inserer()).toEqual({ evenements: [], visible: false })
  await demander('tray:set-open-on-card', true)
  expect(await inserer()).toEqual({ evenements: ['tray:card-inserted'], visible: true })
})

it('follows cards from the moment the setting is switched on', async () => {
  await demarrer('{"openOnCardInsert":false}')
  expect(lecteurs).toHaveLength(0)
  shell.trays[0]?.choose('Ouvrir à l’insertion de carte')
  await expect.poll(() => lecteurs).toHaveLength(1)
})
