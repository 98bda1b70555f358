import { errorMessage } from '../../shared/errorMessage'
import { fetchService, type ServiceInit } from '../server/fetchService'
import { annoncer } from '../store/evenements'
import { estObjet } from '../store/fichiers'
import { estExpire, type SyncAuth } from './compte'
import { account, sameAccount } from './encryption/account'
import { type EncryptionService, IMPORTED_KEY_REFUSED } from './encryption/EncryptionService'
import { texte } from './textes'

const DELAI_TRANSFERT_MS = 5 * 60_000

export interface SyncFileInfo {
  lastModifiedUtc: string
  sizeBytes: number
}

export interface EtatDossier {
  /** Null when the account has no copy of this driver. */
  info: SyncFileInfo | null
  /** For the upload that builds on this state: the server refuses it once another computer has sent something. */
  generationDateUtc: string
}

export interface CopieCloud {
  /** Its text. */
  octets: Uint8Array
  /** It was sent with a key that another one has replaced since. */
  ancienneCle: boolean
}

/**
 * The encrypted copy that last went up or came down, by folder. One change asks for it several times, and one that no key
 * opens is asked for every minute.
 */
export type CopiesGardees = Map<string, { version: string; chiffres: Blob }>

/** The sign-in has expired, or the server no longer knows it: the password was changed on another device, perhaps. */
export class SignInRefused extends Error {}

/** The driver has to bring the key of his other computer. */
export class NoKeyOpens extends Error {}

/**
 * The requests of one account. Another one that signs in meanwhile ends them: neither may get the other's data.
 */
export class SessionSync {
  constructor(
    readonly compte: SyncAuth,
    private readonly lireCompte: () => Promise<SyncAuth | null>,
    private readonly encryption: EncryptionService,
    private readonly gardees: CopiesGardees,
  ) {}

  /** Before each request and each save. */
  async verifier(): Promise<void> {
    if (!sameAccount(account(this.compte), account(await this.lireCompte()))) {
      throw new Error(texte('errors.accountChanged'))
    }
  }

  async demander(chemin: string, init: ServiceInit = {}): Promise<Response> {
    await this.verifier()
    if (estExpire(this.compte)) throw new SignInRefused(texte('errors.signInRequired'))
    const headers = { ...(init.headers as Record<string, string>), Authorization: `Bearer ${this.compte.token}` }
    const reponse = await fetchService('api', `/api${chemin}`, { ...init, headers })
    if (reponse.status === 401) throw new SignInRefused(texte('errors.signInRequired'))
    return reponse
  }

  async lireEtat(dossier: string): Promise<EtatDossier> {
    const reponse = await this.demander(`/sync/info/${encodeURIComponent(dossier)}`, SANS_CACHE)
    // The server compares with its own clock, which may be hours away from this computer's.
    const heureServeur = Date.parse(reponse.headers.get('Date') ?? '') || Date.now()
    if (reponse.status === 404) return { info: null, generationDateUtc: new Date(heureServeur).toISOString() }
    const { lastModifiedUtc, sizeBytes } = (await lireObjet(reponse)) as unknown as SyncFileInfo
    const generation = Math.max(heureServeur, Date.parse(lastModifiedUtc) + 1 || 0)
    return { info: { lastModifiedUtc, sizeBytes }, generationDateUtc: new Date(generation).toISOString() }
  }

  async envoyer(dossier: string, generationDateUtc: string, paquet: Uint8Array): Promise<void> {
    const chiffre = await this.chiffrer(paquet)
    const body = new FormData()
    body.append('file', chiffre, 'activites_traitees.enc')
    body.append('generationDateUtc', generationDateUtc)
    console.log(`[syncService] Upload de fichier (${chiffre.size} bytes) pour ${dossier}`)
    const chemin = `/sync/upload/${encodeURIComponent(dossier)}`
    const reponse = await this.demander(chemin, { method: 'POST', body, timeoutMs: DELAI_TRANSFERT_MS })
    if (reponse.ok) {
      console.log(`[syncService] Upload réussi pour ${dossier}.`)
      const etat = await this.lireEtat(dossier).catch(() => null)
      this.garder(dossier, etat?.info, chiffre)
      return
    }
    if (reponse.status === 409) throw new Error(`RACE_CONDITION: ${texte('errors.remoteNewer')}`)
    const refus = await lireRefus(reponse)
    console.error(`[syncService] Erreur Upload ${reponse.status}`, refus)
    throw new Error(refus.error || refus.message || refus.texte || texte('errors.http', { status: reponse.status }))
  }

