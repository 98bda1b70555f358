import { COMPRESS_FROM, isCompressed } from '../../../shared/bridge/wire'
import { compress, decompress } from './compression'
import { handWireOver } from './wire'

declare global {
  /** Called by the main process in this context; the page has no such function. */
  var receiveFromMain: (text: string) => void
  /** The same; settled once the page has gone on with all answers, and what it asks has left. */
  var catchUp: () => Promise<void>
}

/** Carries the page's messages to the main process and back, the long ones compressed. */
export function relayToMain(sendToMain: (text: string) => void): void {
  const wire = handWireOver()
  let sending: Promise<void> | null = null
  let receiving = Promise.resolve()

  // Requests arrive in the order in which they were made, so a short one waits behind a long one. Without a long one it
  // goes at once: a page that is about to close has no later.
  wire.receive((text) => {
    if (!sending && text.length < COMPRESS_FROM) {
      sendToMain(text)
      return
    }
    const current = (sending ?? Promise.resolve()).then(async () => {
      sendToMain(text.length < COMPRESS_FROM ? text : await compress(text))
      if (sending === current) sending = null
    })
    sending = current
  })

  globalThis.receiveFromMain = (text) => {
    if (!isCompressed(text)) return wire.send(text)
    const [former, current] = [receiving, decompress(text).then(wire.send).catch(console.error)]
    receiving = current.then(() => former)
  }

  globalThis.catchUp = async () => {
    for (let known: unknown; sending || known !== receiving; ) {
      known = receiving
      await Promise.all([sending, receiving])
      await new Promise((resolve) => setTimeout(resolve)) // by then the page has gone on with its answers
    }
  }
}
