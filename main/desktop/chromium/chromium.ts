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

/** The installed browser that draws the pages: the one that VELMORA_CHROMIUM names, else the first on the PATH. */
export function findChromium({ VELMORA_CHROMIUM: named, PATH = '' }: ShellFacts['environment']): string {
  if (named && !forbidden.has(named)) return named
  const folders = named ? [] : PATH.split(delimiter).filter(Boolean)
  for (const name of usualNames) {
    const paths = folders.map((folder) => join(folder, name))
    const found = paths.find((path) => isExecutable(path) && !isSnap(path) && !forbidden.has(realpathSync(path)))
    if (found) return found
  }
  if (forbidden.size > 0) throw new StartFailure('browserForbidden')
  const browsers = isUbuntu() ? 'Google Chrome ou de Microsoft Edge' : 'Chromium, Chrome ou Edge'
  throw new Error(`Velmora a besoin de ${browsers} : installez l’un d’eux, puis relancez le programme.`)
}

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
