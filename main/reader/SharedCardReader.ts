import type { DddDownloadResult, DddProgress } from '../../shared/bridge/lecteur'
import { errorMessage } from '../../shared/errorMessage'
import type { Sender, ShellFacts } from '../desktop/shell'
import { libelleNatif } from '../texts'
import { CardReaderService } from './CardReaderService'
import { CardReadingLogger } from './CardReadingLogger'
import { DddReaderService } from './DddReaderService'
import { type CreatePcscContext, createPcscContext } from './pcscContext'

/** The card reader for the rest of the main process. */
export class SharedCardReader {
  readonly cardReadingLogger: CardReadingLogger
  private service: CardReaderService | undefined
  /** While a signed download has the card for itself, no page can connect to a reader. */
  private exportCarteEnCours = false

  constructor(
    private readonly facts: ShellFacts,
    private readonly createContext: CreatePcscContext = createPcscContext,
  ) {
    this.cardReadingLogger = new CardReadingLogger(facts)
  }

  /** Made at its first use: it follows the readers from then on. */
  getCardReaderService(): CardReaderService {
    this.service ??= new CardReaderService(this.cardReadingLogger, this.createContext)
    return this.service
  }

  async connect(readerName: string): Promise<boolean> {
    const service = this.getCardReaderService()
    return !this.exportCarteEnCours && (service.holdsCurrentCard(readerName) || service.connect(readerName))
  }

  async download(
    page: Sender,
    paysEmission: string | null | undefined,
    readerName: string,
  ): Promise<DddDownloadResult> {
    if (this.exportCarteEnCours) return { error: libelleNatif('dddBusy') }
    if (!readerName) return { error: libelleNatif('noReader') }
    this.exportCarteEnCours = true
    try {
      const service = this.getCardReaderService()
      // Taken while the page's connection stands: from here on no other card will do.
      const guard = service.getArchiveCardGuard(readerName)
      await service.disconnect()
      const progression = (etape: DddProgress) => {
        if (page.isAlive()) page.send('ddd-progress', etape)
      }
      const demande = { paysEmission, readerName, guard }
      return await new DddReaderService(this.facts.userData, this.createContext, progression, demande).startDownload()
    } catch (erreur) {
      console.error('Error downloading the card:', erreur)
      return { error: errorMessage(erreur) }
    } finally {
      this.exportCarteEnCours = false
    }
  }

  /** Before the program ends. */
  async cleanup(): Promise<void> {
    await this.service?.cleanup()
  }
}
