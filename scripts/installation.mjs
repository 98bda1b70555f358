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
const PAQUETS_PROGRAMME = [
  'g++',
  'make',
  'python3',
  'libpcsclite-dev',
  'pcscd',
  'zenity',
  'xdg-utils',
  'fonts-noto-color-emoji',
]
const PAQUETS_TESTS = [
  'dbus',
  'fonts-dejavu-core',
  'imagemagick',
  'iproute2',
  'openbox',
  'openssl',
  'pcsc-tools',
  'poppler-utils',
  'vsmartcard-vpcd',
  'xauth',
  'xdotool',
  'xvfb',
]
const NAVIGATEURS = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'microsoft-edge',
  'microsoft-edge-stable',
]

export function installer({ tests = false } = {}) {
  installerPaquetsSysteme(tests)
  installerPaquetsNpm()
}

function installerPaquetsSysteme(tests) {
  const navigateur = process.env.VELMORA_CHROMIUM || NAVIGATEURS.some(estSurLeChemin)
  if (!estSurLeChemin('dpkg-query')) {
    if (!navigateur) arreter('Velmora needs Chromium, Chrome or Edge: install one of them, then start again.')
    return
  }
  const voulus = [...PAQUETS_PROGRAMME, ...(tests ? PAQUETS_TESTS : []), ...(navigateur ? [] : ['chromium'])]
  const manquants = voulus.filter((paquet) => !estInstalle(paquet))
  if (manquants.length === 0) return

  const commande = ['apt-get', 'install', '-y', '--no-install-recommends', ...manquants]
  const prefixe = process.getuid?.() === 0 ? [] : ['sudo', '-n']
  const peutInstaller = prefixe.length === 0 || executer('sudo', ['-n', 'true'], { stdio: 'ignore' }) === 0
  if (peutInstaller) {
    console.log(`Installing ${manquants.join(', ')} …`)
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    const options = { env, stdio: ['ignore', 'ignore', 'inherit'] }
    const lancer = ([programme, ...args]) => executer(programme, args, options)
    lancer([...prefixe, 'apt-get', 'update'])
    if (lancer([...prefixe, ...commande]) === 0) return
  }
  const phrase = `Some system packages are missing; type: sudo apt-get update && sudo ${commande.join(' ')}`
  if (tests || !navigateur) arreter(phrase)
  console.warn(phrase)
}

function installerPaquetsNpm() {
  const temoin = join(racine, 'node_modules', '.velmora-installation')
  const empreinte = createHash('sha256')
    .update(readFileSync(join(racine, 'package-lock.json')))
    .update(`${process.version} ${process.platform} ${process.arch}`)
    .digest('hex')
  if (existsSync(temoin) && readFileSync(temoin, 'utf8') === empreinte) return
  console.log('Installing the npm packages …')
  if (executer('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { cwd: racine, stdio: 'inherit' }) !== 0) {
    arreter('The npm packages could not be installed.')
  }
  writeFileSync(temoin, empreinte)
}

const executer = (programme, args, options) => spawnSync(programme, args, options).status

// biome-ignore lint/suspicious/noTemplateCurlyInString: the package manager's own notation
const FORMAT_ETAT = '-f=${db:Status-Status}'

const estInstalle = (paquet) =>
  spawnSync('dpkg-query', ['-W', FORMAT_ETAT, paquet], { encoding: 'utf8' }).stdout === 'installed'

export function estSurLeChemin(programme) {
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
