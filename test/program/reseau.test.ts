import { once } from 'node:events'
import { mkdir, readFile, writeFile } from 'node:fs/promises'
import * as http from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import { expect, it, onTestFinished } from 'vitest'
import { findChromium } from '../../main/desktop/chromium/chromium'
import { ADRESSES, FONDS } from '../../shared/adresses'
import { creerDossierTest } from '../dossier'
import { demarrerProgramme } from '../programme'

/** Within these first seconds a browser looks for its maker. */
const ECOUTE_MS = 4000
/** The developer's own proxy must not hide whom the program looks for. */
const SANS_PROXY = { https_proxy: '', HTTPS_PROXY: '', all_proxy: '', ALL_PROXY: '' }
const TUILES = new URL(FONDS.clair)

const demanderUneTuile = (page: Page) =>
  page.evaluate(
    (adresse) => {
      new Image().src = adresse
    },
    FONDS.clair.replace(/\{.\}/g, '0'),
  )

it('looks for nobody on the network but the map’s tiles', async () => {
  const dossier = await creerDossierTest()
  const [chromium, journal] = [join(dossier, 'chromium'), join(dossier, 'journal.json')]
  const script = `#!/bin/sh\nexec '${findChromium(process.env)}' '--log-net-log=${journal}' "$@"\n`
  await writeFile(chromium, script, { mode: 0o755 })
  const { page, arreter } = await demarrerProgramme({ env: { ...SANS_PROXY, VELMORA_CHROMIUM: chromium } })
  await demanderUneTuile(page)
  await attendre(ECOUTE_MS)
  await arreter()

  const recherches = (await readFile(journal, 'utf8')).matchAll(/"dns_query_types":\[[^\]]*\],"host":"([^"]*)"/g)
  expect([...new Set(Array.from(recherches, ([, hote]) => hote))]).toEqual([TUILES.origin])
})

/** Older versions of Node.js know no proxy. */
const SERVICE = 'setGlobalProxyFromEnv' in http ? [`${new URL(ADRESSES.api).hostname}:443`] : []

it.each([
  { cas: 'the environment', env: (port: number) => ({ https_proxy: `http://paul:secret@127.0.0.1:${port}` }) },
  { cas: 'the desktop’s settings', env: ecrireReglagesDuBureau },
])('reaches the tiles and our service through the company’s proxy, as $cas names it', async ({ env }) => {
  const demandes = new Set<string>()
  const proxy = http.createServer().listen(0, '127.0.0.1')
  proxy.on('connect', ({ url }, connexion) => {
    demandes.add(url ?? '')
    connexion.end()
  })
  await once(proxy, 'listening')
  onTestFinished(() => void proxy.close())
  const { port } = proxy.address() as AddressInfo
  const { page } = await demarrerProgramme({ env: { ...SANS_PROXY, ...(await env(port)) } })
  await demanderUneTuile(page)
  await expect.poll(() => demandes).toEqual(new Set([`${TUILES.hostname}:443`, ...SERVICE]))
})

async function ecrireReglagesDuBureau(port: number) {
  const dossier = await creerDossierTest()
  await mkdir(join(dossier, 'glib-2.0/settings'), { recursive: true })
  const reglages = `[system/proxy]\nmode='manual'\n[system/proxy/https]\nhost='127.0.0.1'\nport=${port}\n`
  await writeFile(join(dossier, 'glib-2.0/settings/keyfile'), reglages)
  return { GSETTINGS_BACKEND: 'keyfile', XDG_CONFIG_HOME: dossier }
}
