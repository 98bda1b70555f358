import { once } from 'node:events'
import { existsSync, readFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { expect, it, onTestFinished } from 'vitest'
import { creerDossierTest } from '../dossier'
import { demarrerProgramme } from '../programme'

const pages = fileURLToPath(new URL('page', import.meta.url))

it('keeps what the page wrote just before the end, and sends what it reports while it closes', async () => {
  const rapports: string[] = []
  const service = createServer(async (requete, reponse) => {
    rapports.push(Buffer.concat(await requete.toArray()).toString())
    setTimeout(() => reponse.end(), 300)
  }).listen(0, '127.0.0.1')
  await once(service, 'listening')
  onTestFinished(() => void service.close().closeAllConnections())

  const adresse = `http://127.0.0.1:${(service.address() as AddressInfo).port}`
  const programme = await demarrerProgramme({ pages, env: { VELMORA_API_URL: adresse } })
  const { page, dossier, bureau, processus } = programme
  await expect.poll(() => bureau.zone.aUneIcone()).toBe(true)
  await page.evaluate((dossier) => {
    addEventListener('pagehide', () => {
      void hostBridge.writeJsonFile(`${dossier}/exports/fin.json`, 'fermeture')
      const body = new TextEncoder().encode('session')
      void hostBridge.service.request({ service: 'api', path: '/', method: 'POST', body })
    })
    // On a slow computer the page is busy for a while before it goes on.
    const peiner = () => {
      const suite = performance.now() + 800
      while (performance.now() < suite);
    }
    void (async () => {
      await hostBridge.writeJsonFile(`${dossier}/1.json`, Array(100_000).fill('note'))
      peiner()
      const notes = await hostBridge.readJsonFile(`${dossier}/1.json`)
      peiner()
      await hostBridge.writeJsonFile(`${dossier}/2.json`, notes)
    })()
  }, dossier)

  await expect.poll(() => existsSync(join(dossier, '1.json')), { interval: 5 }).toBe(true)

  const fin = once(processus, 'exit')
  await bureau.zone.choisir('Quitter')
  expect(await fin).toEqual([0, null])
  expect(JSON.parse(await readFile(join(dossier, '2.json'), 'utf8'))).toHaveLength(100_000)
  expect(await readFile(join(dossier, 'exports/fin.json'), 'utf8')).toBe('"fermeture"')
  expect(rapports).toEqual(['session'])
})

it('reports no failure when it is ended before its first page is there', async () => {
  const fichierPid = join(await creerDossierTest(), 'pid')
  // The page waits for an answer that never comes.
  const site = createServer().listen(0, '127.0.0.1')
  site.once('request', () => process.kill(Number(readFileSync(fichierPid, 'utf8'))))
  await once(site, 'listening')
  onTestFinished(() => void site.close().closeAllConnections())

  const commande = ['sh', '-c', `echo $$ >${fichierPid}; exec '${process.execPath}' out/main/start.js`] as const
  const env = { DESKTOP_RENDERER_URL: `http://127.0.0.1:${(site.address() as AddressInfo).port}` }
  const echec = await demarrerProgramme({ commande, env }).catch((erreur: Error) => erreur.message)
  expect(echec).toContain('The program did not start')
  expect(echec).not.toContain('Velmora:')
})
