import { ChannelTable } from '../main/bridge/channels'
import type { MainWindow, Sender } from '../main/desktop/shell'
import { enregistrerCanauxFichiers } from '../main/files/canaux'
import { StatisticsConsentSettings } from '../main/files/reglagesGlobaux'
import type { Channel, HostBridge } from '../shared/bridge/contract'

/** Sees every request before the main process does; what it throws is the failure that the caller sees. */
export type AvantRequete = (canal: Channel, args: unknown[]) => void | Promise<void>

/**
 * A `hostBridge` without a window: it calls the handlers of the main process on the given user-data folder. Values cross
 * as between the two processes: copied, by the rules of JSON, bytes as `Uint8Array`, failures as their message.
 */
export function creerHostBridgeDirect(dossier: string, avantRequete: AvantRequete = () => {}): HostBridge {
  const canaux = new ChannelTable()
  enregistrerCanauxFichiers(canaux, dossier, new StatisticsConsentSettings(() => dossier))

  const vers =
    (canal: Channel) =>
    async (...args: unknown[]) => {
      await avantRequete(canal, args)
      try {
        return traverser(await canaux.request(canal, args.map(traverser), PAGE))
      } catch (erreur) {
        throw new Error(erreur instanceof Error ? erreur.message : String(erreur))
      }
    }

  const membres = {
    readJsonFile: vers('read-json-file'),
    readBinaryFile: vers('read-binary-file'),
    writeJsonFile: vers('write-json-file'),
    getAppDataPath: vers('get-app-data-path'),
    setStatisticsConsent: vers('statistics:set-consent'),
    checkWindowsAppData: vers('check-windows-app-data'),
    copyFile: vers('copy-file'),
    readDirectory: vers('read-directory'),
    checkPathExists: vers('check-path-exists'),
    listFiles: vers('list-files'),
    deleteFile: vers('delete-file'),
    deletePath: vers('delete-path'),
    writeBinaryFile: vers('write-binary-file'),
    platform: 'linux',
    arch: 'x64',
    versions: {},
  }
  return membres as unknown as HostBridge
}

const PAGE: Sender = {
  window: { destroyed: false } as MainWindow,
  isTopFrame: true,
  url: 'https://velmora.invalid/',
  isAlive: () => true,
  send: () => {},
}

/** The copy that arrives on the other side. */
function traverser(valeur: unknown): unknown {
  const octets: Uint8Array[] = []
  const texte: string | undefined = JSON.stringify(valeur, function (this: Record<string, unknown>, cle, copie) {
    // A Buffer has already been through its own toJSON.
    const original = this[cle]
    if (!ArrayBuffer.isView(original)) return copie
    return { [MARQUE]: octets.push(Uint8Array.from(original as Uint8Array)) - 1 }
  })
  if (texte === undefined) return undefined
  return JSON.parse(texte, (_cle, lue) => (lue && typeof lue === 'object' && MARQUE in lue ? octets[lue[MARQUE]] : lue))
}

const MARQUE = '\u0000octets'
