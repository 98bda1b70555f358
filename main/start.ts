import { setTimeout as delay } from 'node:timers/promises'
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

/** When the program quits, what the driver typed last gets that long to reach the disk: a slow computer needs it. */
const FILES_LIMIT_MS = 10_000
/** A reader that may hang, and reports still on their way to a service, get less. */
const OTHERS_LIMIT_MS = 3000
/** Whoever has quit need not look at a page that still works, nor type into it. */
const HIDE_AFTER_MS = 1000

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
    const hiding = setTimeout(() => void mainWindow.current?.hide(), HIDE_AFTER_MS)
    await pendingWrites.settle(FILES_LIMIT_MS, async () => mainWindow.current?.catchUp())
    clearTimeout(hiding)
  })
  shell.on('beforeQuit', () => Promise.race([reader.cleanup(), delay(OTHERS_LIMIT_MS)]))
  shell.on('beforeEnd', async () => {
    await Promise.all([pendingWrites.settle(FILES_LIMIT_MS), pendingReports.settle(OTHERS_LIMIT_MS)])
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
    if (tray.isQuitting()) return // whoever ends the program so early closes a window without its page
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
