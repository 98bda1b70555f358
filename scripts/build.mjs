/** Builds the main process, the bridge script and the pages into out/. `node scripts/build.mjs [main|pages]` */
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { build } from 'vite'

const racine = fileURLToPath(new URL('..', import.meta.url))
const { dependencies } = JSON.parse(readFileSync(`${racine}/package.json`, 'utf8'))

/**
 * The main process, its helper for card readers and its threads on Windows: programs for Node.js, with the
 * `dependencies` left beside them. What else they import is built in: of a large package only what is needed.
 */
export const construirePrincipal = () =>
  build({
    configFile: false,
    root: racine,
    logLevel: 'warn',
    ssr: { noExternal: true, external: Object.keys(dependencies) },
    build: {
      ssr: true,
      outDir: 'out/main',
      emptyOutDir: true,
      target: 'node20',
      sourcemap: true,
      copyPublicDir: false,
      license: true,
      rollupOptions: {
        input: {
          start: 'main/start.ts',
          pcsc: 'main/reader/pcscProcess.ts',
          tray: 'main/desktop/windows/trayThread.ts',
          dialog: 'main/desktop/windows/dialogThread.ts',
        },
      },
    },
  })

/** The script that gives the pages `hostBridge`: one classic script, injected before any page script runs. */
export const construirePont = () =>
  build({
    configFile: false,
    root: racine,
    logLevel: 'warn',
    build: {
      lib: {
        entry: 'main/bridge/page/index.ts',
        formats: ['iife'],
        name: 'velmoraBridge',
        fileName: () => 'bridge.js',
      },
      outDir: 'out/main',
      emptyOutDir: false,
      target: 'chrome120',
      copyPublicDir: false,
    },
  })

export const construirePages = () =>
  build({ root: `${racine}/renderer`, configFile: `${racine}/vite.config.ts`, logLevel: 'warn' })

if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const [partie] = process.argv.slice(2)
  if (partie !== 'pages') {
    await construirePrincipal()
    await construirePont()
  }
  if (partie !== 'main') await construirePages()
}
