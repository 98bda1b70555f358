import type { ApduResult, BlockReadResult } from '../../shared/bridge/lecteur'
import { errorMessage } from '../../shared/errorMessage'

const DF_TACHOGRAPH = [0xff, 0x54, 0x41, 0x43, 0x48, 0x4f]
const DF_TACHOGRAPH_G2 = [0xff, 0x53, 0x4d, 0x52, 0x44, 0x54]

/**
 * The card reader as the pages see it.
 *
 * A refusal of the card is an answer; only a reader or card that cannot be reached raises.
 */
export class LecteurCarteService {
  private readerName: string | null = null

  getEstConnecte(): boolean {
    return this.readerName !== null
  }

  /** The reader connected to. */
  getReaderName(): string | null {
    return this.readerName
  }

  /** Asked again for the same reader, it renews a connection whose card has been out. */
  async connecter(readerName: string): Promise<boolean> {
    try {
      const connecte = await hostBridge.cardReader.connect(readerName)
      if (connecte) this.readerName = readerName
      return connecte
    } catch (erreur) {
      console.error('Erreur lors de la connexion:', erreur)
      return false
    }
  }

  async deconnecter(): Promise<void> {
    try {
      await hostBridge.cardReader.disconnect()
      this.readerName = null
    } catch (erreur) {
      console.error('Erreur lors de la déconnexion:', erreur)
    }
  }

  async verifierPresenceCarte(): Promise<boolean> {
    if (!this.getEstConnecte()) return false
    try {
      return await hostBridge.cardReader.checkCardPresence()
    } catch (erreur) {
      console.error('Erreur lors de la vérification de la présence:', erreur)
      return false
    }
  }

  selectionnerDFTachograph(): Promise<ApduResult> {
    return journaliser('Erreur lors de la sélection du DF:', hostBridge.cardReader.selectDFByAID(DF_TACHOGRAPH))
  }

  selectionnerDFTachographG2(): Promise<ApduResult> {
    return journaliser('Erreur lors de la sélection du DF Gen2:', hostBridge.cardReader.selectDFByAID(DF_TACHOGRAPH_G2))
  }

  selectionnerEF(fichier: number): Promise<ApduResult> {
    return journaliser('Erreur lors de la sélection du EF:', hostBridge.cardReader.selectEF(fichier))
  }

  /** Reads the selected file, of which the size is known, and tells whether it came whole. */
  async lireFichierParBlocsVerifie(taille: number): Promise<BlockReadResult> {
    try {
      return await hostBridge.cardReader.readFileByBlocksVerified(0, taille, taille)
    } catch (erreur) {
      if (!estHandlerAbsent(erreur)) {
        console.error('Erreur lors de la lecture du fichier:', erreur)
        throw erreur
      }
    }
    // Updated pages may run in an older program.
    console.warn('[lecteurCarte] Lecture vérifiée absente côté processus principal, repli sur la lecture simple')
    const data = await this.lireFichierParBlocs(taille)
    return { data, expected: taille, received: data.length, complete: data.length >= taille, reason: null }
  }

  /** The bytes of the selected file, perhaps fewer than asked. */
  lireFichierParBlocs(taille: number): Promise<Uint8Array> {
    return journaliser(
      'Erreur lors de la lecture du fichier:',
      hostBridge.cardReader.readFileByBlocks(0, taille, taille),
    )
  }
}

const estHandlerAbsent = (erreur: unknown) => errorMessage(erreur).includes('No handler registered')

async function journaliser<T>(texte: string, requete: Promise<T>): Promise<T> {
  try {
    return await requete
  } catch (erreur) {
    console.error(texte, erreur)
    throw erreur
  }
}

const service = new LecteurCarteService()

/** One for all pages: a connection outlives the page that made it. */
export const getLecteurCarteService = () => service

/** The status word, as in "6A82". */
export const statutCarte = ({ sw1, sw2 }: Pick<ApduResult, 'sw1' | 'sw2'>) => octetHexa(sw1) + octetHexa(sw2)

export const octetHexa = (octet: number) => octet.toString(16).toUpperCase().padStart(2, '0')
