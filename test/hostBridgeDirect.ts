import { ChannelTable } from '../main/bridge/channels'
import { enregistrerCanaux } from '../main/canaux'
import { creerShellEnregistreur, type ShellEnregistreur } from '../main/desktop/enregistreur'
import { TrayService } from '../main/tray'
import { MainWindowService } from '../main/window/mainWindow'
import type { Channel, HostBridge } from '../shared/bridge/contract'

/** Sees every request before the main process does; what it throws is the failure that the caller sees. */
export type AvantRequete = (canal: Channel, args: unknown[]) => void | Promise<void>

/**
 * A `hostBridge` without a window: it calls the handlers of the main process on the given user-data folder. Values cross
 * as between the two processes: copied, by the rules of JSON, bytes as `Uint8Array`, failures as their message.
 */
export function creerHostBridgeDirect(dossier: string, avantRequete: AvantRequete = () => {}) {
  const shell = creerShellEnregistreur({ userData: dossier })
  const fenetreOuverte = ouvrirFenetre(shell)

  const vers =
    (canal: Channel) =>
    async (...args: unknown[]) => {
      await avantRequete(canal, args)
      const fenetre = await fenetreOuverte
      try {
        return traverser(await fenetre.request(canal, args.map(traverser)))
      } catch (erreur) {
        throw new Error(erreur instanceof Error ? erreur.message : String(erreur))
      }
    }

  const hostBridge = {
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
  } as unknown as HostBridge
  return { hostBridge, shell }
}

async function ouvrirFenetre(shell: ShellEnregistreur) {
  const canaux = new ChannelTable()
  const tray = new TrayService(shell, () => {})
  const fenetre = new MainWindowService(shell, canaux, () => tray.isQuitting())
  enregistrerCanaux(canaux, shell, fenetre, tray)
  await fenetre.createWindow()
  return shell.window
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
