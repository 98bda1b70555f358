import { resolve } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { creerFilesAttente } from '../../shared/filesAttente'

const enFile = creerFilesAttente()

/** Two paths with the same key are the same file. */
export function cleChemin(chemin: string): string {
  const absolu = resolve(chemin)
  return process.platform === 'win32' ? absolu.toLowerCase() : absolu
}

/** Runs the action after every earlier one of the same file. */
export const ordonner = <T>(chemin: string, action: () => Promise<T>): Promise<T> => enFile(cleChemin(chemin), action)

let mutationsEnCours = 0

/** Counts the operation as a running file change, its time in a queue included. */
export async function mutationFichier<T>(operation: () => Promise<T>): Promise<T> {
  mutationsEnCours++
  try {
    return await terminerAvantArret(operation())
  } finally {
    mutationsEnCours--
  }
}

/** The history repair reads and writes outside the queues, so it begins only when no file is changing. */
export function disponible(): void {
  if (mutationsEnCours > 0) {
    throw new Error('Une écriture est en cours. Réessayez après la lecture ou la synchronisation.')
  }
}

const changements = new Set<Promise<unknown>>()

/** The program does not end before this change has, unless it takes too long. */
export async function terminerAvantArret<T>(changement: Promise<T>): Promise<T> {
  changements.add(changement)
  try {
    return await changement
  } finally {
    changements.delete(changement)
  }
}

/** Waits until every change has reached the disk, those included that a page asks for right after another one. */
export async function attendreFichiers(limiteMs: number): Promise<void> {
  const limite = Date.now() + limiteMs
  while (changements.size > 0 && Date.now() < limite) {
    await Promise.race([Promise.allSettled(changements), attendre(limite - Date.now(), undefined, { ref: false })])
    await attendre(PAUSE_ENTRE_ECRITURES_MS)
  }
}

/** What a page needs at most to send its next write once the one before has been answered. */
const PAUSE_ENTRE_ECRITURES_MS = 50
