import type { Channel } from '../../shared/bridge/contract'
import type { ChannelTable } from './channels'

/** What this version cannot do yet. */
const MISSING_CHANNELS: readonly Channel[] = [
  'history-repair:inspect',
  'history-repair:apply',
  'history-repair:restore',
]

/** A page that asks for one of them hears why, in a sentence that it can show. */
export function registerMissingChannels(channels: ChannelTable): void {
  for (const canal of MISSING_CHANNELS) {
    channels.handle(canal, async () => {
      throw new Error('Cette fonction n’existe pas encore dans cette version de Velmora.')
    })
  }
}
