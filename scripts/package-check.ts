/**
 * Installs the package, starts it once as an ordinary user, and removes it again. For throw-away machines and root only:
 * node scripts/run.mjs scripts/package-check.ts [PACKAGE]
 */
import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { chownSync, existsSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { version } from '../package.json'
import { demarrerEcran } from '../test/ecran'

/** Nobody's number: a user without a login, groups or rights of any kind. */
const UTILISATEUR = 65534
const DELAI_MS = 60_000

const architecture = process.arch === 'x64' ? 'amd64' : process.arch
const [, , paquet = `out/velmora-desktop_${version}_${architecture}.deb`] = process.argv
const apt = (...args: string[]) =>
  execFileSync('apt-get', ['--assume-yes', '--no-install-recommends', ...args], {
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
    stdio: ['ignore', 'ignore', 'inherit'],
  })

try {
  apt('update')
} catch {
  // What the package needs may be there already.
}
apt('install', resolve(paquet))
// The program starts without it, but then reads no card.
const installe = '/usr/lib/velmora-desktop'
execFileSync(`${installe}/velmora`, ['-e', `require('${installe}/resources/app/node_modules/smartcard')`])
const maison = mkdtempSync(join(tmpdir(), 'velmora-installe-'))
chownSync(maison, UTILISATEUR, UTILISATEUR)
const ecran = await demarrerEcran()
const programme = spawn('velmora', [], {
  uid: UTILISATEUR,
  gid: UTILISATEUR,
  cwd: maison,
  env: { PATH: process.env.PATH, LANG: 'fr_FR.UTF-8', HOME: maison, ...ecran.env },
  stdio: 'inherit',
})
const fin = once(programme, 'exit')
try {
  const reglages = join(maison, '.config/Velmora/parametres.json')
  const limite = Date.now() + DELAI_MS
  while (!existsSync(reglages) || !(await ecran.fenetres()).includes('Velmora')) {
    if (programme.exitCode !== null) throw new Error(`The installed program ended with code ${programme.exitCode}`)
    if (Date.now() > limite) throw new Error('The installed program shows no page')
    await attendre(100)
  }
  console.log('✓ the installed package starts')
} finally {
  programme.kill()
  await fin
  await ecran.arreter()
  apt('remove', 'velmora-desktop')
  rmSync(maison, { recursive: true, force: true, maxRetries: 5 })
}
process.exit()
