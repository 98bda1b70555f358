import { setTimeout as delay } from 'node:timers/promises'

/** A page in the middle of a change goes on within that time, unless it is busy. */
const QUIET_MS = 500

/** Work that the end of the program waits for. */
class PendingWork {
  private running = 0
  private lastEnd = Number.NEGATIVE_INFINITY

  async track<T>(work: Promise<T>): Promise<T> {
    this.running++
    try {
      return await work
    } finally {
      this.running--
      this.lastEnd = performance.now()
    }
  }

  /**
   * Waits until all is done and nothing more follows, but no longer than the limit.
   *
   * `catchUp` settles once whoever gives the work has given what it had begun: on a slow computer that takes its time.
   */
  async settle(limitMs: number, catchUp: () => Promise<unknown> = async () => {}): Promise<void> {
    const limit = performance.now() + limitMs
    let known: number
    do {
      known = this.lastEnd
      await Promise.race([catchUp(), delay(limit - performance.now(), null, { ref: false })])
      while (performance.now() < limit && (this.running > 0 || performance.now() - this.lastEnd < QUIET_MS))
        await delay(20)
    } while (performance.now() < limit && this.lastEnd !== known)
  }
}

/** Files on their way to the disk; also those that a page reads, since it may be in the middle of a change. */
export const pendingWrites = new PendingWork()
/** Reports on their way to a service. */
export const pendingReports = new PendingWork()
