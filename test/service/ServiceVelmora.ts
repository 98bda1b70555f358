import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as attendre } from 'node:timers/promises'
import { arreterAvecLeTest } from '../finDeTest'
import { ComptesFactices, type Reponse } from './comptes'
import { type EtatService, REPONSES } from './reponses'
import { SupportFactice } from './support'

export interface RequeteService {
  /** Method and path, such as "POST /api/tracking/events". */
  demande: string
  corps: unknown
}

/**
 * The maker's service for development and tests: on this computer only, with its state in memory.
 *
 * Change `etat` to change what it answers, and `humeur` for the days on which it is slow, silent or out of order.
 */
export class ServiceVelmora {
  /** Every request so far, in order. */
  readonly requetes: RequeteService[] = []
  /** Told of each request before it is answered. */
  surRequete: (requete: RequeteService) => void = () => {}
  etat: EtatService = { cartesBannies: [], installationsBannies: [] }
  readonly support = new SupportFactice()
  readonly comptes = new ComptesFactices()
  humeur: Humeur = {}
  /** For single requests, in place of `humeur`. */
  readonly humeurs: Record<string, Humeur> = {}
  private readonly serveur: Server
  private port = 0

  constructor() {
    this.serveur = createServer((requete, reponse) => void this.repondre(requete, reponse))
  }

  /** Environment variables that lead the program here. */
  get env() {
    const adresse = `http://127.0.0.1:${this.port}`
    return { VELMORA_API_URL: adresse, VELMORA_SITE_URL: adresse }
  }

  corpsDe(demande: string): unknown[] {
    return this.requetes.filter((requete) => requete.demande === demande).map(({ corps }) => corps)
  }

  /** Answers again after `disparaitre`, at the same address. */
  async apparaitre(port = this.port): Promise<void> {
    await new Promise<void>((pret) => this.serveur.listen(port, '127.0.0.1', pret))
    this.port = (this.serveur.address() as AddressInfo).port
  }

  /** From now on connections are refused. */
  async disparaitre(): Promise<void> {
    const ferme = new Promise((resoudre) => this.serveur.close(resoudre))
    this.serveur.closeAllConnections()
    await ferme
  }

  private async repondre(requete: IncomingMessage, reponse: ServerResponse): Promise<void> {
    const demande = `${requete.method} ${requete.url}`
    const corps = await lireCorps(requete)
    this.requetes.push({ demande, corps })
    this.surRequete({ demande, corps })

    const { delaiMs, apres, muet, statut, coupure, ...autre } = this.humeurs[demande] ?? this.humeur
    if (delaiMs) await attendre(delaiMs)
    await apres
    if (coupure === 'avant') return void requete.socket.destroy()
    // A request that is refused is not carried out.
    const habituelle: Reponse = 'corps' in autre ? { statut: 200, ...autre } : this.traiter(requete, demande, corps)
    if (coupure === 'apres') return void requete.socket.destroy()
    const corpsRendu = autre.reponse ?? habituelle.corps
    const estOctets = corpsRendu instanceof Uint8Array
    reponse.writeHead(statut ?? habituelle.statut, {
      'Content-Type': estOctets ? 'application/octet-stream' : 'application/json',
      Date: new Date(this.comptes.heure()).toUTCString(),
    })
    if (muet) reponse.write(' ')
    else reponse.end(estOctets ? corpsRendu : JSON.stringify(corpsRendu))
  }

  private traiter({ method = '', url = '', headers }: IncomingMessage, demande: string, corps: unknown): Reponse {
    const chemin = decodeURIComponent(url.replace(/^\/api/, ''))
    const duCompte = this.comptes.repondre({ methode: method, chemin, jeton: headers.authorization, corps })
    if (duCompte) return duCompte
    const duSupport = this.support.repondre({ demande, utilisateur: headers['x-user-id'] as string, corps })
    if (duSupport) return duSupport
    const repond = REPONSES[demande]
    const valeur = repond?.(this.etat, corps)
    return { statut: !repond ? 404 : valeur === undefined ? 204 : 200, corps: valeur }
  }
}

/** JSON, or the parts of a form with its file as bytes. */
async function lireCorps(requete: IncomingMessage): Promise<unknown> {
  const octets = Buffer.concat(await requete.toArray())
  const type = requete.headers['content-type'] ?? ''
  if (!type.startsWith('multipart/')) return octets.length > 0 ? JSON.parse(octets.toString()) : ''
  const formulaire = await new Response(octets, { headers: { 'Content-Type': type } }).formData()
  const parties = [...formulaire].map(async ([nom, partie]) => [
    nom,
    typeof partie === 'string' ? partie : new Uint8Array(await partie.arrayBuffer()),
  ])
  return Object.fromEntries(await Promise.all(parties))
}

export interface Humeur {
  delaiMs?: number
  /** Answers once this has happened. */
  apres?: Promise<unknown>
  /** Begins each answer and never ends it. */
  muet?: boolean
  /** The connection breaks before the request is carried out, or after it and before the answer. */
  coupure?: 'avant' | 'apres'
  /** In place of the usual status. */
  statut?: number
  /** In place of the usual answer; the request is carried out. */
  reponse?: unknown
  /** In place of what the request would do and answer. */
  corps?: unknown
}

/** Started for one test, or for a whole test file when called at its top. */
export async function demarrerService(port = 0): Promise<ServiceVelmora> {
  const service = new ServiceVelmora()
  await service.apparaitre(port)
  await arreterAvecLeTest(() => service.disparaitre().catch(() => {}))
  return service
}
