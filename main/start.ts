import { ChannelTable } from './bridge/channels'
import { registerChannels } from './channels'
import { removeUnfinishedWrites } from './files/leftovers'
import { pendingReports, pendingWrites } from './files/pendingWork'
import { SharedCardReader } from './reader/SharedCardReader'
import { recupererReparations } from './repair/manifestes'
import { choisirLangueNative, libelleNatif } from './texts'
import { followUpdates } from './updates/followUpdates'
import { handlePackUpdate } from './updates/hotUpdate'
import { isReplaced } from './updates/isReplaced'
import { removeUpdateLeftovers } from './updates/leftovers'
import { NativeUpdater } from './updates/NativeUpdater'
import { describeFailure } from './window/describeFailure'
import { MainWindowService } from './window/mainWindow'
import { TrayService } from './window/tray'

/** What is still on its way to the disk or to a service gets that long when the program quits. */
const END_LIMIT_MS = 3000

const shell =
  process.platform === 'win32'
    ? await (await import('./desktop/windows/shell')).createWindowsShell()
    : await (await import('./desktop/linux/shell')).createLinuxShell()
choisirLangueNative(shell.facts.locale)
const isOnly = await shell.requestSingleInstance().catch((failure) => giveUp('Velmora', failure))
// A second start only brings the window of the first one forward.
if (isOnly === false) shell.exit()
else if (isOnly && !(await handlePackUpdate(shell))) await start()

/** The order in which Velmora starts. */
async function start(): Promise<void> {
  const channels = new ChannelTable()
  const reader = new SharedCardReader(shell.facts)
  const tray = new TrayService(shell, (listener) => {
    reader.getCardReaderService().on('card-inserted', listener)
  })
  const mainWindow = new MainWindowService(shell, channels, () => tray.isQuitting())
  const updater = new NativeUpdater(shell.facts)
  registerChannels(channels, shell, mainWindow, tray, reader, updater)

  shell.on('beforeQuit', async () => {
    tray.markQuitting()
    tray.destroy()
    await Promise.all([reader.cleanup(), pendingWrites.settle(END_LIMIT_MS)])
  })
  shell.on('beforeEnd', async () => {
    await Promise.all([pendingWrites.settle(END_LIMIT_MS), pendingReports.settle(END_LIMIT_MS)])
  })

  void removeUnfinishedWrites(shell.facts.userData)
  await shell.whenReady()
  try {
    recupererReparations(shell.facts.userData)
  } catch (failure) {
    return giveUp(libelleNatif('restoreHistory'), failure)
  }
  const logsCleaned = reader.cardReadingLogger.cleanupOldLogs()
  try {
    await mainWindow.createWindow()
    await logsCleaned
  } catch (failure) {
    return giveUp('Velmora', failure)
  }
  shell.on('secondInstance', async () => {
    if (!(await isReplaced(shell.facts))) return mainWindow.showWindow()
    // Another version was installed meanwhile, and it is that one that the user has started.
    shell.relaunch()
    tray.quit()
  })
  shell.on('activate', () => void mainWindow.showWindow())
  // The first page has the processor to itself; only the settings page wants to know at once what the tray does.
  await Promise.all([tray.loadSettings(), mainWindow.settled])
  await tray.init(mainWindow)
  if (!shell.facts.isPackaged) return
  void removeUpdateLeftovers(shell.facts)
  followUpdates(updater, mainWindow)
}

/** Nothing goes on without what has failed: the driver reads why, and the program ends. */
async function giveUp(title: string, failure: unknown): Promise<void> {
  console.error(`${title}:`, failure)
  await shell.showErrorBox(title, describeFailure(failure))
  shell.quit(1)
}
