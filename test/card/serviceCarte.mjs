/**
 * A PC/SC service with virtual readers, in namespaces of its own: `unshare -m -n node serviceCarte.mjs FOLDER`.
 *
 * Local sockets in the folder lead into it: `pcscd.comm` for programs that read cards, `emplacement0` and `emplacement1`
 * for the cards. It ends when its standard input does, so it never outlives who started it.
 */
import { execFileSync, spawn } from 'node:child_process'
import { existsSync, mkdirSync, readdirSync, rmSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { join } from 'node:path'

const PREMIER_PORT = 35963
const [dossier = ''] = process.argv.slice(2)

// An earlier service may have left its sockets behind.
for (const fichier of readdirSync(dossier)) rmSync(join(dossier, fichier))
if (!existsSync('/run/pcscd')) {
  // No card service has run here yet, and only root could make its folder on the machine itself.
  execFileSync('mount', ['-t', 'tmpfs', 'tmpfs', '/run'])
  mkdirSync('/run/pcscd')
}
execFileSync('mount', ['--bind', dossier, '/run/pcscd'])
execFileSync('ip', ['link', 'set', 'lo', 'up'])
// Without it each exchange waits 48 ms for a delayed acknowledgement.
execFileSync('ip', 'route change local 127.0.0.1 dev lo table local quickack 1'.split(' '))

// Newer services ask who may read cards, and from in here nobody answers them.
const aide = execFileSync('pcscd', ['--help'], { encoding: 'utf8' })
const options = ['--foreground', ...(aide.includes('--disable-polkit') ? ['--disable-polkit'] : [])]
const pcscd = spawn('setpriv', ['--pdeathsig', 'TERM', 'pcscd', ...options], { stdio: 'ignore' })
pcscd.on('exit', () => process.exit())
process.stdin.resume().on('end', () => pcscd.kill())

for (const emplacement of [0, 1]) {
  createServer((carte) => {
    const lecteur = connect(PREMIER_PORT + emplacement, '127.0.0.1').setNoDelay(true)
    carte.pipe(lecteur).pipe(carte)
    carte.on('error', () => lecteur.destroy())
    lecteur.on('error', () => carte.destroy())
  }).listen(join(dossier, `emplacement${emplacement}`))
}

const attente = setInterval(() => {
  if (!existsSync(join(dossier, 'pcscd.comm'))) return
  clearInterval(attente)
  console.log('ready')
}, 10)
