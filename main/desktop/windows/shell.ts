import { mkdir } from 'node:fs/promises'
import { createChromiumShell, inFrontOf } from '../chromium/shell'
import type { Shell } from '../shell'
import { setLoginItem } from './autostart'
import { Dialogs, showErrorBox } from './dialogs'
import { readFacts, systemWideName } from './facts'
import { createFrameCatcher } from './frame'
import { openAddress, openPath } from './opener'
import { readDesktopProxy } from './proxy'
import { readRegistry } from './registry'
import { ownCommand, startAfterEnd } from './relaunch'
import { readSecret, writeSecret } from './secrets'
import { takeInstanceLock } from './singleInstance'
import { TaskBar } from './tray'

/** Velmora's desktop on Windows: the installed Edge for the window, and Windows' own functions for the rest. */
export async function createWindowsShell(): Promise<Shell> {
  const facts = readFacts(process.env)
  // Who may read it is settled by the user's own folder. If it fails, so does the window, which says why.
  await mkdir(facts.userData, { recursive: true }).catch(() => {})
  const dialogs = new Dialogs(facts.programFolder)
  let opening: Promise<TaskBar> | undefined
  const taskBar = () => (opening ??= TaskBar.open(facts, () => shell.quit()))

  const shell = createChromiumShell(facts, {
    takeInstanceLock: (onSecond) => takeInstanceLock(systemWideName(facts), onSecond),
    openFrameCatcher: async () =>
      createFrameCatcher((window, { icon }) => void taskBar().then((bar) => bar.adopt(window, icon, facts))),
    desktopProxy: Promise.resolve(readDesktopProxy(readRegistry)),
    openAddress,
    whileStarting: () => void taskBar(),
  })
  return {
    ...shell,
    relaunch: (executable) => startAfterEnd(executable ? [executable] : ownCommand(facts)),

    showErrorBox,
    showMessageBox: (window, options) => inFrontOf(window, ({ frameId }) => dialogs.showMessageBox(frameId, options)),
    showSaveDialog: (window, options) => inFrontOf(window, ({ frameId }) => dialogs.showSaveDialog(frameId, options)),
    showOpenDialog: (window, options) => inFrontOf(window, ({ frameId }) => dialogs.showOpenDialog(frameId, options)),

    notificationsSupported: async () => true,
    showNotification: async (notification) => (await taskBar()).notify(notification),
    createTray: async (options) => (await taskBar()).createTray(options),
    setLoginItem: (item) => setLoginItem(item, facts),
    readSecret,
    writeSecret,

    openPath,
  }
}
