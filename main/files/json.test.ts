import { spawn } from 'node:child_process'
import type * as disque from 'node:fs/promises'
import { readdir, readFile, rename, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { build } from 'vite'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'

vi.mock('node:fs/promises', async (importOriginal) => {
  const original = await importOriginal<typeof disque>()
  return { ...original, rename: vi.fn(original.rename) }
})

let bridge: BridgeDeTest
const chemin = (...parties: string[]) => join(bridge.dossier, ...parties)

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  bridge = await installerHostBridge()
})

it('are written with two spaces, accents as they are, and no final line break', async () => {
  await hostBridge.writeJsonFile(chemin('nouveau', 'é.json'), { a: 'é' })
  expect((await readFile(chemin('nouveau', 'é.json'))).toString('hex')).toBe('7b0a20202261223a2022c3a9220a7d')
})

it.each([
  {
    cas: 'a byte-order mark',
    contenu: Buffer.from('efbbbf7b7d', 'hex'),
    echec: /^JSON invalide : .*a\.json \(5 octets\)$/,
  },
  { cas: 'a cut text', contenu: '{"é', echec: /^JSON invalide : .*a\.json \(4 octets\)$/ },
  {
    cas: 'a long cut text',
    contenu: `["${'é'.repeat(1e6)}"`,
    echec: /^JSON invalide : .*a\.json \(2000003 octets\)$/,
  },
])('$cas is refused', async ({ contenu, echec }) => {
  await writeFile(chemin('a.json'), contenu)
  await expect(hostBridge.readJsonFile(chemin('a.json'))).rejects.toThrow(echec)
})

it('a missing file and one that holds null read alike, a folder does not', async () => {
  await writeFile(chemin('null.json'), 'null')
  expect(await hostBridge.readJsonFile(chemin('null.json'))).toBeNull()
  expect(await hostBridge.readJsonFile(chemin('rien.json'))).toBeNull()
  await expect(hostBridge.readJsonFile(bridge.dossier)).rejects.toThrow(`Lecture JSON impossible : ${bridge.dossier}`)
})

it('each read answers the write before it, whatever failed in between', async () => {
  const lectures: Promise<unknown>[] = []
  for (let i = 0; i < 50; i++) {
    void hostBridge.writeJsonFile(chemin('a.json'), { i, texte: 'x'.repeat(i * 100) })
    void hostBridge.writeJsonFile(chemin('a.json'), undefined).catch(() => {})
    lectures.push(hostBridge.readJsonFile(chemin('a.json')))
  }
  expect((await Promise.all(lectures)).map((lu) => (lu as { i: number }).i)).toEqual(lectures.map((_, i) => i))
  expect(await readdir(bridge.dossier)).toEqual(['a.json'])
})

it('a value without JSON form is refused', async () => {
  await expect(hostBridge.writeJsonFile(chemin('a.json'), undefined)).rejects.toThrow(
    `Valeur JSON non sérialisable : ${chemin('a.json')}`,
  )
})

describe('when the file cannot be put in place', () => {
  const echecsRename = (code: string, fois: number) => {
    for (let i = 0; i < fois; i++) vi.mocked(rename).mockRejectedValueOnce(Object.assign(new Error(code), { code }))
  }

  it.each([
    { code: 'EBUSY', fois: 2, contenu: 'nouveau', attenteMs: 30 },
    { code: 'EPERM', fois: 7, contenu: 'ancien', attenteMs: 630 },
    { code: 'ENOSPC', fois: 1, contenu: 'ancien', attenteMs: 0 },
  ])('$code, $fois times: the $contenu content stands', async ({ code, fois, contenu, attenteMs }) => {
    await hostBridge.writeJsonFile(chemin('a.json'), 'ancien')
    echecsRename(code, fois)
    const debut = performance.now()
    const ecriture = hostBridge.writeJsonFile(chemin('a.json'), 'nouveau')
    if (contenu === 'nouveau') expect(await ecriture).toBe(true)
    else await expect(ecriture).rejects.toThrow(code)
    expect(performance.now() - debut).toBeGreaterThanOrEqual(attenteMs)
    expect(await hostBridge.readJsonFile(chemin('a.json'))).toBe(contenu)
    expect(await readdir(bridge.dossier)).toEqual(['a.json'])
  })
})

it('a process killed in the middle of its writes leaves every file whole', async () => {
  const programme = chemin('ecrivain.mjs')
  await build({
    configFile: false,
    logLevel: 'silent',
    build: {
      ssr: join(import.meta.dirname, 'json.ts'),
      outDir: bridge.dossier,
      emptyOutDir: false,
      copyPublicDir: false,
      rollupOptions: { output: { entryFileNames: 'json.mjs' } },
    },
  })
  await writeFile(
    programme,
    `import { ecrireJsonAtomique } from './json.mjs'
     const ecrire = (i) => ecrireJsonAtomique(import.meta.dirname + '/' + (i % 5) + '.json', contenu(i))
     const contenu = (i) => ({ debut: i, texte: 'é'.repeat((i % 100) * 50), fin: i })
     for (let i = 0; i < 10_000; i += 5) await Promise.all([0, 1, 2, 3, 4].map((j) => ecrire(i + j)))`,
  )
  const processus = spawn(process.execPath, [programme], { stdio: 'inherit' })
  const fini = new Promise((resoudre) => processus.once('exit', (_code, signal) => resoudre(signal)))
  while ((await hostBridge.listFiles(bridge.dossier, '?.json')).length < 5) await attendre(5)
  await attendre(50)
  processus.kill('SIGKILL')
  expect(await fini).toBe('SIGKILL')

  for (const fichier of await hostBridge.listFiles(bridge.dossier, '?.json')) {
    const { debut, texte, fin } = JSON.parse(await readFile(chemin(fichier), 'utf8'))
    expect([fin, texte.length]).toEqual([debut, (debut % 100) * 50])
  }
})
