/** Builds the program into out/, but only when something that goes into it has changed. */
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { arreter, racine } from './installation.mjs'

const SOURCES = [
  'build',
  'main',
  'renderer',
  'shared',
  'package-lock.json',
  'package.json',
  'vite.config.ts',
  'scripts/build.mjs',
]

export function construireSiBesoin() {
  const temoin = join(racine, 'out', '.construction')
  const empreinte = createHash('sha256')
  for (const source of SOURCES) decrire(join(racine, source), empreinte)
  const actuelle = empreinte.digest('hex')
  if (existsSync(temoin) && readFileSync(temoin, 'utf8') === actuelle) return
  console.log('Building Velmora …')
  const { status } = spawnSync(process.execPath, [join(racine, 'scripts/build.mjs')], { cwd: racine, stdio: 'inherit' })
  if (status !== 0) arreter('Velmora could not be built.')
  writeFileSync(temoin, actuelle)
}

/** Name, size and time of every file: reading them all would cost more than the question is worth. */
function decrire(chemin, empreinte) {
  const etat = statSync(chemin)
  if (etat.isDirectory()) {
    for (const nom of readdirSync(chemin).sort()) decrire(join(chemin, nom), empreinte)
  } else if (!/\.test\.tsx?$/.test(chemin)) {
    empreinte.update(`${chemin} ${etat.size} ${etat.mtimeMs}\n`)
  }
}
