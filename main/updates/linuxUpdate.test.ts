import { execFileSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { once } from 'node:events'
import { chmod, mkdir, readdir, readFile, stat, writeFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { dirname, join } from 'node:path'
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { createRecordingShell, type RecordingShell } from '../../test/recorder'
import { demarrerSite, type SiteVelmora } from '../../test/service/SiteVelmora'
import { ChannelTable } from '../bridge/channels'
import { type ProgramRunner, programRunner } from '../desktop/ProgramRunner'
import { MainWindowService } from '../window/mainWindow'
import { TrayService } from '../window/tray'
import { registerUpdateChannels } from './channels'
import { selectLinuxUpdateFile } from './linuxInstall'
import { detectLinuxInstallTarget, type LinuxInstallTarget } from './linuxTarget'
import { manifestName } from './manifest'
import { NativeUpdater } from './NativeUpdater'

// Not every computer that runs the tests has a password prompt.
vi.mock('node:fs/promises', async (original) => {
  const fs = await original<typeof import('node:fs/promises')>()
  const access: typeof fs.access = (path, mode) => fs.access(path === '/usr/bin/pkexec' ? '/bin/sh' : path, mode)
  return { ...fs, access }
})

const D = 'A'.repeat(86).concat('==')

let dossier: string
let site: SiteVelmora
let executable: string

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  dossier = await creerDossierTest()
  executable = join(dossier, 'racine/usr/lib/velmora-desktop/velmora')
  site = await demarrerSite(join(dossier, 'site'))
  await mkdir(join(site.dossier, 'updates'), { recursive: true })
})

/** A real package with one small file in it. */
async function creerPaquet(version: string, nom = 'velmora-desktop'): Promise<string> {
  const contenu = join(dossier, `paquet-${version}`)
  await mkdir(join(contenu, 'DEBIAN'), { recursive: true })
  await mkdir(join(contenu, 'usr/lib/velmora-desktop'), { recursive: true })
  await writeFile(join(contenu, 'usr/lib/velmora-desktop/velmora'), version)
  const fiche = { Package: nom, Version: version, Architecture: 'amd64', Maintainer: 'a <a@b.c>', Description: 'a' }
  const lignes = Object.entries(fiche).map(([champ, valeur]) => `${champ}: ${valeur}\n`)
  await writeFile(join(contenu, 'DEBIAN/control'), lignes.join(''))
  const paquet = join(site.dossier, 'updates', `velmora-desktop_${version}_amd64.deb`)
  execFileSync('dpkg-deb', ['--root-owner-group', '--build', contenu, paquet], { stdio: 'ignore' })
  return paquet
}

async function publier(version: string, fichier: string) {
  const contenu = await readFile(fichier)
  const sha512 = createHash('sha512').update(contenu).digest('base64')
  const url = fichier.slice(dirname(fichier).length + 1)
  const manifeste = { version, files: [{ url, size: contenu.length, sha512 }] }
  await writeFile(join(site.dossier, 'updates', manifestName('linux', 'x64')), JSON.stringify(manifeste))
}

/** The real package manager, on a system of its own; only who asks for the password is pretended. */
async function creerSysteme() {
  const base = join(dossier, 'dpkg')
  const options = ['--admindir', base, '--instdir', join(dossier, 'racine'), '--force-not-root', '--force-depends']
  await Promise.all(['updates', 'info', '../racine'].map((nom) => mkdir(join(base, nom), { recursive: true })))
  for (const fichier of ['status', 'available']) await writeFile(join(base, fichier), '')
  const invite = { status: 0, errors: '' }
  const installer = (paquet: string) =>
    execFileSync('dpkg', [...options, '--log', '/dev/null', '-i', paquet], { stdio: 'ignore' })
  const runner: ProgramRunner = {
    ...programRunner,
    async run(programme, args) {
      if (programme === '/usr/bin/pkexec') {
        expect(args.slice(0, -1)).toEqual([
          '--disable-internal-agent',
          '/usr/bin/apt-get',
          '-o',
          'DPkg::Lock::Timeout=600',
          '--assume-yes',
          '--no-remove',
          'install',
        ])
        if (invite.status === 0) installer(args.at(-1)!)
        return { ...invite, output: '' }
      }
      if (programme !== '/usr/bin/dpkg-query') return programRunner.run(programme, args)
      // The package's own paths begin at the root of its system.
      const racine = join(dossier, 'racine')
      const fin = await programRunner.run(programme, ['--admindir', base, ...args.map((a) => a.replace(racine, ''))])
      return { ...fin, output: fin.output.replace(': /usr', `: ${racine}/usr`) }
    },
  }
  return { runner, invite, installer }
}

