import { access, constants, open, realpath, stat } from 'node:fs/promises'
import { dirname, isAbsolute, relative } from 'node:path'
import type { LinuxPackageType } from '../../shared/bridge/misesAJour'
import { type ProgramRunner, programRunner } from '../desktop/ProgramRunner'
import type { ShellFacts } from '../desktop/shell'

export type LinuxArch = 'x64' | 'arm64'

/** An installation that can replace itself. */
export interface LinuxInstallTarget {
  type: LinuxPackageType
  /** The AppImage file, or the installed executable. */
  path: string
  arch: LinuxArch
}

export type ProcessFacts = Pick<ShellFacts, 'platform' | 'arch' | 'isPackaged' | 'executable' | 'environment'>

export const DEBIAN_PACKAGE = 'velmora-desktop'
export const DEBIAN_ARCHITECTURES = { x64: 'amd64', arm64: 'arm64' } as const
/** Where Debian has them: never whatever else bears their name on the user's PATH. */
export const PROGRAMS = {
  dpkgQuery: '/usr/bin/dpkg-query',
  dpkgDeb: '/usr/bin/dpkg-deb',
  aptGet: '/usr/bin/apt-get',
  pkexec: '/usr/bin/pkexec',
} as const

/** How this program was installed; null when it cannot update itself, whatever the reason. */
export async function detectLinuxInstallTarget(
  facts: ProcessFacts,
  runner: ProgramRunner = programRunner,
): Promise<LinuxInstallTarget | null> {
  const { platform, arch, isPackaged, environment } = facts
  if (!isPackaged || platform !== 'linux' || (arch !== 'x64' && arch !== 'arm64')) return null
  if (environment.SNAP || environment.FLATPAK_ID) return null
  try {
    const executable = await realpath(facts.executable)
    return environment.APPIMAGE
      ? await findAppImage(environment.APPIMAGE, environment.APPDIR, executable, arch)
      : await findDebianPackage(executable, arch, runner)
  } catch {
    return null
  }
}

async function findAppImage(file: string, folder: string | undefined, executable: string, arch: LinuxArch) {
  if (!isAbsolute(file) || !folder || !isAbsolute(folder)) return null
  // Both variables are inherited by whatever an AppImage starts: only its own program may replace it.
  const inside = relative(await realpath(folder), executable)
  if (inside.startsWith('..') || isAbsolute(inside)) return null
  const path = await realpath(file)
  if (!(await stat(path)).isFile() || !(await isAppImage(path, arch))) return null
  await access(dirname(path), constants.W_OK | constants.X_OK)
  return { type: 'appimage', path, arch } as const
}

async function findDebianPackage(path: string, arch: LinuxArch, runner: ProgramRunner) {
  const { status, output } = await runner.run(PROGRAMS.dpkgQuery, ['--search', path])
  const owners = [DEBIAN_PACKAGE, `${DEBIAN_PACKAGE}:${DEBIAN_ARCHITECTURES[arch]}`].map((name) => `${name}: ${path}`)
  const isOurs = output.split('\n').some((line) => owners.includes(line.trimEnd()))
  if (status !== 0 || !isOurs) return null
  for (const program of [PROGRAMS.aptGet, PROGRAMS.pkexec, PROGRAMS.dpkgDeb]) await access(program, constants.X_OK)
  return { type: 'deb', path, arch } as const
}

const MACHINES = { x64: 62, arm64: 183 } as const
const HEADER_LENGTH = 20

/** Whether the file begins as an AppImage of this processor does: a 64-bit ELF program with the mark of type 2. */
export async function isAppImage(path: string, arch: LinuxArch): Promise<boolean> {
  const file = await open(path)
  try {
    const { bytesRead, buffer: header } = await file.read(Buffer.alloc(HEADER_LENGTH), 0, HEADER_LENGTH, 0)
    return (
      bytesRead === HEADER_LENGTH &&
      header.subarray(0, 6).equals(Buffer.from([0x7f, 0x45, 0x4c, 0x46, 2, 1])) &&
      header.subarray(8, 11).equals(Buffer.from([0x41, 0x49, 0x02])) &&
      header.readUInt16LE(18) === MACHINES[arch]
    )
  } finally {
    await file.close()
  }
}
