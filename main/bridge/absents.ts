/*
 * Registers handlers that reject with one French sentence for a fixed list of request channels.
 * Without them `ChannelTable.request` would reject as well, but with its technical "No handler
 * registered" text. The list is typed by `Channel`, so a name that the contract lacks does not
 * compile.
 */
import type { Channel } from '../../shared/bridge/contract'
import type { ChannelTable } from './channels'

/** What this version cannot do yet. */
const CANAUX_ABSENTS: readonly Channel[] = [
  'assistance:start',
  'history-repair:inspect',
  'history-repair:apply',
  'history-repair:restore',
  'card-reader:get-available-readers',
  'card-reader:connect',
  'card-reader:disconnect',
  'card-reader:is-connected',
  'card-reader:check-card-presence',
  'card-reader:transmit-apdu',
  'card-reader:select-df-by-aid',
  'card-reader:select-ef',
  'card-reader:read-binary',
  'card-reader:read-file-by-blocks',
  'card-reader:read-file-by-blocks-verified',
  'download-ddd',
  'card-reading:init',
  'card-reading:get-log-path',
  'card-reading:get-session-id',
  'card-reading:end-session',
  'card-reading:read-log-file',
  'card-reading:cleanup-logs',
  'update:linux-package-type',
  'update:download-linux',
  'update:install-linux',
  'update:download-with-progress',
  'update:install',
  'update:install-pack',
  'update:clear-pack',
  'update:get-pack-status',
  'update:check-for-updates',
  'update:quit-and-install',
]

/** A page that asks for one of them hears why, in a sentence that it can show. */
export function enregistrerCanauxAbsents(canaux: ChannelTable): void {
  // The table keeps one handler per channel and the last one set wins, so a handler set earlier
  // for a listed channel is replaced here.
  for (const canal of CANAUX_ABSENTS) {
    canaux.handle(canal, async () => {
      throw new Error('Cette fonction n’existe pas encore dans cette version de Velmora.')
    })
  }
}
