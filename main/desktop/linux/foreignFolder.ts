import { existsSync } from 'node:fs'
import { stat } from 'node:fs/promises'
import { dirname } from 'node:path'
import { programRunner } from '../ProgramRunner'
import { StartFailure } from '../StartFailure'

/** Why the folder cannot be used: one start with `sudo` is enough to make it root's, or the one in which it would lie. */
export async function explainFailure(folder: string, failure: unknown, user = process.getuid?.()): Promise<unknown> {
  if (!existsSync(folder)) return explainFailure(dirname(folder), failure, user)
  const { uid } = await stat(folder)
  if (uid === user) return failure
  const { output: owner } = await programRunner.run('stat', ['--format=%U', folder])
  return new StartFailure('foreignFolder', { folder, owner: owner.trim() })
}
