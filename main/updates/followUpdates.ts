import type { Events } from '../../shared/bridge/contract'
import type { UpdaterRecord } from '../../shared/bridge/misesAJour'
import type { MainWindowService } from '../window/mainWindow'
import type { UpdateManifest } from './manifest'
import type { NativeUpdater } from './NativeUpdater'
import { downloadProgress } from './progress'

const FIRST_CHECK_MS = 3000
const CHECK_INTERVAL_MS = 4 * 3600_000

/** Looks for new versions for as long as the program runs, and tells the pages what the updater finds. */
export function followUpdates(updater: NativeUpdater, mainWindow: MainWindowService): void {
  const tell = <E extends keyof Events>(event: E, payload?: Events[E]) => mainWindow.current?.send(event, payload)
  updater.on('checking', () => tell('update:checking'))
  updater.on('available', (manifest) => tell('update:available', describe(manifest)))
  updater.on('notAvailable', () => tell('update:not-available'))
  updater.on('failed', ({ message }) => tell('update:error', { message }))
  updater.on('progress', (received, total) =>
    tell('update:download-progress', downloadProgress(received, total, 'native')),
  )
  updater.on('downloaded', (manifest) => tell('update:downloaded', describe(manifest)))

  const check = () =>
    updater
      .checkForUpdates()
      .catch((failure) => console.error('Erreur lors de la vérification des mises à jour:', String(failure)))
  setTimeout(check, FIRST_CHECK_MS)
  setInterval(check, CHECK_INTERVAL_MS)
}

function describe({ version, releaseNotes: notes, releaseDate }: UpdateManifest): UpdaterRecord {
  const releaseNotes = notes === undefined || typeof notes === 'string' ? notes : JSON.stringify(notes)
  return { version, releaseNotes, releaseDate }
}
