import { existsSync } from 'node:fs'
import { copyFile, mkdir, mkdtemp, readdir, rename, rm } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { ExpectedFile, PackStatus } from '../../shared/bridge/misesAJour'
import type { Shell, ShellFacts } from '../desktop/shell'
import { libelleNatif } from '../texts'
import { checkIntegrity } from './integrity'

/** The archive is a tar file of the whole program, with its manifest at the root. */
const hotUpdateFiles = ({ userData }: ShellFacts) => {
  const folder = join(userData, 'updates')
  return { folder, active: join(folder, 'app.pack'), pending: join(folder, 'app.pack.pending') }
}

const UNPACKED = 'app-'

/**
 * Starts a newer program from the hot-update archive in place of the installed one; answers whether it did.
 *
 * Only Windows has hot updates. The archive's own start comes through here as well, and goes on by itself.
 */
export async function handlePackUpdate(shell: Shell, load = importProgram): Promise<boolean> {
  const { facts } = shell
  if (!facts.isPackaged || facts.environment.NODE_ENV === 'development' || facts.platform !== 'win32') return false
  const { active, pending } = hotUpdateFiles(facts)
  if (existsSync(pending)) {
    await rename(pending, active).catch((failure) =>
      console.error("[Bootloader] Erreur lors de l'application du patch en attente:", failure),
    )
  }
  if (!existsSync(active) || isOverridden(facts)) return false
  try {
    const manifest = await readPackManifest(active)
    if (manifest !== null && !isNewer(readVersion(manifest), facts.applicationVersion)) return false
    const entry = join(await unpack(facts), 'out', 'main', 'start.js')
    await shell.releaseInstance()
    await load(entry)
    return true
  } catch (failure) {
    console.error('[Bootloader] Error during dynamic import:', failure)
    await shell.requestSingleInstance()
    return false
  }
}

const importProgram = (entry: string): Promise<unknown> => import(/* @vite-ignore */ pathToFileURL(entry).href)

/** Whether the running code came out of the archive. */
function isOverridden({ programFolder, userData }: ShellFacts): boolean {
  return resolve(programFolder).toLowerCase().includes(resolve(userData).toLowerCase())
}

/** The text of the archive's package manifest; null when it has none. */
async function readPackManifest(archive: string): Promise<string | null> {
  const { list } = await import('tar')
  const pieces: Buffer[] = []
  let isThere = false
  await list({
    file: archive,
    filter: (path) => /^(\.\/)?package\.json$/.test(path),
    onReadEntry(entry) {
      isThere = true
      entry.on('data', (piece) => pieces.push(piece))
    },
  })
  return isThere ? Buffer.concat(pieces).toString() : null
}

function readVersion(manifest: string): string {
  const { version } = JSON.parse(manifest)
  if (typeof version !== 'string') throw new Error('The archive does not tell its version')
  return version
}

/** The first of three numbers that differs decides; one that the archive lacks decides nothing. */
function isNewer(offered: string, installed: string): boolean {
  const current = installed.split('.')
  for (const [i, piece] of offered.split('.').slice(0, 3).entries()) {
    const difference = Number.parseInt(piece, 10) - (Number(current[i]) || 0)
    if (difference) return difference > 0
  }
  return false
}

/** Into a new folder each time: one that was left half unpacked is never run. Its name makes it an installed program. */
async function unpack(facts: ShellFacts): Promise<string> {
  const { folder, active } = hotUpdateFiles(facts)
  const former = (await readdir(folder)).filter((name) => name.startsWith(UNPACKED))
  await Promise.all(former.map((name) => rm(join(folder, name), { recursive: true, force: true })))
  const program = join(await mkdtemp(join(folder, UNPACKED)), 'resources', 'app')
  await mkdir(program, { recursive: true })
  const { extract } = await import('tar')
  await extract({ file: active, cwd: program })
  return program
}

/** Keeps a downloaded archive for the next start. Under its name stands only what was checked. */
export async function stageHotUpdate(facts: ShellFacts, archive: string, expected?: ExpectedFile): Promise<void> {
  if (!existsSync(archive)) throw new Error(libelleNatif('updateSourceMissing', { path: archive }))
  const { folder, pending } = hotUpdateFiles(facts)
  const copy = join(folder, 'app.pack.copy')
  await mkdir(folder, { recursive: true })
  try {
    await copyFile(archive, copy)
    await checkIntegrity(copy, expected)
    await rename(copy, pending)
  } catch (failure) {
    await rm(copy, { force: true })
    throw failure
  }
}

/** The running code stays until the next start. */
export async function clearHotUpdate(facts: ShellFacts): Promise<void> {
  const { active, pending } = hotUpdateFiles(facts)
  await rm(active, { force: true })
  await rm(pending, { force: true })
}

export function readPackStatus(facts: ShellFacts): PackStatus {
  return {
    isOverridden: isOverridden(facts),
    overrideExists: existsSync(hotUpdateFiles(facts).active),
    currentPath: facts.programFolder,
    userDataPath: facts.userData,
    isPackaged: facts.isPackaged,
    env: facts.environment.NODE_ENV || 'production',
  }
}