async function demarrer(runner: ProgramRunner, environment: Record<string, string> = {}) {
  const shell = createRecordingShell({
    userData: join(dossier, 'donnees'),
    isPackaged: true,
    executable,
    environment: { ...site.env, ...environment },
  })
  const canaux = new ChannelTable()
  const tray = new TrayService(shell, () => {})
  const fenetre = new MainWindowService(shell, canaux, () => tray.isQuitting())
  registerUpdateChannels(canaux, shell, fenetre, tray, new NativeUpdater(shell.facts), runner)
  await fenetre.createWindow()
  return shell
}

const demander = (shell: RecordingShell, canal: string, version = '1.0.44') => shell.window.request(canal, [version])

describe('the Debian package', () => {
  async function installerPremiere() {
    const systeme = await creerSysteme()
    systeme.installer(await creerPaquet('1.0.43'))
    await publier('1.0.44', await creerPaquet('1.0.44'))
    return { ...systeme, shell: await demarrer(systeme.runner) }
  }

  it('is downloaded, installed with the user’s password, and started again', async () => {
    const { shell } = await installerPremiere()
    expect(await demander(shell, 'update:linux-package-type')).toBe('deb')
    expect(await demander(shell, 'update:download-linux')).toEqual({ success: true })
    const progres = shell.window.sent.filter(({ event }) => event === 'update:download-progress')
    expect(progres.at(-1)?.payload).toMatchObject({ source: 'native', progress: 100 })
    expect(await demander(shell, 'update:install-linux', '1.0.45')).toMatchObject({
      error: 'Téléchargez à nouveau la mise à jour avant de l’installer.',
    })
    expect(await demander(shell, 'update:install-linux')).toEqual({ success: true })
    expect(await readFile(executable, 'utf8')).toBe('1.0.44')
    await expect.poll(() => shell.exitCode).toBe(0)
    expect(shell.relaunched).toEqual([undefined])
  })

  it('needs no second download after a refused password or a failed installation', async () => {
    const { shell, invite } = await installerPremiere()
    await demander(shell, 'update:download-linux')
    const essayer = (status: number, errors = '') => {
      Object.assign(invite, { status, errors })
      return demander(shell, 'update:install-linux')
    }
    expect(await essayer(126)).toEqual({
      success: false,
      cancelled: true,
      error: 'Autorisation annulée. Velmora reste ouvert.',
    })
    expect(await essayer(127)).toMatchObject({ error: expect.stringContaining('Vérifiez les droits du compte') })
    expect(await essayer(100, 'a\nb\nc\n')).toEqual({
      success: false,
      error: 'APT n’a pas pu terminer la mise à jour.\nb\nc',
    })
    expect(shell.relaunched).toEqual([])
    expect(await essayer(0)).toEqual({ success: true })
  })

  it.each([
    { cas: 'changed on its way', humeur: { change: true }, erreur: /incomplet ou endommagé/ },
    { cas: 'cut short', humeur: { coupeApres: 100 }, erreur: /Le téléchargement du paquet Linux a échoué/ },
  ])('is refused when it was $cas', async ({ humeur, erreur }) => {
    const { shell } = await installerPremiere()
    site.humeur = humeur
    expect(await demander(shell, 'update:download-linux')).toEqual({
      success: false,
      error: expect.stringMatching(erreur),
    })
    expect(await demander(shell, 'update:install-linux')).toMatchObject({ success: false })
    expect(await readFile(executable, 'utf8')).toBe('1.0.43')
  })

  it('is refused when its manifest comes from another host', async () => {
    const { runner } = await installerPremiere()
    const detour = createServer(({ url }, reponse) => {
      reponse.writeHead(302, { location: `${site.adresse}${url}` }).end()
    }).listen(0, '127.0.0.1')
    onTestFinished(() => void detour.close())
    await once(detour, 'listening')
    const { port } = detour.address() as AddressInfo
    const shell = await demarrer(runner, { VELMORA_SITE_URL: `http://127.0.0.1:${port}` })
    expect(await demander(shell, 'update:download-linux')).toEqual({
      success: false,
      error: 'Le téléchargement du paquet Linux a échoué.',
    })
    expect(site.requetes).not.toContain('GET /updates/velmora-desktop_1.0.44_amd64.deb')
  })

  it('is checked again right before it is installed', async () => {
    const { shell } = await installerPremiere()
    await demander(shell, 'update:download-linux')
    const telecharge = join(shell.facts.userData, 'updates/download/velmora-desktop_1.0.44_amd64.deb')
    await writeFile(telecharge, 'x')
    expect(await demander(shell, 'update:install-linux')).toMatchObject({
      error: expect.stringContaining('endommagé'),
    })
    expect(await readFile(executable, 'utf8')).toBe('1.0.43')
  })

  it('must be Velmora’s', async () => {
    const { shell } = await installerPremiere()
    await publier('1.0.44', await creerPaquet('1.0.44', 'autre'))
    await demander(shell, 'update:download-linux')
    expect(await demander(shell, 'update:install-linux')).toMatchObject({
      error: 'Identité, version ou architecture du paquet Debian incorrecte.',
    })
  })

  it('runs one operation at a time, for the version on offer, for the program’s own page', async () => {
    const { shell } = await installerPremiere()
    const reponses = await Promise.all([1, 2].map(() => demander(shell, 'update:download-linux')))
    expect(reponses).toEqual([{ success: true }, { success: false, error: 'Une mise à jour est déjà en cours.' }])
    expect(await demander(shell, 'update:download-linux', '1.0.45')).toMatchObject({
      error: expect.stringContaining('La version proposée a changé'),
    })
    const cadre = { isTopFrame: false }
    expect(await shell.window.request('update:install-linux', ['1.0.44'], cadre)).toEqual({
      success: false,
      error: 'Mise à jour Linux indisponible.',
    })
    expect(await shell.window.request('update:linux-package-type', [], cadre)).toBeNull()
  })
})

