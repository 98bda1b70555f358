/*
 * Runs both ends of the wire in one process and checks that `catchUp` settles only after a
 * compressed answer has been read and the page's reply has left.
 */
import { gzipSync } from 'node:zlib'
import { expect, it, vi } from 'vitest'
import { relayToMain } from './relay'
import { awaitWire } from './wire'

it('has caught up once the page has gone on with a long answer', async () => {
  // Stands in for the event target that the two contexts of a document share.
  const contexts = new EventTarget()
  vi.stubGlobal('addEventListener', contexts.addEventListener.bind(contexts))
  vi.stubGlobal('dispatchEvent', contexts.dispatchEvent.bind(contexts))
  const sent: string[] = []
  // Must listen before `relayToMain` runs, since the handover is dispatched just once.
  awaitWire((wire) =>
    wire.receive(async (answer) => {
      // Puts the reply a step after the answer, so waiting for the decompression alone would not
      // be enough.
      await null
      wire.send(`${answer.length} read`)
    }),
  )
  relayToMain((text) => sent.push(text))
  receiveFromMain(gzipSync('a'.repeat(100_000)).toString('base64'))
  await catchUp()
  expect(sent).toEqual(['100000 read'])
})
