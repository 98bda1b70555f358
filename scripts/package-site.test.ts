import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { version } from '../package.json'
import { construireUpdateInfo } from '../renderer/updates/feed'
import { creerDossierTest } from '../test/dossier'
import { publier } from './package-site'

it.each([
  { cas: 'this version', avant: version, cles: ['linux_autre_deb', `linux_${process.arch}_deb`] },
  { cas: 'an earlier version', avant: '1.0.0', cles: [`linux_${process.arch}_deb`] },
])('a package joins what the feed has of $cas, and of other systems', async ({ avant, cles }) => {
  const dossier = await creerDossierTest()
  const paquet = join(dossier, 'a.deb')
  await writeFile(paquet, 'abc')
  const feed = join(dossier, 'site/update_desktop.json')
  await mkdir(join(dossier, 'site'))
  const desktop_linux = { version: avant, downloadUrls: { linux_autre_deb: 'https://a.example/b' } }
  await writeFile(feed, JSON.stringify({ desktop_mac: { version: '1.0.1' }, desktop_linux }))

  await publier({ fichier: paquet, platform: 'linux', arch: process.arch }, join(dossier, 'site'))
  const publie = JSON.parse(await readFile(feed, 'utf8'))
  expect(publie.desktop_mac).toEqual({ version: '1.0.1' })
  expect(publie.desktop_linux.version).toBe(version)
  expect(Object.keys(publie.desktop_linux.downloadUrls)).toEqual(cles)
  expect(await readFile(join(dossier, 'site/updates/a.deb'), 'utf8')).toBe('abc')
})

it.each([
  { cas: 'the first version', avant: undefined, hotUpdate: true },
  { cas: 'a version with the same Node.js', avant: { version: '1.0.0', node: '24.1.0' }, hotUpdate: true },
  { cas: 'a version with another Node.js', avant: { version: '1.0.0', node: '24.0.0' }, hotUpdate: false },
  { cas: 'the same version again, which had another Node.js', avant: { version, node: '24.1.0' }, hotUpdate: false },
  {
    cas: 'a version with the same Node.js, to a driver who has skipped that one',
    avant: { version: '1.0.0', node: '24.1.0' },
    installe: '24.0.0',
    hotUpdate: false,
  },
])('a hot update is offered to those who have its Node.js: $cas', async ({ avant, installe = '24.1.0', hotUpdate }) => {
  const dossier = await creerDossierTest()
  const [installateur, archive, feed] = ['a.exe', 'a.pack', 'update_desktop.json'].map((nom) => join(dossier, nom))
  await writeFile(installateur!, 'abc')
  await writeFile(archive!, 'de')
  await writeFile(feed!, JSON.stringify({ desktop_windows: avant }))

  const publication = {
    fichier: installateur!,
    platform: 'win32',
    arch: 'x64',
    hotUpdate: archive!,
    node: '24.1.0',
  } as const
  await publier(publication, dossier)
  const { desktop_windows } = JSON.parse(await readFile(feed!, 'utf8'))
  const offre = construireUpdateInfo(desktop_windows, 'win32', 'x64', installe)
  expect(offre.download).toMatchObject(
    hotUpdate
      ? { url: expect.stringMatching(/a\.pack$/), sizeBytes: 2 }
      : { url: expect.stringMatching(/a\.exe$/), sizeBytes: 3 },
  )
  expect(offre.download?.sha512).toHaveLength(88)
})
