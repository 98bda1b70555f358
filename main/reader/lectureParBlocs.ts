/*
 * Reads a card's selected file by a series of READ BINARY commands, adapting the block size to
 * what reader and card accept. `lire` sends one command per turn and passes the outcome to a
 * handler for data, refusals, empty answers or thrown errors; the handlers change the block size
 * and error count or stop the loop. The position follows from the bytes collected, so a retry
 * resumes exactly where data ended. `conclure` reports a partial read with its reason instead of
 * throwing. The file must already be selected.
 */
import { setTimeout as attendre } from 'node:timers/promises'
import type { ApduResult, BlockReadResult } from '../../shared/bridge/lecteur'
import { errorMessage } from '../../shared/errorMessage'
import { libelleNatif } from '../texts'
import type { CardReadingLogger } from './CardReadingLogger'
import { createReadBinaryCommand } from './commands'

/** The way to the card whose selected file is read. */
export interface CardChannel {
  readonly log: CardReadingLogger
  readonly connectedReaderName: string | undefined
  /** Learned here, and kept for the following files. */
  ioFallbackBlockSize: number | undefined
  /**
   * A refusal by the card is a result without `success`; a rejection means that the exchange
   * itself failed. The two are handled differently.
   */
  transmitAPDU(command: Uint8Array): Promise<ApduResult>
  /**
   * Must leave the same file selected again, since reading resumes at the old offset. False means
   * that the recovery failed.
   */
  recoverCardChannel(): Promise<boolean>
}

/**
 * Errors in a row without progress; data received sets the count back to zero.
 */
const MAX_ERREURS = 4
/**
 * Failed transactions over the whole file; this count is not set back by data.
 */
const MAX_TRANSACTIONS = 6
/**
 * Parts of names, in lower case because the reader's name is lowered before comparison.
 */
const LECTEURS_FRAGILES = ['alcor', 'usb2.0-crw', 'au9540', 'emv smartcard reader']

/** Readers known to fail on large transfers. */
export function isFlakyReader(nom: string | undefined): boolean {
  return nom !== undefined && LECTEURS_FRAGILES.some((fragile) => nom.toLowerCase().includes(fragile))
}

/** Reads the selected file block by block, in sizes that this reader and this card can manage. */
export function lireFichierParBlocs(
  canal: CardChannel,
  offset = 0,
  maxSize = 65535,
  fileSize?: number,
): Promise<BlockReadResult> {
  return new LectureParBlocs(canal, offset, maxSize, fileSize).lire()
}

class LectureParBlocs {
  /**
   * The target: 520 for a file of 520 bytes with a maximum of 620, and the maximum itself when the
   * size is unknown.
   */
  private readonly attendus: number
  private readonly blocParDefaut: number
  private bloc: number
  private octets: number[] = []
  private arretee = false
  private raison: string | undefined
  private erreurs = 0
  /** Lengths that the card has refused at this position. */
  private readonly refusees = new Set<number>()
  private transactions = 0
  private dernierEchec = ''

  constructor(
    private readonly canal: CardChannel,
    private readonly debut: number,
    private readonly maxSize: number,
    private readonly fileSize: number | undefined,
  ) {
    this.attendus = Math.min(fileSize ?? maxSize, maxSize)
    this.blocParDefaut = isFlakyReader(canal.connectedReaderName) ? 128 : process.platform === 'darwin' ? 160 : 224
    // A size learned from an earlier file on this connection wins over the default.
    this.bloc = canal.ioFallbackBlockSize ?? this.blocParDefaut
  }

  private get position(): number {
    return this.debut + this.octets.length
  }

  /** How much the next command asks for. */
  private get longueur(): number {
    // The last command shrinks to what is missing: after 448 of 520 bytes, 72 instead of 224.
    return Math.min(this.attendus - this.octets.length, this.bloc)
  }

