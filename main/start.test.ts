import { existsSync } from 'node:fs'
import { readFile, symlink, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { CarteVirtuelle } from '../test/card/CarteVirtuelle'
import { carteDeTest } from '../test/card/carteDeTest'
import { PcscFactice } from '../test/card/PcscFactice'
import { creerDossierTest } from '../test/dossier'
import { ecrireFichiers } from '../test/installations'
import { createRecordingShell, type RecordingShell } from '../test/recorder'
import type { ShellFacts } from './desktop/shell'

let dossier: string
let pcsc: PcscFactice

beforeEach(async () => {
  for (const niveau of ['warn', 'error'] as const) vi.spyOn(console, niveau).mockReturnValue()
  dossier = await creerDossierTest()
  pcsc = new PcscFactice()
})

/** Runs the program from its first line, over a pretended desktop. */
async function demarrer(facts: Partial<ShellFacts> = {}, preparer: (shell: RecordingShell) => void = () => {}) {
  const shell = createRecordingShell({ userData: dossier, ...facts })
  preparer(shell)
  vi.resetModules()
  vi.doMock('./desktop/linux/shell', () => ({ createLinuxShell: async () => shell }))
  vi.doMock('./reader/pcscContext', () => ({ createPcscContext: pcsc.creerContexte }))
  await import('./start')
  return shell
}

describe('starting', () => {
  it('opens one maximised window on the pages, and lives in the tray', async () => {
    const shell = await demarrer()
    expect(shell.windows).toHaveLength(1)
    expect(shell.window).toMatchObject({
      maximized: true,
      visible: true,
      options: { pages: { folder: join(dossier, 'out/renderer') } },
    })
    expect(shell.window.options).toMatchObject({
      width: 1200,
      height: 800,
      minWidth: 800,
      minHeight: 600,
      frame: 'none',
    })
    expect(shell.loginItem).toEqual({ name: 'Velmora', openAtLogin: false, openAsHidden: true })
    expect(shell.trays[0]?.labels).toEqual([
      'Ouvrir Velmora',
      '-',
      'Démarrage automatique',
      '✓ Ouvrir à l’insertion de carte',
      '-',
      'Quitter',
    ])
  })

  it('a second start opens nothing, and shows the window of the first one', async () => {
    const second = await demarrer({}, (shell) => {
      shell.isFirstInstance = false
    })
    expect(second).toMatchObject({ exitCode: 0, windows: [], trays: [] })

    const shell = await demarrer()
    shell.window.requestClose()
    expect(shell.window).toMatchObject({ visible: false, destroyed: false })
    await shell.window.minimize()
    await shell.emit('secondInstance')
    await expect.poll(() => shell.window).toMatchObject({ visible: true, minimized: false, focused: true })
    expect(shell.windows).toHaveLength(1)
  })

  it('a second start after another version was installed gives way to it', async () => {
    const shell = await demarrer({ isPackaged: true })
    await writeFile(join(dossier, 'package.json'), '{"version":"1.0.43"}')
    await shell.emit('secondInstance')
    expect(shell.relaunched).toEqual([])
    await writeFile(join(dossier, 'package.json'), '{"version":"1.0.44"}')
    await shell.emit('secondInstance')
    expect(shell.relaunched).toEqual([undefined])
    await expect.poll(() => shell.exitCode).toBe(0)
  })

  it('a card put into a reader brings the window back; quitting lets go of the reader', async () => {
    const lecteur = pcsc.brancherLecteur()
    const shell = await demarrer()
    shell.window.requestClose()
    lecteur.inserer(new CarteVirtuelle(carteDeTest()))
    await expect.poll(() => shell.window.visible).toBe(true)
    shell.trays[0]?.choose('Quitter')
    await expect.poll(() => shell.exitCode).toBe(0)
    expect(pcsc.contextesOuverts).toBe(0)
  })

  it('says why no window can be opened, and ends', async () => {
    const shell = await demarrer({}, ({ refused }) => void refused.add('createWindow'))
    expect(shell.errorBoxes).toEqual([{ title: 'Velmora', text: 'createWindow was refused' }])
    await expect.poll(() => shell.exitCode).toBe(1)
    expect(shell.trays).toHaveLength(0)
  })

  it('leaves drivers alone whose years lie on another disk', async () => {
    const ailleurs = await creerDossierTest()
    await ecrireFichiers(ailleurs, { 'CARTE1/activites_traitees_20240522_140000.json': {} })
    await symlink(ailleurs, join(dossier, 'exports'))
    const { window } = await demarrer()
    await expect(window.request('history-repair:inspect', ['CARTE1'])).rejects.toThrow(
      'Dossier de réparation invalide.',
    )
  })

  it.each([
    { cas: 'cut', manifeste: '{' },
    { cas: 'of another repair', manifeste: { id: 'autre' } },
  ])('does not go on with a repair that cannot be taken back, and says what to do: $cas', async ({ manifeste }) => {
    const journal = 'exports/CARTE1/reparations-horaires/0b5e7c1e-5d0f-4a53-9a43-6a1f1c2d3e4f'
    await ecrireFichiers(dossier, { [`${journal}/manifest.json`]: manifeste })
    const shell = await demarrer()
    const text = [
      'Journal de réparation invalide. Aucun fichier modifié.',
      join(dossier, journal),
      "Déplacez ce dossier ailleurs, puis relancez Velmora : seule l'annulation de cette ancienne réparation sera perdue.",
    ].join('\n\n')
    expect(shell.errorBoxes).toEqual([{ title: 'Récupération de l’historique', text }])
    await expect.poll(() => shell.exitCode).toBe(1)
    expect(shell.windows).toEqual([])
  })

  it('shows the pages of the developers’ server only in a development build', async () => {
    const environment = { DESKTOP_RENDERER_URL: 'http://127.0.0.1:5199/' }
    expect((await demarrer({ environment })).window.options.pages).toEqual({ address: 'http://127.0.0.1:5199/' })
    expect((await demarrer({ environment, isPackaged: true })).window.options.pages).toHaveProperty('folder')
  })
})

describe('the window', () => {
  it('closes only when the program quits, after what is being written', async () => {
    const shell = await demarrer()
    void shell.window.request('write-json-file', [join(dossier, 'notes.json'), { note: 'é' }])
    shell.trays[0]?.choose('Quitter')
    await expect.poll(() => shell.exitCode).toBe(0)
    expect(shell.window.destroyed).toBe(true)
    expect(shell.trays[0]?.destroyed).toBe(true)
    expect(JSON.parse(await readFile(join(dossier, 'notes.json'), 'utf8'))).toEqual({ note: 'é' })
  })

  it('opens again, once, after its browser has crashed', async () => {
    const shell = await demarrer()
    shell.window.end()
    expect(await shell.windows[0]?.request('window:is-maximized').catch((erreur) => erreur.message)).toBe(
      'Cette page n’a pas accès à Velmora.',
    )
    shell.trays[0]?.choose('Ouvrir Velmora')
    await Promise.all([shell.emit('secondInstance'), shell.emit('activate')])
    await expect.poll(() => shell.window).toMatchObject({ visible: true, destroyed: false })
    expect(shell.windows).toHaveLength(2)
  })

  it.each([
    { touches: ['+'], zoom: 1.25 },
    { touches: Array(9).fill('+'), zoom: 3 },
    { touches: ['-', '-', '-'], zoom: 0.5 },
    { touches: ['=', '=', '0'], zoom: 1 },
  ])('Ctrl and $touches gives a zoom of $zoom', async ({ touches, zoom }) => {
    const { window } = await demarrer()
    for (const key of touches) expect(window.press({ key, control: true })).toBe(true)
    await expect.poll(() => window.zoom).toBe(zoom)
  })

  it('leaves all other keys to the page', async () => {
    const { window } = await demarrer({ isPackaged: true })
    for (const input of [
      { key: '+' },
      { key: '+', control: true, alt: true },
      { key: 'a', control: true },
      { key: 'F12' },
    ]) {
      expect(window.press(input)).toBe(false)
    }
    expect(window.press({ key: '+', control: true, type: 'keyUp' })).toBe(false)
    expect(window.zoom).toBe(1)
  })
})

describe('the language', () => {
  it('is the system’s at first, then that of the pages', async () => {
    const shell = await demarrer({ locale: 'pt-BR', platform: 'darwin' })
    expect(shell.trays[0]?.labels.at(-1)).toBe('Sair')
    expect(shell.applicationMenu?.entries.at(-1)).toEqual({ role: 'quit', label: 'Sair do Velmora' })
    shell.window.message('ui:language', ['de'])
    shell.window.message('ui:language', [7])
    shell.window.message('ui:language', ['en'], { url: 'https://example.org/' })
    expect(shell.trays[0]?.labels[0]).toBe('Velmora öffnen')
    expect(shell.applicationMenu?.entries[0]).toEqual({ role: 'about', label: 'Über Velmora' })
  })
})

it('a site that ended up in the window gets nothing', async () => {
  const { window } = await demarrer()
  await writeFile(join(dossier, 'a.json'), '1')
  for (const url of ['https://example.org/', 'about:blank', 'data:text/html,x', '']) {
    await expect(window.request('delete-file', [join(dossier, 'a.json')], { url })).rejects.toThrow('accès')
  }
  expect(existsSync(join(dossier, 'a.json'))).toBe(true)
  await expect(window.request('inconnu')).rejects.toThrow('No handler registered')
})
