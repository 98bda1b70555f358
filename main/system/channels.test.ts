import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { type BridgeDeTest, installerHostBridge } from '../../test/hostBridge'

let bridge: BridgeDeTest

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  bridge = await installerHostBridge()
})

describe('notifications', () => {
  it('bring the window back when they are clicked', async () => {
    expect(await hostBridge.showSystemNotification({ title: 'Support', body: 'Bonjour', icon: '' })).toBe(true)
    const { notifications, window, facts } = bridge.shell
    expect(notifications[0]).toMatchObject({
      title: 'Support',
      icon: join(facts.programFolder, '../../build/icon.png'),
    })
    await hostBridge.window.close()
    expect(window.visible).toBe(false)
    notifications[0]?.onClick()
    await expect.poll(() => window).toMatchObject({ visible: true, focused: true })
  })

  it('answer false when the system has none or refuses them', async () => {
    bridge.shell.refused.add('showNotification')
    expect(await hostBridge.showSystemNotification({ title: '', body: '' })).toBe(false)
    bridge.shell.offersNotifications = false
    expect(await hostBridge.showSystemNotification({ title: '', body: '' })).toBe(false)
  })
})

it('prints in portrait unless told otherwise, and tells a failure', async () => {
  await hostBridge.generatePdfFromHtml('<p>é €</p>')
  await hostBridge.generatePdfFromHtml('', { landscape: true })
  expect(bridge.shell.printed).toEqual([
    { html: '<p>é €</p>', landscape: false },
    { html: '', landscape: true },
  ])
  bridge.shell.refused.add('printToPdf')
  await expect(hostBridge.generatePdfFromHtml('')).rejects.toThrow('printToPdf was refused')
})

it('finds the icon where it lies', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.spyOn(process, 'cwd').mockReturnValue(bridge.dossier)
  expect(await hostBridge.getIconBase64()).toBe('')
  await mkdir(join(bridge.dossier, 'build', 'icon.png'), { recursive: true }) // there, but not to be read
  await writeFile(join(bridge.dossier, 'icon.png'), new Uint8Array([1, 2, 3, 4]))
  expect(await hostBridge.getIconBase64()).toBe('data:image/png;base64,AQIDBA==')
})
