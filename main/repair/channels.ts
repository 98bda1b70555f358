import * as fs from 'node:fs'
import type { ChannelTable } from '../bridge/channels'
import { logFailure } from '../bridge/logFailure'
import { isDiskFull } from '../files/errorCode'
import { libelleNatif } from '../texts'
import type { Disque } from './disque'
import { inspecterHistorique } from './inspection'
import { reparerHistorique, restaurerHistorique } from './reparation'

/** Histories with wrong dates: what the pages ask for is checked against the files, then done whole or not at all. */
export function registerRepairChannels(channels: ChannelTable, dataFolder: string, disque: Disque = fs): void {
  channels.handle('history-repair:inspect', (_sender, carte) =>
    repondre('Error inspecting a history:', () => inspecterHistorique(dataFolder, carte, disque)),
  )
  channels.handle('history-repair:apply', (_sender, demande) =>
    repondre('Error repairing a history:', () => reparerHistorique(dataFolder, demande, disque)),
  )
  channels.handle('history-repair:restore', (_sender, carte, journal) =>
    repondre('Error restoring a history:', () => restaurerHistorique(dataFolder, carte, journal, disque)),
  )
}

/** Each of them may write, the inspection too when it takes an interrupted repair back. */
async function repondre<T>(debut: string, action: () => T): Promise<T> {
  try {
    return await logFailure(debut, action)
  } catch (erreur) {
    throw isDiskFull(erreur) ? new Error(libelleNatif('diskFullRetry'), { cause: erreur }) : erreur
  }
}
