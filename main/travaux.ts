import { setTimeout as attendre } from 'node:timers/promises'

/** What a page needs at most to send its next request once the one before has been answered. */
const PAUSE_ENTRE_REQUETES_MS = 50

/** Work that the end of the program waits for. */
class Travaux {
  private readonly enCours = new Set<Promise<unknown>>()

  async suivre<T>(travail: Promise<T>): Promise<T> {
    this.enCours.add(travail)
    try {
      return await travail
    } finally {
      this.enCours.delete(travail)
    }
  }

  /** Waits until nothing is left, not even what a page asked for right after; at most that long. */
  async attendre(limiteMs: number): Promise<void> {
    const limite = Date.now() + limiteMs
    while (this.enCours.size > 0 && Date.now() < limite) {
      await Promise.race([Promise.allSettled(this.enCours), attendre(limite - Date.now(), undefined, { ref: false })])
      await attendre(PAUSE_ENTRE_REQUETES_MS)
    }
  }
}

/** Files on their way to the disk. */
export const ecritures = new Travaux()
/** Reports on their way to a service. */
export const envois = new Travaux()
