/*
 * Plays the panel's side of the StatusNotifier protocol, so that a test can look at a program's
 * tray icon and use it. The program registers through the exported watcher, and the name it gives
 * becomes the destination of the later calls. Properties are read from the icon's object; the menu
 * lives at a path which that object names, so menu calls first ask for it. Nothing is cached: each
 * question goes to the program again.
 */
import { type MessageBus, interface as service, Variant } from 'dbus-next'
import { callMethod } from '../../main/desktop/linux/sessionBus'

const WATCHER = 'org.kde.StatusNotifierWatcher'
const ITEM = 'org.kde.StatusNotifierItem'
const MENU = 'com.canonical.dbusmenu'

type Proprietes = Record<string, Variant>
type Entree = [id: number, proprietes: Proprietes, enfants: Variant<Entree>[]]

/** The panel's notification area: it shows the icon of the program that registered last. */
export class ZoneNotification extends service.Interface {
  /**
   * Bus name of the last program that registered. It stays set when that program leaves, which is
   * why aUneIcone asks the bus whether the name still has an owner.
   */
  private icone: string | undefined

  constructor(private readonly bus: MessageBus) {
    super(WATCHER)
  }

  async ouvrir() {
    this.bus.export('/StatusNotifierWatcher', this)
    await this.bus.requestName(WATCHER, 0)
  }

  RegisterStatusNotifierItem(nom: string) {
    this.icone = nom
  }

  /** Whether the program has an icon at the moment. */
  async aUneIcone(): Promise<boolean> {
    // Before any registration the answer is false, where appeler would throw.
    if (!this.icone) return false
    const bus = {
      destination: 'org.freedesktop.DBus',
      path: '/org/freedesktop/DBus',
      interface: 'org.freedesktop.DBus',
    }
    const [present] = await this.appeler({ ...bus, member: 'NameHasOwner', signature: 's', body: [this.icone] })
    return present as boolean
  }

  async infobulle(): Promise<string> {
    // The tooltip is a structure of icon name, pixels, title and text; this is the title.
    return ((await this.lire('ToolTip')) as [string, unknown, string, string])[2]
  }

  /** Width, height and ARGB pixels of the icon, in each size that it has. */
  async images(): Promise<[largeur: number, hauteur: number, argb: Buffer][]> {
    return (await this.lire('IconPixmap')) as [number, number, Buffer][]
  }

  /** The menu as text: one line for each entry, "[x]" or "[ ]" before a check box, "---" for a separator. */
  async menu(): Promise<string> {
    return (await this.entrees()).map(([, proprietes]) => decrire(proprietes)).join('\n')
  }

  /** Chooses the entry of the menu that has this label. */
  async choisir(libelle: string): Promise<void> {
    const entrees = await this.entrees()
    const entree = entrees.find(([, proprietes]) => lireLibelle(proprietes) === libelle)
    if (!entree) throw new Error(`The menu has no entry "${libelle}":\n${await this.menu()}`)
    // Entries are addressed by the id from the layout that was just read, not by their label or
    // position.
    await this.appelerMenu('Event', 'isvu', [entree[0], 'clicked', new Variant('i', 0), 0])
  }

  async cliquer(): Promise<void> {
    await this.appelerIcone(ITEM, 'Activate', 'ii', [0, 0])
  }

  private async entrees(): Promise<Entree[]> {
    // Asks from the root (0), at any depth (-1), for all properties (empty list). The answer is a
    // revision and the root entry, of which only the direct children are kept, so entries of
    // submenus are neither listed nor found by choisir.
    const [, [, , enfants]] = (await this.appelerMenu('GetLayout', 'iias', [0, -1, []])) as [number, Entree]
    return enfants.map(({ value }) => value)
  }

  private async appelerMenu(member: string, signature: string, body: unknown[]) {
    const path = (await this.lire('Menu')) as string
    return this.appeler({ destination: this.icone, path, interface: MENU, member, signature, body })
  }

  private async lire(propriete: string): Promise<unknown> {
    const [valeur] = await this.appelerIcone('org.freedesktop.DBus.Properties', 'Get', 'ss', [ITEM, propriete])
    return (valeur as Variant).value
  }

  private appelerIcone(nom: string, member: string, signature: string, body: unknown[]) {
    const path = '/StatusNotifierItem'
    return this.appeler({ destination: this.icone, path, interface: nom, member, signature, body })
  }

  private appeler(appel: Parameters<typeof callMethod>[1]) {
    if (!this.icone) throw new Error('The program has no icon in the notification area')
    return callMethod(this.bus, appel)
  }
}

ZoneNotification.configureMembers({ methods: { RegisterStatusNotifierItem: { inSignature: 's' } } })

/**
 * In menu labels a single underscore marks the access key and a doubled one stands for itself:
 * "a__b" reads as "a_b".
 */
const lireLibelle = (proprietes: Proprietes): string => (proprietes.label?.value ?? '').replaceAll('__', '_')

function decrire(proprietes: Proprietes): string {
  if (proprietes.type?.value === 'separator') return '---'
  if (proprietes['toggle-type']?.value !== 'checkmark') return lireLibelle(proprietes)
  return `[${proprietes['toggle-state']?.value === 1 ? 'x' : ' '}] ${lireLibelle(proprietes)}`
}
