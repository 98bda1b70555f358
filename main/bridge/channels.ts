import type { Channel, Messages, Requests } from '../../shared/bridge/contract'
import type { Sender } from '../desktop/shell'

/** The sender comes first; what follows are the arguments of the page. */
export type Handler<C extends Channel> = (
  sender: Sender,
  ...args: Parameters<Requests[C]>
) => Promise<ReturnType<Requests[C]>>

type AnyHandler = (sender: Sender, ...args: unknown[]) => unknown

/** Who answers which request of the pages. */
export class ChannelTable {
  private readonly handlers = new Map<string, AnyHandler>()
  private readonly listeners = new Map<string, AnyHandler>()

  handle<C extends Channel>(channel: C, handler: NoInfer<Handler<C>>): void {
    this.handlers.set(channel, handler as AnyHandler)
  }

  /** One-way messages: nobody waits for an answer. */
  listen<M extends keyof Messages>(channel: M, listener: (sender: Sender, ...args: Parameters<Messages[M]>) => void) {
    this.listeners.set(channel, listener as AnyHandler)
  }

  async request(channel: string, args: unknown[], sender: Sender): Promise<unknown> {
    const handler = this.handlers.get(channel)
    if (!handler) throw new Error(`No handler registered for "${channel}"`)
    return handler(sender, ...args)
  }

  message(channel: string, args: unknown[], sender: Sender): void {
    this.listeners.get(channel)?.(sender, ...args)
  }
}
