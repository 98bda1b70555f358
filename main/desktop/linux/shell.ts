import { chmod, mkdir } from 'node:fs/promises'
import { createChromiumShell, inFrontOf } from '../chromium/shell'
import type { Shell, ShellFacts } from '../shell'
import { setLoginItem } from './autostart'
import { showErrorBox, showMessageBox, showOpenDialog, showSaveDialog } from './dialogs'
import { readFacts } from './facts'
import { explainFailure } from './foreignFolder'
import { openFrameCatcher } from './frame'
import { readIcon } from './icon'
import { openAddress, openPath } from './opener'
import { readDesktopProxy } from './proxy'
import { startAfterEnd } from './relaunch'
import { takeInstanceLock } from './singleInstance'

/** Velmora's desktop on Linux: an installed Chromium for the window, and the desktop's own services for the rest. */
export async function createLinuxShell(): Promise<Shell> {
  const facts = readFacts(process.env)
  // Asked first: the answer is there when the window needs it.
  const desktopProxy = readDesktopProxy(facts.environment)
  // A driver's card, hours and pay are nobody else's business on a shared computer, whoever made the folder. If it
  // fails, so does the request for the single instance, which says why.
  await mkdir(facts.userData, { recursive: true }).catch(() => {})
  await chmod(facts.userData, 0o700).catch(() => {})
  const { environment } = facts
  let busServices: ReturnType<typeof loadBusServices> | undefined
  const overBus = () => (busServices ??= loadBusServices(environment))

  return {
    ...createChromiumShell(facts, {
      takeInstanceLock: (onSecond) =>
        takeInstanceLock(facts.userData, onSecond).catch(async (failure) => {
          throw await explainFailure(facts.userData, failure)
        }),
      openFrameCatcher: () => openFrameCatcher(environment.DISPLAY),
      desktopProxy,
      openAddress: (address) => openAddress(address, environment),
      whileStarting: ({ icon }) => {
        readIcon(icon)
        void overBus()
      },
    }),
    relaunch: startAfterEnd,

    showErrorBox: (title, text) => showErrorBox(title, text, environment),
    showMessageBox: (window, options) => inFrontOf(window, (parent) => showMessageBox(parent, options, environment)),
    showSaveDialog: (window, options) => inFrontOf(window, (parent) => showSaveDialog(parent, options, environment)),
    showOpenDialog: (window, options) => inFrontOf(window, (parent) => showOpenDialog(parent, options, environment)),

    notificationsSupported: async () => (await overBus()).notifications.areSupported(),
    showNotification: async (notification) => (await overBus()).notifications.show(notification),
    createTray: async (options) => (await overBus()).createTrayIcon(options, environment),
    setLoginItem: (item) => setLoginItem(item, facts),
    readSecret: async (name) => (await overBus()).readSecret(environment, name),
    writeSecret: async (name, value) => (await overBus()).writeSecret(environment, name, value),

    openPath: (path) => openPath(path, environment),
  }
}

/** Its code is long, and the first page needs none of it. */
async function loadBusServices(environment: ShellFacts['environment']) {
  const services = await import('./busServices')
  return { ...services, notifications: new services.Notifications(environment) }
}
