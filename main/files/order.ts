import { resolve } from 'node:path'
import { ECRITURE_EN_COURS } from '../../shared/bridge/reparation'
import { creerFilesAttente } from '../../shared/filesAttente'
import { pendingWrites } from './pendingWork'

const enFile = creerFilesAttente()

/** Two paths with the same key are the same file. */
export function pathKey(chemin: string): string {
  const absolu = resolve(chemin)
  return process.platform === 'win32' ? absolu.toLowerCase() : absolu
}

/** Runs the action after every earlier one of the same file. */
export const ordonner = <T>(chemin: string, action: () => Promise<T>): Promise<T> =>
  pendingWrites.track(enFile(pathKey(chemin), action))

let mutationsEnCours = 0

/** Counts the operation as a running file change, its time in a queue included. */
export async function mutationFichier<T>(operation: () => Promise<T>): Promise<T> {
  mutationsEnCours++
  try {
    return await pendingWrites.track(operation())
  } finally {
    mutationsEnCours--
  }
}

/** The history repair reads and writes outside the queues, so it begins only when no file is changing. */
export function disponible(): void {
  if (mutationsEnCours > 0) {
    throw new Error(ECRITURE_EN_COURS)
  }
}
