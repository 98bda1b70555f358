import { createHash } from 'node:crypto'
import { open, rename, rm } from 'node:fs/promises'
import { libelleNatif } from '../texts'

export interface DownloadOptions {
  /** Without data for so long, the download is given up. */
  idleLimitMs?: number
  /** For the whole download; no limit by default. */
  limitMs?: number
  /** A longer file is given up at once: it could fill the disk. */
  maxSize?: number
  /** `total` is 0 when the server does not tell it. */
  onProgress?: (received: number, total: number) => void
}

export interface DownloadedFile {
  size: number
  /** Digests of what was written, as the update feed and the pinned releases give them. */
  sha512Base64: string
  sha256Hex: string
}

const IDLE_LIMIT_MS = 300_000
const PROGRESS_INTERVAL_MS = 100

/** Brings a file of any size to the disk. Under its final name stands only what arrived whole. */
export async function downloadFile(
  address: string,
  file: string,
  { idleLimitMs = IDLE_LIMIT_MS, limitMs, maxSize = Number.POSITIVE_INFINITY, onProgress }: DownloadOptions = {},
): Promise<DownloadedFile> {
  const abort = new AbortController()
  const giveUp = () => abort.abort(new Error(libelleNatif('serviceSilent')))
  const limit = limitMs === undefined ? undefined : setTimeout(giveUp, limitMs)
  let idle = setTimeout(giveUp, idleLimitMs)
  const temporary = `${file}.tmp`
  try {
    // A compressed answer would not have the length that it announces.
    const response = await fetch(address, { headers: { 'accept-encoding': 'identity' }, signal: abort.signal })
    if (!response.ok || !response.body) throw new Error(`${response.status} ${response.statusText}`.trim())
    const announced = Number(response.headers.get('content-length') ?? 0)
    const [sha512, sha256] = [createHash('sha512'), createHash('sha256')]
    let size = 0
    let told = 0
    const tell = () => onProgress?.(size, announced >= size ? announced : 0)

    const output = await open(temporary, 'w')
    try {
      for await (const piece of response.body) {
        clearTimeout(idle)
        idle = setTimeout(giveUp, idleLimitMs)
        size += piece.length
        if (size > maxSize) throw new Error(`Plus de ${maxSize} octets reçus`)
        await output.writeFile(piece)
        sha512.update(piece)
        sha256.update(piece)
        if (Date.now() - told < PROGRESS_INTERVAL_MS) continue
        told = Date.now()
        tell()
      }
      await output.sync()
    } finally {
      await output.close()
    }
    if (size < announced) throw new Error(`${size} / ${announced} octets reçus`)
    tell()
    await rename(temporary, file)
    return { size, sha512Base64: sha512.digest('base64'), sha256Hex: sha256.digest('hex') }
  } catch (error) {
    await rm(temporary, { force: true })
    throw abort.signal.aborted ? abort.signal.reason : error
  } finally {
    clearTimeout(idle)
    clearTimeout(limit)
  }
}
