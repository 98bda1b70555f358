import { randomUUID } from 'node:crypto'
import { mkdir, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { DevToolsSession } from './devtools'

/** Below the profile, which Chromium can always read; what a crash leaves there goes with the next start. */
export const GIVEN_BYTES = 'given'

/** Chromium gives so much at once without making others wait. */
const PIECE = 4_000_000

/** A page may only read files that were chosen in such an element. */
const FILE_INPUT = "Object.assign(document.createElement('input'), { type: 'file' })"

/** Chooses a file in an element of the document, and answers that element. */
export async function chooseFile(session: DevToolsSession, contextId: number, path: string): Promise<string> {
  const { result } = await session.send('Runtime.evaluate', { contextId, expression: FILE_INPUT })
  await session.send('DOM.setFileInputFiles', { objectId: result.objectId, files: [path] })
  return result.objectId!
}

/**
 * Lays bytes down in a document; answers the address at which its page finds them.
 *
 * They go by way of the disk: inside a message four years take ten seconds.
 */
export async function giveBytes(
  session: DevToolsSession,
  contextId: number,
  bytes: Uint8Array,
  profile: string,
): Promise<string> {
  const file = join(profile, GIVEN_BYTES, randomUUID())
  await mkdir(join(profile, GIVEN_BYTES), { recursive: true })
  try {
    await writeFile(file, bytes, { mode: 0o600 })
    const { result, exceptionDetails } = await session.send('Runtime.callFunctionOn', {
      functionDeclaration: `async function () {
        return URL.createObjectURL(new Blob([await this.files[0].arrayBuffer()]))
      }`,
      objectId: await chooseFile(session, contextId, file),
      awaitPromise: true,
    })
    if (exceptionDetails) throw new Error(`The page cannot read ${file}: ${exceptionDetails.text}`)
    return result.value as string
  } finally {
    await rm(file, { force: true })
  }
}

/** The bytes that a page has laid down at an address of its document. */
export async function takeBytes(session: DevToolsSession, contextId: number, address: string): Promise<Uint8Array> {
  const { result } = await session.send('Runtime.callFunctionOn', {
    functionDeclaration: 'async function (address) { return (await fetch(address)).blob() }',
    arguments: [{ value: address }],
    executionContextId: contextId,
    awaitPromise: true,
  })
  const { uuid } = await session.send('IO.resolveBlob', { objectId: result.objectId! })
  const handle = `blob:${uuid}`
  const pieces: Buffer[] = []
  for (let ended = false; !ended; ) {
    const { data, base64Encoded, eof } = await session.send('IO.read', { handle, size: PIECE })
    pieces.push(Buffer.from(data, base64Encoded ? 'base64' : 'latin1'))
    ended = eof
  }
  await session.send('IO.close', { handle })
  await session.send('Runtime.releaseObject', { objectId: result.objectId! })
  return Buffer.concat(pieces)
}
