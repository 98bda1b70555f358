/*
 * Sends requests through `fetchService` to a small local server and checks both ends: what the
 * server received, and the `Response` rebuilt from the bridge's answer.
 */
import { expect, it } from 'vitest'
import { ouvrirService } from '../../test/service'
import { fetchService } from './fetchService'

it('answers as fetch does', async () => {
  const { recues } = await ouvrirService((_requete, reponse) =>
    reponse.writeHead(201, { 'Content-Type': 'application/json' }).end('{"id":"é"}'),
  )
  const headers = { 'Content-Type': 'application/json' }
  const reponse = await fetchService('api', '/api/x', { method: 'POST', headers, body: '{"a":1}' })
  expect([reponse.ok, reponse.status, reponse.headers.get('content-type')]).toEqual([true, 201, 'application/json'])
  expect(await reponse.json()).toEqual({ id: 'é' })
  expect(recues[0]).toMatchObject({
    methode: 'POST',
    corps: '{"a":1}',
    entetes: { 'content-type': 'application/json' },
  })
})

it('sends a form with its files', async () => {
  const { recues } = await ouvrirService((_requete, reponse) => reponse.writeHead(204).end())
  const body = new FormData()
  body.append('fichier', new Blob(['contenu']), 'a.txt')
  // A `Response` with status 204 may not have a body, not even an empty one, so the constructor
  // would throw if `fetchService` did not pass null.
  expect((await fetchService('site', '/', { method: 'POST', body })).status).toBe(204)
  const marque = recues[0]?.entetes['content-type']?.split('boundary=')[1]
  expect(marque).toBeTruthy()
  expect(recues[0]?.corps).toContain(`--${marque}\r\nContent-Disposition: form-data; name="fichier"; filename="a.txt"`)
})

it('gives up when its caller does', async () => {
  await ouvrirService(() => {})
  // The server stays silent, so the rejection comes from `untilAborted`, which passes on the
  // signal's own reason, here a `TimeoutError`.
  const demande = fetchService('api', '/', { signal: AbortSignal.timeout(30) })
  await expect(demande).rejects.toMatchObject({ name: 'TimeoutError' })
})
