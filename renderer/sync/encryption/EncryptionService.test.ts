import { beforeEach, expect, it } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../../test/hostBridge'
import { EncryptionService, SIGN_IN } from './EncryptionService'

const CLE = 'ItRH9y1XClYSLWzY3JRHHQeZdkGMAJ/1lLGum4mfXuo='
const JEAN = { email: 'Jean.Dupont@Example.org', userId: 'u1' }
const LEA = { email: 'lea@example.org', userId: 'u2' }
const octets = (base64: string) => Uint8Array.from(Buffer.from(base64, 'base64'))
const base64 = (longueur: number) => Buffer.alloc(longueur, 7).toString('base64')

let bridge: BridgeDeTest
let service: EncryptionService
beforeEach(async () => {
  bridge = await installerHostBridge()
  service = new EncryptionService()
})

const lire = async (slot: string) => JSON.parse((await hostBridge.credentials.get(slot)) ?? 'null')
const connecter = (compte: object) => hostBridge.credentials.set(SIGN_IN, JSON.stringify(compte))

it('derives the key that the mobile application derives, and reads what it sent', async () => {
  await service.unlockAccount('Velmora-2026!', JEAN)
  expect(await service.getExportableKey()).toBe(CLE)
  const envoye = octets('AAECAwQFBgcICQoLIROqRerILmst4UdVw/BPBDVzr5Jj9z6uHsw3fw9F50b3NjTjtOvYBAE8xCYcQoN0+4gp6Lm739A=')
  expect(await service.decryptData(envoye)).toBe('{"2026-01-05":[{"Activite":"Conduite"}]}')
  for (const i of [0, 12, envoye.length - 1]) {
    await expect(service.decryptData(envoye.with(i, envoye[i]! ^ 1))).rejects.toThrow()
  }
  await expect(service.decryptData(new Uint8Array(11))).rejects.toThrow('INVALID_ENCRYPTED_DATA_TOO_SHORT')
})

it('keeps the key of an account when its password changes, and finds it again by its user id', async () => {
  await service.unlockAccount('Velmora-2026!', { email: JEAN.email })
  await service.clearKey()
  expect(await service.getExportableKey()).toBeNull()
  await service.unlockAccount('un autre mot de passe', JEAN)
  expect(await service.getExportableKey()).toBe(CLE)
  expect(await lire('velmora_e2e_account_keys_v1')).toEqual({
    'id:u1': { email: 'jean.dupont@example.org', userId: 'u1', key: CLE },
  })
})

it.each([
  { saisie: ` ${CLE.slice(0, 20)}\n${CLE.slice(20).replace('=', ' ')}`, prise: true, cle: CLE },
  { saisie: `CLÉ : ${CLE.slice(0, -1)}`, prise: true, cle: CLE },
  { saisie: `VELMORA (E2EE) ID: ${JEAN.email} CLE: ${CLE} ATTENTION: Gardez ce fichier.`, prise: true, cle: CLE },
  { saisie: `CLE: A${CLE}`, prise: false },
  { saisie: base64(31), prise: false },
  { saisie: base64(33), prise: false },
  { saisie: `${CLE.slice(0, 20)}-${CLE.slice(21)}`, prise: false },
  { saisie: `${CLE.slice(0, 20)}=${CLE.slice(21)}`, prise: false },
])('takes a typed key only when it is one: $saisie', async ({ saisie, prise, cle }) => {
  expect(await service.importKey(CLE)).toBe(false)
  await connecter(JEAN)
  await service.unlockAccount('autre', JEAN)
  const avant = await service.getExportableKey()
  expect(await service.importKey(saisie)).toBe(prise)
  expect(await service.getExportableKey()).toBe(cle ?? avant)
})

it('still reads with the keys that an import replaced', async () => {
  await connecter(JEAN)
  await service.unlockAccount('nouveau', JEAN)
  const avant = new Uint8Array(await (await service.encryptData('avant')).arrayBuffer())
  await service.importKey(CLE)
  await expect(service.decryptData(avant, JEAN)).rejects.toThrow()
  expect(new TextDecoder().decode((await service.decryptWithFormerKeys(avant, JEAN))!)).toBe('avant')
  expect(await service.decryptWithFormerKeys(avant.with(20, avant[20]! ^ 1), JEAN)).toBeNull()
})

it('never encrypts with the key of another account', async () => {
  await expect(service.encryptData('texte')).rejects.toThrow('EARLY_ENCRYPTION_CALL_NO_KEY')
  await connecter(JEAN)
  await service.unlockAccount('mot de passe', JEAN)
  await connecter(LEA)
  await expect(service.encryptData('texte', LEA)).rejects.toThrow('ENCRYPTION_ACCOUNT_MISMATCH')
  await expect(service.encryptData('texte', JEAN)).rejects.toThrow('ENCRYPTION_ACCOUNT_MISMATCH')
  expect(await service.loadKey()).toBe(false)
  await connecter(JEAN)
  expect(await Promise.all([service.loadKey(), service.loadKey()])).toEqual([true, true])
  expect((await service.encryptData('texte', JEAN)).size).toBe(12 + 5 + 16)
})

it('files the only key of an earlier version under its account, or aside', async () => {
  await hostBridge.credentials.set('velmora_e2e_key', CLE)
  await service.clearKey()
  expect(await hostBridge.credentials.get('velmora_e2e_legacy_unassigned')).toBe(CLE)
  await hostBridge.credentials.set('velmora_e2e_key', CLE)
  await connecter(JEAN)
  expect(await service.loadKey()).toBe(true)
  expect(await service.getExportableKey()).toBe(CLE)
})

it('keeps the former key when the store refuses a part of the new one', async () => {
  await connecter(JEAN)
  await service.unlockAccount('mot de passe', JEAN)
  const slots = ['velmora_e2e_key', 'velmora_e2e_key_owner', 'velmora_e2e_account_keys_v1']
  const contenu = () => Promise.all(slots.map((slot) => hostBridge.credentials.get(slot)))
  const avant = await contenu()
  for (const slot of slots) {
    bridge.echouer('credentials:set', slot)
    expect(await service.importKey(CLE)).toBe(false)
    expect(await contenu()).toEqual(avant)
  }
})
