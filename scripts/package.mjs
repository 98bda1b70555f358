/** `npm run package`: the Debian package for this processor, and the folder that the update site serves. */
import { join } from 'node:path'
import { construireSiBesoin } from './construction.mjs'
import { installer, racine } from './installation.mjs'

installer({ paquet: true })
construireSiBesoin()
const { runnerImport } = await import('vite')
await runnerImport(join(racine, 'scripts/package.ts'), { configFile: false, logLevel: 'error' })
