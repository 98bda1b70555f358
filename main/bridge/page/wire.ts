/**
 * Joins the two contexts of a document. Both see the same event targets, each through objects of its own, so a target
 * that only they know carries texts from one to the other, at once and unseen by the page.
 */
const HANDOVER = 'velmora:wire'

export interface Wire {
  send(text: string): void
  receive(listener: (text: string) => void): void
}

/** Called first, among the page's scripts. */
export function awaitWire(connected: (wire: Wire) => void): void {
  const listener = (event: Event) => connected(createWire((event as MessageEvent).ports[0]!, 'toHost', 'toPage'))
  addEventListener(HANDOVER, listener, { once: true })
}

/** Called second, in the bridge's own context. */
export function handWireOver(): Wire {
  const { port1 } = new MessageChannel()
  dispatchEvent(new MessageEvent(HANDOVER, { ports: [port1] }))
  return createWire(port1, 'toPage', 'toHost')
}

function createWire(target: EventTarget, outgoing: string, incoming: string): Wire {
  // Kept from the start: what a page puts in their place later sees nothing.
  const dispatch = target.dispatchEvent.bind(target)
  const TextEvent = CustomEvent<string>
  return {
    send: (text) => {
      dispatch(new TextEvent(outgoing, { detail: text }))
    },
    receive: (listener) => {
      target.addEventListener(incoming, (event) => listener((event as CustomEvent<string>).detail))
    },
  }
}
