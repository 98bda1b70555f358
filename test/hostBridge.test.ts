import { readFile } from 'node:fs/promises'
import { expect, it } from 'vitest'
import { installerHostBridge } from './hostBridge'

it('keeps what the pages write, and fails when it was told to', async () => {
  const bridge = await installerHostBridge()
  const fichier = `${bridge.dossier}/exports/notes.json`
  await hostBridge.writeJsonFile(fichier, { b: 1, a: undefined, quand: new Date(0) })
  expect(await readFile(fichier, 'utf8')).toBe('{\n  "b": 1,\n  "quand": "1970-01-01T00:00:00.000Z"\n}')

  bridge.echouer('read-json-file', fichier, 'Lecture impossible')
  await expect(hostBridge.readJsonFile(fichier)).rejects.toThrow('Lecture impossible')
  expect(await hostBridge.readJsonFile(fichier)).toEqual({ b: 1, quand: '1970-01-01T00:00:00.000Z' })
})

it('hands bytes over as bytes', async () => {
  const { dossier } = await installerHostBridge()
  await hostBridge.writeBinaryFile(`${dossier}/carte.c1b`, [0, 255, 128])
  const octets = await hostBridge.readBinaryFile(`${dossier}/carte.c1b`)
  expect(octets.constructor).toBe(Uint8Array)
  expect([...octets]).toEqual([0, 255, 128])
})
