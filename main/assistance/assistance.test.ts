/*
 * Tests the assistance tool's preparation and start without installing anything real. The first
 * group checks the pure edits of the options text. The others build a pretended computer with
 * prepare, whose runner records each command in calls and whose local server delivers a small
 * shell script as the tool, then compare the commands, their order and the files left in a
 * temporary home.
 */
import { createHash } from 'node:crypto'
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { describe, expect, it } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { ouvrirService } from '../../test/service'
import { type ProgramEnd, programRunner } from '../desktop/ProgramRunner'
import type { AssistanceHost } from './host'
import { configureMacOptions, hasRelayOptions, withoutAssistanceAudio } from './options'
import { createAssistance, startAssistance } from './startAssistance'

const RELAY = { relayHost: 'relay.example', relayPort: 21117, relayKey: 'KEY=' }
/**
 * Order matters: missing keys are appended in the order in which relayOptions lists them.
 */
const OPTIONS = `custom-rendezvous-server = "relay.example"
relay-server = "relay.example:21117"
key = "KEY="
api-server = ""
stop-service = ""`

describe('options file', () => {
  it.each([
    {
      cas: 'full access and sound',
      avant: "[options]\naccess-mode = 'full'\n[x]\na = 1",
      apres: '[options]\naccess-mode = "custom"\nenable-audio = "N"\n[x]\na = 1',
    },
    { cas: 'no section', avant: 'a = "$&"', apres: 'a = "$&"\n[options]\nenable-audio = "N"\n' },
    { cas: 'another access', avant: "[options]\naccess-mode = 'view'\nenable-audio='N' # off\n\n[x]" },
    {
      cas: 'sound on, elsewhere off',
      avant: '[options]\nenable-audio = "Y"\n\n[x]\nenable-audio = "N"',
      apres: '[options]\nenable-audio = "N"\n\n[x]\nenable-audio = "N"',
    },
  ])('switches the sound off: $cas', ({ avant, apres = avant }) => {
    // A case without "apres" expects the very same text back, comment and missing final newline
    // included.
    expect(withoutAssistanceAudio(avant)).toBe(apres)
  })

  // In the second case "key" is rewritten where it stands, the other four options are added at the
  // end of the section, and the "key" of [y] stays. The value $` would be expanded by a plain
  // string replacement, which the slicing avoids.
  it.each([
    { avant: '', apres: `\n[options]\n${OPTIONS}\n` },
    {
      avant: '[options] \r\n"key" = \'$`\'\r\nx = 1\r\n\r\n[y]\r\nkey = "mine"\r\n',
      apres: `[options] \r\nkey = "KEY="\r\nx = 1\n${OPTIONS.replace('key = "KEY="\n', '')}\n\r\n[y]\r\nkey = "mine"\r\n`,
    },
  ])('leads to the relay, and changes nothing else: $avant', ({ avant, apres }) => {
    expect(hasRelayOptions(avant, RELAY)).toBe(false)
    expect(configureMacOptions(avant, RELAY)).toBe(apres)
    // Swapping the quotes shows that values are compared, not their notation.
    expect(hasRelayOptions(apres.replaceAll('"', "'"), RELAY)).toBe(true)
  })
})

/**
 * Stands for the downloaded program: it prints an ID with spaces around it, which the reader has
 * to trim.
 */
const TOOL = '#!/bin/sh\n[ "$1" = --get-id ] && echo " 123456789 "\n'

