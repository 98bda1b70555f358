import type { ChannelTable } from '../bridge/channels'
import { logFailure } from '../bridge/logFailure'
import { inspecterHistorique } from './inspection'
import { reparerHistorique, restaurerHistorique } from './reparation'

/** Histories with wrong dates: what the pages ask for is checked against the files, then done whole or not at all. */
export function registerRepairChannels(channels: ChannelTable, dataFolder: string): void {
  channels.handle('history-repair:inspect', (_sender, carte) =>
    logFailure('Error inspecting a history:', () => inspecterHistorique(dataFolder, carte)),
  )
  channels.handle('history-repair:apply', (_sender, demande) =>
    logFailure('Error repairing a history:', () => reparerHistorique(dataFolder, demande)),
  )
  channels.handle('history-repair:restore', (_sender, carte, journal) =>
    logFailure('Error restoring a history:', () => restaurerHistorique(dataFolder, carte, journal)),
  )
}
