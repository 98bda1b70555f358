import { beforeEach, expect, it, vi } from 'vitest'
import { ouvrirService } from '../../test/service'

beforeEach(() => void vi.spyOn(console, 'warn').mockReturnValue())

it('carries bytes both ways, and an error status is an answer', async () => {
  const { recues } = await ouvrirService((_requete, reponse) =>
    reponse.writeHead(418, { 'X-Essai': 'oui' }).end(Buffer.from([0, 255])),
  )
  const reponse = await hostBridge.service.request({
    service: 'api',
    path: '/api/sync?carte=1',
    method: 'PUT',
    headers: { Authorization: 'Bearer jeton' },
    body: new TextEncoder().encode('é'),
  })
  expect(recues).toMatchObject([{ methode: 'PUT', url: '/api/sync?carte=1', corps: 'é' }])
  expect(recues[0]?.entetes.authorization).toBe('Bearer jeton')
  expect(reponse).toMatchObject({ status: 418, headers: { 'x-essai': 'oui' }, body: new Uint8Array([0, 255]) })
})

it('follows a redirect within the service only', async () => {
  const { adresse, recues } = await ouvrirService(({ url }, reponse) => {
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
  const { recues } = await ouvrirService(undefined, '/api')
  await expect(hostBridge.service.request({ service: 'api', path })).rejects.toThrow()
  expect(recues).toEqual([])
})

it('says in words why there is no answer', async () => {
  await ouvrirService(() => {})
  const demander = (path: string) => hostBridge.service.request({ service: 'api', path, timeoutMs: 50 })
  await expect(demander('/')).rejects.toThrow('Le service de Velmora n’a pas répondu à temps.')
})

it('gives up an answer that never ends', async () => {
  const bloc = Buffer.alloc(2 ** 24)
  await ouvrirService((_requete, reponse) => {
    const continuer = () => void reponse.write(bloc, (echec) => echec ?? continuer())
    continuer()
  })
  await expect(hostBridge.service.request({ service: 'api', path: '/' })).rejects.toThrow('injoignable')
})
