import { existsSync, statSync } from 'node:fs'
import { appendFile, copyFile, mkdir, mkdtemp, readdir, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join, posix, resolve, sep } from 'node:path'
import { pathToFileURL } from 'node:url'
import type { ExpectedFile, PackStatus } from '../../shared/bridge/misesAJour'
import type { Shell, ShellFacts } from '../desktop/shell'
import { libelleNatif } from '../texts'
import { checkIntegrity } from './integrity'

/** The archive is a tar file of the whole program, with its manifest at the root. */
const hotUpdateFiles = ({ userData }: ShellFacts) => {
  const folder = join(userData, 'updates')
  return {
    folder,
    active: join(folder, 'app.pack'),
    pending: join(folder, 'app.pack.pending'),
    /**
     * A byte for each start of the archive's program since its page last looked for the next version. An older program
     * counts them and a newer one clears them: the name stays.
     */
    starts: join(folder, 'app.pack.starts'),
  }
}

const UNPACKED = 'app-'
/** An update that fails so often before it looks for the next one would keep the driver out for good. */
const MOST_FAILURES = 3

/**
 * Starts a newer program from the hot-update archive in place of the installed one; answers whether it did.
 *
 * Only Windows has hot updates. The archive's own start comes through here as well, and goes on by itself.
 */
export async function handlePackUpdate(shell: Shell, load = importProgram): Promise<boolean> {
  const { facts } = shell
  if (!facts.isPackaged || facts.environment.NODE_ENV === 'development' || facts.platform !== 'win32') return false
  const { active, pending, starts } = hotUpdateFiles(facts)
  if (existsSync(pending)) {
    await rename(pending, active).catch((failure) =>
      console.error("[Bootloader] Erreur lors de l'application du patch en attente:", failure),
    )
  }
  if (!existsSync(active) || isOverridden(facts)) return false
  try {
    if ((statSync(starts, { throwIfNoEntry: false })?.size ?? 0) >= MOST_FAILURES) return false
    const files = await readPack(active)
    const manifest = files.get('package.json')
    if (manifest && !isNewer(readVersion(manifest.toString()), facts.applicationVersion)) return false
    const entry = join(await unpack(facts, files), 'out', 'main', 'start.js')
    // A start that cannot be counted goes on all the same: nearly every update is sound.
    await appendFile(starts, '.').catch((failure) => console.error('[Bootloader]', failure))
    await shell.releaseInstance()
    await load(entry)
    return true
  } catch (failure) {
    console.error('[Bootloader] Error during dynamic import:', failure)
    await shell.requestSingleInstance()
    return false
  }
}

/** The page of the running program can look for the next version: whatever else is wrong, that one can mend it. */
export async function confirmHotUpdate(facts: ShellFacts): Promise<void> {
  if (!isOverridden(facts)) return // the installed program says nothing about the archive
  await rm(hotUpdateFiles(facts).starts, { force: true }).catch((failure) => console.error('[Update]', failure))
}

const importProgram = (entry: string): Promise<unknown> => import(/* @vite-ignore */ pathToFileURL(entry).href)

/** Whether the running code came out of the archive. */
function isOverridden({ programFolder, userData }: ShellFacts): boolean {
  return resolve(programFolder).toLowerCase().includes(resolve(userData).toLowerCase())
}

/** What the files of the archive hold, by path. Fails when the archive is not whole. */
async function readPack(archive: string): Promise<Map<string, Buffer>> {
  const { list } = await import('tar')
  const files = new Map<string, Buffer>()
  await list({
    file: archive,
    strict: true,
    onReadEntry(entry) {
      if (entry.type !== 'File') return
      const pieces: Buffer[] = []
      entry.on('data', (piece) => pieces.push(piece))
      entry.on('end', () => files.set(posix.normalize(entry.path), Buffer.concat(pieces)))
    },
  })
  return files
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

/**
 * Into a new folder each time: one that was left half unpacked is never run. Its name makes it an installed program.
 *
 * The driver waits for it at every start. `extract` would write one file after another, and take several times as long.
 */
async function unpack(facts: ShellFacts, files: ReadonlyMap<string, Buffer>): Promise<string> {
  const { folder } = hotUpdateFiles(facts)
  const former = (await readdir(folder)).filter((name) => name.startsWith(UNPACKED))
  for (const name of former) {
    // The program that ran there may still be ending: the next start removes what it holds.
    await rm(join(folder, name), { recursive: true, force: true }).catch((failure) => console.error(failure))
  }
  const program = join(await mkdtemp(join(folder, UNPACKED)), 'resources', 'app')
  const write = async ([path, content]: [string, Buffer]) => {
    const file = resolve(program, path)
    if (!file.startsWith(program + sep)) throw new Error(`The archive holds a file for another folder: ${path}`)
    await mkdir(dirname(file), { recursive: true })
    await writeFile(file, content)
  }
  await Promise.all(Array.from(files, write))
  return program
}

/** Keeps a downloaded archive for the next start. Under its name stands only what was checked. */
export async function stageHotUpdate(facts: ShellFacts, archive: string, expected?: ExpectedFile): Promise<void> {
  if (!existsSync(archive)) throw new Error(libelleNatif('updateSourceMissing', { path: archive }))
  const { folder, pending, starts } = hotUpdateFiles(facts)
  const copy = join(folder, 'app.pack.copy')
  await mkdir(folder, { recursive: true })
  try {
    await copyFile(archive, copy)
    await checkIntegrity(copy, expected)
    await rm(starts, { force: true }) // those of another archive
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
