import { interface as service } from 'dbus-next'
import type { TrayOptions } from '../shell'
import { readIcon } from './icon'

/** Width, height and ARGB pixels. */
type Pixmap = [number, number, Buffer]

/** The tray's icon, as the desktop's panel reads it. */
export class TrayItem extends service.Interface {
  readonly Category = 'ApplicationStatus'
  readonly Id = 'velmora'
  readonly Title: string
  readonly Status = 'Active'
  readonly WindowId = 0
  readonly IconName = ''
  readonly IconPixmap: Pixmap[]
  readonly ToolTip: [string, Pixmap[], string, string]
  readonly ItemIsMenu = false
  readonly Menu: string

  private readonly onClick: () => void

  constructor({ image, tooltip, onClick }: TrayOptions, menuPath: string) {
    super('org.kde.StatusNotifierItem')
    this.Title = tooltip
    this.ToolTip = ['', [], tooltip, '']
    this.IconPixmap = image ? readPixmaps(image) : []
    this.Menu = menuPath
    this.onClick = onClick
  }

  Activate() {
    this.onClick()
  }

  /** The panel itself shows the menu that it finds under `Menu`. */
  ContextMenu() {}
  SecondaryActivate() {}
  Scroll() {}
}

function readPixmaps(file: string): Pixmap[] {
  try {
    return [...readIcon(file)].map(([size, pixels]) => [size, size, pixels])
  } catch (error) {
    console.warn(`The tray icon has no image: ${file}`, error)
    return []
  }
}

const readOnly = (signature: string) => ({ signature, access: 'read' as const })

TrayItem.configureMembers({
  properties: {
    Category: readOnly('s'),
    Id: readOnly('s'),
    Title: readOnly('s'),
    Status: readOnly('s'),
    WindowId: readOnly('i'),
    IconName: readOnly('s'),
    IconPixmap: readOnly('a(iiay)'),
    ToolTip: readOnly('(sa(iiay)ss)'),
    ItemIsMenu: readOnly('b'),
    Menu: readOnly('o'),
  },
  methods: {
    Activate: { inSignature: 'ii' },
    ContextMenu: { inSignature: 'ii' },
    SecondaryActivate: { inSignature: 'ii' },
    Scroll: { inSignature: 'is' },
  },
})
