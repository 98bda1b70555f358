import type { ChannelTable } from '../bridge/channels'
import type { Shell } from '../desktop/shell'
import type { MainWindowService } from './mainWindow'

/** What the pages do with their window, and the dialogs that stand in front of it. */
export function enregistrerCanauxFenetre(canaux: ChannelTable, shell: Shell, fenetre: MainWindowService): void {
  canaux.handle('window:minimize', async () => fenetre.current?.minimize())
  canaux.handle('window:is-maximized', async () => fenetre.current?.isMaximized() ?? false)
  canaux.handle('window:close', async () => fenetre.current?.hide())
  canaux.handle('window:maximize', async () => {
    const fenetreActuelle = fenetre.current
    if (!fenetreActuelle) return
    const etaitMaximisee = await fenetreActuelle.isMaximized()
    await (etaitMaximisee ? fenetreActuelle.restore() : fenetreActuelle.maximize())
    return !etaitMaximisee
  })

  canaux.handle('show-message-box', async (_sender, options) =>
    fenetre.current ? shell.showMessageBox(fenetre.current, options) : null,
  )
  canaux.handle('show-save-dialog', async (_sender, options) =>
    fenetre.current ? shell.showSaveDialog(fenetre.current, options) : { canceled: true },
  )
  canaux.handle('show-open-dialog', async (_sender, options) =>
    fenetre.current ? shell.showOpenDialog(fenetre.current, options) : { canceled: true, filePaths: [] },
  )
}
