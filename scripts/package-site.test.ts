import { mkdir, readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { version } from '../package.json'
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

  await publier(paquet, join(dossier, 'site'))
  const publie = JSON.parse(await readFile(feed, 'utf8'))
  expect(publie.desktop_mac).toEqual({ version: '1.0.1' })
  expect(publie.desktop_linux.version).toBe(version)
  expect(Object.keys(publie.desktop_linux.downloadUrls)).toEqual(cles)
  expect(await readFile(join(dossier, 'site/updates/a.deb'), 'utf8')).toBe('abc')
})
