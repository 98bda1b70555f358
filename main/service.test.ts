import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { installerHostBridge } from '../test/hostBridge'

let recues: { methode?: string; url?: string; jeton?: string; corps: string }[]

beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
  recues = []
})

/** A service that answers as told, and the bridge that knows its address. */
async function ouvrirService(repondre: (requete: IncomingMessage, reponse: ServerResponse) => void, chemin = '') {
  const serveur = createServer(async (requete, reponse) => {
    const corps = Buffer.concat(await requete.toArray()).toString()
    recues.push({ methode: requete.method, url: requete.url, jeton: requete.headers.authorization, corps })
    repondre(requete, reponse)
  })
  await new Promise<void>((ecoute) => serveur.listen(0, '127.0.0.1', ecoute))
  onTestFinished(() => void serveur.close().closeAllConnections())
  const adresse = `http://127.0.0.1:${(serveur.address() as AddressInfo).port}`
  const { shell } = await installerHostBridge()
  Object.assign(shell.facts.environment, { VELMORA_API_URL: `${adresse}${chemin}` })
  return adresse
}

it('carries bytes both ways, and an error status is an answer', async () => {
  await ouvrirService((_requete, reponse) => reponse.writeHead(418, { 'X-Essai': 'oui' }).end(Buffer.from([0, 255])))
  const reponse = await hostBridge.service.request({
    service: 'api',
    path: '/api/sync?carte=1',
    method: 'PUT',
    headers: { Authorization: 'Bearer jeton' },
    body: new TextEncoder().encode('é'),
  })
  expect(recues).toEqual([{ methode: 'PUT', url: '/api/sync?carte=1', jeton: 'Bearer jeton', corps: 'é' }])
  expect(reponse).toMatchObject({ status: 418, headers: { 'x-essai': 'oui' }, body: new Uint8Array([0, 255]) })
})

it('follows a redirect within the service only', async () => {
  const adresse = await ouvrirService(({ url }, reponse) => {
    const suites: Record<string, string> = { '/api/a': '/api/b', '/api/c': '/prive', '/api/d': 'http://localhost/api/' }
    const suite = suites[url ?? '']
    reponse.writeHead(suite ? 302 : 200, suite ? { Location: suite } : {}).end(url)
  }, '/api')
  const lire = async (path: string, redirect?: 'error') =>
    new TextDecoder().decode((await hostBridge.service.request({ service: 'api', path, redirect })).body)
  expect(await lire('/a')).toBe('/api/b')
  await expect(lire('/a', 'error')).rejects.toThrow('Redirection refusée.')
  await expect(lire('/c')).rejects.toThrow(`${adresse}/prive`)
  await expect(lire('/d')).rejects.toThrow('http://localhost/api/')
  expect(recues.map(({ url }) => url)).toEqual(['/api/a', '/api/b', '/api/a', '/api/c', '/api/d'])
})

it.each(['@example.org/', '.example.org/', '/../prive', '\\..\\prive'])('refuses the path %s', async (path) => {
  await ouvrirService((_requete, reponse) => reponse.end(), '/api')
  await expect(hostBridge.service.request({ service: 'api', path })).rejects.toThrow()
  expect(recues).toEqual([])
})

it('says in words why there is no answer', async () => {
  await ouvrirService(() => {})
  const demander = (path: string) => hostBridge.service.request({ service: 'api', path, timeoutMs: 50 })
  await expect(demander('/')).rejects.toThrow('Le service de Velmora n’a pas répondu à temps.')
})
