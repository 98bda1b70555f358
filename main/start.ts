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
  // A failure that nobody waited for must not take the window, the tray and a running card read with it.
  process.on('uncaughtException', (erreur) => console.error('Uncaught:', erreur))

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
  try {
    await fenetre.createWindow()
  } catch (erreur) {
    await shell.showErrorBox('Velmora', (erreur as Error).message)
    return shell.quit()
  }
  await tray.init(fenetre)
  shell.on('secondInstance', () => void fenetre.showWindow())
  shell.on('activate', () => void fenetre.showWindow())
}
