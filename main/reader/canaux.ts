/*
 * Ties the channel names that pages call to the card reader, its log and the signed download. Most
 * card channels go straight to the service, while connecting and downloading go through `lecteur`.
 * The APDU channels build their command here and send it with `transmitAPDU` under
 * `journaliserEchec`, each with its own message. Selection lives in the card: a binary read
 * concerns the file that an earlier select chose.
 */
import type { ChannelTable } from '../bridge/channels'
import { journaliserEchec } from '../bridge/journal'
import type { CardReadingLogger } from './CardReadingLogger'
import { createReadBinaryCommand, createSelectDFByAIDCommand, createSelectEFCommand } from './commandes'
import type { LecteurCartes } from './LecteurCartes'

/** What the pages ask of the card reader, of its log and of the signed download. */
export function enregistrerCanauxLecteur(canaux: ChannelTable, lecteur: LecteurCartes): void {
  // Asked for at each call, so that registering the channels does not itself request the service.
  const service = () => lecteur.getCardReaderService()

  canaux.handle('card-reader:get-available-readers', () => service().getAvailableReaders())
  canaux.handle('card-reader:connect', async (_page, readerName) => {
    try {
      return await lecteur.connect(readerName)
    } catch (erreur) {
      console.error('Error connecting to reader:', erreur)
      // The page gets false for a thrown error as well; the cause is only in the console.
      return false
    }
  })
  // A null name from the page becomes undefined, the form in which the service is told that no
  // reader was named.
  canaux.handle('card-reader:is-connected', async (_page, readerName) => service().isConnected(readerName ?? undefined))
  canaux.handle('card-reader:disconnect', async () => {
    await service().disconnect()
    return true
  })
  canaux.handle('card-reader:check-card-presence', async () => service().checkCardPresence())
  canaux.handle('card-reader:transmit-apdu', (_page, commande) =>
    journaliserEchec('Error transmitting APDU:', () => service().transmitAPDU(Uint8Array.from(commande))),
  )
  canaux.handle('card-reader:select-df-by-aid', (_page, aid) =>
    journaliserEchec('Error selecting DF by AID:', () => service().transmitAPDU(createSelectDFByAIDCommand(aid))),
  )
  canaux.handle('card-reader:select-ef', (_page, fichier) =>
    journaliserEchec('Error selecting EF:', () => service().transmitAPDU(createSelectEFCommand(fichier))),
  )
  canaux.handle('card-reader:read-binary', (_page, offset, longueur) =>
    journaliserEchec('Error reading binary:', () => service().transmitAPDU(createReadBinaryCommand(offset, longueur))),
  )
  canaux.handle('card-reader:read-file-by-blocks', async (_page, ...args) => {
    // Only the bytes go back, so a page that must know whether the file was read whole needs the
    // verified channel below, which passes on the entire result.
    const { data } = await service().readFileByBlocks(...args)
    return data
  })
  canaux.handle('card-reader:read-file-by-blocks-verified', (_page, ...args) => service().readFileByBlocks(...args))
  canaux.handle('download-ddd', (page, paysEmission, readerName) => lecteur.download(page, paysEmission, readerName))
  enregistrerCanauxJournal(canaux, lecteur.cardReadingLogger)
}

function enregistrerCanauxJournal(canaux: ChannelTable, journal: CardReadingLogger): void {
  canaux.handle('card-reading:init', async () => {
    await journal.logSystemInfo()
    return { logPath: journal.getLogFilePath(), sessionId: journal.getSessionId() }
  })
  canaux.handle('card-reading:get-log-path', async () => journal.getLogFilePath())
  canaux.handle('card-reading:get-session-id', async () => journal.getSessionId())
  canaux.handle('card-reading:end-session', async () => {
    await journal.endSession()
    return true
  })
  // A log that cannot be read reaches the page as null, not as a failed call.
  canaux.handle('card-reading:read-log-file', () => journal.readLogFile().catch(() => null))
  canaux.handle('card-reading:cleanup-logs', async () => {
    await journal.cleanupOldLogs()
    return true
  })
}