describe('the AppImage', () => {
  const contenu = (machine: number, texte: string) => {
    const entete = Buffer.from([0x7f, 0x45, 0x4c, 0x46, 2, 1, 1, 0, 0x41, 0x49, 2, 0, 0, 0, 0, 0, 2, 0, machine, 0])
    return Buffer.concat([entete, Buffer.from(texte)])
  }

  async function installerPremiere() {
    const APPDIR = dirname(executable)
    await mkdir(APPDIR, { recursive: true })
    await writeFile(executable, '')
    const APPIMAGE = join(dossier, 'Velmora.AppImage')
    await writeFile(APPIMAGE, contenu(62, 'ancienne'))
    await chmod(APPIMAGE, 0o750)
    return { APPIMAGE, APPDIR }
  }

  it.each([
    { machine: 62, reponse: { success: true }, reste: 'nouvelle' },
    { machine: 183, reponse: { error: 'AppImage incompatible avec cet ordinateur.' }, reste: 'ancienne' },
  ])('is replaced by one for its processor only: $machine', async ({ machine, reponse, reste }) => {
    const environment = await installerPremiere()
    const fichier = join(site.dossier, 'updates/Velmora-1.0.44.AppImage')
    await writeFile(fichier, contenu(machine, 'nouvelle'))
    await publier('1.0.44', fichier)
    const shell = await demarrer(programRunner, environment)
    expect(await demander(shell, 'update:download-linux')).toEqual({ success: true })
    expect(await demander(shell, 'update:install-linux')).toMatchObject(reponse)
    expect((await readFile(environment.APPIMAGE)).subarray(20).toString()).toBe(reste)
    expect((await stat(environment.APPIMAGE)).mode & 0o777).toBe(0o750)
    expect((await readdir(dossier)).filter((nom) => nom.startsWith('.velmora-update-'))).toEqual([])
    expect(shell.relaunched).toEqual(reste === 'nouvelle' ? [environment.APPIMAGE] : [])
  })

  it('and the package are the only installations that update themselves', async () => {
    const environment = await installerPremiere()
    const facts = { platform: 'linux', arch: 'x64', isPackaged: true, executable } as const
    expect(await detectLinuxInstallTarget({ ...facts, environment })).toMatchObject({ type: 'appimage' })
    for (const changement of [
      { environment: {} }, // copied by hand: no package owns it
      { environment: { ...environment, SNAP: '/snap/velmora/1' } },
      { environment: { ...environment, FLATPAK_ID: 'velmora' } },
      // Another program's variables, inherited by this one.
      { environment: { ...environment, APPDIR: join(dossier, 'site') } },
      { environment, isPackaged: false },
      { environment, arch: 'arm64' },
    ]) {
      expect(await detectLinuxInstallTarget({ ...facts, ...changement }), JSON.stringify(changement)).toBeNull()
    }
  })
})

