/** Type-checks each folder with its own platform's types. */
import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const racine = fileURLToPath(new URL('..', import.meta.url))
const tsc = join(racine, 'node_modules/typescript/bin/tsc')

const resultats = await Promise.all(
  ['shared', 'main', 'main/bridge/page', 'renderer', 'test'].map(
    (projet) =>
      new Promise((resoudre) => {
        spawn(process.execPath, [tsc, '-p', projet, '--pretty'], { cwd: racine, stdio: 'inherit' }).on('exit', resoudre)
      }),
  ),
)
process.exit(resultats.some((code) => code !== 0) ? 1 : 0)
