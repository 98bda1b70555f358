import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'
import { disponible } from './order'

let bridge: BridgeDeTest
const chemin = (...parties: string[]) => join(bridge.dossier, ...parties)

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  bridge = await installerHostBridge()
})

describe('bytes', () => {
  it('come back as they were written; a missing file is told by its path', async () => {
    await hostBridge.writeBinaryFile(chemin('a.bin'), [0, 255, 128])
    expect([...(await hostBridge.readBinaryFile(chemin('a.bin')))]).toEqual([0, 255, 128])
    await expect(hostBridge.readBinaryFile(chemin('b.bin'))).rejects.toThrow(`File not found: ${chemin('b.bin')}`)
  })

  it('that cannot be written leave nothing behind', async () => {
    await mkdir(chemin('rapport.pdf'))
    await expect(hostBridge.writeBinaryFile(chemin('rapport.pdf'), [1])).rejects.toThrow('EISDIR')
    expect(await readdir(bridge.dossier)).toEqual(['rapport.pdf'])
  })

  it('make the folder of a new driver, and no other', async () => {
    const archive = chemin('exports', 'TEST0000000012', 'lecture_brute_1.velmoraw')
    await hostBridge.writeBinaryFile(archive, new Uint8Array(3))
    expect(await readFile(archive)).toHaveLength(3)
    await expect(hostBridge.writeBinaryFile(chemin('exports-2', 'a.bin'), [1])).rejects.toThrow('ENOENT')
  })
})

describe('copies', () => {
  it.each([true, false])('replace the destination and make its folder (atomic: %s)', async (atomique) => {
    await writeFile(chemin('a.json'), 'nouveau')
    await mkdir(chemin('copie'))
    await writeFile(chemin('copie', 'a.json'), 'plus ancien et plus long')
    await hostBridge.copyFile(chemin('a.json'), chemin('copie', 'a.json'), atomique)
    await hostBridge.copyFile(chemin('a.json'), chemin('autre', 'a.json'), atomique)
    expect(await readFile(chemin('copie', 'a.json'), 'utf8')).toBe('nouveau')
    expect(await readdir(chemin('autre'))).toEqual(['a.json'])
  })

  it('leave the destination as it was when the source is missing', async () => {
    await writeFile(chemin('a.json'), 'ancien')
    await expect(hostBridge.copyFile(chemin('rien.json'), chemin('a.json'), true)).rejects.toThrow('ENOENT')
    expect(await readFile(chemin('a.json'), 'utf8')).toBe('ancien')
    expect(await readdir(bridge.dossier)).toEqual(['a.json'])
  })
})

it('deletes a file with one request, a whole folder only with the other', async () => {
  await hostBridge.writeJsonFile(chemin('dossier', 'a.json'), 1)
  expect(await hostBridge.deleteFile(chemin('dossier'))).toBe(false)
  expect(await hostBridge.deleteFile(chemin('dossier', 'a.json'))).toBe(true)
  expect(await hostBridge.deleteFile(chemin('dossier', 'a.json'))).toBe(false)
  expect(await hostBridge.checkPathExists(chemin('dossier'))).toBe(true)
  expect(await hostBridge.deletePath(chemin('dossier'))).toBe(true)
  expect(await hostBridge.deletePath(chemin('dossier'))).toBe(false)
})

it.each([
  { motif: 'activites_traitees_*.json', attendus: ['activites_traitees_1.json'] },
  { motif: 'a?.(1)+', attendus: ['ab.(1)+'] },
  { motif: '*.JSON', attendus: [] },
  { motif: 'brut*', attendus: [] },
])('lists the files that match $motif', async ({ motif, attendus }) => {
  const fichiers = ['activites_traitees_1.json', 'activites_traitees_1.json.bak', '.activites_traitees_1.json.x.tmp']
  for (const fichier of [...fichiers, 'ab.(1)+', 'a.(1)+']) await writeFile(chemin(fichier), '')
  await mkdir(chemin('brut'))
  expect(await hostBridge.listFiles(bridge.dossier, motif)).toEqual(attendus)
})

it('tells folders from files, and a missing folder from neither', async () => {
  await hostBridge.writeJsonFile(chemin('dossier', 'a.json'), 1)
  expect(await hostBridge.readDirectory(bridge.dossier)).toEqual([
    { name: 'dossier', isDirectory: true, path: chemin('dossier') },
  ])
  expect(await hostBridge.readDirectory(chemin('rien'))).toEqual([])
  expect(await hostBridge.listFiles(chemin('rien'), '*')).toEqual([])
})

it('tells a file that was written again from one that was not', async () => {
  const ecrire = () => hostBridge.writeJsonFile(chemin('a.json'), 1)
  const readVersion = async () => (await hostBridge.readDirectory(bridge.dossier))[0]?.version
  await ecrire()
  const version = await readVersion()
  expect(version).toBeTruthy()
  expect(await readVersion()).toBe(version)
  await ecrire()
  expect(await readVersion()).not.toBe(version)
})

it.each([
  { canal: 'write-json-file', args: ['a.json', 1], compte: true },
  { canal: 'copy-file', args: ['a.json', 'b.json'], compte: true },
  { canal: 'delete-file', args: ['a.json'], compte: true },
  { canal: 'delete-path', args: ['a.json'], compte: true },
  { canal: 'write-binary-file', args: ['a.json', [1]], compte: false },
  { canal: 'read-json-file', args: ['a.json'], compte: false },
])('a history repair waits for a running $canal: $compte', async ({ canal, args, compte }) => {
  await hostBridge.writeJsonFile(chemin('a.json'), 0)
  const requete = bridge.shell.window.request(
    canal,
    args.map((arg) => (typeof arg === 'string' ? chemin(arg) : arg)),
  )
  if (compte) expect(disponible).toThrow('Une écriture est en cours. Réessayez après la lecture ou la synchronisation.')
  else expect(disponible).not.toThrow()
  await requete
  expect(disponible).not.toThrow()
})