describe('the manifest', () => {
  const cible: LinuxInstallTarget = { type: 'deb', path: '/usr/lib/velmora-desktop/velmora', arch: 'x64' }
  const fichier = (url: string, sha512 = D) => ({ url, size: 5, sha512 })
  const deb = fichier('velmora-desktop_2.3.4_amd64.deb')
  const [appImage, autreAppImage] = [fichier('Velmora-2.3.4.AppImage'), fichier('Velmora-2.3.4-x86_64.AppImage')]
  const MANIFESTE = 'Le manifeste Linux ne contient pas le paquet attendu pour cet ordinateur.'

  it('gives this installation its one file', () => {
    expect(selectLinuxUpdateFile(cible, '2.3.4', [appImage, deb])).toBe(deb)
    expect(selectLinuxUpdateFile({ ...cible, type: 'appimage' }, '2.3.4', [appImage, deb])).toBe(appImage)
    const beta = fichier('velmora-desktop_2.3.4-beta.1_amd64.deb')
    expect(selectLinuxUpdateFile(cible, '2.3.4-beta.1', [beta])).toBe(beta)
  })

  it.each([
    { cas: 'another processor', fichiers: [deb, fichier('Velmora-2.3.4-arm64.AppImage')], erreur: MANIFESTE },
    { cas: 'no package', fichiers: [appImage], erreur: MANIFESTE },
    { cas: 'a digest of another kind', fichiers: [fichier(deb.url, 'abc')], erreur: MANIFESTE },
    { cas: 'a size of 0', fichiers: [{ ...deb, size: 0 }], erreur: MANIFESTE },
    { cas: 'two numbers as its version', version: '2.3', fichiers: [deb], erreur: 'Version Linux invalide.' },
    {
      cas: 'two files for one installation',
      type: 'appimage' as const,
      fichiers: [appImage, autreAppImage],
      erreur: MANIFESTE,
    },
  ])('is refused with $cas', ({ fichiers, erreur, version = '2.3.4', type = 'deb' as const }) => {
    expect(() => selectLinuxUpdateFile({ ...cible, type }, version, fichiers)).toThrow(erreur)
  })
})
