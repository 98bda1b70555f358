import { COMPRESS_FROM, isCompressed } from '../../../shared/bridge/wire'
import { compress, decompress } from './compression'
import { handWireOver } from './wire'

declare global {
  /** Called by the main process in this context; the page has no such function. */
  var receiveFromMain: (text: string) => void
}

/** Carries the page's messages to the main process and back, the long ones compressed. */
export function relayToMain(sendToMain: (text: string) => void): void {
  const wire = handWireOver()
  let sending: Promise<void> | null = null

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
    if (isCompressed(text)) void decompress(text).then(wire.send)
    else wire.send(text)
  }
}
