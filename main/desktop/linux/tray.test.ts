import { expect, it, onTestFinished, vi } from 'vitest'
import { demarrerBureau, type OptionsBureau } from '../../../test/bureau'
import type { ZoneNotification } from '../../../test/bureau/zoneNotification'
import type { TrayMenuEntry } from '../shell'
import { createTrayIcon } from './tray'

const onClick = vi.fn()

async function createTray(desktop?: OptionsBureau) {
  const bureau = await demarrerBureau(desktop)
  onTestFinished(bureau.arreter)
  const tray = await createTrayIcon(
    { image: 'build/icon.png', isTemplate: false, tooltip: 'Velmora', onClick },
    bureau.env,
  )
  onTestFinished(tray.destroy)
  return { tray, zone: bureau.zone }
}

const hasIcon = (zone: ZoneNotification) => expect.poll(() => zone.aUneIcone())

it('shows an icon with its menu, and follows clicks and changes', async () => {
  const { tray, zone } = await createTray()
  await hasIcon(zone).toBe(true)
  const quit = vi.fn()
  const tick = vi.fn()
  const menu = (checked: boolean): TrayMenuEntry[] => [
    { type: 'checkbox', label: 'Démarrage automatique', checked, onClick: tick },
    { type: 'separator' },
    { type: 'item', label: 'Quitter_', onClick: quit },
  ]
  tray.setMenu(menu(false))
  expect(await zone.menu()).toBe('[ ] Démarrage automatique\n---\nQuitter_')
  expect(await zone.infobulle()).toBe('Velmora')

  await zone.choisir('Quitter_')
  expect(quit).toHaveBeenCalledOnce()
  await zone.choisir('Démarrage automatique')
  await zone.choisir('Démarrage automatique')
  expect(tick.mock.calls).toEqual([[true], [false]])
  tray.setMenu(menu(true))
  expect(await zone.menu()).toContain('[x] Démarrage automatique')

  await zone.cliquer()
  expect(onClick).toHaveBeenCalledOnce()

  tray.destroy()
  await hasIcon(zone).toBe(false)
  tray.setMenu(menu(false)) // the program may still change its language on the way out
})

it('appears when the panel starts later', async () => {
  const { zone } = await createTray({ zone: false })
  await zone.ouvrir()
  await hasIcon(zone).toBe(true)
})

it('stays silent on a desktop without message bus', async () => {
  const tray = await createTrayIcon(
    { image: null, isTemplate: false, tooltip: 'Velmora', onClick },
    { DBUS_SESSION_BUS_ADDRESS: 'unix:path=/nowhere' },
  )
  tray.setMenu([])
  tray.destroy()
})
