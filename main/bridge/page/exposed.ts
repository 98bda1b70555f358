import type { EventName } from '../../../shared/bridge/contract'
import { pack, unpack } from '../../../shared/bridge/packing'
import { type HostMessage, read, write } from '../../../shared/bridge/wire'
import { base64 } from './base64'
import { type BridgeConstants, type BridgeLink, createHostBridge } from './hostBridge'
import { awaitWire, type Wire } from './wire'

/** Gives the page its `hostBridge`, the only thing that it sees of all this. */
export function exposeHostBridge(constants: BridgeConstants): void {
  awaitWire((wire) => {
    const value = createHostBridge(createLink(wire), constants)
    Object.defineProperty(globalThis, 'hostBridge', { value, enumerable: true })
  })
}

function createLink(wire: Wire): BridgeLink {
  const waiting = new Map<number, { resolve: (value: unknown) => void; reject: (error: Error) => void }>()
  let lastId = 0
  let receiveEvent: (event: EventName, payload: unknown) => void = () => {}

  wire.receive((text) => {
    const { message, packed } = read<HostMessage>(text)
    if (message.kind === 'event') {
      receiveEvent(message.event, unpack(packed, base64))
      return
    }
    const request = waiting.get(message.id)
    waiting.delete(message.id)
    try {
      const value = unpack(packed, base64)
      if (message.failed) throw new Error(value as string)
      request?.resolve(value)
    } catch (error) {
      request?.reject(error as Error)
    }
  })

  return {
    request: (channel, args) =>
      new Promise((resolve, reject) => {
        const packed = packArguments(args)
        const id = ++lastId
        waiting.set(id, { resolve, reject })
        wire.send(write({ kind: 'request', id, channel }, packed))
      }),
    message: (channel, args) => wire.send(write({ kind: 'message', channel }, packArguments(args))),
    listen: (receive) => {
      receiveEvent = receive
    },
  }
}

/** As a record: a list would turn an argument that is left out into null. */
const packArguments = (args: unknown[]) => pack({ ...args }, base64)
