import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { racine } from './installation.mjs'

/** Opens the built program. Neither it nor this process outlives the other. */
export function ouvrirProgramme(env = process.env) {
  const start = join(racine, 'out/main/start.js')
  const programme = spawn(process.execPath, ['--enable-source-maps', start], { env, stdio: 'inherit' })
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => programme.kill(signal))
  programme.on('exit', (code) => process.exit(code ?? 1))
}
