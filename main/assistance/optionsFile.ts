/*
 * Reads the tool's options file, lets options.ts compute the new text and writes it back only when
 * something has to change. The relay and the sound are two separate passes with the same steps:
 * read, compare, make sure the tool is closed, replace. They must end before the tool is launched.
 */
import { constants } from 'node:fs'
import { copyFile, mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { errorCode } from '../files/errorCode'
import type { AssistanceHost } from './host'
import { configureMacOptions, hasRelayOptions, withoutAssistanceAudio } from './options'

/** The tool writes its options when it ends: a running one would undo what is written here. */

const CLOSE_FOR_RELAY =
  'Quittez RustDesk (y compris son icône dans la barre de menus), puis relancez l’assistance pour configurer le serveur Velmora.'
const CLOSE_FOR_AUDIO =
  'Quittez complètement RustDesk, y compris son icône près de l’horloge, puis relancez l’assistance pour désactiver le son du poste.'

/** Leads the tool to our relay, on macOS; on Windows its file name does. */
export async function configure(host: AssistanceHost): Promise<void> {
  const text = await readOptions(host)
  // Leaves before looking for the process, so a running tool is no obstacle once the options are
  // right.
  if (hasRelayOptions(text, host.settings)) return
  if (await isToolRunning(host)) throw new Error(CLOSE_FOR_RELAY)
  await replaceOptions(host, text, configureMacOptions(text, host.settings), '.velmora')
}

export async function configureAssistancePermissions(host: AssistanceHost): Promise<void> {
  const text = await readOptions(host)
  const changed = withoutAssistanceAudio(text)
  if (changed === text) return
  if (await isToolRunning(host)) throw new Error(CLOSE_FOR_AUDIO)
  // Its own suffix gives this pass its own backup, apart from the relay's.
  await replaceOptions(host, text, changed, '.velmora-audio')
}

function optionsFile({ facts: { platform, home, roamingData } }: AssistanceHost): string {
  return platform === 'darwin'
    ? join(home, 'Library/Preferences/com.carriez.RustDesk/RustDesk2.toml')
    : join(roamingData, 'RustDesk/config/RustDesk2.toml')
}

async function readOptions(host: AssistanceHost): Promise<string> {
  try {
    return await readFile(optionsFile(host), 'utf8')
  } catch (error) {
    // No file yet counts as empty text; other read errors go up, or the driver's options would be
    // overwritten unread.
    if (errorCode(error) === 'ENOENT') return ''
    throw error
  }
}

/** The driver's own file is kept beside it, as it was before the first change. */
async function replaceOptions(host: AssistanceHost, former: string, text: string, suffix: string): Promise<void> {
  const file = optionsFile(host)
  await mkdir(dirname(file), { recursive: true })
  if (former) {
    // COPYFILE_EXCL refuses to overwrite, so a later change keeps the earliest backup; that
    // refusal is the one error ignored.
    await copyFile(file, `${file}${suffix}-backup`, constants.COPYFILE_EXCL).catch((error) => {
      if (errorCode(error) !== 'EEXIST') throw error
    })
  }
  const temporary = `${file}${suffix}-tmp`
  // The mode below applies only to a newly created file, so a leftover has to go first.
  await rm(temporary, { force: true })
  await writeFile(temporary, text, { mode: 0o600 })
  // The rename puts the whole text in place at once.
  await rename(temporary, file)
}

async function isToolRunning({ facts, runner }: AssistanceHost): Promise<boolean> {
  if (facts.platform === 'darwin') {
    const { status } = await runner.run('/usr/bin/pgrep', ['-x', 'RustDesk'], { timeoutMs: 5000 })
    // pgrep answers 0 for a match and 1 for none; anything higher is a failure, not "closed".
    if (status > 1) throw new Error(`pgrep: ${status}`)
    return status === 0
  }
  const { status, output } = await runner.run('tasklist.exe', ['/FO', 'CSV', '/NH'], { timeoutMs: 5000 })
  if (status !== 0) throw new Error(`tasklist.exe: ${status}`)
  // Matches the start of the name in any letter case, as the downloaded file is called
  // "rustdesk-host=….exe".
  return /^"rustdesk[^"]*\.exe"/im.test(output)
}