  async recevoir(dossier: string, info?: SyncFileInfo | null): Promise<CopieCloud> {
    await this.verifier()
    if (!(await this.encryption.loadKey())) throw new Error(texte('errors.downloadKeyMissing'))
    const chiffres = await this.telecharger(dossier, info)
    if (!chiffres) throw new Error(texte('errors.fileMissing'))
    try {
      return { octets: await this.encryption.decryptBytes(chiffres, this.compte), ancienneCle: false }
    } catch (cause) {
      await this.verifier()
      const octets = await this.encryption.decryptWithFormerKeys(chiffres, this.compte).catch(signalerCleRefusee)
      if (octets) return { octets, ancienneCle: true }
      throw new NoKeyOpens(texte('errors.noKeyOpens'), { cause })
    }
  }

  /** The encrypted copy; null when there is none. The one that `info` describes comes down once. */
  async telecharger(dossier: string, info?: SyncFileInfo | null): Promise<Uint8Array | null> {
    const gardee = this.gardees.get(dossier)
    if (info && gardee?.version === this.nommer(info)) return new Uint8Array(await gardee.chiffres.arrayBuffer())
    console.log(`[syncService] Download de fichier pour ${dossier}`)
    const chemin = `/sync/download/${encodeURIComponent(dossier)}`
    const reponse = await this.demander(chemin, { ...SANS_CACHE, timeoutMs: DELAI_TRANSFERT_MS })
    if (reponse.status === 404) return null
    if (!reponse.ok) throw new Error(texte('errors.downloadFailed', { detail: await reponse.text() }))
    const chiffres = await reponse.blob()
    this.garder(dossier, info, chiffres)
    return new Uint8Array(await chiffres.arrayBuffer())
  }

  private garder(dossier: string, info: SyncFileInfo | null | undefined, chiffres: Blob): void {
    // Of another size it is another computer's, or the page of some machine on the way.
    if (info?.sizeBytes === chiffres.size) this.gardees.set(dossier, { version: this.nommer(info), chiffres })
    else this.gardees.delete(dossier)
  }

  private nommer = ({ lastModifiedUtc }: SyncFileInfo) => `${this.compte.token} ${lastModifiedUtc}`

  private async chiffrer(paquet: Uint8Array): Promise<Blob> {
    await this.verifier()
    if (!(await this.encryption.loadKey())) throw new Error(texte('errors.uploadKeyMissing'))
    try {
      return await this.encryption.encryptData(paquet, this.compte)
    } catch (erreur) {
      await this.verifier()
      throw erreur
    }
  }
}

/** The driver was told that his key had been taken. */
function signalerCleRefusee(erreur: unknown): never {
  if (errorMessage(erreur) !== IMPORTED_KEY_REFUSED) throw erreur
  annoncer('velmora:recovery-key-refused')
  throw new Error(texte('connected.import_dialog.error_msg'), { cause: erreur })
}

/** What the server answers. A wireless network that wants a sign-in first puts its own page in that place. */
export async function lireObjet(reponse: Response): Promise<Record<string, unknown>> {
  if (!reponse.ok) throw new Error(texte('errors.http', { status: reponse.status }))
  const contenu: unknown = await reponse.json().catch(() => null)
  if (!estObjet(contenu)) throw new Error(texte('dashboard.connectionError'))
  return contenu
}

const SANS_CACHE = { headers: { 'Cache-Control': 'no-cache' } }

export interface Refus {
  error?: string
  message?: string
  /** Whatever is no JSON: a page of some machine on the way, perhaps. */
  texte?: string
}

/** What the server says about a refusal. */
export async function lireRefus(reponse: Response): Promise<Refus> {
  const corps = await reponse.text()
  try {
    const { error, message } = JSON.parse(corps) as Record<string, unknown>
    return { ...(typeof error === 'string' && { error }), ...(typeof message === 'string' && { message }) }
  } catch {
    return { texte: corps }
  }
}
