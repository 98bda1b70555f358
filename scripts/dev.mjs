/** `npm run dev`: the program, with pages that reload as one edits them. */
import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { createServer } from 'vite'
import { construirePont, construirePrincipal } from './build.mjs'
import { racine } from './installation.mjs'

await construirePrincipal()
await construirePont()
const serveur = await createServer({ root: join(racine, 'renderer'), configFile: join(racine, 'vite.config.ts') })
await serveur.listen()

const DESKTOP_RENDERER_URL = serveur.resolvedUrls.local[0]
const programme = spawn(process.execPath, [join(racine, 'out/main/start.js')], {
  stdio: 'inherit',
  env: { ...process.env, DESKTOP_RENDERER_URL },
})
programme.once('exit', (code) => process.exit(code ?? 1))
