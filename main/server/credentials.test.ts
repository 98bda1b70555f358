import { readdir, readFile, rm, stat, truncate, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { creerDossierTest } from '../../test/dossier'
import { installerHostBridge } from '../../test/hostBridge'
import { createRecordingShell, type RecordingShell } from '../../test/recorder'
import { CredentialStore } from './credentials'

let shell: RecordingShell

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  shell = createRecordingShell({ userData: await creerDossierTest() })
})

const couper = (chemin: string) => truncate(chemin, 20)
const remplacer = (chemin: string) => writeFile(chemin, '{"theme":"Light"}')

describe.each([
  { cas: 'with a secret store', secrets: new Map<string, string>(), fichiers: ['credentials.json'] },
  { cas: 'without one', secrets: null, fichiers: ['credentials-key.json', 'credentials.json'] },
])('$cas', ({ secrets, fichiers }) => {
  it('secrets outlive the program, unreadable for others', async () => {
    shell.secrets = secrets
    const store = new CredentialStore(shell)
    await Promise.all([store.set('sync_auth', 'jeton é'), store.set('cle', 'abc'), store.set('autre', '')])
    await store.remove('cle')

    const apres = new CredentialStore(shell)
    expect([await apres.get('sync_auth'), await apres.get('cle'), await apres.get('autre')]).toEqual([
      'jeton é',
      null,
      '',
    ])

    expect(await readdir(shell.facts.userData)).toEqual(fichiers)
    for (const fichier of fichiers) {
      const chemin = join(shell.facts.userData, fichier)
      expect((await stat(chemin)).mode & 0o777).toBe(0o600)
      expect(await readFile(chemin, 'utf8')).not.toMatch(/jeton|sync_auth/)
    }
  })
})

it('a secret store that does not answer for a moment loses nothing', async () => {
  shell.secrets = new Map()
  await new CredentialStore(shell).set('sync_auth', 'jeton')
  const { secrets } = shell
  shell.secrets = null
  const store = new CredentialStore(shell)
  await expect(store.get('sync_auth')).rejects.toThrow('Le trousseau du système ne répond pas.')
  await expect(store.set('sync_auth', 'autre')).rejects.toThrow('Le trousseau du système ne répond pas.')
  shell.secrets = secrets
  expect(await store.get('sync_auth')).toBe('jeton')
})

it.each([
  {
    fichier: 'credentials-key',
    etat: 'gone',
    abimer: (chemin: string) => rm(chemin),
    garde: /^credentials-\d+\.json$/,
  },
  { fichier: 'credentials-key', etat: 'cut', abimer: couper, garde: /^credentials-key-\d+\.json$/ },
  { fichier: 'credentials-key', etat: 'another file', abimer: remplacer, garde: /^credentials-key-\d+\.json$/ },
  { fichier: 'credentials', etat: 'cut', abimer: couper, garde: /^credentials-\d+\.json$/ },
  { fichier: 'credentials', etat: 'another file', abimer: remplacer, garde: /^credentials-\d+\.json$/ },
])('the driver signs in again when $fichier is $etat, and what is left stays aside', async (cas) => {
  await new CredentialStore(shell).set('sync_auth', 'jeton')
  await cas.abimer(join(shell.facts.userData, `${cas.fichier}.json`))
  const store = new CredentialStore(shell)
  expect(await store.get('sync_auth')).toBeNull()
  await store.set('sync_auth', 'nouveau')
  expect(await new CredentialStore(shell).get('sync_auth')).toBe('nouveau')
  expect(await readdir(shell.facts.userData)).toContainEqual(expect.stringMatching(cas.garde))
})

it('only the page itself reaches them', async () => {
  const bridge = await installerHostBridge()
  await hostBridge.credentials.set('sync_auth', 'jeton')
  expect(await hostBridge.credentials.get('sync_auth')).toBe('jeton')
  await expect(bridge.shell.window.request('credentials:get', ['sync_auth'], { isTopFrame: false })).rejects.toThrow(
    'Accès aux identifiants non autorisé.',
  )
})
