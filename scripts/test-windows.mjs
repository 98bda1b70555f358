/** `npm run test:windows`: the program and its installer on a Windows desktop, which wine imitates. */
import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { construireSiBesoin } from './construction.mjs'
import { installer, racine } from './installation.mjs'

installer({ tests: true, windows: true, paquet: 'windows' })
construireSiBesoin()
const vitest = join(racine, 'node_modules/vitest/vitest.mjs')
const args = [vitest, 'run', '--project', 'windows', ...process.argv.slice(2)]
process.exit(spawnSync(process.execPath, args, { cwd: racine, stdio: 'inherit' }).status ?? 1)
