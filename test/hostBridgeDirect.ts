import { readFile } from 'node:fs/promises'
import { ChannelTable } from '../main/bridge/channels'
import { createHostBridge } from '../main/bridge/page/hostBridge'
import { registerChannels } from '../main/channels'
import { JsonFile } from '../main/desktop/JsonFile'
import type { CreatePcscContext } from '../main/reader/pcscContext'
import { SharedCardReader } from '../main/reader/SharedCardReader'
import { NativeUpdater } from '../main/updates/NativeUpdater'
import { MainWindowService } from '../main/window/mainWindow'
import { TrayService } from '../main/window/tray'
import type { Channel, EventName } from '../shared/bridge/contract'
import { announceJson, type Base64, pack, unpack } from '../shared/bridge/packing'
import { errorMessage } from '../shared/errorMessage'
import { createRecordingShell, type RecordingShell } from './recorder'

/** Sees every request before the main process does; what it throws is the failure that the caller sees. */
export type AvantRequete = (canal: Channel, args: unknown[]) => void | Promise<void>

/**
 * A `hostBridge` without a browser: it calls the handlers of the main process on the given user-data folder, over a
 * pretended desktop. Values cross as between the two processes.
 */
export function creerHostBridgeDirect(
  dossier: string,
  avantRequete: AvantRequete = () => {},
  creerContextePcsc?: CreatePcscContext,
) {
  const shell = createRecordingShell({ userData: dossier })
  const fenetreOuverte = ouvrirFenetre(shell, new SharedCardReader(shell.facts, creerContextePcsc))

  const hostBridge = createHostBridge(
    {
      async request(canal, args) {
        await avantRequete(canal, args)
        const fenetre = await fenetreOuverte
        try {
          const reponse = await fenetre.request(canal, args.map(traverser))
          if (!(reponse instanceof JsonFile)) return traverser(reponse)
          const texte = await reponse.use((chemin) => readFile(chemin, 'utf8'))
          return unpack(announceJson(reponse.invalid) + texte, base64)
        } catch (erreur) {
          throw new Error(errorMessage(erreur))
        }
      },
      message: (canal, args) => void fenetreOuverte.then((fenetre) => fenetre.message(canal, args.map(traverser))),
      listen: (recevoir) =>
        void fenetreOuverte.then((fenetre) => {
          fenetre.onSend = (evenement, valeur) => recevoir(evenement as EventName, traverser(valeur))
        }),
    },
    { platform: 'linux', arch: 'x64', versions: shell.facts.versions },
  )
  return { hostBridge, shell }
}

async function ouvrirFenetre(shell: RecordingShell, lecteur: SharedCardReader) {
  const canaux = new ChannelTable()
  const tray = new TrayService(shell, () => {})
  const fenetre = new MainWindowService(shell, canaux, () => tray.isQuitting())
  registerChannels(canaux, shell, fenetre, tray, lecteur, new NativeUpdater(shell.facts))
  await fenetre.createWindow()
  return shell.window
}

/** The copy that arrives on the other side. */
const traverser = (valeur: unknown): unknown => unpack(pack(valeur, base64), base64)

const base64: Base64 = {
  encode: (octets) => Buffer.from(octets).toString('base64'),
  decode: (texte) => Uint8Array.from(Buffer.from(texte, 'base64')),
}
