import { beforeEach, expect, it, vi } from 'vitest'
import { CARTE } from '../../test/cartes'
import { installerHostBridge } from '../../test/hostBridge'
import { ecrireFichiers, installation, JEAN } from '../../test/installations'
import { syncService } from './SyncService'
import { syncDownloadService } from './syncDownloadService'

beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue()
})

it.each([
  { cas: 'as old as the history here', fichier: '20240522_120000', nuage: '2024-05-22T10:00:59.000Z', attendu: false },
  { cas: 'newer than it', fichier: '20240522_120000', nuage: '2024-05-22T10:01:01.000Z', attendu: true },
  {
    cas: 'newer than one from a clock that was ahead',
    fichier: '20990101_000000',
    nuage: '2024-05-22T10:00:00Z',
    attendu: true,
  },
  { cas: 'the only one', fichier: null, nuage: '2024-05-22T10:00:00.000Z', attendu: true },
])('fetches a copy that is $cas: $attendu', async ({ fichier, nuage, attendu }) => {
  const { dossier } = await installerHostBridge()
  const historique = fichier && { [`exports/${CARTE}/activites_traitees_${fichier}.json`]: {} }
  await ecrireFichiers(dossier, { ...installation(JEAN), ...historique })
  vi.spyOn(syncService, 'getFileInfo').mockResolvedValue({ lastModifiedUtc: nuage, sizeBytes: 1 })
  const { hasMoreOnServer } = await syncDownloadService.comparerActivitesLocalesEtServeur()
  expect(hasMoreOnServer).toBe(attendu)
})
