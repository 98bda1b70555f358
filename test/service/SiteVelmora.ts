import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join, normalize } from 'node:path'
import { setTimeout as attendre } from 'node:timers/promises'
import { arreterAvecLeTest } from '../finDeTest'

/** What happens to large files on bad days. */
export interface HumeurSite {
  /** The line breaks after so many bytes. */
  coupeApres?: number
  /** Somebody has changed a byte on the way. */
  change?: boolean
  octetsParSeconde?: number
  /** Does not say how long the file is. */
  sansTaille?: boolean
}

/** The maker's web site for development and tests: the folder that `npm run package` writes, on this computer only. */
export class SiteVelmora {
  humeur: HumeurSite = {}
  /** Every request so far, such as "GET /update_desktop.json". */
  readonly requetes: string[] = []
  private readonly serveur = createServer((requete, reponse) => {
    this.repondre(requete, reponse).catch(() => reponse.destroy())
  })

  constructor(readonly dossier: string) {}

  get adresse(): string {
    return `http://127.0.0.1:${(this.serveur.address() as AddressInfo).port}`
  }

  /** Environment variable that leads the program here. */
  get env() {
    return { VELMORA_SITE_URL: this.adresse }
  }

  async apparaitre(port = 0): Promise<void> {
    await new Promise<void>((pret) => this.serveur.listen(port, '127.0.0.1', pret))
  }

  async disparaitre(): Promise<void> {
    const ferme = new Promise((resoudre) => this.serveur.close(resoudre))
    this.serveur.closeAllConnections()
    await ferme
  }

  private async repondre({ method, url = '/' }: IncomingMessage, reponse: ServerResponse): Promise<void> {
    this.requetes.push(`${method} ${url}`)
    const chemin = normalize(decodeURIComponent(new URL(url, this.adresse).pathname))
    const fichier = join(this.dossier, chemin)
    const taille = await stat(fichier).then(
      (etat) => (etat.isFile() ? etat.size : null),
      () => null,
    )
    if (taille === null) return void reponse.writeHead(404, { 'content-type': 'text/html' }).end('<h1>404</h1>')
    const estJson = chemin.endsWith('.json')
    const { coupeApres, change, octetsParSeconde, sansTaille } = estJson ? {} : this.humeur
    const type = estJson ? 'application/json' : 'application/octet-stream'
    reponse.writeHead(200, { 'content-type': type, ...(sansTaille ? {} : { 'content-length': taille }) })
    if (method === 'HEAD') return void reponse.end()

    let envoyes = 0
    const morceau = octetsParSeconde ? Math.ceil(octetsParSeconde / 10) : undefined
    for await (const octets of createReadStream(fichier, { highWaterMark: morceau })) {
      if (change && envoyes === 0) octets[0] ^= 1
      if (coupeApres !== undefined && envoyes + octets.length > coupeApres) {
        reponse.write(octets.subarray(0, coupeApres - envoyes), () => reponse.destroy())
        return
      }
      reponse.write(octets)
      envoyes += octets.length
      if (octetsParSeconde) await attendre(100)
    }
    reponse.end()
  }
}

export async function demarrerSite(dossier: string, port = 0): Promise<SiteVelmora> {
  const site = new SiteVelmora(dossier)
  await site.apparaitre(port)
  await arreterAvecLeTest(() => site.disparaitre().catch(() => {}))
  return site
}
