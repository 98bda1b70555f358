import { createHash } from 'node:crypto'
import { existsSync } from 'node:fs'
import { mkdir, readdir, readFile, rm, stat, truncate, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { create } from 'tar'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { createRecordingShell } from '../../test/recorder'
import { demarrerSite } from '../../test/service/SiteVelmora'
import { ChannelTable } from '../bridge/channels'
import type { ProgramEnd, ProgramRunner } from '../desktop/ProgramRunner'
import type { ShellFacts } from '../desktop/shell'
import { MainWindowService } from '../window/mainWindow'
import { TrayService } from '../window/tray'
import { downloadName, registerUpdateChannels } from './channels'
import { followUpdates } from './followUpdates'
import { handlePackUpdate } from './hotUpdate'
import { isReplaced } from './isReplaced'
import { NativeUpdater } from './NativeUpdater'

let dossier: string
/** Where Windows keeps its own programs. */
let systeme: string
beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  dossier = await creerDossierTest()
  systeme = join(await creerDossierTest(), 'System32')
  await mkdir(systeme)
  await writeFile(join(systeme, 'vbscript.dll'), '')
})

type Fins = Record<string, Partial<ProgramEnd> | undefined>

/** Remembers what it was asked to start; `fins` tells how programs end, by their name. */
class LanceurEnregistreur implements ProgramRunner {
  readonly appels: string[][] = []
  constructor(private readonly fins: Fins = {}) {}

  async run(programme: string, args: readonly string[]) {
    this.appels.push([programme, ...args])
    return { status: 0, output: '', errors: '', ...this.fins[`${programme} ${args[0]}`] }
  }

  async start(programme: string, args: readonly string[]) {
    this.appels.push([programme, ...args])
    if (this.fins.start) throw new Error('EACCES')
  }
}

async function demarrer(facts: Partial<ShellFacts>, lanceur = new LanceurEnregistreur()) {
  const environment = { SystemRoot: dirname(systeme) }
  const shell = createRecordingShell({ userData: dossier, isPackaged: true, environment, ...facts })
  const canaux = new ChannelTable()
  const tray = new TrayService(shell, () => {})
  const fenetre = new MainWindowService(shell, canaux, () => tray.isQuitting())
  const updater = new NativeUpdater(shell.facts)
  registerUpdateChannels(canaux, shell, fenetre, tray, updater, lanceur)
  await fenetre.createWindow()
  return { shell, lanceur, fenetre, updater, demander: shell.window.request.bind(shell.window) }
}

async function ecrire(nom: string, contenu = 'abc') {
  const chemin = join(dossier, nom)
  await writeFile(chemin, contenu)
  return {
    chemin,
    attendu: { sha512: createHash('sha512').update(contenu).digest('base64'), sizeBytes: contenu.length },
  }
}

const ENDOMMAGE = 'Le fichier téléchargé est incomplet ou endommagé. Téléchargez à nouveau la mise à jour.'

describe('a download', () => {
  it('arrives whole, and tells how far it is', async () => {
    await ecrire('setup.exe')
    const site = await demarrerSite(dossier)
    const temporary = join(dossier, 'tmp')
    await mkdir(temporary)
    const { shell, demander } = await demarrer({ platform: 'win32', temporary })
    const url = `${site.adresse}/setup.exe?v=2`
    expect(await demander('update:download-with-progress', [url])).toEqual({
      success: true,
      path: join(temporary, 'setup.exe'),
      size: 3,
    })
    expect(shell.window.sent.at(-1)).toEqual({
      event: 'update:download-progress',
      payload: { source: 'manual', url, bytesReceived: 3, totalBytes: 3, progress: 100 },
    })
  })

  it('of an error page is a failure and leaves no file', async () => {
    const site = await demarrerSite(dossier)
    const { demander } = await demarrer({ platform: 'win32' })
    expect(await demander('update:download-with-progress', [`${site.adresse}/setup.exe`])).toEqual({
      success: false,
      error: 'Échec du téléchargement : 404 Not Found',
    })
    expect(await readdir(dossier)).toEqual([])
  })

  it.each([
    ['https://a.example/Velmora%20Setup-1.0.exe', 'Velmora20Setup-1.0.exe'],
    ['https://a.example/..%5C..%5Cx.exe', '..5C..5Cx.exe'],
    ['https://a.example/%2e%2e/', /^Velmora-Update-\d+$/],
    ['https://a.example/é', /^C3A9$/],
    ['https://a.example/folder/', /^Velmora-Update-\d+$/],
  ])('of %s has a harmless name', (adresse, nom) => {
    expect(downloadName(adresse)).toMatch(nom)
  })
})

