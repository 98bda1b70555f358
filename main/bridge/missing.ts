import type { Channel } from '../../shared/bridge/contract'
import type { ChannelTable } from './channels'

/** What this version cannot do yet. */
const MISSING_CHANNELS: readonly Channel[] = [
  'history-repair:inspect',
  'history-repair:apply',
  'history-repair:restore',
  'update:linux-package-type',
  'update:download-linux',
  'update:install-linux',
  'update:download-with-progress',
  'update:install',
  'update:install-pack',
  'update:clear-pack',
  'update:get-pack-status',
  'update:check-for-updates',
  'update:quit-and-install',
]

/** A page that asks for one of them hears why, in a sentence that it can show. */
export function registerMissingChannels(channels: ChannelTable): void {
  for (const canal of MISSING_CHANNELS) {
    channels.handle(canal, async () => {
      throw new Error('Cette fonction n’existe pas encore dans cette version de Velmora.')
    })
  }
}
