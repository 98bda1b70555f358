import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'

let bridge: BridgeDeTest
let fichier: string

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  bridge = await installerHostBridge()
  fichier = join(bridge.dossier, 'parametres.json')
})

it.each([
  {
    cas: 'identifier, questionnaire and consent stay',
    enregistres: { installationUuid: 'u1', questionnaireRempli: true, x: 1 },
    recus: { accepteStatistiques: true, installationUuid: 'u2', questionnaireRempli: false, theme: 'Dark' },
    attendus: { installationUuid: 'u1', questionnaireRempli: true, x: 1, accepteStatistiques: false, theme: 'Dark' },
  },
  {
    cas: 'a given consent survives pages that do not know it',
    enregistres: { accepteStatistiques: true, installationUuid: '' },
    recus: { installationUuid: 'u2', questionnaireRempli: true },
    attendus: { accepteStatistiques: true, installationUuid: 'u2', questionnaireRempli: true },
  },
  {
    cas: 'the first settings of an installation',
    enregistres: null,
    recus: { accepteStatistiques: true },
    attendus: { accepteStatistiques: false },
  },
])('$cas', async ({ enregistres, recus, attendus }) => {
  if (enregistres) await writeFile(fichier, JSON.stringify(enregistres))
  // The same file under another name is guarded too.
  await hostBridge.writeJsonFile(`${bridge.dossier}/exports/../parametres.json`, recus)
  expect(await readFile(fichier, 'utf8')).toBe(JSON.stringify(attendus, null, 2))
})

it.each(['[1]', '"texte"', '0', '{'])('damaged settings are never overwritten: %s', async (contenu) => {
  await writeFile(fichier, contenu)
  const message = contenu === '{' ? 'JSON invalide' : 'Paramètres globaux incompatibles. Le fichier est conservé.'
  await expect(hostBridge.writeJsonFile(fichier, { theme: 'Dark' })).rejects.toThrow(message)
  await expect(hostBridge.setStatisticsConsent(true)).rejects.toThrow(message)
  expect(await readFile(fichier, 'utf8')).toBe(contenu)
})

it('the consent changes through its own request alone, asked by the page itself', async () => {
  await writeFile(fichier, '{"theme":"Dark"}')
  await hostBridge.setStatisticsConsent(true)
  await expect(hostBridge.setStatisticsConsent('true' as never)).rejects.toThrow('Choix de statistiques invalide.')
  await expect(bridge.shell.window.request('statistics:set-consent', [false], { isTopFrame: false })).rejects.toThrow(
    'Réglage de confidentialité non autorisé.',
  )
  expect(await hostBridge.readJsonFile(fichier)).toEqual({ theme: 'Dark', accepteStatistiques: true })
})

it('settings written while the consent changes lose neither', async () => {
  await Promise.all([
    hostBridge.writeJsonFile(fichier, { theme: 'Light' }),
    hostBridge.setStatisticsConsent(true),
    hostBridge.writeJsonFile(fichier, { langue: 'de' }),
  ])
  expect(await hostBridge.readJsonFile(fichier)).toEqual({ theme: 'Light', accepteStatistiques: true, langue: 'de' })
})
