import type { Tray, TrayOptions } from '../shell'
import { callMethod, connectSessionBus, type Environment, followSignal } from './sessionBus'
import { TrayItem } from './trayItem'
import { TrayMenu } from './trayMenu'

const WATCHER = 'org.kde.StatusNotifierWatcher'
const MENU_PATH = '/MenuBar'

/**
 * An icon in the panel's notification area, with its menu.
 *
 * A panel that starts later, or again, gets it then. Without panel or message bus there is no icon, and no error.
 */
export async function createTrayIcon(options: TrayOptions, environment: Environment): Promise<Tray> {
  const bus = await connectSessionBus(environment)
  if (!bus) return { setMenu: () => {}, destroy: () => {} }

  const name = `org.kde.StatusNotifierItem-${process.pid}-1`
  const menu = new TrayMenu()
  bus.export('/StatusNotifierItem', new TrayItem(options, MENU_PATH))
  bus.export(MENU_PATH, menu)

  const register = () =>
    callMethod(bus, {
      destination: WATCHER,
      path: '/StatusNotifierWatcher',
      interface: WATCHER,
      member: 'RegisterStatusNotifierItem',
      signature: 's',
      body: [name],
    }).catch(() => {}) // no panel with a notification area, for now

  await bus.requestName(name, 0)
  await followSignal(
    bus,
    { sender: 'org.freedesktop.DBus', interface: 'org.freedesktop.DBus', member: 'NameOwnerChanged' },
    (changed: string, _former: string, owner: string) => {
      if (changed === WATCHER && owner) void register()
    },
  )
  void register()

  return { setMenu: (entries) => menu.replace(entries), destroy: () => bus.disconnect() }
}
