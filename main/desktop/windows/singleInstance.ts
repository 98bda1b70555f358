import { setTimeout as wait } from 'node:timers/promises'
import { answerOthers, ask, listen, PATIENCE_MS, RETRY_MS } from '../instancePipe'
import type { InstanceLock } from '../lifecycle'
import { claimForeground, closeHandle, createMutex, releaseMutex, waitForSingleObject } from './win32'

const STILL_TAKEN = 0x102

/** Makes this process the only one of that name, or answers null when another one runs; that one is told. */
export async function takeInstanceLock(name: string, onSecondInstance: () => void): Promise<InstanceLock | null> {
  const pipe = `\\\\.\\pipe\\${name}`
  const mutex = createMutex(null, false, `Local\\${name}`)
  const end = Date.now() + PATIENCE_MS
  // Windows hands it on however its owner ended.
  while (waitForSingleObject(mutex, 0) === STILL_TAKEN) {
    // Only the program that the user has started may bring a window forward: it lets the other one do so.
    claimForeground()
    if (Date.now() > end || (await ask(pipe, end - Date.now())) === 'here') {
      closeHandle(mutex)
      return null
    }
    await wait(RETRY_MS) // the other one is just starting or ending
  }
  const { leave, release } = answerOthers(await listen(pipe), onSecondInstance)
  return {
    leave,
    release: async () => {
      await release()
      releaseMutex(mutex)
      closeHandle(mutex)
    },
  }
}
