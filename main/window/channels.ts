import type { ChannelTable } from '../bridge/channels'
import type { Shell } from '../desktop/shell'
import type { MainWindowService } from './mainWindow'

/** What the pages do with their window, and the dialogs that stand in front of it. */
export function registerWindowChannels(channels: ChannelTable, shell: Shell, mainWindow: MainWindowService): void {
  channels.handle('window:minimize', async () => mainWindow.current?.minimize())
  channels.handle('window:is-maximized', async () => mainWindow.current?.isMaximized() ?? false)
  channels.handle('window:close', async () => mainWindow.current?.hide())
  channels.handle('window:maximize', async () => {
    const window = mainWindow.current
    if (!window) return
    const wasMaximized = await window.isMaximized()
    await (wasMaximized ? window.restore() : window.maximize())
    return !wasMaximized
  })

  channels.handle('show-message-box', async (_sender, options) =>
    mainWindow.current ? shell.showMessageBox(mainWindow.current, options) : null,
  )
  channels.handle('show-save-dialog', async (_sender, options) =>
    mainWindow.current ? shell.showSaveDialog(mainWindow.current, options) : { canceled: true },
  )
  channels.handle('show-open-dialog', async (_sender, options) =>
    mainWindow.current ? shell.showOpenDialog(mainWindow.current, options) : { canceled: true, filePaths: [] },
  )
}
