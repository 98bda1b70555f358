import { accessSync, constants, existsSync, readFileSync, realpathSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { StartFailure } from '../StartFailure'
import type { ShellFacts } from '../shell'
import usualNames from './browsers.json'
import { networkArguments } from './network'

/** The browsers that no program may drive here, as their refusal has shown. */
const forbidden = new Set<string>()

/** From now on the next one takes its place. One file counts once, whatever links lead to it. */
export function leaveOut(browser: string): void {
  forbidden.add(browser)
  if (existsSync(browser)) forbidden.add(realpathSync(browser))
}

type Environment = ShellFacts['environment']

/** The installed browser that draws the pages: the one that VELMORA_CHROMIUM names, else the first at a usual place. */
export function findChromium(environment: Environment): string {
  const { VELMORA_CHROMIUM: named } = environment
  if (named && !forbidden.has(named)) return named
  const isWindows = process.platform === 'win32'
  const places = isWindows ? placesOnWindows(environment) : placesOnPath(environment)
  const isUsable = (path: string) => isExecutable(path) && !isSnap(path) && !forbidden.has(realpathSync(path))
  const found = named ? undefined : places.find(isUsable)
  if (found) return found
  if (forbidden.size > 0) throw new StartFailure('browserForbidden')
  const browsers = ['Google Chrome', 'Microsoft Edge', ...(isWindows || isUbuntu() ? [] : ['Chromium'])]
  throw new StartFailure('browserMissing', { browsers: browsers.join(', ') })
}

const placesOnPath = ({ PATH = '' }: Environment): string[] => {
  const folders = PATH.split(delimiter).filter(Boolean)
  return usualNames.flatMap((name) => folders.map((folder) => join(folder, name)))
}

/** Every Windows has Edge, unless a company has removed it. */
const placesOnWindows = (environment: Environment): string[] =>
  ['Microsoft\\Edge\\Application\\msedge.exe', 'Google\\Chrome\\Application\\chrome.exe'].flatMap((program) =>
    ['ProgramFiles(x86)', 'ProgramFiles', 'LOCALAPPDATA'].map((root) => join(environment[root] ?? 'C:\\', program)),
  )

/** Ubuntu's Chromium is shut up in a package that cannot reach the program's folders: a link, or a script that calls it. */
function isSnap(path: string): boolean {
  if (realpathSync(path).endsWith('/snap')) return true
  return statSync(path).size < 10_000 && readFileSync(path, 'utf8').includes('/snap/bin/')
}

function isUbuntu(): boolean {
  try {
    return /^ID=ubuntu$/m.test(readFileSync('/etc/os-release', 'utf8'))
  } catch {
    return false
  }
}

/** They ask Google for the time, for hints on pages and for models, or look for televisions on the network. */
const UNWANTED_FEATURES = [
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationGuideModelDownloading',
  'OptimizationHints',
].join()

/** What every Chromium of the program is started with: no first-run pages, no questions, no traffic of its own. */
export function commonArguments(profileFolder: string, proxy?: string): string[] {
  return [
    `--user-data-dir=${profileFolder}`,
    ...networkArguments(proxy),
    '--no-first-run',
    '--no-default-browser-check',
    '--disable-background-networking',
    `--disable-features=${UNWANTED_FEATURES}`,
    '--disable-component-update',
    '--disable-sync',
    '--disable-default-apps',
    '--disable-breakpad',
    '--disable-domain-reliability',
    '--disable-client-side-phishing-detection',
    '--password-store=basic',
    // Edge would start itself once more for some settings of Windows, and lose the pipe on which it is driven.
    '--edge-skip-compat-layer-relaunch',
    // So would each browser when somebody has started the program as administrator.
    '--do-not-de-elevate',
    ...sandboxArguments(),
  ]
}

/** Root cannot use Chromium's sandbox; `--test-type` hides the bar that warns of it. Everybody else keeps the sandbox. */
const sandboxArguments = () => (process.getuid?.() === 0 ? ['--no-sandbox', '--test-type'] : [])

function isExecutable(path: string) {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}
