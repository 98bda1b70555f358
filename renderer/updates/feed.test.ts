import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { Platform } from '../../shared/bridge/contract'
import { compareVersions } from '../../shared/versions'
import { ouvrirService } from '../../test/service'
import { construireUpdateInfo, type DesktopVersionData, legacySize } from './feed'
import { updateService } from './UpdateService'

const D = 'A'.repeat(86).concat('==')
const U = 'https://velmora.example/updates/a'
const entree = (champs: object) => ({ version: '2.3.5', ...champs }) as DesktopVersionData

describe('the offer to an installation', () => {
  const autreCle = {
    downloadUrl: U,
    downloadUrls: { darwin_x64: U },
    fileSizesBytes: { darwin_x64: 5 },
    fileSha512: { darwin_x64: D },
  }
  const linux = { downloadUrls: { linux_x64: `${U}1`, linux_x64_deb: `${U}2`, linux_arm64_deb: `${U}3` } }

  it('leaves out texts that no dialog could draw', () => {
    const long = `a${'\u0301'.repeat(1_000_000)}`
    const offre = entree({
      version: `9${long}`,
      releaseNotes: [long],
      releaseNotesByLanguage: { fr: ['é'], en: [long] },
    })
    const { version, releaseNotes, releaseNotesByLanguage } = construireUpdateInfo(offre, 'linux', 'x64')
    expect([version.length, releaseNotes, releaseNotesByLanguage]).toEqual([10_001, [], { fr: ['é'] }])
  })

  it.each([
    {
      cas: 'what is known of the same address under another key',
      sur: ['win32', 'arm64'],
      champs: autreCle,
      attendu: { download: { url: U, sizeBytes: 5, sha512: D } },
    },
    {
      cas: 'the hot update before any installer',
      sur: ['win32', 'x64'],
      champs: { ...autreCle, hotUpdateUrl: `${U}.pack` },
      attendu: { download: { url: `${U}.pack` }, hotUpdateUrl: `${U}.pack` },
    },
    {
      cas: 'no hot update outside Windows',
      sur: ['darwin', 'x64'],
      champs: { ...autreCle, hotUpdateUrl: `${U}.pack` },
      attendu: { download: { url: U, sizeBytes: 5, sha512: D } },
    },
    {
      cas: 'both packages of its processor on Linux',
      sur: ['linux', 'x64'],
      champs: linux,
      attendu: { download: { url: `${U}1` }, linuxAppImage: { url: `${U}1` }, linuxDeb: { url: `${U}2` } },
    },
    {
      cas: 'no package without an address of its own',
      sur: ['linux', 'x64'],
      champs: { downloadUrl: U },
      attendu: { download: { url: U } },
    },
    {
      cas: 'nothing of the wrong form',
      sur: ['linux', 'x64'],
      champs: {
        downloadUrls: { linux_x64: 7, linux_x64_deb: U },
        fileSizesBytes: { linux_x64_deb: 1.5 },
        fileSha512: { linux_x64_deb: 'abc' },
        releaseNotes: [{ title: 'a', items: [] }],
        releaseNotesByLanguage: { fr: [{ title: 'a', items: [] }], en: ['a'] },
      },
      attendu: { linuxDeb: { url: U }, releaseNotesByLanguage: { en: ['a'] } },
    },
  ])('has $cas', ({ sur: [platform = '', arch = ''], champs, attendu }) => {
    const offre = JSON.parse(JSON.stringify(construireUpdateInfo(entree(champs), platform, arch)))
    expect(offre).toEqual({ version: '2.3.5', releaseNotes: [], ...attendu })
  })

  it.each([
    ['12 kb', 12_288],
    ['1,5 MB', 1_572_864],
    ['12 TB', undefined],
    ['about 3 MB', undefined],
    ['0 KB', undefined],
    [12, undefined],
  ])('an older size text of %s is %s bytes', (texte, octets) => {
    expect(legacySize(texte)).toBe(octets)
  })
})

it.each([
  ['1.10.0', '1.9.9', 1],
  ['1.2', '1.2.0', 0],
  ['2.3.4', '2.10.0', -1],
  ['1.0.3-beta', '1.0.0', 0],
])('version %s against %s: %s', (a, b, ordre) => {
  expect(compareVersions(a, b)).toBe(ordre)
})

it.each([
  [0, 'fr', '0 o'],
  [1_234_567, 'fr', '1,2 Mo'],
  [999_999, 'fr', '1\u202f000 ko'],
  [999, 'en', '999 B'],
  [1500, 'en', '1.5 kB'],
])('%s bytes in %s: %s', (octets, langue, texte) => {
  expect(updateService.formatFileSize(octets, langue)).toBe(texte)
})

describe('reading the feed', () => {
  beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue())
  const lire = async (feed: unknown, statut = 200, platform: Platform = 'linux') => {
    await ouvrirService((_requete, reponse) => reponse.writeHead(statut).end(JSON.stringify(feed)))
    Object.assign(hostBridge, { platform })
    return updateService.checkForUpdate()
  }

  it.each([
    { version: '1.0.44', hasUpdate: true },
    { version: '1.0.43', hasUpdate: false },
    { version: '1.0.9', hasUpdate: false },
  ])('offers newer versions only: $version', async ({ version, hasUpdate }) => {
    const resultat = await lire({ desktop_linux: { version } })
    expect(resultat).toMatchObject({ hasUpdate, updateInfo: hasUpdate ? { version } : null })
    expect(resultat.error).toBeUndefined()
  })

  it.each([
    {
      cas: 'no entry',
      feed: { desktop_mac: { version: '9.0.0' } },
      error: 'Aucune mise à jour disponible pour cette plateforme',
    },
    { cas: 'no object', feed: null, error: 'Aucune mise à jour disponible pour cette plateforme' },
    { cas: 'no feed', feed: {}, statut: 404, error: 'Manifeste de mise à jour introuvable' },
    { cas: 'a broken site', feed: {}, statut: 503, error: '503 Service Unavailable' },
    { cas: 'no version', feed: { desktop_linux: { version: 7 } }, error: expect.any(String) },
  ])('says why there is no offer: $cas', async ({ feed, statut, error }) => {
    expect(await lire(feed, statut)).toEqual({ hasUpdate: false, updateInfo: null, error })
  })
})

describe('the length of a file', () => {
  it.each([
    { entetes: { 'content-length': '1234' }, octets: 1234 },
    { entetes: { 'content-length': '1234', 'content-encoding': 'gzip' }, octets: undefined },
    { entetes: { 'content-length': '1234', 'content-range': 'bytes 0-1/9' }, octets: undefined },
    { entetes: { 'content-length': '1234' }, statut: 206, octets: undefined },
  ])('counts when our site says it plainly: $entetes', async ({ entetes, statut = 200, octets }) => {
    const { recues } = await ouvrirService((_requete, reponse) => reponse.writeHead(statut, entetes).end())
    const { signal } = new AbortController()
    expect(await updateService.probeFileSize(U, signal)).toBe(octets)
    expect(recues.map(({ methode, url }) => `${methode} ${url}`)).toEqual(['HEAD /updates/a'])
    expect(await updateService.probeFileSize('https://example.org/updates/a', signal)).toBeUndefined()
    expect(recues).toHaveLength(1)
  })
})
