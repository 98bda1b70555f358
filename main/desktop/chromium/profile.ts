import { mkdir, readFile, readlink, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { GIVEN_BYTES } from './longBytes'
import { PAGES_ORIGIN } from './pageFiles'

const ALLOWED = 1

type Settings = { [name: string]: unknown }

/** Chromium is part of the program here: it has no title bar and asks the driver no questions of its own. */
const SETTINGS: Settings = {
  browser: { custom_chrome_frame: false, enable_spellchecking: false },
  translate: { enabled: false },
  // Its list of downloads hangs from a toolbar: without one it is an empty white window.
  download_bubble: { partial_view_enabled: false },
  credentials_enable_service: false,
  autofill: { profile_enabled: false, credit_card_enabled: false },
  profile: {
    exit_type: 'Normal',
    password_manager_enabled: false,
    // The driver may export one list after another; other sites have to ask.
    content_settings: { exceptions: { automatic_downloads: { [`${PAGES_ORIGIN}:443,*`]: { setting: ALLOWED } } } },
  },
}

/** Makes the folder ready in which Chromium keeps the pages' local storage, permissions and zoom. */
export async function prepareProfile(folder: string): Promise<void> {
  if (process.platform === 'win32') await waitForLock(join(folder, 'lockfile'))
  else await endForgottenChromium(folder)
  await rm(join(folder, GIVEN_BYTES), { recursive: true, force: true })
  const file = join(folder, 'Default', 'Preferences')
  await mkdir(dirname(file), { recursive: true })
  const stored = await readSettings(file)
  await writeFile(file, JSON.stringify(merge(stored, SETTINGS)))
}

/**
 * After a crash of this program its Chromium can live on for a moment, and a new one would hand over to it and end. A
 * lock left from another host name would even stop the start with a question.
 */
async function endForgottenChromium(folder: string): Promise<void> {
  const lock = join(folder, 'SingletonLock')
  const owner = await readlink(lock).catch(() => null)
  if (owner === null) return
  const pid = Number(owner.slice(owner.lastIndexOf('-') + 1))
  if (await usesProfile(pid, folder)) {
    process.kill(pid, 'SIGTERM')
    for (let waited = 0; waited < 3000 && (await usesProfile(pid, folder)); waited += 50) await sleep(50)
  }
  await rm(lock, { force: true })
}

/**
 * On Windows Chromium ends with the pipe on which it is driven, and so with this program. It holds the file until then: a
 * start before that would hand over to it.
 */
async function waitForLock(lock: string): Promise<void> {
  const isHeld = () =>
    rm(lock, { force: true }).then(
      () => false,
      () => true,
    )
  for (let waited = 0; waited < 3000 && (await isHeld()); waited += 50) await sleep(50)
}

async function usesProfile(pid: number, folder: string): Promise<boolean> {
  const command = await readFile(`/proc/${pid}/cmdline`, 'utf8').catch(() => '')
  return command.split('\0').includes(`--user-data-dir=${folder}`)
}

async function readSettings(file: string): Promise<Settings> {
  try {
    return JSON.parse(await readFile(file, 'utf8')) as Settings
  } catch {
    return {} // Chromium would replace a damaged file as well
  }
}

function merge(stored: Settings, wanted: Settings): Settings {
  const merged = { ...stored }
  for (const [name, value] of Object.entries(wanted)) {
    const isGroup = typeof value === 'object' && value !== null
    merged[name] = isGroup ? merge((stored[name] ?? {}) as Settings, value as Settings) : value
  }
  return merged
}
