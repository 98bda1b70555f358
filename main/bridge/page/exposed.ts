/*
 * Builds the page's end of the bridge: it waits for the wire, turns calls into numbered request
 * texts and uses the number to find the promise that an answer settles. Long bytes do not travel
 * in the text but as addresses, from which the receiving side fetches them. Events come over the
 * same wire without a number and go straight to the bridge's receiver.
 */
import type { EventName } from '../../../shared/bridge/contract'
import { type Base64, besideLongBytes, pack, unpack } from '../../../shared/bridge/packing'
import { type AddressOfBytes, type HostMessage, read, write } from '../../../shared/bridge/wire'
import { base64 } from './base64'
import { type BridgeConstants, type BridgeLink, createHostBridge } from './hostBridge'
import { awaitWire, type Wire } from './wire'

/** Gives the page its `hostBridge`, the only thing that it sees of all this. */
export function exposeHostBridge(constants: BridgeConstants): void {
  // The property is defined without `writable` or `configurable`, so scripts of the page can
  // neither replace nor delete it.
  awaitWire((wire) => {
    const value = createHostBridge(createLink(wire), constants)
    Object.defineProperty(globalThis, 'hostBridge', { value, enumerable: true })
  })
}

type Answer = Extract<HostMessage, { kind: 'answer' }>

interface Waiting {
  resolve: (value: unknown) => void
  reject: (error: Error) => void
  /** Long bytes of the request, which the main process fetches here. */
  lent: AddressOfBytes[]
}

function createLink(wire: Wire): BridgeLink {
  const waiting = new Map<number, Waiting>()
  let lastId = 0
  let receiveEvent: (event: EventName, payload: unknown) => void = () => {}

  const settle = ({ id, failed }: Answer, packed: string, long: Uint8Array[]) => {
    const request = waiting.get(id)
    waiting.delete(id)
    // From here on the main process can no longer fetch the long bytes of this request, whether it
    // succeeded or failed.
    request?.lent.forEach(URL.revokeObjectURL)
    // A failed answer has its message as the packed value. Thrown here, it reaches `reject` the
    // same way as a text that cannot be unpacked.
    try {
      const value = unpack(packed, besideLongBytes(base64, long))
      if (failed) throw new Error(value as string)
      request?.resolve(value)
    } catch (error) {
      request?.reject(error as Error)
    }
  }

  wire.receive((text) => {
    const { message, packed } = read<HostMessage>(text)
    if (message.kind === 'event') receiveEvent(message.event, unpack(packed, base64))
    else if (message.long) {
      // Fetching takes time, so a later answer or event may overtake this one; the number still
      // leads to the right promise.
      Promise.all(message.long.map(takeBytes)).then(
        (long) => settle(message, packed, long),
        (error) => waiting.get(message.id)?.reject(error),
      )
    } else settle(message, packed, [])
  })

  return {
    request: (channel, args) =>
      new Promise((resolve, reject) => {
        // Packing fills this list, so it must run before the addresses are made from it.
        const long: Uint8Array[] = []
        const packed = packArguments(args, besideLongBytes(base64, long))
        const id = ++lastId
        const lent = long.map((bytes) => URL.createObjectURL(new Blob([bytes as Uint8Array<ArrayBuffer>])))
        // Noted before sending, because an answer with an unknown number settles nothing.
        waiting.set(id, { resolve, reject, lent })
        wire.send(write({ kind: 'request', id, channel, ...(lent.length > 0 && { long: lent }) }, packed))
      }),
    message: (channel, args) => wire.send(write({ kind: 'message', channel }, packArguments(args, base64))),
    listen: (receive) => {
      receiveEvent = receive
    },
  }
}

/** As a record: a list would turn an argument that is left out into null. */
const packArguments = (args: unknown[], bytes: Base64) => pack({ ...args }, bytes)

async function takeBytes(address: AddressOfBytes): Promise<Uint8Array> {
  const bytes = await (await fetch(address)).arrayBuffer()
  URL.revokeObjectURL(address)
  return new Uint8Array(bytes)
}
