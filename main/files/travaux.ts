import { setTimeout as attendre } from 'node:timers/promises'

/** A page that writes one long history after another needs that long to pack the next. */
const CALME_MS = 500

/** Work that the end of the program waits for. */
class Travaux {
  private enCours = 0
  private derniereFin = Number.NEGATIVE_INFINITY

  async suivre<T>(travail: Promise<T>): Promise<T> {
    this.enCours++
    try {
      return await travail
    } finally {
      this.enCours--
      this.derniereFin = performance.now()
    }
  }

  /** Waits until all is done and nothing more followed, but no longer than the limit. */
  async attendre(limiteMs: number): Promise<void> {
    const limite = performance.now() + limiteMs
    while (performance.now() < limite && (this.enCours > 0 || performance.now() - this.derniereFin < CALME_MS))
      await attendre(20)
  }
}

/** Files on their way to the disk. */
export const ecritures = new Travaux()
/** Reports on their way to a service. */
export const envois = new Travaux()
