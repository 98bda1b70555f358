import type { HostBridge } from '../shared/bridge/contract'

declare global {
  /** The only way from the pages to files, dialogs, the card reader and the network. */
  var hostBridge: HostBridge
}
