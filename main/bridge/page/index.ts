import type { BridgeSurroundings } from '../../../shared/bridge/wire'
import { exposeHostBridge } from './exposed'
import { relayToMain } from './relay'
import { behaveAsWindow } from './windowBehaviour'

/** Both are arguments of the function in which the main process wraps this script, so that no page ever sees them. */
declare const surroundings: BridgeSurroundings
declare const sendToMain: ((text: string) => void) | undefined

/**
 * Runs twice in each new document, before any script of the page: first among the page's own scripts, where it leaves
 * `hostBridge`, then in a context that the page cannot reach and that alone holds the way to the main process.
 */
if (location.origin === surroundings.origin) {
  if (sendToMain) {
    relayToMain(sendToMain)
    behaveAsWindow(sendToMain, surroundings.isDevelopment)
  } else {
    exposeHostBridge(surroundings.constants)
  }
}
