/** Installing, updating and removing the program, as a driver does. */
import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { mkdir, readdir, readFile, stat, writeFile } from 'node:fs/promises'
import { userInfo } from 'node:os'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { ecrireInstallateur } from '../../scripts/windowsInstaller'
import { ecrireFichiers, installation, JEAN } from '../installations'
import { demarrerProgramme } from '../programme'
import { cheminWindows } from './chemin'
import { DEMARRAGE, wine } from './ordinateur'

const DOSSIER = 'C:\\Program Files\\Velmora'
const EXECUTABLE = `${DOSSIER}\\velmora.exe`
/** Opens a file for this program alone. */
const UV_FS_O_EXLOCK = 0x10000000

const disque = join(process.env.WINEPREFIX!, 'drive_c')
const installe = (chemin = '') => join(disque, 'Program Files/Velmora', chemin)

// They go with the whole disk.
const [telecharges, donnees] = [join(disque, 'telecharges'), join(disque, 'donnees')]
await mkdir(telecharges)
const hotUpdate = join(telecharges, 'Velmora.pack')
const ecrire = async (version: string) => {
  const installateur = join(telecharges, `Velmora-${version}.exe`)
  await ecrireInstallateur({ installateur, hotUpdate, version, provisoire: true })
  return installateur
}
const [premier, suivant] = [await ecrire('1.0.43'), await ecrire('1.0.44')]

await ecrireFichiers(donnees, installation(JEAN))
const programme = await demarrerProgramme({ commande: [cheminWindows(premier), '/S'], dossier: donnees })
const windows = programme.windows!
let { page } = programme
const lireVersion = () => page.evaluate(() => hostBridge.update.getCurrentVersion())

it('installs for everybody, and opens', async () => {
  expect(await lireVersion()).toBe('1.0.43')
  await page.getByText(JEAN.Nom).first().waitFor()
  expect(existsSync(join(disque, 'ProgramData/Microsoft/Windows/Start Menu/Programs/Velmora.lnk'))).toBe(true)
  expect(await readFile(installe('resources/app/licenses.txt'), 'utf8')).toContain('## react-dom')
  // Nobody learns in which folder it was built.
  expect((await readFile(installe('velmora.exe'))).includes(process.cwd())).toBe(false)
})

/** Hands a downloaded file to the program. */
async function mettreAJour(operation: 'install' | 'installPack', fichier: string) {
  const sha512 = createHash('sha512')
    .update(await readFile(fichier))
    .digest('base64')
  const reponse = page.evaluate(({ operation, chemin, sha512 }) => hostBridge.update[operation](chemin, { sha512 }), {
    operation,
    chemin: cheminWindows(fichier),
    sha512,
  })
  expect(await reponse).toEqual({ success: true })
}

it('starts a hot update from the driver’s own folder', async () => {
  page = await programme.suivre(() => mettreAJour('installPack', hotUpdate))
  // By itself the page looks for the next version: else the installed program would soon take the archive for broken.
  await expect.poll(() => existsSync(join(donnees, 'updates/app.pack.starts'))).toBe(false)
  expect(await lireVersion()).toBe('1.0.44')
  expect(await page.evaluate(() => hostBridge.update.getPackStatus())).toMatchObject({ isOverridden: true })
  await page.getByText(JEAN.Nom).first().waitFor()
})

it('hands itself over to the installer of a later version', async () => {
  page = await programme.suivre(async () => {
    await mettreAJour('install', suivant)
    await lancerScript()
  })
  expect(await lireVersion()).toBe('1.0.44')
  expect(await page.evaluate(() => hostBridge.update.getPackStatus())).toMatchObject({ isOverridden: false })
  await page.getByText(JEAN.Nom).first().waitFor()
})

