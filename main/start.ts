import { ChannelTable } from './bridge/channels'
import { enregistrerCanaux } from './canaux'
import { creerShellLinux } from './desktop/linux/shell'
import type { Shell } from './desktop/shell'
import { attendreFichiers } from './files/ordre'
import { choisirLangueNative } from './texts'
import { TrayService } from './tray'
import { MainWindowService } from './window/mainWindow'

const shell = await creerShellLinux()
// A second start only brings the window of the first one forward.
if (await shell.requestSingleInstance()) await start(shell)
else shell.exit()

/** The order in which Velmora starts. */
async function start(shell: Shell): Promise<void> {
  const canaux = new ChannelTable()
  const tray = new TrayService(shell, () => {})
  const fenetre = new MainWindowService(shell, canaux, () => tray.isQuitting())
  enregistrerCanaux(canaux, shell, fenetre, tray)

  shell.on('beforeQuit', async () => {
    tray.markQuitting()
    tray.destroy()
    await attendreFichiers(3000)
  })

  await shell.whenReady()
  choisirLangueNative(shell.facts.locale)
  await fenetre.createWindow()
  await tray.init(fenetre)
  shell.on('secondInstance', () => fenetre.showWindow())
  shell.on('activate', () => fenetre.showWindow())
}
