import { ADRESSES } from '../../shared/adresses'
import type { DownloadProgress, UpdateAnswer } from '../../shared/bridge/misesAJour'
import { errorMessage } from '../../shared/errorMessage'
import { compareVersions } from '../../shared/versions'
import { fetchService } from '../server/fetchService'
import i18n from '../texts'
import { localeAffichage } from '../texts/langues'
import { construireUpdateInfo, type DesktopVersionData, lireTaille, type UpdateFile, type UpdateInfo } from './feed'

export interface UpdateCheckResult {
  hasUpdate: boolean
  updateInfo: UpdateInfo | null
  /** Only when the check failed, or found nothing for this system. */
  error?: string
}

const FEED = '/update_desktop.json'
const DELAI_FEED_MS = 10_000
const DELAI_TAILLE_MS = 4000

const ENTREES: Record<string, string | undefined> = {
  win32: 'desktop_windows',
  darwin: 'desktop_mac',
  linux: 'desktop_linux',
}

/** Reads the site's feed of new versions, and brings their files through the main process. */
export class UpdateService {
  readonly UPDATE_MANIFEST_URL = `${ADRESSES.site}${FEED}`
  /** What the main process said last. */
  currentVersion = '1.0.0'

  getEffectivePlatform = (): string => hostBridge.platform || 'win32'
  getEffectiveArch = (): string => hostBridge.arch || 'x64'
  compareVersions = compareVersions

  async getCurrentVersion(): Promise<string> {
    try {
      this.currentVersion = await hostBridge.update.getCurrentVersion()
    } catch (erreur) {
      console.error('Erreur lors de la récupération de la version:', erreur)
    }
    return this.currentVersion
  }

  getPlatformUpdateData(feed: unknown): DesktopVersionData | null {
    const cle = ENTREES[this.getEffectivePlatform()]
    const entree = cle && (feed as Record<string, unknown> | null)?.[cle]
    return entree && typeof entree === 'object' ? (entree as DesktopVersionData) : null
  }

  convertToUpdateInfo(entree: DesktopVersionData): UpdateInfo {
    const { node } = hostBridge.versions
    return construireUpdateInfo(entree, this.getEffectivePlatform(), this.getEffectiveArch(), node)
  }

  /** Never fails. */
  async checkForUpdate(): Promise<UpdateCheckResult> {
    const sans = (error?: string) => ({ hasUpdate: false, updateInfo: null, ...(error && { error }) })
    try {
      const version = await this.getCurrentVersion()
      const reponse = await fetchService('site', FEED, { signal: AbortSignal.timeout(DELAI_FEED_MS) })
      if (reponse.status === 404) return sans('Manifeste de mise à jour introuvable')
      if (!reponse.ok) {
        const corps = await reponse.text()
        if (corps) console.error('Réponse serveur:', corps)
        throw new Error(`${reponse.status} ${reponse.statusText}`.trim())
      }
      const entree = this.getPlatformUpdateData(await reponse.json())
      if (!entree) return sans('Aucune mise à jour disponible pour cette plateforme')
      if (compareVersions(version, entree.version) >= 0) return sans()
      return { hasUpdate: true, updateInfo: this.convertToUpdateInfo(entree) }
    } catch (erreur) {
      console.error('Erreur lors de la vérification des mises à jour:', erreur)
      const horsDelai = erreur instanceof DOMException && erreur.name === 'TimeoutError'
      return sans(
        horsDelai ? 'Timeout lors de la vérification des mises à jour' : errorMessage(erreur) || 'Erreur inconnue',
      )
    }
  }

  /** Answers the path of the downloaded file. */
  async downloadUpdate(adresse: string, onProgress?: (progres: DownloadProgress) => void): Promise<string> {
    exiger(hostBridge.update.downloadWithProgress)
    const suivre = (progres: DownloadProgress) => {
      if (progres.url === undefined || progres.url === adresse) onProgress?.(progres)
    }
    const arreterSuivi = hostBridge.update.onDownloadProgress(suivre, 'manual')
    try {
      const reponse = await hostBridge.update.downloadWithProgress(adresse)
      if (reponse.success && reponse.path) return reponse.path
      throw new Error((!reponse.success && reponse.error) || i18n.t('desktop.update.downloadFailed'))
    } finally {
      arreterSuivi()
    }
  }

  async installUpdate(chemin: string, fichier?: UpdateFile): Promise<void> {
    exiger(hostBridge.update.install)
    verifierInstallation(await hostBridge.update.install(chemin, attendu(fichier)))
  }

  async installPackUpdate(chemin: string, fichier?: UpdateFile): Promise<void> {
    exiger(hostBridge.update.installPack)
    verifierInstallation(await hostBridge.update.installPack(chemin, attendu(fichier)))
  }

  /** Asks our own site how long a file is; nothing for other sites, and when the answer does not say it plainly. */
  async probeFileSize(adresse: string, signal: AbortSignal): Promise<number | undefined> {
    if (!adresse.startsWith(`${ADRESSES.site}/`)) return undefined
    try {
      const { status, headers } = await fetchService('site', adresse.slice(ADRESSES.site.length), {
        method: 'HEAD',
        headers: { 'Accept-Encoding': 'identity' },
        signal: AbortSignal.any([signal, AbortSignal.timeout(DELAI_TAILLE_MS)]),
      })
      const estEntier = (headers.get('Content-Encoding') ?? 'identity') === 'identity' && !headers.has('Content-Range')
      const taille = headers.get('Content-Length') ?? ''
      return status === 200 && estEntier && /^\d+$/.test(taille) ? lireTaille(Number(taille)) : undefined
    } catch {
      return undefined // the dialog shows the size about, or that it is unknown
    }
  }

  /** "1,2 Mo" in French, "1.2 MB" elsewhere: in steps of 1000. */
  formatFileSize(octets: number, langue = 'fr'): string {
    const unites = langue.startsWith('fr') ? ['o', 'ko', 'Mo', 'Go', 'To', 'Po'] : ['B', 'kB', 'MB', 'GB', 'TB', 'PB']
    const rang = octets > 0 ? Math.min(5, Math.floor(Math.log10(octets) / 3)) : 0
    const nombre = (octets / 1000 ** rang).toLocaleString(localeAffichage(langue), { maximumFractionDigits: 1 })
    return `${nombre} ${unites[rang]}`
  }
}

/** Not every program that shows these pages can install something. */
function exiger(operation: unknown): void {
  if (!operation) throw new Error(i18n.t('desktop.update.updaterUnavailable'))
}

/** The digest and size by which the main process knows the file again. */
const attendu = (fichier?: UpdateFile) => ({ sha512: fichier?.sha512, sizeBytes: fichier?.sizeBytes })

function verifierInstallation(reponse: UpdateAnswer): void {
  if (!reponse.success) throw new Error(reponse.error || i18n.t('desktop.update.installFailed'))
}

export const updateService = new UpdateService()
