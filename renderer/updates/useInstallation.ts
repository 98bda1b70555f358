import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { DownloadProgress, LinuxPackageType, LinuxUpdateAnswer } from '../../shared/bridge/misesAJour'
import { cleOffre, type UpdateInfo } from './feed'
import { updateService } from './UpdateService'

export type EtatInstallation = 'idle' | 'downloading' | 'downloaded' | 'install-cancelled' | 'installing' | 'error'

interface Offre {
  updateInfo: UpdateInfo
  alreadyDownloaded: boolean
  /** Asks the site again; answers what it offers now. */
  relireOffre(): Promise<UpdateInfo | null>
  /** Told while an answer is awaited: a newer offer would begin a dialog that never hears it. */
  onOccupee(occupee: boolean): void
}

/** The way of an update from the offer to the restart. It goes on while the dialog is closed. */
export function useInstallation({ updateInfo, alreadyDownloaded, relireOffre, onOccupee }: Offre) {
  const { t } = useTranslation()
  const estLinux = updateService.getEffectivePlatform() === 'linux'
  const linuxPackage = useLinuxPackage(estLinux)
  const [state, setState] = useState<EtatInstallation>(alreadyDownloaded ? 'downloaded' : 'idle')
  const [downloadProgress, setDownloadProgress] = useState<DownloadProgress | null>(null)
  const [error, setError] = useState<string | null>(null)
  const [installerPath, setInstallerPath] = useState<string | null>(null)
  const { download, hotUpdateUrl } = updateInfo
  const estHotUpdate = Boolean(hotUpdateUrl || download?.url.endsWith('.pack'))

  const estOccupee = state === 'downloading' || state === 'installing'
  useEffect(() => {
    onOccupee(estOccupee)
    return () => onOccupee(false)
  }, [estOccupee, onOccupee])

  async function telecharger() {
    setState('downloading')
    setError(null)
    setDownloadProgress(null)
    try {
      if (estLinux) {
        if (!linuxPackage) throw new Error(t('desktop.update.linuxUnavailable'))
        const reponse = await suivreLinux(setDownloadProgress, () =>
          hostBridge.update.downloadLinux(updateInfo.version),
        )
        if (estAnnulee(reponse)) return setState('idle')
        if (!reponse.success) throw new Error(reponse.error || t('desktop.update.downloadFailed'))
      } else {
        if (!download) throw new Error(t('desktop.update.noUrl'))
        setInstallerPath(await updateService.downloadUpdate(download.url, setDownloadProgress))
      }
      setState('downloaded')
    } catch (erreur) {
      console.error('Erreur lors du téléchargement:', erreur)
      setError((erreur as Error).message || t('desktop.update.noDownload'))
      setState('error')
    }
  }

  async function installer() {
    setState('installing')
    setError(null)
    try {
      if (estLinux) {
        if (!linuxPackage) throw new Error(t('desktop.update.linuxUnavailable'))
        const reponse = await hostBridge.update.installLinux(updateInfo.version)
        if (estAnnulee(reponse)) return setState('install-cancelled')
        if (!reponse.success) throw new Error(reponse.error || t('desktop.update.installFailed'))
      } else if (alreadyDownloaded && !installerPath) {
        const reponse = await hostBridge.update.quitAndInstall()
        if (!reponse.success) throw new Error(reponse.error || t('desktop.update.installFailed'))
      } else {
        if (!installerPath) throw new Error(t('desktop.update.installerMissing'))
        if (estHotUpdate) await updateService.installPackUpdate(installerPath, download)
        else await updateService.installUpdate(installerPath, download)
      }
    } catch (erreur) {
      console.error("Erreur lors de l'installation:", erreur)
      setError((erreur as Error).message || t('desktop.update.noInstall'))
      // On Linux the package is still there, and can be installed without a new download.
      setState(estLinux ? 'downloaded' : 'error')
    }
  }

  /** The offer may be gone since: a new one comes with a dialog of its own. */
  async function reessayer() {
    setState('downloading')
    setError(null)
    setDownloadProgress(null)
    const offre = await relireOffre()
    if (alreadyDownloaded || cleOffre(offre) === cleOffre(updateInfo)) await telecharger()
  }

  return { estLinux, linuxPackage, estHotUpdate, state, downloadProgress, error, telecharger, installer, reessayer }
}

/** Undefined until the main process has answered; null for an installation that cannot update itself. */
function useLinuxPackage(estLinux: boolean): LinuxPackageType | null | undefined {
  const [type, setType] = useState<LinuxPackageType | null>()
  useEffect(() => {
    if (!estLinux) return
    let perime = false
    void hostBridge.update
      .getLinuxPackageType()
      .catch(() => null)
      .then((reponse) => {
        if (!perime) setType(reponse)
      })
    return () => {
      perime = true
    }
  }, [estLinux])
  return type
}

async function suivreLinux<T>(suivre: (progres: DownloadProgress) => void, action: () => Promise<T>): Promise<T> {
  const arreter = hostBridge.update.onDownloadProgress(suivre, 'native')
  try {
    return await action()
  } finally {
    arreter()
  }
}

const estAnnulee = (reponse: LinuxUpdateAnswer): boolean => 'cancelled' in reponse && reponse.cancelled === true
