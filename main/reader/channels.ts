/*
 * Answers the pages' calls about the card reader, its log and the signed download. Connecting and
 * downloading go through the shared reader, which keeps pages off the card while a download runs;
 * the other card channels go to its service. Commands are built inside the callback given to
 * `logFailure`, so an argument refused while building fails in the same place as a transmission.
 * Reads depend on the file selected by an earlier call.
 */
import type { ChannelTable } from '../bridge/channels'
import { logFailure } from '../bridge/logFailure'
import type { CardReadingLogger } from './CardReadingLogger'
import { createReadBinaryCommand, createSelectDFByAIDCommand, createSelectEFCommand } from './commands'
import type { SharedCardReader } from './SharedCardReader'

/** What the pages ask of the card reader, of its log and of the signed download. */
export function registerReaderChannels(channels: ChannelTable, reader: SharedCardReader): void {
  // The shared reader creates its service when first asked, so a constant here would create it at
  // registration instead of at the first call.
  const service = () => reader.getCardReaderService()

  channels.handle('card-reader:get-available-readers', () => service().getAvailableReaders())
  channels.handle('card-reader:connect', async (_page, readerName) => {
    try {
      return await reader.connect(readerName)
    } catch (failure) {
      console.error('Error connecting to reader:', failure)
      // Pages see the same false when a download holds the card and when connecting throws; only
      // the second is written to the console.
      return false
    }
  })
  channels.handle('card-reader:situation', () => service().getSituation())
  channels.handle('card-reader:is-connected', async (_page, readerName) =>
    service().isConnected(readerName ?? undefined),
  )
  channels.handle('card-reader:disconnect', async () => {
    await service().disconnect()
    return true
  })
  channels.handle('card-reader:check-card-presence', async () => service().checkCardPresence())
  channels.handle('card-reader:transmit-apdu', (_page, command) =>
    logFailure('Error transmitting APDU:', () => service().transmitAPDU(Uint8Array.from(command))),
  )
  channels.handle('card-reader:select-df-by-aid', (_page, aid) =>
    logFailure('Error selecting DF by AID:', () => service().transmitAPDU(createSelectDFByAIDCommand(aid))),
  )
  // File 0x0504 is sent as 00 A4 02 0C 02 05 04: the two bytes of its number follow their count.
  channels.handle('card-reader:select-ef', (_page, file) =>
    logFailure('Error selecting EF:', () => service().transmitAPDU(createSelectEFCommand(file))),
  )
  // Offset 0x01C0 with length 0x48 gives 00 B0 01 C0 48. An offset above 0x7FFF throws a
  // RangeError before anything is sent.
  channels.handle('card-reader:read-binary', (_page, offset, length) =>
    logFailure('Error reading binary:', () => service().transmitAPDU(createReadBinaryCommand(offset, length))),
  )
  channels.handle('card-reader:read-file-by-blocks', async (_page, ...args) => {
    const { data } = await service().readFileByBlocks(...args)
    return data
  })
  channels.handle('card-reader:read-file-by-blocks-verified', (_page, ...args) => service().readFileByBlocks(...args))
  channels.handle('download-ddd', (page, paysEmission, readerName) => reader.download(page, paysEmission, readerName))
  registerLogChannels(channels, reader.cardReadingLogger)
}

function registerLogChannels(channels: ChannelTable, log: CardReadingLogger): void {
  channels.handle('card-reading:init', async () => {
    log.logSystemInfo()
    // `logSystemInfo` is not awaited itself; this wait holds back the answer until the log's
    // pending writing has settled.
    await log.written()
    return { logPath: log.getLogFilePath(), sessionId: log.getSessionId() }
  })
  channels.handle('card-reading:get-log-path', async () => log.getLogFilePath())
  channels.handle('card-reading:get-session-id', async () => log.getSessionId())
  channels.handle('card-reading:end-session', async () => {
    log.endSession()
    await log.written()
    return true
  })
  channels.handle('card-reading:read-log-file', () => log.readLogFile().catch(() => null))
  channels.handle('card-reading:cleanup-logs', async () => {
    await log.cleanupOldLogs()
    return true
  })
}
