import { createHash } from 'node:crypto'
import { mkdir, readFile, rename, rm } from 'node:fs/promises'
import { dirname } from 'node:path'
import { downloadFile } from '../server/download'
import { type AssistanceSettings, DOWNLOAD_LIMIT_MS } from './settings'

interface PinnedFile {
  /** File name among the tool's releases. */
  asset: string
  /** Where it is kept. */
  file: string
  unavailable: string
  refused: string
}

/** Leaves on the disk the very file whose digest is pinned, fetched again when it is missing or another one. */
export async function providePinnedFile(
  { asset, file, unavailable, refused }: PinnedFile,
  { version, releaseHost, digests }: AssistanceSettings,
): Promise<void> {
  const pinned = digests[asset]
  if (!pinned) throw new Error(refused)
  if ((await digestOf(file)) === pinned) return
  await mkdir(dirname(file), { recursive: true })
  const download = `${file}.download`
  const address = `${releaseHost}/rustdesk/rustdesk/releases/download/${version}/${asset}`
  const { sha256Hex } = await downloadFile(address, download, { limitMs: DOWNLOAD_LIMIT_MS }).catch((cause) => {
    throw new Error(unavailable, { cause })
  })
  if (sha256Hex !== pinned) {
    await rm(download, { force: true })
    throw new Error(refused)
  }
  await rm(file, { force: true })
  await rename(download, file)
}

async function digestOf(file: string): Promise<string | null> {
  const content = await readFile(file).catch(() => null)
  return content && createHash('sha256').update(content).digest('hex')
}