  async lire(): Promise<BlockReadResult> {
    const { attendus, fileSize, maxSize, debut: offset } = this
    const { log } = this.canal
    log.startOperation('readFileByBlocks', { offset, maxSize, fileSize, actualMaxSize: attendus })
    while (this.octets.length < attendus && this.erreurs < MAX_ERREURS && !this.arretee) {
      // Kept from before the exchange, because the handlers need the length that was really asked
      // for.
      const { longueur } = this
      let reponse: ApduResult
      try {
        reponse = await this.canal.transmitAPDU(createReadBinaryCommand(this.position, longueur))
      } catch (erreur) {
        await this.surEchec(erreur)
        continue
      }
      if (!reponse.success) this.surRefus(reponse, longueur)
      else if (reponse.data.length === 0) this.surReponseVide()
      else await this.surDonnees(reponse.data, longueur)
    }
    return this.conclure()
  }

  private arreter(raison?: string): void {
    this.arretee = true
    this.raison = raison
  }

  private surRefus({ sw1, sw2 }: ApduResult, refusee: number): void {
    const sw = sw1 * 256 + sw2
    // The offset lies beyond the file: its normal end once bytes have been read, otherwise an
    // empty or inaccessible file.
    if (sw === 0x6b00) {
      this.arreter(libelleNatif(this.octets.length > 0 ? 'endOfFile' : 'emptyFile', { offset: this.position }))
      return
    }

    // Must be looked up before the length is added, or each refusal would seem a repeated one.
    const dejaRefusee = this.refusees.has(refusee)
    this.refusees.add(refusee)
    const longueurInexacte = sw1 === 0x6c || sw === 0x6700
    if (longueurInexacte) {
      const precedent = this.bloc
      // 6C carries the right length in its second byte: 6C48 means ask for 72. 6700 gives no hint,
      // so the block is halved.
      this.bloc = sw1 === 0x6c ? sw2 : moitie(this.bloc)
      // The error count may restart here because a retry uses only a length not yet refused at
      // this position, and those run out.
      if (this.longueur > 0 && !this.refusees.has(this.longueur) && !dejaRefusee) {
        this.erreurs = 0
        return
      }
      // At the end of a file shorter than announced, asking for nothing or for the same again would go on for ever.
      this.bloc = precedent
    }
    this.compterErreur(sw)
  }

  private compterErreur(sw: number): void {
    this.erreurs++
    this.bloc = moitie(this.bloc)
    if (this.erreurs < MAX_ERREURS) return
    const valeurs = { offset: this.position, sw: sw.toString(16).padStart(4, '0'), attempts: this.erreurs }
    this.arreter(libelleNatif('apduFailure', valeurs))
  }

  private surReponseVide(): void {
    // Nothing at the very start is tried twice more with smaller blocks; the third empty answer
    // stops. After data, an empty answer is taken as the end.
    if (this.octets.length > 0 || this.erreurs >= 2) {
      this.arreter(libelleNatif('emptyResponse', { offset: this.position }))
    } else {
      this.erreurs++
      this.bloc = moitie(this.bloc)
    }
  }

  private async surDonnees(donnees: Uint8Array, demandee: number): Promise<void> {
    this.octets.push(...donnees)
    // Refusals hold for one position only; further on, the same length may be accepted.
    this.refusees.clear()
    this.erreurs = 0
    const reste = this.attendus - this.octets.length
    if (donnees.length < demandee) {
      if (this.fileSize !== undefined) this.bloc = Math.max(1, Math.min(this.bloc, reste))
      else if (reste > 0 && !(await this.resteDesDonnees())) this.arreter()
    } else if (this.transactions === 0 && this.canal.ioFallbackBlockSize === undefined) {
      // A full block lifts a reduction caused by a refusal, but not one caused by failed
      // transactions or input/output errors.
      this.bloc = this.blocParDefaut
    }
  }

  /** A short block of a file of unknown size may be its last one. */
  private async resteDesDonnees(): Promise<boolean> {
    try {
      // The probed bytes are not kept: the position stays put and the main loop reads them again.
      const { success, data } = await this.canal.transmitAPDU(createReadBinaryCommand(this.position, this.longueur))
      return success && data.length > 0
    } catch {
      return false
    }
  }

