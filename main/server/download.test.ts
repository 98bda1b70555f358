import { once } from 'node:events'
import { readdir, readFile } from 'node:fs/promises'
import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { beforeEach, expect, it, onTestFinished } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { downloadFile } from './download'

let dossier: string
beforeEach(async () => {
  dossier = await creerDossierTest()
})

async function servir(repondre: (reponse: ServerResponse) => void): Promise<string> {
  const serveur = createServer((_requete, reponse) => repondre(reponse)).listen(0, '127.0.0.1')
  await once(serveur, 'listening')
  onTestFinished(() => {
    serveur.closeAllConnections()
    serveur.close()
  })
  return `http://127.0.0.1:${(serveur.address() as AddressInfo).port}/paquet`
}

it('stores a whole file, with its digests, and tells how far it is', async () => {
  const progres: number[][] = []
  const adresse = await servir((reponse) => reponse.writeHead(200, { 'content-length': 3 }).end('abc'))
  const recu = await downloadFile(adresse, join(dossier, 'a'), { onProgress: (...etat) => progres.push(etat) })
  expect(await readFile(join(dossier, 'a'), 'utf8')).toBe('abc')
  expect(recu).toMatchObject({
    size: 3,
    sha256Hex: 'ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad',
  })
  expect(progres.at(-1)).toEqual([3, 3])
})

it.each([
  { cas: 'an error page', repondre: (r: ServerResponse) => r.writeHead(404).end('<h1>404</h1>') },
  {
    cas: 'a broken line',
    repondre: (r: ServerResponse) => r.writeHead(200, { 'content-length': 9 }).write('abc', () => r.destroy()),
  },
  { cas: 'more than was promised', repondre: (r: ServerResponse) => r.writeHead(200).end('a'.repeat(11)) },
  { cas: 'silence after the first bytes', repondre: (r: ServerResponse) => r.writeHead(200).write('abc') },
])('fails and leaves nothing behind: $cas', async ({ repondre }) => {
  const adresse = await servir(repondre)
  await expect(downloadFile(adresse, join(dossier, 'a'), { idleLimitMs: 300, maxSize: 10 })).rejects.toThrow()
  expect(await readdir(dossier)).toEqual([])
})
