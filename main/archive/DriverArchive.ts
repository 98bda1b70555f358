import { errorMessage } from '../../shared/errorMessage'
import { libelleNatif } from '../texts'
import { CERTIFICAT_MAX, certificateSignatureLength } from './certificats'
import { type DddCardProtocol, isEmpty } from './DddCardProtocol'
import {
  commonFiles,
  driverFileSize,
  EF_IDENTIFICATION,
  estCertificat,
  estVersion2,
  type FichierCarte,
  fileLabel,
  type Generation,
  gen1Files,
  gen2Files,
  gen2V2Files,
  ID_APPLICATION,
  ID_APPLICATION_V2,
  ID_CERTIFICAT_CARTE,
  ID_CERTIFICAT_LIEN,
  v2HeaderSize,
} from './fichiers'

/** One more than a card can hold: reading never shows 100 %. */
const NOMBRE_FICHIERS = gen1Files.length + gen2Files.length + gen2V2Files.length + 1
/** Issuing nation and full card number. */
const LONGUEUR_IDENTITE = 17

/** What the files read so far tell about an application. */
interface Application {
  header: Uint8Array
  v2?: Uint8Array
  longueurSignature?: number
  sansLien: boolean
}

/**
 * One reading of a whole driver card into a signed card file: each elementary file in a block of its own, followed by
 * the card's signature of it. Nothing is handed out before every file, and the same card at the end, has been read.
 */
export class DriverArchive {
  private readonly blocks: Uint8Array[] = []
  private identity: Uint8Array | undefined
  private completed = 0

  constructor(
    private readonly card: DddCardProtocol,
    private readonly progress: (fichier: string, pourcentage: number) => void,
  ) {}

  async read(): Promise<{ bytes: Uint8Array; identity: Uint8Array }> {
    if (await this.card.selectRoot()) {
      for (const fichier of commonFiles) await nameFailure(fichier, 0, () => this.readCommonFile(fichier))
    }
    await this.card.selectApplication(1)
    await this.readApplication(1)
    if (await this.card.selectApplication(2)) await this.readApplication(2)

    await this.card.selectApplication(1)
    await this.card.selectFile(EF_IDENTIFICATION)
    const identity = this.checkIdentity(await this.card.readFile(EF_IDENTIFICATION.size))
    return { bytes: Buffer.concat(this.blocks), identity }
  }

  private async readCommonFile(fichier: FichierCarte): Promise<void> {
    if (!(await this.card.selectFile(fichier))) return
    this.append(fichier.id, 0, await this.card.readFile(fichier.size ?? 0))
  }

  /** Reads the files of the application that was selected just before. */
  private async readApplication(generation: 1 | 2): Promise<void> {
    const application: Application = { header: new Uint8Array(), sansLien: false }
    if (generation === 1) application.longueurSignature = 128
    for (const fichier of generation === 1 ? gen1Files : [...gen2Files, ...gen2V2Files]) {
      if (estVersion2(fichier) && application.header[2] !== 1) continue
      this.completed++
      this.progress(fileLabel(fichier, generation), Math.round((100 * this.completed) / NOMBRE_FICHIERS))
      await nameFailure(fichier, generation, () => this.readCardFile(fichier, generation, application))
    }
  }

  private async readCardFile(fichier: FichierCarte, generation: 1 | 2, application: Application): Promise<void> {
    const { id } = fichier
    const estLien = id === ID_CERTIFICAT_LIEN
    if (!(await this.card.selectFile(fichier, fichier.optional || estLien))) {
      if (estLien) application.sansLien = true
      return
    }

    const typeDonnees = generation === 1 ? 0 : 2
    if (estCertificat(fichier)) {
      this.append(id, typeDonnees, await this.readCertificate(fichier, generation, application))
      return
    }
    const contenu = await this.card.readFile(await this.measure(fichier, generation, application))
    if (id === ID_APPLICATION) application.header = checkApplication(contenu, generation, application)
    if (id === EF_IDENTIFICATION.id) this.checkIdentity(contenu)
    if (id === ID_APPLICATION_V2) application.v2 = contenu
    this.append(id, typeDonnees, contenu)
    this.append(id, typeDonnees + 1, await this.sign(application))
  }

  private async readCertificate(
    fichier: FichierCarte,
    generation: 1 | 2,
    application: Application,
  ): Promise<Uint8Array> {
    if (generation === 2) {
      const contenu = await this.card.readFile(CERTIFICAT_MAX, 'certificate')
      const longueur = certificateSignatureLength(contenu, fichier.id)
      if (fichier.id === ID_CERTIFICAT_CARTE) application.longueurSignature = longueur
      return contenu
    }
    const contenu = await this.card.readFile(fichier.size ?? 0)
    if (isEmpty(contenu)) throw new Error(libelleNatif('dddEmptyCertificate'))
    return contenu
  }

  private async measure(fichier: FichierCarte, generation: 1 | 2, { header, v2 }: Application): Promise<number> {
    if (fichier.id === ID_APPLICATION_V2) return v2HeaderSize(await this.card.readFile(2, 'prefix'))
    return driverFileSize(fichier, generation, header, v2)
  }

  private async sign({ longueurSignature }: Application): Promise<Uint8Array> {
    try {
      if (longueurSignature === undefined) throw new Error('EF_CardSignCertificate (C101)')
      return await this.card.sign(longueurSignature)
    } catch (erreur) {
      throw new Error(`${libelleNatif('signatureFailed')} — ${errorMessage(erreur)}`, { cause: erreur })
    }
  }

  private append(id: number, type: number, contenu: Uint8Array): void {
    const { length } = contenu
    this.blocks.push(Uint8Array.from([id >> 8, id, type, length >> 8, length]), contenu)
  }

  /** Fails when this is another card than the one that was read before. */
  private checkIdentity(identification: Uint8Array): Uint8Array {
    const connue = this.identity?.subarray(0, LONGUEUR_IDENTITE)
    if (connue?.some((octet, i) => octet !== identification[i])) throw new Error(libelleNatif('dddCardChanged'))
    this.identity = identification
    return identification
  }
}

/** Only driver cards, and of the second generation only the structures that are known. */
function checkApplication(contenu: Uint8Array, generation: 1 | 2, { sansLien }: Application): Uint8Array {
  const [type, generationCarte, version = 0] = contenu
  if (type !== 1 || (generation === 2 && (generationCarte !== 1 || version > 1))) {
    throw new Error(libelleNatif('dddCardVersion'))
  }
  if (generation === 2 && version === 1 && sansLien) throw new Error('EF_Link_Certificate (C109, SW=6A82)')
  return contenu
}

/** A failure says at which file it happened. */
async function nameFailure(fichier: FichierCarte, generation: Generation, action: () => Promise<void>): Promise<void> {
  try {
    await action()
  } catch (erreur) {
    throw new Error(`${fileLabel(fichier, generation)} — ${errorMessage(erreur)}`, { cause: erreur })
  }
}
