import { join } from 'node:path'
import { errorMessage } from '../../shared/errorMessage'
import type { ChannelTable } from '../bridge/channels'
import { type ProgramRunner, programRunner } from '../desktop/ProgramRunner'
import type { Shell } from '../desktop/shell'
import { downloadFile } from '../server/download'
import { libelleNatif } from '../texts'
import type { MainWindowService } from '../window/mainWindow'
import type { TrayService } from '../window/tray'
import { clearHotUpdate, confirmHotUpdate, readPackStatus, stageHotUpdate } from './hotUpdate'
import { InstallerHandOff } from './installer'
import { LinuxUpdateService } from './LinuxUpdateService'
import type { NativeUpdater } from './NativeUpdater'
import { downloadProgress } from './progress'

/** Time for the page to say that the program starts again. */
const RELAUNCH_DELAY_MS = 1500

/** What the update dialog asks for. Every answer tells whether it worked: none of these requests fails. */
export function registerUpdateChannels(
  channels: ChannelTable,
  shell: Shell,
  mainWindow: MainWindowService,
  tray: TrayService,
  updater: NativeUpdater,
  runner: ProgramRunner = programRunner,
): void {
  const { facts } = shell
  const linux = new LinuxUpdateService(shell, mainWindow, tray, runner)
  const handOff = new InstallerHandOff(shell, tray, runner)

  // The version that runs, also after another one was installed over it. The page asks when it looks for the next one.
  channels.handle('update:get-current-version', async () => {
    await confirmHotUpdate(facts)
    return facts.applicationVersion
  })
  channels.handle('update:linux-package-type', (sender) => linux.getPackageType(sender))
  channels.handle('update:download-linux', (sender, version) => linux.download(sender, version))
  channels.handle('update:install-linux', (sender, version) => linux.install(sender, version))

  channels.handle('update:download-with-progress', async (_sender, address) => {
    try {
      const path = join(facts.temporary, downloadName(address))
      const { size } = await downloadFile(address, path, {
        onProgress(received, total) {
          const progress = downloadProgress(received, total, 'manual')
          mainWindow.current?.send('update:download-progress', { ...progress, url: address })
        },
      })
      return { success: true, path, size }
    } catch (failure) {
      return { success: false, error: libelleNatif('updateTransferError', { error: errorMessage(failure) }) }
    }
  })

  channels.handle('update:install', (_sender, installer, expected) =>
    answer(() => handOff.install(installer, expected)),
  )

  channels.handle('update:install-pack', async (_sender, archive, expected) => {
    try {
      await stageHotUpdate(facts, archive, expected)
    } catch (failure) {
      return { success: false, error: libelleNatif('updateInstallError', { error: errorMessage(failure) }) }
    }
    setTimeout(() => {
      shell.relaunch()
      tray.quit()
    }, RELAUNCH_DELAY_MS)
    return { success: true }
  })

  channels.handle('update:clear-pack', () => answer(() => clearHotUpdate(facts)))
  channels.handle('update:get-pack-status', async () => readPackStatus(facts))

  channels.handle('update:check-for-updates', () =>
    answer(async () => {
      if (!facts.isPackaged) throw new Error(libelleNatif('updateDevelopment'))
      await updater.checkForUpdates()
    }),
  )

  // On Linux the password prompt needs somebody who expects it.
  if (facts.platform !== 'linux') shell.on('beforeQuit', () => handOff.installOnQuit(updater.downloaded))
  channels.handle('update:quit-and-install', () =>
    answer(async () => {
      if (facts.platform === 'linux') throw new Error(libelleNatif('updateLinuxDialog'))
      if (!facts.isPackaged) throw new Error(libelleNatif('updateDevelopment'))
      const { downloaded } = updater
      if (!downloaded) throw new Error(libelleNatif('updateDownloadAgain'))
      await handOff.install(downloaded.path, downloaded.expected)
    }),
  )
}

async function answer(action: () => Promise<void>) {
  try {
    await action()
    return { success: true } as const
  } catch (failure) {
    return { success: false, error: errorMessage(failure) || libelleNatif('updateUnknown') } as const
  }
}

/** The address comes from the network: of its last part only what is harmless in a file name of any system. */
export function downloadName(address: string): string {
  const name =
    new URL(address).pathname
      .split('/')
      .at(-1)
      ?.replace(/[^\w.-]/g, '') ?? ''
  return ['', '.', '..'].includes(name) ? `Velmora-Update-${Date.now()}` : name
}
