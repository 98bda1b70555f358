import type { TypeActivite } from '../../shared/activiteCarte'
import { MINUTE } from '../../shared/fuseaux'
import { creerService, type Segment } from './segments'
import { COUPURE_SERVICE, type ServiceSitue } from './service'

const SEPARATION = COUPURE_SERVICE * MINUTE

/** Availability, work and driving make a duty; rests and unrecorded time only stand between them. */
export const estService = (type: TypeActivite | undefined) => type === 1 || type === 2 || type === 3

/**
 * Receives a history segment by segment and closes a duty when three hours have passed without activity.
 *
 * A duty begins when the card goes in, if activity follows the rest in the vehicle, and ends when the card comes out, if
 * the driver only rested in the vehicle until then.
 */
export class CollecteurServices {
  readonly services: ServiceSitue[] = []
  #segments: Segment[] = []
  /** Segments up to the last activity; 0 means that no duty is open. */
  #dernierActif = 0
  /** Segments that stay in the duty if it closes now. */
  #dernierConfirme = 0
  /** Rests in the vehicle since the card went in. */
  #pausesEntree: Segment[] = []
  #insertion: number | undefined
  /** Whether the driver only rested in the vehicle since the last activity. */
  #finABord = false

  constructor(readonly fuseau: string) {}

  changementCarte(instant: number, inseree: boolean): void {
    this.#pausesEntree = []
    this.#insertion = inseree ? instant : undefined
    if (!inseree && this.#dernierActif && this.#finABord) this.#dernierConfirme = this.#segments.length
  }

  ajouter(segment: Segment, cartePresente: boolean): void {
    const actif = estService(segment.type)
    const reposABord = segment.type === 0 && cartePresente
    this.#suivreEntree(segment, actif, reposABord)
    if (!actif) {
      const derniere = this.#segments[this.#dernierActif - 1]
      if (!derniere) return
      if (segment.fin - derniere.fin >= SEPARATION) {
        this.terminer()
        return
      }
      this.#finABord &&= reposABord
    }
    this.#segments.push(segment)
    if (actif) {
      this.#dernierActif = this.#dernierConfirme = this.#segments.length
      this.#finABord = true
    }
  }

  #suivreEntree(segment: Segment, actif: boolean, reposABord: boolean): void {
    if (this.#insertion === undefined) return
    if (reposABord && segment.fin - this.#insertion < SEPARATION) {
      this.#pausesEntree.push(segment)
      return
    }
    if (actif && !this.#dernierActif) this.#segments.push(...this.#pausesEntree)
    this.#pausesEntree = []
    this.#insertion = undefined
  }

  /** Closes the open duty: after its last confirmed segment, or at the instant where the history ends in an activity. */
  terminer(observation?: number): void {
    if (observation === undefined && !this.#dernierActif) return
    let segments = this.#dernierActif ? this.#segments : this.#pausesEntree
    if (observation === undefined) segments = segments.slice(0, this.#dernierConfirme)
    this.services.push(creerService(segments, this.fuseau, observation))
    this.#segments = []
    this.#dernierActif = this.#dernierConfirme = 0
    this.#finABord = false
  }
}
