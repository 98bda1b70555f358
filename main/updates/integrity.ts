import { createHash } from 'node:crypto'
import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { pipeline } from 'node:stream/promises'
import type { ExpectedFile } from '../../shared/bridge/misesAJour'
import { libelleNatif } from '../texts'

/** Fails unless the file is the one that the feed names; one without a digest in the feed never passes. */
export async function checkIntegrity(file: string, expected: ExpectedFile = {}): Promise<void> {
  if (!(await isExpectedFile(file, expected))) throw new Error(libelleNatif('updateIntegrity'))
}

export async function isExpectedFile(file: string, { sha512, sizeBytes }: ExpectedFile): Promise<boolean> {
  if (!sha512) return false
  if (sizeBytes !== undefined && (await stat(file)).size !== sizeBytes) return false
  const hash = createHash('sha512')
  await pipeline(createReadStream(file), hash)
  return hash.digest('base64') === sha512
}
