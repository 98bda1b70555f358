import { setTimeout as delay } from 'node:timers/promises'

/** A page that writes one long history after another needs that long to pack the next. */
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

  /** Waits until all is done and nothing more followed, but no longer than the limit. */
  async settle(limitMs: number): Promise<void> {
    const limit = performance.now() + limitMs
    while (performance.now() < limit && (this.running > 0 || performance.now() - this.lastEnd < QUIET_MS))
      await delay(20)
  }
}

/** Files on their way to the disk. */
export const pendingWrites = new PendingWork()
/** Reports on their way to a service. */
export const pendingReports = new PendingWork()
