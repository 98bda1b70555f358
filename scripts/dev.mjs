/** `npm run dev`: the program, with pages that reload as one edits them. */
import { join } from 'node:path'
import { createServer } from 'vite'
import { construirePont, construirePrincipal } from './build.mjs'
import { racine } from './installation.mjs'
import { ouvrirProgramme } from './ouverture.mjs'

await construirePrincipal()
await construirePont()
const serveur = await createServer({ root: join(racine, 'renderer'), configFile: join(racine, 'vite.config.ts') })
await serveur.listen()
ouvrirProgramme({ ...process.env, DESKTOP_RENDERER_URL: serveur.resolvedUrls.local[0] })