/** A computer of the given kind, with a release server; programs that exist only there are pretended. */
async function prepare(platform: 'win32' | 'darwin', { arch = 'x64', digest = '', answers = {} as Answers } = {}) {
  const { adresse, recues } = await ouvrirService((_requete, reponse) => reponse.end(TOOL))
  const home = await creerDossierTest()
  const calls: string[] = []
  // The quarantine value holds the current time and the home folder is random, so both are
  // replaced to make the commands comparable.
  const short = (text: string) => text.replace(`${home}/`, '~/').replace(/0083;.*/, 'QUARANTINE')
  // The true digest of the script unless a test gives its own, which then cannot match the
  // download.
  const pinned = digest || createHash('sha256').update(TOOL).digest('hex')
  const assets = ['x86_64.exe', 'x86_64.dmg', 'aarch64.dmg'].map((end) => [`rustdesk-1.5.0-${end}`, pinned])
  const host: AssistanceHost = {
    facts: { platform, arch, userData: join(home, 'data'), home, roamingData: join(home, 'roaming') },
    settings: { ...RELAY, version: '1.5.0', releaseHost: adresse, digests: Object.fromEntries(assets) },
    // Records the pause instead of sleeping, so the retries take no real time.
    wait: async (ms) => calls.push(`wait ${ms}`),
    runner: {
      async start(program, args) {
        calls.push(['start', program, ...args].map(short).join(' '))
      },
      async run(program, args) {
        calls.push([basename(program), ...args].map(short).join(' '))
        // Prepared answers are found by the program's base name and laid over a success, so an
        // empty answer for pgrep means status 0: the tool runs.
        const answer = answers[basename(program)]
        if (answer) return { status: 0, output: '', errors: '', ...answer }
        // The script that was really fetched or installed is run here, so the ID comes from the
        // file on the disk.
        if (args[0] === '--get-id') return programRunner.run('/bin/sh', [program, ...args])
        // The second argument of ditto is its destination; without a bundle there, the later
        // rename would fail.
        if (program.endsWith('ditto')) await installBundle(args[1]!)
        // Status 1 from pgrep means no match; the empty output likewise tells tasklist's reader
        // that the tool is not running.
        return { status: program.endsWith('pgrep') ? 1 : 0, output: '', errors: '' }
      },
    },
  }
  return { host, home, calls, recues }
}

type Answers = Record<string, Partial<ProgramEnd>>

async function installBundle(bundle: string) {
  const executable = join(bundle, 'Contents/MacOS/RustDesk')
  await mkdir(dirname(executable), { recursive: true })
  await writeFile(executable, TOOL)
}

/**
 * The host and key of RELAY, written into the name as prepare in startAssistance.ts does.
 */
const EXE = 'rustdesk-host=relay.example,key=KEY=,.exe'

it('fetches, checks and starts the tool on Windows, and tells its ID', async () => {
  const { host, home, calls, recues } = await prepare('win32')
  const start = createAssistance(host)
  // Both calls get the same pending promise, hence a single series of commands below.
  expect(await Promise.all([start(), start()])).toEqual(['123456789', '123456789'])
  expect(calls).toEqual([
    'tasklist.exe /FO CSV /NH',
    `start ~/data/assistance/1.5.0/${EXE}`,
    'wait 1500',
    `${EXE} --get-id`,
  ])
  const options = join(home, 'roaming/RustDesk/config/RustDesk2.toml')
  expect(await readFile(options, 'utf8')).toBe('\n[options]\nenable-audio = "N"\n')

  // Fetched once, but whoever exchanged the file meanwhile gains nothing.
  await start()
  // The file still has the pinned digest, so this start sent no second request.
  expect(recues).toHaveLength(1)
  await writeFile(join(home, 'data/assistance/1.5.0', EXE), 'exchanged')
  await start()
  expect(recues.map(({ url }) => url)).toEqual(
    Array(2).fill('/rustdesk/rustdesk/releases/download/1.5.0/rustdesk-1.5.0-x86_64.exe'),
  )
  expect(await readFile(join(home, 'data/assistance/1.5.0', EXE), 'utf8')).toBe(TOOL)
})