describe('an installer', () => {
  it('is handed to Windows with a script that waits for the program’s end', async () => {
    const { chemin, attendu } = await ecrire('setup.exe')
    const { shell, lanceur, demander } = await demarrer({ platform: 'win32' })
    expect(await demander('update:install', [chemin, attendu])).toEqual({ success: true })
    const [programme, script = '', ...args] = lanceur.appels[0] ?? []
    expect([programme, ...args]).toEqual([join(systeme, 'wscript.exe'), chemin, 'C:\\Program Files\\Velmora'])
    expect(await readFile(script, 'utf8')).toContain('"/S /D=""" & folder & """", "", "runas", 1')
    await expect.poll(() => shell.exitCode).toBe(0)
  })

  it('is opened itself where Windows no longer knows the script’s language', async () => {
    await rm(join(systeme, 'vbscript.dll'))
    const { chemin, attendu } = await ecrire('setup.exe')
    const { shell, lanceur, demander } = await demarrer({ platform: 'win32' })
    expect(await demander('update:install', [chemin, attendu])).toEqual({ success: true })
    expect([shell.opened, lanceur.appels]).toEqual([[chemin], []])
  })

  it('keeps Velmora open where scripts are forbidden', async () => {
    const { chemin, attendu } = await ecrire('setup.exe')
    const { shell, demander } = await demarrer({ platform: 'win32' }, new LanceurEnregistreur({ start: {} }))
    expect(await demander('update:install', [chemin, attendu])).toEqual({
      success: false,
      error: 'Échec de l’installation : EACCES',
    })
    await new Promise((resoudre) => setTimeout(resoudre, 700))
    expect(shell.exitCode).toBeNull()
  })

  it.each([
    { cas: 'damaged', attendu: { sha512: 'x' } },
    { cas: 'of another size', attendu: { sizeBytes: 4 } },
    { cas: 'without a digest in the feed', attendu: { sha512: undefined } },
  ])('never runs when it is $cas', async ({ attendu }) => {
    const fichier = await ecrire('setup.exe')
    const { lanceur, demander } = await demarrer({ platform: 'win32' })
    const reponse = await demander('update:install', [fichier.chemin, { ...fichier.attendu, ...attendu }])
    expect(reponse).toEqual({ success: false, error: ENDOMMAGE })
    expect(lanceur.appels).toEqual([])
  })

  describe('for macOS', () => {
    async function installer(fins: Fins, applications = ['Velmora.app']) {
      const { chemin, attendu } = await ecrire('Velmora.dmg')
      const volume = join(dossier, 'volume')
      for (const nom of ['.fond', ...applications]) await mkdir(join(volume, nom), { recursive: true })
      const output = `<key>dev-entry</key><string>/dev/disk4</string><key>mount-point</key>\n<string>${volume}</string>`
      const lanceur = new LanceurEnregistreur({ 'hdiutil attach': { output }, ...fins })
      const { shell, demander } = await demarrer({ platform: 'darwin' }, lanceur)
      expect(await demander('update:install', [chemin, attendu])).toEqual({ success: true })
      await expect.poll(() => shell.exitCode).toBe(0)
      return { chemin, volume, shell, appels: lanceur.appels }
    }

    it('is copied from its disk image', async () => {
      const { chemin, volume, shell, appels } = await installer({})
      expect(appels).toEqual([
        ['hdiutil', 'attach', '-nobrowse', '-plist', chemin],
        ['cp', '-af', join(volume, 'Velmora.app'), '/Applications/'],
        ['hdiutil', 'detach', volume],
      ])
      expect(shell.opened).toEqual([])
    })

    it.each([
      { cas: 'cannot be mounted', fins: { 'hdiutil attach': { status: 1 } }, programmes: ['hdiutil'] },
      { cas: 'holds no application', applications: [], programmes: ['hdiutil', 'hdiutil'] },
      { cas: 'cannot be copied', fins: { 'cp -af': { status: 1 } }, programmes: ['hdiutil', 'cp', 'hdiutil'] },
    ])('is the user’s to open when it $cas', async ({ fins = {}, applications, programmes }) => {
      const { chemin, shell, appels } = await installer(fins, applications)
      expect(appels.map(([programme]) => programme)).toEqual(programmes)
      expect(shell.opened).toEqual([chemin])
    })
  })
})

