import { execFile } from 'node:child_process'
import { mkdirSync } from 'node:fs'
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { promisify } from 'node:util'
import { chercherKoffi, chercherNode, type Systeme } from '../../scripts/package-program'
import { packedModules } from '../../scripts/packedModule'
import { writeWindowsExecutable } from '../../scripts/windowsExecutable'
import { cheminWindows } from './chemin'

/** Neither .NET nor a browser engine, and no entries in the menus of this computer. */
const SANS = 'mscoree=;mshtml=;winemenubuilder.exe='
const EDGE = 'drive_c/Program Files (x86)/Microsoft/Edge/Application/msedge.exe'
const BUREAU = 'HKCU\\Software\\Wine\\Explorer'
const racine = fileURLToPath(new URL('../..', import.meta.url))

/** Before all tests under Windows: a new computer with Edge and a desktop of 1280 by 800, which goes with the last test. */
export default async function preparer(): Promise<() => Promise<void>> {
  const node = chercherNode('win32-x64')
  chercherKoffi('win32-x64')

  const dossier = await mkdtemp(join(tmpdir(), 'velmora-wine-'))
  const prefixe = join(dossier, 'prefixe')
  // Wine asks this computer for the user's language, which must be there.
  const langue = 'fr_FR.UTF-8'
  await promisify(execFile)('localedef', ['--inputfile=fr_FR', '--charmap=UTF-8', join(dossier, langue)])
  Object.assign(process.env, {
    LOCPATH: dossier,
    LANG: langue,
    WINEPREFIX: prefixe,
    WINEDEBUG: '-all',
    WINEDLLOVERRIDES: SANS,
    VELMORA_WINDOWS_NODE: join(node, 'bin/node.exe'),
    VELMORA_MODULES: cheminWindows(join(racine, 'package.json')),
    NODE_PATH: cheminWindows(packedModules),
  })
  const wine = async (...args: string[]) => {
    await promisify(execFile)('wine', args, { env: { ...process.env, DISPLAY: '' } })
    // Its server ends with the last program: one that starts meanwhile can fail.
    await promisify(execFile)('wineserver', ['--wait'])
  }
  await wine('wineboot', '--init')
  await wine('winecfg', '/v', 'win10')
  await wine('reg', 'add', BUREAU, '/v', 'Desktop', '/d', 'shell', '/f')
  await wine('reg', 'add', `${BUREAU}\\Desktops`, '/v', 'shell', '/d', '1280x800', '/f')
  const bibliotheques = join(prefixe, 'drive_c/windows/system32')
  await cacherVirtualAlloc2(join(bibliotheques, 'kernelbase.dll'))
  // Wine's own knows no reader.
  const lecteur = [fileURLToPath(new URL('winscard.c', import.meta.url)), '-o', join(bibliotheques, 'winscard.dll')]
  await promisify(execFile)('x86_64-w64-mingw32-gcc', ['-Wall', '-Werror', '-shared', ...lecteur, '-lws2_32'])
  process.env.WINEDLLOVERRIDES = `${SANS};kernelbase,winscard=n`

  mkdirSync(dirname(join(prefixe, EDGE)), { recursive: true })
  writeWindowsExecutable(join(prefixe, EDGE), {
    node: process.env.VELMORA_WINDOWS_NODE!,
    builder: join(chercherNode(`linux-${process.arch}` as Systeme), 'bin/node'),
    script: fileURLToPath(new URL('edge.cjs', import.meta.url)),
    name: 'Microsoft Edge',
    version: '143.0.0',
    icon: join(racine, 'build/icon.png'),
  })
  return async () => {
    await promisify(execFile)('wineserver', ['--kill']).catch(() => {})
    await rm(dossier, { recursive: true, force: true, maxRetries: 5 })
  }
}

/** Debian's wine has only half of this function: Node.js ends when it finds it, and does without when it does not. */
async function cacherVirtualAlloc2(bibliotheque: string): Promise<void> {
  const contenu = await readFile(bibliotheque, 'latin1')
  const changee = contenu
    .replaceAll('\0VirtualAlloc2\0', '\0VirtualAlloc1\0')
    // Wine takes its own file in place of each copy with this mark.
    .replace('Wine builtin DLL', 'Wine altered DLL')
  await writeFile(bibliotheque, changee, 'latin1')
}
