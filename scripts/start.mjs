/** `npm start`: installs what is missing, builds what is out of date, opens the program. */
import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { construireSiBesoin } from './construction.mjs'
import { arreter, installer, racine } from './installation.mjs'

if (!process.env.DISPLAY) arreter('Velmora needs a graphical desktop: no display was found (DISPLAY is not set).')
installer()
construireSiBesoin()

const programme = spawn(process.execPath, ['--enable-source-maps', join(racine, 'out/main/start.js')], {
  stdio: 'inherit',
})
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => programme.kill(signal))
programme.on('exit', (code) => process.exit(code ?? 1))
