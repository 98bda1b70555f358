import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { onTestFinished } from 'vitest'
import { installerHostBridge } from './hostBridge'

export interface RequeteRecue {
  methode?: string
  url?: string
  entetes: IncomingMessage['headers']
  corps: string
}

/** A service that answers as told for one test, and a `hostBridge` that takes it for the maker's. */
export async function ouvrirService(
  repondre: (requete: IncomingMessage, reponse: ServerResponse) => void = (_requete, reponse) => reponse.end(),
  chemin = '',
) {
  const recues: RequeteRecue[] = []
  const serveur = createServer(async (requete, reponse) => {
    const corps = Buffer.concat(await requete.toArray()).toString()
    recues.push({ methode: requete.method, url: requete.url, entetes: requete.headers, corps })
    repondre(requete, reponse)
  })
  await new Promise<void>((ecoute) => serveur.listen(0, '127.0.0.1', ecoute))
  onTestFinished(() => void serveur.close().closeAllConnections())

  const adresse = `http://127.0.0.1:${(serveur.address() as AddressInfo).port}`
  const { shell } = await installerHostBridge()
  Object.assign(shell.facts.environment, {
    VELMORA_API_URL: `${adresse}${chemin}`,
    VELMORA_SITE_URL: `${adresse}${chemin}`,
  })
  return { adresse, recues }
}
