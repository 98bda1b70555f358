/** `npm run demo`: the program on fresh data, with a card reader and a test card that nobody has to own. */
import { join } from 'node:path'
import { construireSiBesoin } from './construction.mjs'
import { installer, racine } from './installation.mjs'

installer({ tests: true })
construireSiBesoin()
const { runnerImport } = await import('vite')
await runnerImport(join(racine, 'scripts/demo.ts'), { configFile: false, logLevel: 'error' })
