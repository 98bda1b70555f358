import { resolve } from 'node:path'

/**
 * The order in which files are read and written.
 *
 * Everything that touches one path through `ordonner` runs in the order in which it was asked for; different paths do
 * not wait for each other.
 */
const acces = new Map<string, Promise<void>>()

/** Two paths with the same key are the same file. */
export function cleChemin(chemin: string): string {
  const absolu = resolve(chemin)
  return process.platform === 'win32' ? absolu.toLowerCase() : absolu
}

/** Runs the action after every earlier one of this path; an earlier failure does not touch it. */
export function ordonner<T>(chemin: string, action: () => Promise<T>): Promise<T> {
  const cle = cleChemin(chemin)
  const resultat = (acces.get(cle) ?? Promise.resolve()).then(action)
  const fin = resultat.then(
    () => {},
    () => {},
  )
  acces.set(cle, fin)
  void fin.then(() => {
    if (acces.get(cle) === fin) acces.delete(cle)
  })
  return resultat
}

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

/** The program does not end before this change of a file has. */
export async function terminerAvantArret<T>(changement: Promise<T>): Promise<T> {
  changements.add(changement)
  try {
    return await changement
  } finally {
    changements.delete(changement)
  }
}

/** Waits until no file is being read or written any more, also when further requests come in meanwhile. */
export async function attendreFichiers(): Promise<void> {
  while (acces.size + changements.size > 0) await Promise.allSettled([...acces.values(), ...changements])
}
