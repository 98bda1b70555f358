import { pathToFileURL } from 'node:url'
import { type MessageBus, Variant } from 'dbus-next'
import type { NativeNotification } from '../shell'
import { callMethod, connectSessionBus, type Environment, followSignal } from './sessionBus'

const SERVICE = 'org.freedesktop.Notifications'
/** Why a notification went away: its time was over. Many desktops keep it in a list, where it can still be clicked. */
const EXPIRED = 1

/** The desktop's notifications. */
export class Notifications {
  private connection?: Promise<MessageBus | null>
  /** What a click does, by the number that the desktop gave the notification. */
  private readonly clicks = new Map<number, () => void>()

  constructor(private readonly environment: Environment) {}

  async areSupported(): Promise<boolean> {
    return (await this.capabilities()) !== null
  }

  async show({ title, body, icon, onClick }: NativeNotification): Promise<void> {
    const capabilities = await this.capabilities()
    if (!capabilities) throw new Error('This desktop shows no notifications')
    const text = capabilities.includes('body-markup') ? escapeMarkup(body) : body
    const hints = { 'sound-name': new Variant('s', 'message-new-instant') }
    const [id] = await this.call('Notify', 'susssasa{sv}i', [
      'Velmora',
      0,
      pathToFileURL(icon).href,
      title,
      text,
      // A click anywhere on the notification; the label shows only where a desktop makes a button of it.
      ['default', 'Velmora'],
      hints,
      -1,
    ])
    this.clicks.set(id as number, onClick)
  }

  private async capabilities(): Promise<string[] | null> {
    try {
      const [capabilities] = await this.call('GetCapabilities')
      return capabilities as string[]
    } catch {
      return null
    }
  }

  private async call(member: string, signature = '', body: unknown[] = []): Promise<unknown[]> {
    this.connection ??= this.connect()
    const bus = await this.connection
    if (!bus) throw new Error('This desktop has no message bus')
    const path = '/org/freedesktop/Notifications'
    return callMethod(bus, { destination: SERVICE, path, interface: SERVICE, member, signature, body })
  }

  private async connect(): Promise<MessageBus | null> {
    const bus = await connectSessionBus(this.environment)
    if (!bus) return null
    const signal = (member: string) => ({ sender: SERVICE, interface: SERVICE, member })
    await followSignal(bus, signal('ActionInvoked'), (id: number) => this.clicks.get(id)?.())
    await followSignal(bus, signal('NotificationClosed'), (id: number, reason: number) => {
      if (reason !== EXPIRED) this.clicks.delete(id)
    })
    return bus
  }
}

const escapeMarkup = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;')
