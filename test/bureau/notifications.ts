/*
 * Stands in for the desktop's notification service on a test's bus and keeps what it receives in
 * memory. The object is exported before its name is requested, so whoever finds the name can
 * already call it. Clicking a kept notification sends a signal back to the program.
 */
import { type MessageBus, interface as service, type Variant } from 'dbus-next'

export interface NotificationMontree {
  titre: string
  texte: string
  icone: string
  /** Name of the sound that the desktop plays with it. */
  son: string | undefined
  cliquer(): void
}

/** Records the notifications in place of showing them. */
export class ServiceNotifications extends service.Interface {
  readonly montrees: NotificationMontree[] = []

  constructor() {
    super('org.freedesktop.Notifications')
  }

  async ouvrir(bus: MessageBus) {
    bus.export('/org/freedesktop/Notifications', this)
    await bus.requestName('org.freedesktop.Notifications', 0)
  }

  GetCapabilities() {
    return ['actions', 'body', 'body-markup', 'sound']
  }

  Notify(
    _programme: string,
    _remplace: number,
    icone: string,
    titre: string,
    texte: string,
    actions: string[],
    options: Record<string, Variant>,
  ) {
    // Ids count from 1 and match the position in montrees; a notification meant to replace another
    // is added as a new one.
    const id = this.montrees.length + 1
    const cliquer = () => {
      // Without a "default" action a click sends nothing.
      if (actions.includes('default')) this.ActionInvoked(id, 'default')
    }
    this.montrees.push({ titre, texte, icone, son: options['sound-name']?.value, cliquer })
    return id
  }

  /**
   * For a signal, dbus-next emits what the method returns as the body.
   */
  ActionInvoked(id: number, action: string) {
    return [id, action]
  }
}

ServiceNotifications.configureMembers({
  methods: {
    GetCapabilities: { outSignature: 'as' },
    Notify: { inSignature: 'susssasa{sv}i', outSignature: 'u' },
  },
  signals: { ActionInvoked: { signature: 'us' } },
})
