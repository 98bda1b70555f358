/** Lays the program out as it stands on Windows, and packs that with Debian's NSIS. */
import { execFileSync } from 'node:child_process'
import { copyFileSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { create } from 'tar'
import { toIconFile } from '../main/desktop/windows/icon'
import manifeste from '../package.json'
import { chercherNode, copierProgramme, rassemblerLicences, type Systeme } from './package-program'
import { writeWindowsExecutable } from './windowsExecutable'

const SYSTEME = 'win32-x64'
const ICONE = 'build/icon.png'
const KOFFI = `node_modules/@koromix/koffi-${SYSTEME}/win32_x64/koffi.node`

export interface Installateur {
  installateur: string
  /** The program without Node.js, for those who have installed it. */
  hotUpdate?: string
  version: string
  /** For tests: packed in seconds, but a third larger. */
  provisoire?: boolean
}

export async function ecrireInstallateur(options: Installateur): Promise<void> {
  const { installateur, hotUpdate, version, provisoire } = options
  const dossier = mkdtempSync(join(tmpdir(), 'velmora-windows-'))
  try {
    const application = join(dossier, 'resources/app')
    mkdirSync(application, { recursive: true })
    copierProgramme(application, SYSTEME)
    signer(join(application, KOFFI))
    copyFileSync('build/windows/start.cjs', join(application, 'start.cjs'))
    writeFileSync(join(application, 'package.json'), JSON.stringify({ ...manifeste, version }))
    writeFileSync(join(application, 'licenses.txt'), rassemblerLicences())
    if (hotUpdate) await create({ file: hotUpdate, cwd: application, gzip: true, portable: true }, ['.'])

    const executable = join(dossier, 'velmora.exe')
    writeWindowsExecutable(executable, {
      node: join(chercherNode(SYSTEME), 'bin/node.exe'),
      builder: join(chercherNode(`linux-${process.arch}` as Systeme), 'bin/node'),
      script: resolve('build/windows/velmora.cjs'),
      name: 'Velmora',
      version,
      icon: ICONE,
    })
    signer(executable)
    writeFileSync(join(dossier, 'velmora.ico'), toIconFile(ICONE))
    const valeurs = { PROGRAM: dossier, OUTPUT: resolve(installateur), VERSION: version }
    const definitions = Object.entries(valeurs).map(([nom, valeur]) => `-D${nom}=${valeur}`)
    if (provisoire) definitions.push('-XSetCompressor /FINAL zlib')
    packer(['-V2', '-NOCD', ...definitions, 'build/windows/installer.nsi'])
  } finally {
    rmSync(dossier, { recursive: true, force: true })
  }
}

/** Windows warns of programs without a signature, and may refuse their libraries. */
const signer = (fichier: string) =>
  execFileSync('sh', ['build/windows/sign.sh', fichier], { stdio: ['ignore', 'ignore', 'inherit'] })

function packer(options: readonly string[]): void {
  try {
    execFileSync('makensis', options, { stdio: ['ignore', 'ignore', 'inherit'] })
  } catch (erreur) {
    if ((erreur as NodeJS.ErrnoException).code !== 'ENOENT') throw erreur
    throw new Error('makensis is missing: install the package nsis.')
  }
}