it('installs the tool on macOS, checks its signature and leads it to the relay', async () => {
  const { host, home, calls } = await prepare('darwin', { arch: 'arm64' })
  expect(await startAssistance(host)).toBe('123456789')
  const [cache, applications] = ['~/data/assistance/1.5.0/aarch64', '~/Applications/Velmora Assistance']
  // pgrep appears twice because the relay options and the sound option are two separate changes,
  // each checking first that the tool is closed. The signature is checked on the pending copy and
  // again on the bundle under its final name.
  expect(calls).toEqual([
    `hdiutil attach ${cache}/RustDesk.dmg -readonly -nobrowse -mountpoint ${cache}/mount`,
    `ditto ${cache}/mount/RustDesk.app ${applications}/RustDesk.pending.app`,
    `codesign --verify --deep --strict ${applications}/RustDesk.pending.app`,
    `xattr -w com.apple.quarantine QUARANTINE ${applications}/RustDesk.pending.app`,
    `hdiutil detach ${cache}/mount`,
    `codesign --verify --deep --strict ${applications}/RustDesk.app`,
    'pgrep -x RustDesk',
    'pgrep -x RustDesk',
    `open -a ${applications}/RustDesk.app`,
    'wait 1500',
    'RustDesk --get-id',
  ])
  const options = join(home, 'Library/Preferences/com.carriez.RustDesk/RustDesk2.toml')
  expect(await readFile(options, 'utf8')).toBe(`\n[options]\n${OPTIONS}\nenable-audio = "N"\n`)

  calls.length = 0
  await startAssistance(host)
  // With the bundle installed and the options right, no image is mounted and pgrep is not asked;
  // the signature check remains.
  expect(calls.map((call) => call.split(' ')[0])).toEqual(['codesign', 'open', 'wait', 'RustDesk'])
})

it('leaves nothing half installed when the signature is wrong', async () => {
  const { host, home, calls } = await prepare('darwin', { answers: { codesign: { status: 1, errors: 'invalid' } } })
  await expect(startAssistance(host)).rejects.toThrow('/usr/bin/codesign: invalid')
  // The folder itself stays, but the pending copy is removed and no bundle got its final name.
  expect(await readdir(join(home, 'Applications/Velmora Assistance'))).toEqual([])
  // Detaching comes last, even after a failure.
  expect(calls.at(-1)).toContain('hdiutil detach')
})

/**
 * The tool is found on the second line and in other letter case, under a name that only begins
 * like the one sought.
 */
const RUNNING = { 'tasklist.exe': { output: '"explorer.exe","1"\r\n"RustDesk-host=a.exe","2"\r\n' } }
it.each([
  { cas: 'another processor', platform: 'win32', options: { arch: 'arm64' }, message: 'Windows 64 bits' },
  { cas: 'another file', platform: 'win32', options: { digest: 'f00d' }, message: 'n’a pas pu être vérifié' },
  { cas: 'the tool runs', platform: 'win32', options: { answers: RUNNING }, message: 'désactiver le son' },
  { cas: 'the tool runs', platform: 'darwin', options: { answers: { pgrep: {} } }, message: 'le serveur Velmora' },
] as const)('refuses on $platform: $cas', async ({ platform, options, message }) => {
  const { host, home, calls } = await prepare(platform, options)
  await expect(startAssistance(host)).rejects.toThrow(message)
  // Each refusal has to come before the tool is started or opened.
  expect(calls.filter((call) => /^(start|open)/.test(call))).toEqual([])
  // The folder may not exist: the refused processor fails before it is created.
  const kept = await readdir(join(home, 'data/assistance/1.5.0')).catch(() => [])
  expect(kept.filter((name) => name.endsWith('.download'))).toEqual([])
})

// The missing digest is refused before the request, not after a download.
it('fetches nothing without a pinned digest', async () => {
  const { host, recues } = await prepare('win32')
  const settings = { ...host.settings, digests: {} }
  await expect(startAssistance({ ...host, settings })).rejects.toThrow('n’a pas pu être vérifié')
  expect(recues).toEqual([])
})

// An ID is a line of 6 to 16 digits: the samples hold inner spaces, 5 digits and 17 digits.
it.each(['123 456 789', '12345', '12345678901234567'])(
  'takes "%s" for no ID, and gives up after 12 seconds',
  async (output) => {
    const { host, calls } = await prepare('win32', { answers: { [EXE]: { output: `${output}\n` } } })
    expect(await startAssistance(host)).toBeNull()
    // Eight tries, each after 1500 ms, make the 12 seconds of waiting.
    expect(calls.filter((call) => call === 'wait 1500')).toHaveLength(8)
  },
)
