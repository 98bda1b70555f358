import type { ChannelTable } from '../bridge/channels'
import { logFailure } from '../bridge/logFailure'
import type { Shell } from '../desktop/shell'
import { applicationIcon, readIcon } from '../window/icon'
import type { MainWindowService } from '../window/mainWindow'
import { openFile } from './openFile'
import { findWindowsData } from './windowsData'

/** What the pages ask of the computer itself: opening, notifying, printing. */
export function registerSystemChannels(channels: ChannelTable, shell: Shell, mainWindow: MainWindowService): void {
  channels.handle('open-path', async (_sender, chemin) => {
    await logFailure('Error opening path:', () => openFile(shell, chemin))
    return true
  })

  channels.handle('open-external-url', async (_sender, adresse) => {
    await logFailure('Error opening external URL:', () => shell.openAddress(adresse))
    return true
  })

  channels.handle('check-windows-app-data', async () => {
    try {
      return await findWindowsData(shell.facts)
    } catch (failure) {
      console.error('Error checking Windows app data:', failure)
      return null
    }
  })

  channels.handle('show-system-notification', async (_sender, notification) => {
    try {
      if (!(await shell.notificationsSupported())) return false
      const { title, body, icon } = notification
      await shell.showNotification({
        title,
        body,
        icon: icon || applicationIcon(shell.facts),
        onClick: () => void mainWindow.showWindow(),
      })
      return true
    } catch (failure) {
      console.error("Erreur lors de l'affichage de la notification:", failure)
      return false
    }
  })

  channels.handle('generate-pdf-from-html', (_sender, html, options) =>
    logFailure('Erreur lors de la génération du PDF:', () =>
      shell.printToPdf(html, { landscape: options?.landscape === true }),
    ),
  )

  channels.handle('get-icon-base64', () => readIcon(shell.facts))
}
