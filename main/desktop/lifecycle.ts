import { EventEmitter } from 'node:events'
import { setTimeout as wait } from 'node:timers/promises'
import type { ShellEvents } from './shell'

/** Whoever has something to finish before the end gets that long, so that nothing that hangs can keep the program. */
const FAREWELL_MS = 12_000
const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP'] as const

export interface InstanceLock {
  /** From now on a second start waits for the end of this process, and then runs in its place. */
  leave(): void
  /** From now on the next start is the only one. */
  release(): Promise<void>
}

/** From the one instance of each user to its orderly end. */
export class Lifecycle {
  private readonly events = new EventEmitter()
  private lock: InstanceLock | null = null
  private isQuitting = false
  private readonly quitOnSignal = () => this.quit()

  constructor(
    private readonly takeLock: (onSecondInstance: () => void) => Promise<InstanceLock | null>,
    private readonly closeEverything: () => Promise<unknown>,
  ) {
    // What one task forgot to catch must not end the program in the middle of a card read.
    process.on('uncaughtException', (error) => console.error('Unhandled failure:', error))
  }

  on<E extends keyof ShellEvents>(event: E, listener: ShellEvents[E]): void {
    this.events.on(event, listener)
  }

  tell(event: 'secondInstance' | 'windowAllClosed'): void {
    this.events.emit(event)
  }

  async requestSingleInstance(): Promise<boolean> {
    if (this.lock) return true
    this.lock = await this.takeLock(() => this.tell('secondInstance'))
    if (this.lock) for (const signal of SIGNALS) process.on(signal, this.quitOnSignal)
    return this.lock !== null
  }

  /** Whoever asks next, in this process too, is the single instance and ends it in order. */
  async releaseInstance(): Promise<void> {
    for (const signal of SIGNALS) process.removeListener(signal, this.quitOnSignal)
    await this.lock?.release()
    this.lock = null
  }

  quit(exitCode = 0): void {
    if (this.isQuitting) return
    this.isQuitting = true
    void this.end(exitCode)
  }

  private async end(exitCode: number): Promise<void> {
    this.lock?.leave()
    await this.sayGoodbye('beforeQuit')
    await inTime([this.closeEverything()])
    await this.sayGoodbye('beforeEnd')
    process.exit(exitCode)
  }

  private sayGoodbye(event: 'beforeQuit' | 'beforeEnd'): Promise<void> {
    return inTime(this.events.listeners(event).map(async (listener) => listener()))
  }
}

async function inTime(tasks: Promise<unknown>[]): Promise<void> {
  const logged = tasks.map((task) => task.catch((error) => console.error('Error while quitting:', error)))
  await Promise.race([Promise.all(logged), wait(FAREWELL_MS)])
}
