/*
 * Runs the ban lists end to end: the test service offers digests, a sync stores them in files of
 * the bridge's folder, and `isBanned` is then asked about plain numbers. Most cases sync twice,
 * first with a good answer and then with a bad or different one, to see which list survives.
 */
import { createHash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { beforeEach, expect, it } from 'vitest'
import type { BridgeDeTest } from '../../../test/hostBridge'
import { installerService } from '../../../test/service/installerService'
import type { ServiceVelmora } from '../../../test/service/ServiceVelmora'
import { SecurityService } from './SecurityService'

let bridge: BridgeDeTest
let service: ServiceVelmora

beforeEach(async () => {
  ;({ bridge, service } = await installerService())
})

const empreinte = (texte: string) => createHash('sha256').update(texte).digest('hex')
const bannir = (texte: string, publicMessage?: string) => ({ hash: empreinte(texte), publicMessage })

it('finds banned cards and installations, the card first, also without the service', async () => {
  service.etat.cartesBannies = [bannir('TEST0000000012', 'Carte refusée — Zażółć 🚫')]
  service.etat.installationsBannies = [bannir('a1b2', 'Installation')]
  await SecurityService.initialize()
  await service.disparaitre()
  await SecurityService.syncWithRemote()

  expect((await SecurityService.isBanned('TEST0000000012', 'a1b2'))?.publicMessage).toBe('Carte refusée — Zażółć 🚫')
  // The lower-case card number has another digest and misses the card list. The installation
  // number is trimmed and lower-cased first, so ' A1B2 ' is looked up as 'a1b2'.
  expect((await SecurityService.isBanned('test0000000012', ' A1B2 '))?.publicMessage).toBe('Installation')
  expect(await SecurityService.isBanned(null, null)).toBeNull()
  expect(readFileSync(join(bridge.dossier, 'sys_data.bin'), 'utf8')).not.toContain(empreinte('TEST0000000012'))
})

it.each([
  { cas: 'an empty list lifts the ban', reponse: [], banni: false },
  { cas: 'an answer that is no list changes nothing', reponse: { error: 'x' }, banni: true },
])('$cas', async ({ reponse, banni }) => {
  service.etat.cartesBannies = [bannir('C')]
  await SecurityService.syncWithRemote()
  // Both answers arrive with a good status; what separates them is `Array.isArray`, which lets an
  // empty list overwrite the stored one.
  Object.assign(service.etat, { cartesBannies: reponse })
  await SecurityService.syncWithRemote()
  expect((await SecurityService.isBanned('C', null)) !== null).toBe(banni)
})

it('keeps the list of a service that answers with an error, and takes the other', async () => {
  service.etat.cartesBannies = [bannir('C')]
  await SecurityService.syncWithRemote()
  service.etat = { cartesBannies: [], installationsBannies: [bannir('i')] }
  // The service's card list is now empty, so 'C' can still be banned here through the stored file
  // alone.
  service.humeurs['GET /api/security/banned-cards'] = { statut: 500 }
  await SecurityService.syncWithRemote()
  expect([await SecurityService.isBanned('C', null), await SecurityService.isBanned(null, 'i')]).not.toContain(null)
})

it('does not wait for ever for an answer that has begun', async () => {
  service.etat.cartesBannies = [bannir('C')]
  await SecurityService.syncWithRemote()
  service.humeur = { muet: true }
  // The limit is what remains of 2000 ms since the page's time origin, but at least 1000 ms: at
  // 300 ms it is 1700, at 5000 ms it is 1000.
  await SecurityService.initialize()
  expect(await SecurityService.isBanned('C', null)).not.toBeNull()
})
