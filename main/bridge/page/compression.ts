import { base64 } from './base64'

const PARTS = 4
const LOW_SURROGATES = [0xdc00, 0xdfff] as const

const WORKER = `onmessage = async ({ data: text }) => {
  const stream = new CompressionStream('gzip')
  const writer = stream.writable.getWriter()
  writer.write(new TextEncoder().encode(text))
  writer.close()
  const bytes = await new Response(stream.readable).arrayBuffer()
  postMessage(bytes, [bytes])
}`

/**
 * One text at a time. Compresses on other threads, so that the page does not stand still while a long history is saved. Each takes a part:
 * compressed texts put end to end are one compressed text.
 */
export async function compress(text: string): Promise<string> {
  try {
    const parts = await Promise.all(startWorkers().map((worker, index) => run(worker, part(text, index))))
    return base64.encode(new Uint8Array(await new Blob(parts).arrayBuffer()))
  } catch {
    return text // it takes longer on its way, and still arrives
  }
}

export function decompress(encoded: string): Promise<string> {
  const stream = new DecompressionStream('gzip')
  const writer = stream.writable.getWriter()
  void writer.write(base64.decode(encoded) as Uint8Array<ArrayBuffer>)
  void writer.close()
  return new Response(stream.readable).text()
}

let started: Worker[] | undefined

function startWorkers(): Worker[] {
  const address = URL.createObjectURL(new Blob([WORKER]))
  started ??= Array.from({ length: PARTS }, () => new Worker(address))
  return started
}

function run(worker: Worker, text: string): Promise<ArrayBuffer> {
  return new Promise((resolve, reject) => {
    worker.onmessage = ({ data }) => resolve(data)
    worker.onerror = () => reject(new Error('A text could not be compressed'))
    worker.postMessage(text)
  })
}

const part = (text: string, index: number) => text.slice(cut(text, index), cut(text, index + 1))

/** Never between the two halves of a character outside the basic plane, such as an emoji. */
function cut(text: string, index: number): number {
  const position = Math.ceil((text.length * index) / PARTS)
  const code = text.charCodeAt(position)
  return code >= LOW_SURROGATES[0] && code <= LOW_SURROGATES[1] ? position + 1 : position
}