describe('a hot update', () => {
  /** An archive whose program leaves its version in `globalThis.lance`. */
  async function creerArchive(
    nom: string,
    version: string | null,
    code = `globalThis.lance = '${version}'`,
    fichiers = ['package.json', 'out/main/start.js', 'page.html'],
  ) {
    const source = join(dossier, `source-${nom}`)
    await mkdir(join(source, 'out/main'), { recursive: true })
    await writeFile(join(source, 'page.html'), 'a'.repeat(5000))
    await writeFile(join(source, 'package.json'), JSON.stringify({ version, type: 'module' }))
    await writeFile(join(source, 'out/main/start.js'), code)
    await mkdir(join(dossier, 'updates'), { recursive: true })
    const file = join(dossier, 'updates', nom)
    await create({ file, cwd: source, preservePaths: true }, fichiers)
    return file
  }

  const FACTS = { platform: 'win32', isPackaged: true, applicationVersion: '1.0.9' } as const
  const lancer = async (facts: Partial<ShellFacts> = {}) => {
    Object.assign(globalThis, { lance: undefined })
    const shell = createRecordingShell({
      userData: dossier,
      programFolder: '/opt/velmora/out/main',
      ...FACTS,
      ...facts,
    })
    return { pris: await handlePackUpdate(shell), lance: (globalThis as { lance?: string }).lance }
  }

  it('takes the place of an older one at the next start, and runs from a folder of its own', async () => {
    await creerArchive('app.pack', '1.0.8')
    await creerArchive('app.pack.pending', '1.0.10', 'globalThis.lance = import.meta.url')
    const { pris, lance } = await lancer()
    expect(pris).toBe(true)
    expect(lance).toMatch(/\/updates\/app-\w+\/resources\/app\/out\/main\/start\.js$/)
    await lancer()
    expect((await readdir(join(dossier, 'updates'))).sort()).toEqual([
      expect.stringMatching(/^app-/),
      'app.pack',
      'app.pack.starts',
    ])
  })

  it('gives way to the installed program once it has failed three times, until another one comes', async () => {
    const lancerFois = async (nombre: number) => {
      const pris = []
      for (let i = 0; i < nombre; i++) pris.push((await lancer()).pris)
      return pris
    }
    const ouvrirPage = async (programFolder: string) => {
      const { demander } = await demarrer({ platform: 'win32', programFolder })
      await demander('update:get-current-version')
      return demander
    }
    const archive = await creerArchive('app.pack', '1.0.10')
    expect(await lancerFois(2)).toEqual([true, true])
    await ouvrirPage(join(dossier, 'updates/app-1/resources/app/out/main'))
    expect(await lancerFois(4)).toEqual([true, true, true, false])

    const demander = await ouvrirPage('/opt/velmora/out/main')
    expect(await lancerFois(1)).toEqual([false])
    const sha512 = createHash('sha512')
      .update(await readFile(archive))
      .digest('base64')
    expect(await demander('update:install-pack', [archive, { sha512 }])).toEqual({ success: true })
    expect(await lancerFois(1)).toEqual([true])
  })

  it.each([
    { cas: 'as old as the installed program', version: '1.0.9' },
    { cas: 'without a version', version: null },
    { cas: 'broken', version: '1.0.10', code: 'throw new Error("x")' },
    { cas: 'for another system', version: '1.0.10', facts: { platform: 'linux' as const } },
    { cas: 'what runs already', version: '1.0.10', facts: { programFolder: 'DOSSIER' } },
  ])('leaves the start to the installed program when it is $cas', async ({ version, code, facts = {} }) => {
    await creerArchive('app.pack', version, code)
    const dansArchive = 'programFolder' in facts ? { programFolder: join(dossier.toUpperCase(), 'updates/app-1') } : {}
    expect(await lancer({ ...facts, ...dansArchive })).toEqual({ pris: false, lance: undefined })
  })

  it('never runs, nor writes elsewhere, when its archive is not what was packed', async () => {
    const coupee = await creerArchive('app.pack', '1.0.10')
    await truncate(coupee, (await stat(coupee)).size - 3000)
    expect(await lancer()).toEqual({ pris: false, lance: undefined })

    await writeFile(join(dossier, 'ailleurs'), 'abc')
    await creerArchive('app.pack', '1.0.10', undefined, ['package.json', 'out', '../ailleurs'])
    expect(await lancer()).toEqual({ pris: false, lance: undefined })
  })

  it('is kept for the next start once it is checked', async () => {
    const { chemin, attendu } = await ecrire('velmora.pack')
    const { shell, demander } = await demarrer({ platform: 'win32' })
    expect(await demander('update:install-pack', [chemin, { ...attendu, sha512: 'x' }])).toEqual({
      success: false,
      error: `Échec de l’installation : ${ENDOMMAGE}`,
    })
    expect(await readdir(join(dossier, 'updates'))).toEqual([])
    expect(await demander('update:install-pack', [`${chemin}x`, attendu])).toEqual({
      success: false,
      error: `Échec de l’installation : Le fichier source n'existe pas : ${chemin}x`,
    })
    expect(shell.relaunched).toEqual([])

    expect(await demander('update:install-pack', [chemin, attendu])).toEqual({ success: true })
    expect(await readdir(join(dossier, 'updates'))).toEqual(['app.pack.pending'])
    await expect.poll(() => [shell.relaunched, shell.exitCode]).toEqual([[undefined], 0])
  })

  it('can be removed', async () => {
    await creerArchive('app.pack', '1.0.10')
    const { demander } = await demarrer({ platform: 'win32' })
    expect(await demander('update:get-pack-status')).toMatchObject({ overrideExists: true, env: 'production' })
    expect(await demander('update:clear-pack')).toEqual({ success: true })
    expect(existsSync(join(dossier, 'updates/app.pack'))).toBe(false)
  })
})

