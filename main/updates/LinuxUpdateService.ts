import { rm } from 'node:fs/promises'
import { dirname } from 'node:path'
import type { LinuxPackageType, LinuxUpdateAnswer } from '../../shared/bridge/misesAJour'
import { type ProgramRunner, programRunner } from '../desktop/ProgramRunner'
import type { Sender, Shell } from '../desktop/shell'
import { libelleNatif } from '../texts'
import type { MainWindowService } from '../window/mainWindow'
import type { TrayService } from '../window/tray'
import { installLinuxUpdate, type PreparedFile, ProgramFailure, selectLinuxUpdateFile } from './linuxInstall'
import { detectLinuxInstallTarget, type LinuxInstallTarget } from './linuxTarget'
import { NativeUpdater } from './NativeUpdater'
import { downloadProgress } from './progress'

interface PreparedLinuxUpdate {
  target: LinuxInstallTarget
  update: PreparedFile
}

/** What `pkexec` and `apt-get` end with. */
const DISMISSED = 126
const DENIED = 127
const APT_FAILED = 100

/** Updates the installed Debian package or AppImage: first the download, then, when the user agrees, the installation. */
export class LinuxUpdateService {
  private linuxUpdateBusy = false
  /** Survives a dismissed password prompt: nobody downloads twice. */
  private prepared: PreparedLinuxUpdate | null = null

  constructor(
    private readonly shell: Shell,
    private readonly mainWindow: MainWindowService,
    private readonly tray: TrayService,
    private readonly runner: ProgramRunner = programRunner,
  ) {}

  async getPackageType(sender: Sender): Promise<LinuxPackageType | null> {
    if (!this.linuxRendererIsTrusted(sender)) return null
    return (await this.getLinuxTarget())?.type ?? null
  }

  download(sender: Sender, version: string): Promise<LinuxUpdateAnswer> {
    return this.runLinuxUpdate(sender, async (target) => {
      this.prepared = null
      const updater = new NativeUpdater(this.shell.facts)
      updater.on('progress', (received, total) => {
        if (sender.isAlive()) sender.send('update:download-progress', downloadProgress(received, total, 'native'))
      })
      const manifest = await updater.checkForUpdates().catch((cause) => {
        throw new Error(libelleNatif('updatePackageFailed'), { cause })
      })
      if (manifest?.version !== version) throw new Error(libelleNatif('updateVersionChanged'))
      const file = selectLinuxUpdateFile(target, version, manifest.files)
      const path = await updater.downloadUpdate(manifest, file)
      this.prepared = { target, update: { version, path, size: file.size, sha512: file.sha512 } }
    })
  }

  install(sender: Sender, version: string): Promise<LinuxUpdateAnswer> {
    return this.runLinuxUpdate(sender, async (target) => {
      const { prepared } = this
      const isSame =
        prepared?.update.version === version &&
        prepared.target.type === target.type &&
        prepared.target.path === target.path
      if (!isSame) throw new Error(libelleNatif('updateDownloadAgain'))
      await installLinuxUpdate(target, prepared.update, this.runner)
      this.prepared = null
      await rm(dirname(prepared.update.path), { recursive: true, force: true })
      // An installed package is Node.js with the program as its argument; an AppImage holds both.
      this.shell.relaunch(target.type === 'appimage' ? target.path : undefined)
      setImmediate(() => this.tray.quit())
    })
  }

  /** One at a time, and only for the program's own page. */
  private async runLinuxUpdate(
    sender: Sender,
    operation: (target: LinuxInstallTarget) => Promise<void>,
  ): Promise<LinuxUpdateAnswer> {
    if (!this.linuxRendererIsTrusted(sender)) return { success: false, error: libelleNatif('updateLinuxUnavailable') }
    if (this.linuxUpdateBusy) return { success: false, error: libelleNatif('updateBusy') }
    this.linuxUpdateBusy = true
    try {
      const target = await this.getLinuxTarget()
      if (!target) throw new Error(libelleNatif('updateLinuxManual'))
      await operation(target)
      return { success: true }
    } catch (failure) {
      console.error('Linux update:', failure)
      return explain(failure)
    } finally {
      this.linuxUpdateBusy = false
    }
  }

  /** Worked out anew each time: the package may have been removed or replaced meanwhile. */
  private getLinuxTarget(): Promise<LinuxInstallTarget | null> {
    return detectLinuxInstallTarget(this.shell.facts, this.runner)
  }

  private linuxRendererIsTrusted(sender: Sender): boolean {
    const { platform, isPackaged } = this.shell.facts
    return platform === 'linux' && isPackaged && this.mainWindow.isMainPage(sender)
  }
}

function explain(failure: unknown): LinuxUpdateAnswer {
  const { code, stderr = '', message } = failure as Partial<ProgramFailure>
  switch (failure instanceof ProgramFailure ? code : undefined) {
    case DISMISSED:
      return { success: false, cancelled: true, error: libelleNatif('updateCancelled') }
    case DENIED:
      return { success: false, error: libelleNatif('updateUbuntuDenied') }
    case APT_FAILED: {
      const lastLines = stderr.trim().split('\n').slice(-2).join('\n')
      return { success: false, error: [libelleNatif('updateAptFailed'), lastLines].filter(Boolean).join('\n') }
    }
    default:
      return { success: false, error: message || libelleNatif('updateLinuxFailed') }
  }
}
