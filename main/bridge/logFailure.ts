/** Logs why the action failed, and lets the failure go on: only its message reaches the pages. */
export async function logFailure<T>(debut: string, action: () => T | Promise<T>): Promise<T> {
  try {
    return await action()
  } catch (erreur) {
    console.error(debut, erreur)
    throw erreur
  }
}
