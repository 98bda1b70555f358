import { errorMessage } from '../shared/errorMessage'
import { ChannelTable } from './bridge/channels'
import { enregistrerCanaux } from './canaux'
import { creerShellLinux } from './desktop/linux/shell'
import { ecritures, envois } from './files/travaux'
import { LecteurCartes } from './reader/LecteurCartes'
import { choisirLangueNative } from './texts'
import { MainWindowService } from './window/mainWindow'
import { TrayService } from './window/tray'

/** What is still on its way to the disk or to a service gets that long when the program quits. */
const DELAI_FIN_MS = 3000

const shell = await creerShellLinux()
// A second start only brings the window of the first one forward.
if (await shell.requestSingleInstance()) await start()
else shell.exit()

/** The order in which Velmora starts. */
async function start(): Promise<void> {
  const canaux = new ChannelTable()
  const lecteur = new LecteurCartes(shell.facts)
  const tray = new TrayService(shell, (listener) => {
    lecteur.getCardReaderService().on('card-inserted', listener)
  })
  const fenetre = new MainWindowService(shell, canaux, () => tray.isQuitting())
  enregistrerCanaux(canaux, shell, fenetre, tray, lecteur)

  shell.on('beforeQuit', async () => {
    tray.markQuitting()
    tray.destroy()
    await Promise.all([lecteur.cleanup(), ecritures.attendre(DELAI_FIN_MS)])
  })
  shell.on('beforeEnd', async () => {
    await Promise.all([ecritures.attendre(DELAI_FIN_MS), envois.attendre(DELAI_FIN_MS)])
  })

  await shell.whenReady()
  choisirLangueNative(shell.facts.locale)
  await lecteur.cardReadingLogger.cleanupOldLogs()
  try {
    await fenetre.createWindow()
  } catch (erreur) {
    console.error('Error opening the window:', erreur)
    await shell.showErrorBox('Velmora', errorMessage(erreur))
    return shell.quit(1)
  }
  shell.on('secondInstance', () => void fenetre.showWindow())
  shell.on('activate', () => void fenetre.showWindow())
  await tray.init(fenetre)
}
