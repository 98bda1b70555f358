/** Builds the main process, the bridge script and the pages into out/. `node scripts/build.mjs [main|pages]` */
import { fileURLToPath } from 'node:url'
import { build } from 'vite'

const racine = fileURLToPath(new URL('..', import.meta.url))

/** The main process and its helper for card readers: programs for Node.js, with the packages left beside them. */
export const construirePrincipal = () =>
  build({
    configFile: false,
    root: racine,
    logLevel: 'warn',
    build: {
      ssr: true,
      outDir: 'out/main',
      emptyOutDir: true,
      target: 'node20',
      sourcemap: true,
      copyPublicDir: false,
      rollupOptions: { input: { start: 'main/start.ts', pcsc: 'main/reader/pcscProcess.ts' } },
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
