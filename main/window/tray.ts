import { existsSync } from 'node:fs'
import { join } from 'node:path'
import type { TraySettings } from '../../shared/bridge/contract'
import { creerFilesAttente } from '../../shared/filesAttente'
import type { ChannelTable } from '../bridge/channels'
import { logFailure } from '../bridge/logFailure'
import type { Shell, Tray } from '../desktop/shell'
import { ecrireJsonAtomique, lireJson } from '../files/json'
import { libelleNatif } from '../texts'
import { applicationIcon } from './icon'
import type { MainWindowService } from './mainWindow'

const DEFAULT_SETTINGS: TraySettings = { autostart: false, openOnCardInsert: true }

/** Calls the listener each time a card is put into any reader. */
export type FollowCardInsertions = (listener: () => void) => void

/** The icon in the system tray: with it the program lives on when its window is closed. */
export class TrayService {
  private tray: Tray | null = null
  private mainWindow: MainWindowService | null = null
  private settings = DEFAULT_SETTINGS
  private quitting = false
  private reading: Promise<void> | null = null
  private followsCards = false
  private readonly inOrder = creerFilesAttente()

  constructor(
    private readonly shell: Shell,
    private readonly followCardInsertions: FollowCardInsertions,
  ) {}

  async init(mainWindow: MainWindowService): Promise<void> {
    this.mainWindow = mainWindow
    await this.loadSettings()
    // Without its icon, or its place among the programs of the login, the program is still there to be used.
    await this.createTray().catch((failure) => console.error('[TrayService] Erreur création icône:', failure))
    await this.applyAutostart().catch((failure) => console.error('[TrayService] Erreur démarrage auto:', failure))
    if (this.settings.openOnCardInsert) this.listenForCardInsert()
  }

  async createTray(): Promise<void> {
    const { facts } = this.shell
    const images = [join(facts.programFolder, '../renderer/public/logo-tray.png'), applicationIcon(facts)]
    this.tray = await this.shell.createTray({
      image: images.find((image) => existsSync(image)) ?? null,
      isTemplate: facts.platform === 'darwin',
      tooltip: 'Velmora',
      onClick: () => this.showWindow(),
    })
    this.rebuildMenu()
  }

  rebuildMenu(): void {
    this.tray?.setMenu([
      { type: 'item', label: libelleNatif('open'), onClick: () => this.showWindow() },
      { type: 'separator' },
      {
        type: 'checkbox',
        label: libelleNatif('autostart'),
        checked: this.settings.autostart,
        onClick: (checked) => void this.setAutostart(checked).catch(() => {}),
      },
      {
        type: 'checkbox',
        label: libelleNatif('onCard'),
        checked: this.settings.openOnCardInsert,
        onClick: (checked) => void this.setOpenOnCardInsert(checked).catch(() => {}),
      },
      { type: 'separator' },
      { type: 'item', label: libelleNatif('quit'), onClick: () => this.quit() },
    ])
  }

  showWindow(): void {
    void this.mainWindow?.showWindow()
  }

  quit(): void {
    this.markQuitting()
    this.shell.quit()
  }

  /** From now on the main window really closes. */
  markQuitting(): void {
    this.quitting = true
  }

  isQuitting(): boolean {
    return this.quitting
  }

  setAutostart(enabled: boolean): Promise<void> {
    return this.change({ autostart: enabled })
  }

  async setOpenOnCardInsert(enabled: boolean): Promise<void> {
    await this.change({ openOnCardInsert: enabled })
    if (enabled) this.listenForCardInsert()
  }

  getSettings(): TraySettings {
    const { autostart, openOnCardInsert } = this.settings
    return { autostart, openOnCardInsert }
  }

  /** The setting is looked at on each insertion, so one subscription serves until the program ends. */
  listenForCardInsert(): void {
    if (this.followsCards) return
    this.followsCards = true
    this.followCardInsertions(async () => {
      if (!this.settings.openOnCardInsert) return
      await this.mainWindow?.showWindow()
      this.mainWindow?.current?.send('tray:card-inserted')
    })
  }

  applyAutostart(): Promise<void> {
    return this.shell.setLoginItem({ name: 'Velmora', openAtLogin: this.settings.autostart, openAsHidden: true })
  }

  /** Reads the settings once: from then on they are kept here. */
  loadSettings(): Promise<void> {
    this.reading ??= this.readSettings()
    return this.reading
  }

  saveSettings(): Promise<void> {
    return logFailure('[TrayService] Erreur sauvegarde settings:', () =>
      ecrireJsonAtomique(this.settingsPath(), this.settings),
    )
  }

  destroy(): void {
    this.tray?.destroy()
    this.tray = null
  }

  private settingsPath(): string {
    return join(this.shell.facts.userData, 'tray-settings.json')
  }

  private async readSettings(): Promise<void> {
    try {
      const stored = (await lireJson(this.settingsPath())) as Partial<TraySettings> | null
      this.settings = { ...DEFAULT_SETTINGS, ...stored }
    } catch {
      // A damaged file stands until the next change replaces it.
    }
  }

  /** A setting that cannot be kept goes back to what it was, in the menu too, and the caller hears of it. */
  private change(changes: Partial<TraySettings>): Promise<void> {
    return this.inOrder('', async () => {
      await this.loadSettings()
      const former = this.settings
      this.settings = { ...former, ...changes }
      try {
        await this.applyAutostart()
        await this.saveSettings()
      } catch (failure) {
        this.settings = former
        await this.applyAutostart().catch(() => {})
        throw failure
      } finally {
        this.rebuildMenu()
      }
    })
  }
}

export function registerTrayChannels(channels: ChannelTable, tray: TrayService): void {
  channels.handle('tray:get-settings', async () => tray.getSettings())
  channels.handle('tray:set-autostart', async (_sender, enabled) => {
    await tray.setAutostart(enabled)
    return true
  })
  channels.handle('tray:set-open-on-card', async (_sender, enabled) => {
    await tray.setOpenOnCardInsert(enabled)
    return true
  })
}
