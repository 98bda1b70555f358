/**
 * Queues of asynchronous actions, one for each key.
 *
 * Actions of one key run one after another in the order in which they were asked for, and never inside the call; a
 * failure reaches its own caller only. Other keys do not wait.
 */
export function creerFilesAttente() {
  const derniers = new Map<string, Promise<void>>()

  return function enFile<T>(cle: string, action: () => T | Promise<T>): Promise<T> {
    const resultat = (derniers.get(cle) ?? Promise.resolve()).then(action)
    const fin = resultat
      .then(
        () => {},
        () => {},
      )
      .then(() => {
        if (derniers.get(cle) === fin) derniers.delete(cle)
      })
    derniers.set(cle, fin)
    return resultat
  }
}
