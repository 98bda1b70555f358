import { join } from 'node:path'
import { isWindowShortcut, type KeyInput } from '../../shared/bridge/keys'
import type { ChannelTable } from '../bridge/channels'
import type { BridgeEnd, MainWindow, PageSource, Sender, Shell, ShellFacts } from '../desktop/shell'
import { describeFailure } from './describeFailure'
import { applicationIcon } from './icon'
import { actualiserMenuMac } from './macMenu'
import { applyAccessibilityZoom } from './zoom'

/** The one window that shows the pages. Closing it only hides it, until the program quits. */
export class MainWindowService {
  /** Null before the first window, and again once its Chromium has ended. */
  current: MainWindow | null = null
  /** Until the first page has all that it asked for, or its window is gone. */
  settled: Promise<void> = Promise.resolve()
  private creation: Promise<void> | null = null

  constructor(
    private readonly shell: Shell,
    private readonly channels: ChannelTable,
    private readonly isQuitting: () => boolean,
  ) {}

  /** However many notices ask for a window at the same moment, there is one. */
  createWindow(): Promise<void> {
    this.creation ??= this.create().finally(() => {
      this.creation = null
    })
    return this.creation
  }

  /** Restores, shows and focuses the window; creates it when there is none. */
  async showWindow(): Promise<void> {
    const window = this.current
    if (!window || window.destroyed) {
      // The user has asked for a window, and must hear why none comes.
      return this.createWindow().catch((failure) => this.shell.showErrorBox('Velmora', describeFailure(failure)))
    }
    if (await window.isMinimized()) await window.restore()
    if (!(await window.isVisible())) await window.show()
    await window.focus()
  }

  /** Whether the sender is the page that the user sees, and not a frame embedded in it. */
  isMainPage(sender: Sender): boolean {
    return sender.isTopFrame && this.isOwnPage(sender)
  }

  private isOwnPage({ window, url }: Sender): boolean {
    return window === this.current && !window.destroyed && haveSameOrigin(url, window.entryAddress)
  }

  private async create(): Promise<void> {
    const { facts } = this.shell
    const window = await this.shell.createWindow({
      title: 'Velmora',
      width: 1200,
      height: 800,
      minWidth: 800,
      minHeight: 600,
      icon: applicationIcon(facts),
      frame: facts.platform === 'darwin' ? 'inset' : 'none',
      bridge: this.bridgeEnd(),
      pages: pageSource(facts),
    })
    this.current = window
    this.settled = new Promise((resolve) => {
      window.on('settled', resolve)
      window.on('closed', resolve)
    })
    window.on('beforeInput', (input) => applyAccessibilityZoom(input, window) || this.openInspector(input, window))
    window.on('readyToShow', () => void window.show())
    window.on('closeRequest', () => {
      if (this.isQuitting()) return true
      void window.hide()
      return false
    })
    window.on('closed', () => {
      if (this.current === window) this.current = null
    })
    actualiserMenuMac(this.shell)
    await Promise.all([window.maximize(), window.loadPages()])
  }

  /** A site that ended up in the window or in one of its frames gets nothing from the program. */
  private bridgeEnd(): BridgeEnd {
    const { platform, arch, versions } = this.shell.facts
    return {
      constants: { platform, arch, versions },
      request: async (channel, args, sender) => {
        if (!this.isOwnPage(sender)) throw new Error('Cette page n’a pas accès à Velmora.')
        return this.channels.request(channel, args, sender)
      },
      message: (channel, args, sender) => {
        if (this.isOwnPage(sender)) this.channels.message(channel, args, sender)
      },
    }
  }

  /** In development only: the other keys that a window keeps from its page. */
  private openInspector(input: KeyInput, window: MainWindow): boolean {
    if (input.type !== 'keyDown' || !isWindowShortcut(input, !this.shell.facts.isPackaged)) return false
    void window.openInspector()
    return true
  }
}

/** The built pages; in development also a page server that reloads them as one edits, or pages of a test. */
function pageSource({ isPackaged, environment, programFolder }: ShellFacts): PageSource {
  const { DESKTOP_RENDERER_URL: address, VELMORA_PAGES: folder } = isPackaged ? {} : environment
  return address ? { address } : { folder: folder || join(programFolder, '../renderer') }
}

const haveSameOrigin = (url: string, other: string) =>
  URL.canParse(url) && URL.canParse(other) && new URL(url).origin === new URL(other).origin
