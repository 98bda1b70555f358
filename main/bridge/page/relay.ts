import { COMPRESS_FROM, isCompressed } from '../../../shared/bridge/wire'
import { base64 } from './base64'
import { handWireOver } from './wire'

declare global {
  /** Called by the main process in this context; the page has no such function. */
  var receiveFromMain: (text: string) => void
}

/** Carries the page's messages to the main process and back, the long ones compressed. */
export function relayToMain(sendToMain: (text: string) => void): void {
  const wire = handWireOver()
  let compressing: Promise<void> | null = null

  // Requests arrive in the order in which they were made, so a short one waits behind a long one. Without a long one it
  // goes at once: a page that is about to close has no later.
  wire.receive((text) => {
    if (!compressing && text.length < COMPRESS_FROM) {
      sendToMain(text)
      return
    }
    const previous = compressing
    const current = Promise.all([text.length < COMPRESS_FROM ? text : compress(text), previous]).then(([ready]) => {
      sendToMain(ready)
      if (compressing === current) compressing = null
    })
    compressing = current
  })

  globalThis.receiveFromMain = (text) => {
    if (isCompressed(text)) void decompress(text).then(wire.send)
    else wire.send(text)
  }
}

async function compress(text: string): Promise<string> {
  try {
    const compressed = new Blob([text]).stream().pipeThrough(new CompressionStream('gzip'))
    return base64.encode(new Uint8Array(await new Response(compressed).arrayBuffer()))
  } catch {
    return text // slower on its way, and still a message
  }
}

function decompress(encoded: string): Promise<string> {
  const bytes = new Blob([base64.decode(encoded) as Uint8Array<ArrayBuffer>])
  return new Response(bytes.stream().pipeThrough(new DecompressionStream('gzip'))).text()
}