/** Wine's script host knows no `Sleep`, and ends there: what follows is run once more, by hand. */
async function lancerScript() {
  const temporaire = join(disque, 'users', userInfo().username, 'Temp')
  const [nom] = (await readdir(temporaire)).filter((nom) => /^velmora-update-\d+\.vbs$/.test(nom))
  const script = join(temporaire, nom!)
  await writeFile(script, (await readFile(script, 'utf8')).replace(/^WScript\.Sleep.*$/m, ''))
  await wine(['wscript', cheminWindows(script), cheminWindows(suivant), DOSSIER])
  expect(existsSync(script)).toBe(false)
}

it('is replaced without force although its user starts it once more', async () => {
  const debut = Date.now()
  const installateur = once(windows.lancer(cheminWindows(suivant), ['/S']), 'exit')
  // Unpacked once for trial: now the installer waits for the program's end.
  for (const present of [true, false]) {
    await expect.poll(() => existsSync(installe('resources/new')), { interval: 10 }).toBe(present)
  }
  windows.lancer(EXECUTABLE, [])
  expect(await installateur).toEqual([0, null])
  expect(Date.now() - debut).toBeLessThan(25_000)
  page = await programme.suivre(async () => {}) // the installer has started it
  expect(await lireVersion()).toBe('1.0.44')
})

it('keeps the installed version when the next one finds no room', async () => {
  // No file may become as long as the program.
  const installateur = `trap '' XFSZ; ulimit -f 50000; exec wine '${cheminWindows(premier)}' /S`
  const installer = async () => {
    const [code] = await once(spawn('sh', ['-c', installateur], { env: windows.env, stdio: 'ignore' }), 'exit')
    expect(code).toBe(2)
    expect(await listerFichiers()).toEqual(avant)
  }
  const avant = await listerFichiers()
  await installer()
  expect(await lireVersion()).toBe('1.0.44')

  // An update begins when the program has ended, and brings it back.
  page = await programme.suivre(async () => {
    await windows.demanderFin('velmora.exe')
    await installer()
  })
  expect(await lireVersion()).toBe('1.0.44')
})

/** All that is installed, with its length. */
async function listerFichiers() {
  const chemins = (await readdir(installe(), { recursive: true })).sort()
  return Promise.all(chemins.map(async (chemin) => [chemin, (await stat(installe(chemin))).size]))
}

it('changes nothing when another program holds its file', async () => {
  const avant = await listerFichiers()
  const [fichier, temoin] = [EXECUTABLE, 'C:\\tenu'].map((chemin) => JSON.stringify(chemin))
  // Whatever the program starts at this moment holds the file, too.
  const tenir = `(function tenir() {
    try { fs.openSync(${fichier}, fs.constants.O_RDONLY | ${UV_FS_O_EXLOCK}) } catch { return setTimeout(tenir, 50) }
    fs.writeFileSync(${temoin}, '')
    setInterval(() => {}, 1e9)
  })()`
  const voisin = windows.lancer(process.env.VELMORA_WINDOWS_NODE!, ['-e', tenir])
  await expect.poll(() => existsSync(join(disque, 'tenu'))).toBe(true)
  const [code] = await once(windows.lancer(cheminWindows(premier), ['/S']), 'exit')
  expect(code).toBe(2)
  expect(await listerFichiers()).toEqual(avant)
  voisin.kill('SIGKILL')
  await once(voisin, 'exit')
})

it('leaves what the driver has when it is removed', async () => {
  page = await programme.suivre(async () => windows.lancer(EXECUTABLE, []))
  expect(await lireVersion()).toBe('1.0.44')
  await writeFile(installe('notes.txt'), 'mine')
  await wine(['reg', 'add', DEMARRAGE, '/v', 'Velmora', '/d', 'velmora.exe', '/f'])
  await wine([`${DOSSIER}\\uninstall.exe`, '/S'])
  await expect.poll(() => readdir(installe())).toEqual(['notes.txt'])
  await expect.poll(() => windows.lireDemarrage()).not.toContain('Velmora')
  expect(await readdir(join(donnees, 'exports'))).toContain(JEAN.NumeroCarteConduite)
})
