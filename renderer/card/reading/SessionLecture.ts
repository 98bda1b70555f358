import type { ApduResult, BlockReadResult } from '../../../shared/bridge/lecteur'
import type { FicheConducteur } from '../../../shared/conducteurs'
import { separerChemin } from '../../store/chemins'
import i18n from '../../texts'
import { estDisquePlein, traduireEchec } from '../../texts/traduireEchec'
import { type LecteurCarteService, octetHexa } from '../lecteurCarte'
import type { ContexteOperation, TypeLigne } from '../rapport'
import { type EfBrut, sauvegarderLectureBrute } from './lectureBrute'

/** Ends a read; the report already says why. */
export class LectureArretee extends Error {}

type Valeurs = Record<string, string | number>

/** What the steps of one card read share. */
export class SessionLecture {
  /** Every file read so far, for the raw archive. */
  readonly efsBruts: EfBrut[] = []
  conducteur!: FicheConducteur

  constructor(
    readonly lecteur: LecteurCarteService,
    readonly contexte: ContexteOperation,
  ) {}

  log(type: TypeLigne, cle: string, valeurs?: Valeurs): void {
    this.contexte.rapport.ajouterLog(type, i18n.t(cle, valeurs))
  }

  progression(pourcentage: number, cle: string): void {
    this.contexte.rapport.mettreAJourProgression(pourcentage, i18n.t(cle))
  }

  /** Goes on as this driver, whose data the pages show from now on. */
  async choisirConducteur(conducteur: FicheConducteur): Promise<void> {
    this.conducteur = conducteur
    this.contexte.rapport.montrerConducteur(conducteur)
    await this.contexte.setConducteurActuel(conducteur)
  }

  /** Reads the selected file, whole or not. */
  async lireFichier(ef: Pick<EfBrut, 'tag' | 'nom' | 'generation'>, taille: number): Promise<BlockReadResult> {
    const lecture = await this.lecteur.lireFichierParBlocsVerifie(taille)
    this.efsBruts.push({ ...ef, ...lecture })
    return lecture
  }

  /** The same for a file that a card may not have; null then. */
  async lireSiPresent(ef: Pick<EfBrut, 'tag' | 'nom' | 'generation'>, taille: number): Promise<BlockReadResult | null> {
    const { success } = await this.lecteur.selectionnerEF(ef.tag)
    return success ? this.lireFichier(ef, taille) : null
  }

  signalerEchec(cle: string, erreur: unknown): void {
    const error = traduireEchec(erreur)
    this.log('Error', cle, { error })
    // Otherwise the driver is sent to card and reader, which have no part in it.
    if (estDisquePlein(erreur)) this.contexte.rapport.prevenir(error)
  }

  arreter(cle: string, valeurs?: Valeurs): never {
    this.log('Error', cle, valeurs)
    throw new LectureArretee()
  }

  /** Ends a read that got less than a whole file: what came goes into the archive, and the driver has to try again. */
  async abandonner(cle: string, valeurs: Valeurs, reason?: string | null): Promise<never> {
    await this.archiverLecture()
    this.log('Error', cle, valeurs)
    if (reason) this.log('Error', 'pages.lecture_carte.logs.truncated_reason', { reason })
    this.log('Error', 'pages.lecture_carte.logs.truncated_retry')
    this.progression(100, 'pages.lecture_carte.progression.canceled_truncated')
    throw new LectureArretee()
  }

  async archiverLecture(): Promise<void> {
    const chemin = await sauvegarderLectureBrute(this.efsBruts, {
      numeroCarte: this.conducteur.NumeroCarteConduite,
      lecteur: this.lecteur.getReaderName(),
    })
    if (chemin) this.log('Info', 'pages.lecture_carte.logs.raw_archive_saved', { file: separerChemin(chemin).nom })
  }
}

export const decrireManque = ({ received, expected }: BlockReadResult) => ({ read: received, expected })

export const decrireStatut = ({ sw1, sw2 }: ApduResult) => `SW1=0x${octetHexa(sw1)}, SW2=0x${octetHexa(sw2)}`
