import { chmod, constants, copyFile, mkdtemp, rename, rm, stat } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { type ProgramRunner, programRunner } from '../desktop/ProgramRunner'
import { errorCode } from '../files/errorCode'
import { libelleNatif } from '../texts'
import { isExpectedFile } from './integrity'
import { DEBIAN_ARCHITECTURES, DEBIAN_PACKAGE, isAppImage, type LinuxInstallTarget, PROGRAMS } from './linuxTarget'
import type { ManifestFile } from './manifest'

/** A downloaded package with what the manifest says of it. */
export interface PreparedFile {
  version: string
  path: string
  size: number
  sha512: string
}

/** How the folders begin in which a package waits for its installation. */
export const STAGING = '.velmora-update-'

const VERSION = /^\d+\.\d+\.\d+(-[A-Za-z0-9.-]+)?$/
const SHA512 = /^[A-Za-z0-9+/]{86}==$/

/** The one file of the manifest that this installation takes. A manifest that offers anything unexpected is refused. */
export function selectLinuxUpdateFile(
  { type, arch }: LinuxInstallTarget,
  version: string,
  files: readonly ManifestFile[],
): ManifestFile {
  if (!VERSION.test(version)) throw new Error(libelleNatif('updateLinuxVersion'))
  const names = {
    deb: [`${DEBIAN_PACKAGE}_${version}_${DEBIAN_ARCHITECTURES[arch]}.deb`],
    appimage:
      arch === 'x64'
        ? [`Velmora-${version}.AppImage`, `Velmora-${version}-x86_64.AppImage`]
        : [`Velmora-${version}-arm64.AppImage`],
  }
  const known = [...names.deb, ...names.appimage]
  const [wanted, ...others] = files.filter(({ url }) => names[type].includes(url))
  const isSound =
    files.every(({ url }) => known.includes(url)) &&
    others.length === 0 &&
    wanted &&
    Number.isSafeInteger(wanted.size) &&
    wanted.size > 0 &&
    SHA512.test(wanted.sha512)
  if (!isSound) throw new Error(libelleNatif('updateLinuxManifest'))
  return wanted
}

/** Puts the downloaded package in the place of the running one. What is checked is a copy that nobody else can change. */
export async function installLinuxUpdate(
  target: LinuxInstallTarget,
  update: PreparedFile,
  runner: ProgramRunner = programRunner,
): Promise<void> {
  // An AppImage is replaced by a rename, which needs both files on one disk.
  const parent = target.type === 'appimage' ? dirname(target.path) : tmpdir()
  const folder = await mkdtemp(join(parent, STAGING))
  try {
    const staged = join(folder, target.type === 'appimage' ? 'Velmora.AppImage' : 'velmora-desktop.deb')
    await copyFile(update.path, staged, constants.COPYFILE_EXCL).catch((failure) => {
      throw errorCode(failure) === 'ENOENT' ? new Error(libelleNatif('updateDownloadedMissing')) : failure
    })
    if (!(await isExpectedFile(staged, { sha512: update.sha512, sizeBytes: update.size }))) {
      throw new Error(libelleNatif('updateDamaged'))
    }
    if (target.type === 'appimage') await replaceAppImage(target, staged)
    else await installDebianPackage(target, staged, update.version, runner)
  } finally {
    await rm(folder, { recursive: true, force: true })
  }
}

async function replaceAppImage({ path, arch }: LinuxInstallTarget, staged: string): Promise<void> {
  if (!(await isAppImage(staged, arch))) throw new Error(libelleNatif('updateAppImage'))
  await chmod(staged, ((await stat(path)).mode & 0o777) | 0o100)
  await rename(staged, path)
}

async function installDebianPackage(
  { arch }: LinuxInstallTarget,
  staged: string,
  version: string,
  runner: ProgramRunner,
): Promise<void> {
  const expected = [version, DEBIAN_ARCHITECTURES[arch]].join('\t')
  // biome-ignore-start lint/suspicious/noTemplateCurlyInString: the package manager's own notation
  const showPackage = '--showformat=${Package}\t${Version}\t${Architecture}'
  const showInstalled = '-f=${Status}\t${Version}\t${Architecture}'
  // biome-ignore-end lint/suspicious/noTemplateCurlyInString: the package manager's own notation

  const content = await runFile(PROGRAMS.dpkgDeb, ['--show', showPackage, staged], runner)
  if (content.trim() !== `${DEBIAN_PACKAGE}\t${expected}`) throw new Error(libelleNatif('updateDebInvalid'))

  // The user may take as long as he likes over his password.
  // Many computers update themselves soon after their start: apt waits ten minutes for the end of that.
  const install = [PROGRAMS.aptGet, '-o', 'DPkg::Lock::Timeout=600', '--assume-yes', '--no-remove', 'install', staged]
  await runFile(PROGRAMS.pkexec, ['--disable-internal-agent', ...install], runner)

  const installed = await runFile(PROGRAMS.dpkgQuery, ['-W', showInstalled, DEBIAN_PACKAGE], runner)
  if (installed.trim() !== `install ok installed\t${expected}`) throw new Error(libelleNatif('updateUbuntuUnconfirmed'))
}

/** A program that ended with anything but 0. */
export class ProgramFailure extends Error {
  constructor(
    program: string,
    readonly code: number,
    readonly stderr: string,
  ) {
    super(`${program}: ${stderr.trim() || code}`)
  }
}

/** What the program has written. */
export async function runFile(program: string, args: readonly string[], runner = programRunner): Promise<string> {
  const { status, output, errors } = await runner.run(program, args)
  if (status !== 0) throw new ProgramFailure(program, status, errors)
  return output
}
