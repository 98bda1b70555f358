import { existsSync } from 'node:fs'
import { readdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { ExpectedFile } from '../../shared/bridge/misesAJour'
import type { ProgramRunner } from '../desktop/ProgramRunner'
import type { Shell } from '../desktop/shell'
import { libelleNatif } from '../texts'
import type { TrayService } from '../window/tray'
import { checkIntegrity } from './integrity'
import type { NativeUpdater } from './NativeUpdater'

const WINDOWS_FOLDER = 'C:\\Program Files\\Velmora'

/** Hands a downloaded installer over to the system, and quits so that it can replace the program. */
export class InstallerHandOff {
  private isHandedOver = false
  private copying: Promise<void> | undefined

  constructor(
    private readonly shell: Shell,
    private readonly tray: TrayService,
    private readonly runner: ProgramRunner,
  ) {}

  async install(installer: string, expected?: ExpectedFile): Promise<void> {
    const { platform } = this.shell.facts
    if (!existsSync(installer)) throw new Error(libelleNatif('updateInstallerMissing', { path: installer }))
    await checkIntegrity(installer, expected)
    if (platform === 'win32') await this.startWindowsInstaller(installer)
    // Copying takes longer than the page should wait.
    else if (platform === 'darwin') this.copying = this.copyFromDiskImage(installer)
    else throw new Error(libelleNatif('updatePlatform', { platform }))
    this.isHandedOver = true
  }

  /** Installs what nobody has asked for before the program ends: the driver finds it at the next start. */
  async installOnQuit(downloaded: NativeUpdater['downloaded']): Promise<void> {
    if (!downloaded || this.isHandedOver) return
    await this.install(downloaded.path, downloaded.expected)
    await this.copying
  }

  private async startWindowsInstaller(installer: string): Promise<void> {
    const { temporary, environment } = this.shell.facts
    const system = join(environment.SystemRoot || 'C:\\Windows', 'System32')
    // Windows is losing the script's language. Without it the installer itself asks for its rights, and ends the program.
    if (!existsSync(join(system, 'vbscript.dll'))) return this.shell.openPath(installer)
    const script = join(temporary, `velmora-update-${Date.now()}.vbs`)
    try {
      await writeFile(script, WINDOWS_SCRIPT)
      await this.runner.start(join(system, 'wscript.exe'), [script, installer, WINDOWS_FOLDER])
    } catch (failure) {
      // Some companies forbid the script host: the program must not vanish when nothing will be installed.
      console.error("Erreur lors du lancement du script d'installation:", failure)
      throw new Error(libelleNatif('updateInstallError', { error: (failure as Error).message }), { cause: failure })
    }
    this.quitIn(500)
  }

  private async copyFromDiskImage(image: string): Promise<void> {
    const mountPoint = await this.mount(image)
    if (!mountPoint) {
      console.error('[Update] Impossible de monter le DMG automatiquement, ouverture manuelle')
      return this.letUserInstall(image, 1000)
    }
    const application = await findApplication(mountPoint)
    if (!application) {
      console.error('[Update] Aucun .app trouvé dans le DMG')
      await this.succeeds('hdiutil', ['detach', mountPoint])
      return this.letUserInstall(image, 1000)
    }
    const isCopied = await this.succeeds('cp', ['-af', join(mountPoint, application), '/Applications/'])
    await this.succeeds('hdiutil', ['detach', mountPoint])
    if (isCopied) return this.quitIn(1500)
    console.error('[Update] Échec de la copie (droits ?), repli sur ouverture manuelle')
    return this.letUserInstall(image, 2000)
  }

  private async mount(image: string): Promise<string | undefined> {
    try {
      const { status, output } = await this.runner.run('hdiutil', ['attach', '-nobrowse', '-plist', image])
      return status === 0 ? /<key>mount-point<\/key>\s*<string>([^<]+)<\/string>/.exec(output)?.[1] : undefined
    } catch (failure) {
      console.error('[Update]', failure)
      return undefined
    }
  }

  private async succeeds(program: string, args: readonly string[]): Promise<boolean> {
    try {
      return (await this.runner.run(program, args)).status === 0
    } catch (failure) {
      console.error('[Update]', failure)
      return false
    }
  }

  private async letUserInstall(image: string, delayMs: number): Promise<void> {
    await this.shell.openPath(image).catch((failure) => console.error('[Update]', failure))
    this.quitIn(delayMs)
  }

  private quitIn(delayMs: number): void {
    setTimeout(() => this.tray.quit(), delayMs)
  }
}

async function findApplication(mountPoint: string): Promise<string | undefined> {
  try {
    return (await readdir(mountPoint)).find((name) => name.endsWith('.app'))
  } catch (failure) {
    console.error('[Update]', failure)
    return undefined
  }
}

/** Waits for the program's end, asks for the rights that its folder needs, and leaves nothing behind. */
const WINDOWS_SCRIPT = `Dim installer, folder, files
installer = WScript.Arguments(0)
folder = WScript.Arguments(1)
WScript.Sleep 3000
Set files = CreateObject("Scripting.FileSystemObject")
If files.FileExists(installer) Then
  CreateObject("Shell.Application").ShellExecute installer, "/S /D=""" & folder & """", "", "runas", 1
End If
files.DeleteFile WScript.ScriptFullName
`.replaceAll('\n', '\r\n')
