/** Runs a TypeScript script of this repository: node scripts/run.mjs scripts/NAME.ts [argument …] */
import { resolve } from 'node:path'
import { runnerImport } from 'vite'

process.env.TZ ??= 'Europe/Paris'
process.argv.splice(1, 1)
await runnerImport(resolve(process.argv[1]), { configFile: false, logLevel: 'error' })