describe('the native updater', () => {
  it.each([
    { version: '1.0.44', evenements: ['update:checking', 'update:available'] },
    { version: '1.0.43', evenements: ['update:checking', 'update:not-available'] },
    { version: undefined, evenements: ['update:checking', 'update:error'] },
  ])('tells the pages once what it finds: $version', async ({ version, evenements }) => {
    vi.useFakeTimers({ toFake: ['setInterval', 'setTimeout'] })
    await mkdir(join(dossier, 'updates'))
    const notes = ['Plus rapide']
    await writeFile(
      join(dossier, 'updates/linux-x64.json'),
      JSON.stringify({ version, files: [], releaseNotes: notes }),
    )
    const site = await demarrerSite(dossier)
    const { shell, updater, fenetre, demander } = await demarrer({ environment: site.env })
    followUpdates(updater, fenetre)
    vi.advanceTimersByTime(3000)
    vi.useRealTimers()
    await expect.poll(() => shell.window.sent.map(({ event }) => event)).toEqual(evenements)
    if (version === '1.0.44')
      expect(shell.window.sent[1]?.payload).toEqual({ version, releaseNotes: '["Plus rapide"]' })
    expect(await demander('update:check-for-updates')).toMatchObject({ success: version !== undefined })
  })

  it('installs nothing on Linux, and nothing that it has not downloaded', async () => {
    const linux = await demarrer({})
    expect(await linux.demander('update:quit-and-install')).toEqual({
      success: false,
      error: 'Utilisez l’installation Linux depuis la fenêtre de mise à jour.',
    })
    const windows = await demarrer({ platform: 'win32' })
    expect(await windows.demander('update:quit-and-install')).toMatchObject({ success: false })
    expect([linux.shell.exitCode, windows.shell.exitCode]).toEqual([null, null])
  })

  it.each([
    { platform: 'win32', lances: 1 },
    { platform: 'linux', lances: 0 },
  ] as const)('installs what it has downloaded when the program ends, but not on Linux: $platform', async (cas) => {
    const { chemin, attendu } = await ecrire('setup.exe')
    const { shell, lanceur, updater } = await demarrer({ platform: cas.platform })
    updater.downloaded = { path: chemin, expected: attendu }
    shell.quit()
    await expect.poll(() => shell.exitCode).toBe(0)
    expect(lanceur.appels).toHaveLength(cas.lances)
  })
})

it('another version that was installed meanwhile is noticed', async () => {
  const facts = createRecordingShell({ userData: dossier, isPackaged: true }).facts
  const manifeste = join(facts.applicationFolder, 'package.json')
  expect(await isReplaced(facts)).toBe(false)
  await writeFile(manifeste, '{"version":"1.0.43"}')
  expect(await isReplaced(facts)).toBe(false)
  await writeFile(manifeste, '{"version":"1.0.44"}')
  expect(await isReplaced(facts)).toBe(true)
})
