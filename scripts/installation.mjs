/**
 * Brings a fresh machine to the point where the program can be built: Debian packages, then npm packages.
 *
 * Runs before node_modules exists, so it uses Node.js alone. What is there already is not touched again.
 */
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { accessSync, constants, existsSync, readFileSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const racine = fileURLToPath(new URL('..', import.meta.url))

/** Without these the program still opens, but cannot read a card, open files or ask where to save. */
const PAQUETS_PROGRAMME = ['pcscd', 'zenity', 'xdg-utils', 'fonts-noto-color-emoji']
const PAQUETS_TESTS = [
  'dbus',
  'fonts-dejavu-core',
  'imagemagick',
  'iproute2',
  'libglib2.0-bin',
  'openbox',
  'openssl',
  'pcsc-tools',
  'poppler-utils',
  'vsmartcard-vpcd',
  'xauth',
  'xdotool',
  'xvfb',
]
/** One finds out which Debian packages a program needs, the other makes installers for Windows. */
const PAQUETS_PAQUET = { debian: ['dpkg-dev'], windows: ['nsis'] }
/** Imitate Windows, in the driver's language and with a card reader. */
const PAQUETS_WINDOWS = ['gcc-mingw-w64-x86-64-win32', 'locales', 'wine', 'wine64']
/** Debian's browser, its texts in the drivers' languages, and its sandbox for kernels that bring none of their own. */
const PAQUETS_CHROMIUM = ['chromium', 'chromium-l10n', 'chromium-sandbox']

const estRoot = process.getuid?.() === 0

/** `paquet` is the kind of package that is to be built, if any. */
export function installer({ tests = false, windows = false, paquet } = {}) {
  const [majeure, mineure] = process.versions.node.split('.').map(Number)
  if (majeure < 20 || (majeure === 20 && mineure < 19)) {
    arreter(`Velmora needs Node.js 20.19 or newer; this one is ${process.version}.`)
  }
  const outils = [
    ...(tests ? PAQUETS_TESTS : []),
    ...(windows ? PAQUETS_WINDOWS : []),
    ...(PAQUETS_PAQUET[paquet] ?? []),
  ]
  installerPaquetsSysteme(outils)
  installerPaquetsNpm()
}

function installerPaquetsSysteme(outils) {
  const navigateurs = JSON.parse(readFileSync(join(racine, 'main/desktop/chromium/browsers.json'), 'utf8'))
  const aUnNavigateur = Boolean(process.env.VELMORA_CHROMIUM) || navigateurs.some(estSurLeChemin)
  const chromium = estDebian() && (!aUnNavigateur || chercherManquants(['chromium']).length === 0)
  if (!aUnNavigateur && !chromium) {
    arreter('Velmora needs Google Chrome, Microsoft Edge or Chromium: install one of them, then start again.')
  }
  const voulus = [...PAQUETS_PROGRAMME, ...outils, ...(chromium ? PAQUETS_CHROMIUM : [])]
  const manquants = chercherManquants(voulus)
  if (manquants.length === 0) return

  const installation = ['install', '-y', '--no-install-recommends', ...manquants]
  if (estRoot || executer('sudo', ['-n', 'true'], { stdio: 'ignore' }) === 0) {
    console.log(`Installing ${manquants.join(', ')} …`)
    apt('update')
    if (apt(...installation) === 0) return
  }
  const phrase = `Some system packages are missing; type: sudo apt-get update && sudo apt-get ${installation.join(' ')}`
  if (outils.length > 0 || !aUnNavigateur) arreter(phrase)
  console.warn(phrase)
}

/** A fresh machine brings itself up to date for minutes; meanwhile nobody else can install anything. */
const ATTENTE_MS = 10 * 60_000

/** Runs apt-get, once nobody else does: its own `DPkg::Lock::Timeout` does not cover the lists of packages. */
export function apt(...args) {
  const [programme, ...debut] = estRoot ? ['apt-get'] : ['sudo', '-n', 'apt-get']
  // The words below are searched for in English.
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' }
  const limite = Date.now() + ATTENTE_MS
  for (let essai = 1; ; essai++) {
    const options = { env, encoding: 'utf8', stdio: ['ignore', 'ignore', 'pipe'] }
    const { status, stderr } = spawnSync(programme, [...debut, ...args], options)
    if (status === 0 || !stderr.includes('Could not get lock') || Date.now() > limite) {
      process.stderr.write(stderr)
      return status
    }
    if (essai === 1) console.log('Another program is installing packages; waiting for it …')
    executer('sleep', ['2'])
  }
}

const estDebian = () => existsSync('/etc/os-release') && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'))

/** Of these packages, those that the system lacks; none where packages are not Debian's. */
function chercherManquants(paquets) {
  if (!estSurLeChemin('dpkg-query')) return []
  // biome-ignore lint/suspicious/noTemplateCurlyInString: the package manager's own notation
  const format = '--showformat=${Package} ${db:Status-Status}\n'
  const etats = spawnSync('dpkg-query', ['--show', format, ...paquets], { encoding: 'utf8' }).stdout.split('\n')
  return paquets.filter((paquet) => !etats.includes(`${paquet} installed`))
}

function installerPaquetsNpm() {
  const temoin = join(racine, 'node_modules', '.velmora-installation')
  const empreinte = createHash('sha256')
    .update(readFileSync(join(racine, 'package-lock.json')))
    .update(`${process.version} ${process.platform} ${process.arch}`)
    .digest('hex')
  if (existsSync(temoin) && readFileSync(temoin, 'utf8') === empreinte) return
  console.log('Installing the npm packages …')
  const args = ['ci', '--no-audit', '--no-fund', '--loglevel=error']
  if (executer('npm', args, { cwd: racine, stdio: 'inherit' }) !== 0) {
    arreter('The npm packages could not be installed.')
  }
  writeFileSync(temoin, empreinte)
}

const executer = (programme, args, options) => spawnSync(programme, args, options).status

function estSurLeChemin(programme) {
  return (process.env.PATH ?? '').split(delimiter).some((dossier) => {
    try {
      accessSync(join(dossier, programme), constants.X_OK)
      return true
    } catch {
      return false
    }
  })
}

export function arreter(phrase) {
  console.error(phrase)
  process.exit(1)
}
