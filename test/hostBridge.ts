/// <reference path="../renderer/hostBridge.d.ts" />
import type { CreatePcscContext } from '../main/reader/pcscContext'
import type { Channel } from '../shared/bridge/contract'
import { creerDossierTest } from './dossier'
import { type AvantRequete, creerHostBridgeDirect } from './hostBridgeDirect'
import type { RecordingShell } from './recorder'

export interface BridgeDeTest {
  /** The user-data folder, removed at the end of the test. */
  dossier: string
  /** The pretended desktop: what the user answers in dialogs, what was opened, printed or notified. */
  shell: RecordingShell
  /** Every request so far, in order. */
  requetes: { canal: Channel; args: unknown[] }[]
  /** Replace it to look at each request before the main process does, or to make it fail by throwing. */
  avantRequete: AvantRequete
  /** Makes the channel fail for this path: the next time, or every time until `retablir`. */
  echouer(canal: Channel, chemin: string, erreur?: string | Error, quand?: 'une_fois' | 'toujours'): void
  retablir(): void
}

/** Puts a `hostBridge` on `globalThis`, for one test, on a fresh user-data folder; its card readers are the given ones. */
export async function installerHostBridge(creerContextePcsc?: CreatePcscContext): Promise<BridgeDeTest> {
  const dossier = await creerDossierTest()

  let pannes: { canal: Channel; chemin: string; erreur: Error; quand: 'une_fois' | 'toujours' }[] = []
  const avantRequete: AvantRequete = async (canal, args) => {
    bridge.requetes.push({ canal, args })
    await bridge.avantRequete(canal, args)
    const panne = pannes.find((prevue) => prevue.canal === canal && prevue.chemin === args[0])
    if (!panne) return
    if (panne.quand === 'une_fois') pannes = pannes.filter((autre) => autre !== panne)
    throw panne.erreur
  }
  const { hostBridge, shell } = creerHostBridgeDirect(dossier, avantRequete, creerContextePcsc)
  // The pages' object is frozen; tests may watch and replace its members.
  const membres = Object.entries(hostBridge).map(([nom, membre]) => [
    nom,
    typeof membre === 'object' ? { ...membre } : membre,
  ])
  globalThis.hostBridge = Object.fromEntries(membres)

  const bridge: BridgeDeTest = {
    dossier,
    shell,
    requetes: [],
    avantRequete: () => {},
    echouer(canal, chemin, erreur = 'EIO: i/o error', quand = 'une_fois') {
      pannes.push({ canal, chemin, erreur: erreur instanceof Error ? erreur : new Error(erreur), quand })
    },
    retablir() {
      pannes = []
    },
  }
  return bridge
}
