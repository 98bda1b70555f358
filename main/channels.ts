import { registerAssistanceChannel } from './assistance/channels'
import type { ChannelTable } from './bridge/channels'
import type { Sender, Shell } from './desktop/shell'
import { registerFileChannels } from './files/channels'
import { registerReaderChannels } from './reader/channels'
import type { SharedCardReader } from './reader/SharedCardReader'
import { registerRepairChannels } from './repair/channels'
import { CredentialStore, registerCredentialChannels } from './server/credentials'
import { registerServiceChannel } from './server/service'
import { registerSystemChannels } from './system/channels'
import { choisirLangueNative } from './texts'
import { registerUpdateChannels } from './updates/channels'
import type { NativeUpdater } from './updates/NativeUpdater'
import { registerWindowChannels } from './window/channels'
import { actualiserMenuMac } from './window/macMenu'
import type { MainWindowService } from './window/mainWindow'
import { registerTrayChannels, type TrayService } from './window/tray'

/** Who answers the pages. Every channel exists before the first page loads. */
export function registerChannels(
  channels: ChannelTable,
  shell: Shell,
  mainWindow: MainWindowService,
  tray: TrayService,
  reader: SharedCardReader,
  updater: NativeUpdater,
) {
  const isMainPage = (sender: Sender) => mainWindow.isMainPage(sender)

  registerFileChannels(channels, shell.facts.userData, isMainPage)
  registerRepairChannels(channels, shell.facts.userData)
  registerWindowChannels(channels, shell, mainWindow)
  registerSystemChannels(channels, shell, mainWindow)
  registerTrayChannels(channels, tray)
  registerReaderChannels(channels, reader)
  registerCredentialChannels(channels, new CredentialStore(shell), isMainPage)
  registerServiceChannel(channels, shell.facts.environment)
  registerAssistanceChannel(channels, shell.facts)
  registerUpdateChannels(channels, shell, mainWindow, tray, updater)

  channels.listen('ui:language', (_sender, code) => {
    if (typeof code !== 'string') return
    choisirLangueNative(code)
    tray.rebuildMenu()
    actualiserMenuMac(shell)
  })
}
