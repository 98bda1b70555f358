import { creerFilesAttente } from '../../shared/filesAttente'

/**
 * `withDriverDataLock(numeroCarte, action)`: one queue of actions for each driver.
 *
 * Every change of a driver's side files reads them, changes them and writes them whole, so two changes must not overlap.
 * An action that takes the lock of its own card again waits for itself for ever: inside, use only what takes no lock.
 */
export const withDriverDataLock = creerFilesAttente()
