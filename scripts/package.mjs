/**
 * `npm run package`: the Debian package for this processor, and the folder that the update site serves; with `--windows`
 * the installer for Windows in its place.
 */
import { join } from 'node:path'
import { construireSiBesoin } from './construction.mjs'
import { installer, racine } from './installation.mjs'

const windows = process.argv.includes('--windows')
installer({ paquet: windows ? 'windows' : 'debian' })
construireSiBesoin()
const { runnerImport } = await import('vite')
await runnerImport(join(racine, windows ? 'scripts/package-windows.ts' : 'scripts/package.ts'), {
  configFile: false,
  logLevel: 'error',
})