  private async surEchec(erreur: unknown): Promise<void> {
    this.erreurs++
    this.dernierEchec = errorMessage(erreur)
    if (/0x80100016|Transaction failed/.test(this.dernierEchec)) return this.surTransactionEchouee(erreur)
    if (/0x0000045d|erreur de p/.test(this.dernierEchec)) return this.surErreurEntreeSortie()
    // Other errors stop at once when data has been read; at the first block they are retried until
    // the fourth.
    if (this.octets.length > 0) {
      this.arreter(libelleNatif('exception', { offset: this.position, error: this.dernierEchec }))
    } else if (this.erreurs === MAX_ERREURS) {
      this.arreter(libelleNatif('firstBlock', { error: this.dernierEchec }))
    }
  }

  /** Reader and card are out of step: smaller blocks after a reset, and for the rest of this file. */
  private async surTransactionEchouee(erreur: unknown): Promise<void> {
    const { position: offset, bloc } = this
    const { log } = this.canal
    if (++this.transactions > MAX_TRANSACTIONS) {
      log.error(
        `Transaction failed persistante après ${MAX_TRANSACTIONS} tentatives à l'offset ${offset}, abandon`,
        erreur,
      )
      return this.arreter(libelleNatif('ccid', { offset, attempts: MAX_TRANSACTIONS }))
    }
    // 224 becomes 112, 56, 28, then stays at 16.
    this.bloc = Math.max(16, bloc >> 1)
    log.warn(
      `Transaction failed à l'offset ${offset} (tentative ${this.transactions}/${MAX_TRANSACTIONS}). ` +
        `Reset du canal carte + bloc ${bloc} → ${this.bloc} octets.`,
    )
    await attendre(Math.min(800, 100 * 2 ** (this.transactions - 1)))
    if (!(await this.canal.recoverCardChannel())) {
      log.warn(`Recovery échoué à l'offset ${offset}, tentative suivante`)
    }
    // Cleared even after a failed recovery, so that the transaction count alone limits these
    // retries.
    this.erreurs = 0
  }

  /** Some readers cannot carry large blocks at all: the size that works is kept until the next connection. */
  private async surErreurEntreeSortie(): Promise<void> {
    const { position: offset, bloc, canal } = this
    // 224 becomes 56, then 32 rather than 14.
    this.bloc = Math.max(32, bloc >> 2)
    if (this.bloc !== canal.ioFallbackBlockSize) {
      canal.log.warn(
        `[Windows Fix] I/O device error à l'offset ${offset}. ` +
          `Réduction persistante du bloc ${bloc} → ${this.bloc} octets.`,
      )
      canal.ioFallbackBlockSize = this.bloc
    }
    // Unlike after a failed transaction, the error count stands, so four such failures in a row
    // end the read.
    await attendre(200)
  }

  private conclure(): BlockReadResult {
    const { attendus, octets, debut: offset, maxSize, fileSize, position } = this
    const { log } = this.canal
    const bytesRead = octets.length
    // A target of zero is complete without any command having been sent.
    const complete = bytesRead >= attendus
    // Input/output errors end the loop by their count without setting a reason, so it is composed
    // here.
    if (!complete && !this.raison && this.erreurs === MAX_ERREURS) {
      const abandon = libelleNatif('aborted', { attempts: this.erreurs, offset: position })
      this.raison = this.dernierEchec ? `${abandon} : ${this.dernierEchec}` : abandon
    }
    log.endOperation('readFileByBlocks', {
      bytesRead,
      offset,
      targetSize: attendus,
      truncated: !complete,
      success: complete,
    })
    if (!complete) {
      log.error(
        `Lecture tronquée : ${bytesRead} octets lus sur ${attendus} attendus (${attendus - bytesRead} manquants ` +
          `à partir de l'offset ${position}). Les données de ce fichier sont incomplètes.`,
        undefined,
        { offset, maxSize, fileSize, bytesRead },
      )
    }
    if (bytesRead === 0 && attendus > 0) {
      log.warn(`Aucune donnée lue malgré une taille cible de ${attendus} bytes`, { offset, maxSize, fileSize })
    }
    return {
      data: Uint8Array.from(octets),
      expected: attendus,
      received: bytesRead,
      complete,
      reason: complete ? null : (this.raison ?? libelleNatif('unknownReason')),
    }
  }
}

/**
 * Never below 1, since a block of 0 would ask for nothing.
 */
const moitie = (taille: number) => Math.max(1, taille >> 1)
