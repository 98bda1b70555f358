import type { NumeroCarte } from '../../shared/numeroCarte'

/** Raised when histories can be repaired that could not before: every driver is then asked again. */
export const VERSION_REPARATION = 3

const cle = (carte: NumeroCarte) => `velmora:history-repair:${VERSION_REPARATION}:${carte}`

/** Whether the driver is not to be asked: he has repaired his history, or put the offer away. */
export function aRepondu(carte: NumeroCarte): boolean {
  try {
    return localStorage.getItem(cle(carte)) !== null
  } catch {
    return true
  }
}

export function noterReponse(carte: NumeroCarte, reponse: 'done' | 'dismissed'): void {
  try {
    localStorage.setItem(cle(carte), reponse)
  } catch (erreur) {
    console.warn('[HistoryRepair] Réponse non conservée:', erreur)
  }
}
