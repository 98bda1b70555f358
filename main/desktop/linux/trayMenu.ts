import { interface as service, Variant } from 'dbus-next'
import type { TrayMenuEntry } from '../shell'

type Properties = Record<string, Variant>
/** Number, properties and children of an entry. */
type Layout = [number, Properties, Variant<Layout>[]]

const ROOT = 0

/** The tray's menu, as the desktop's panel reads it: entry n of the list has the number n + 1. */
export class TrayMenu extends service.Interface {
  readonly Version = 3
  readonly Status = 'normal'
  readonly TextDirection = 'ltr'
  readonly IconThemePath: string[] = []

  private entries: TrayMenuEntry[] = []
  private revision = 1

  constructor() {
    super('com.canonical.dbusmenu')
  }

  replace(entries: readonly TrayMenuEntry[]) {
    this.entries = entries.map((entry) => ({ ...entry }))
    this.revision++
    this.LayoutUpdated()
  }

  GetLayout(parent: number): [number, Layout] {
    const children =
      parent === ROOT ? this.entries.map((_, index) => new Variant('(ia{sv}av)', this.layout(index + 1))) : []
    return [this.revision, [parent, this.properties(parent), children]]
  }

  private layout(id: number): Layout {
    return [id, this.properties(id), []]
  }

  private properties(id: number): Properties {
    if (id === ROOT) return { 'children-display': new Variant('s', 'submenu') }
    const entry = this.entries[id - 1]
    if (!entry) return {}
    if (entry.type === 'separator') return { type: new Variant('s', 'separator') }
    // A single underline would mark the next letter as the entry's key.
    const label = { label: new Variant('s', entry.label.replaceAll('_', '__')) }
    if (entry.type === 'item') return label
    return {
      ...label,
      'toggle-type': new Variant('s', 'checkmark'),
      'toggle-state': new Variant('i', entry.checked ? 1 : 0),
    }
  }

  GetGroupProperties(ids: number[]): [number, Properties][] {
    const asked = ids.length > 0 ? ids : [ROOT, ...this.entries.map((_, index) => index + 1)]
    return asked.map((id) => [id, this.properties(id)])
  }

  GetProperty(id: number, name: string): Variant {
    return this.properties(id)[name] ?? new Variant('s', '')
  }

  Event(id: number, event: string) {
    const entry = this.entries[id - 1]
    if (event !== 'clicked' || !entry || entry.type === 'separator') return
    if (entry.type === 'checkbox') {
      entry.checked = !entry.checked
      this.revision++
      this.LayoutUpdated()
    }
    const choose = () => (entry.type === 'checkbox' ? entry.onClick(entry.checked) : entry.onClick())
    // The panel gets its answer first: the choice may be to quit.
    setImmediate(choose)
  }

  EventGroup(events: [number, string, Variant, number][]): number[] {
    for (const [id, event] of events) this.Event(id, event)
    return []
  }

  AboutToShow() {
    return false
  }

  AboutToShowGroup(): [number[], number[]] {
    return [[], []]
  }

  LayoutUpdated() {
    return [this.revision, ROOT]
  }
}

TrayMenu.configureMembers({
  properties: {
    Version: { signature: 'u', access: 'read' },
    Status: { signature: 's', access: 'read' },
    TextDirection: { signature: 's', access: 'read' },
    IconThemePath: { signature: 'as', access: 'read' },
  },
  methods: {
    GetLayout: { inSignature: 'iias', outSignature: 'u(ia{sv}av)' },
    GetGroupProperties: { inSignature: 'aias', outSignature: 'a(ia{sv})' },
    GetProperty: { inSignature: 'is', outSignature: 'v' },
    Event: { inSignature: 'isvu' },
    EventGroup: { inSignature: 'a(isvu)', outSignature: 'ai' },
    AboutToShow: { inSignature: 'i', outSignature: 'b' },
    AboutToShowGroup: { inSignature: 'ai', outSignature: 'aiai' },
  },
  signals: { LayoutUpdated: { signature: 'ui' } },
})
