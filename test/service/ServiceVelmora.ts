import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as attendre } from 'node:timers/promises'
import { arreterAvecLeTest } from '../finDeTest'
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
    const texte = Buffer.concat(await requete.toArray()).toString()
    const demande = `${requete.method} ${requete.url}`
    const corps = texte && JSON.parse(texte)
    this.requetes.push({ demande, corps })
    this.surRequete({ demande, corps })

    const { delaiMs, muet, statut } = this.humeurs[demande] ?? this.humeur
    if (delaiMs) await attendre(delaiMs)
    const utilisateur = requete.headers['x-user-id'] as string | undefined
    const duSupport = this.support.repondre({ demande, utilisateur, corps })
    const repond = REPONSES[demande]
    const texteReponse = JSON.stringify(duSupport ? duSupport.corps : repond?.(this.etat, corps))
    const statutHabituel = duSupport?.statut ?? (!repond ? 404 : texteReponse ? 200 : 204)
    reponse.writeHead(statut ?? statutHabituel, { 'Content-Type': 'application/json' })
    if (muet) reponse.write(' ')
    else reponse.end(texteReponse)
  }
}

export interface Humeur {
  delaiMs?: number
  /** Begins each answer and never ends it. */
  muet?: boolean
  /** In place of the usual status. */
  statut?: number
}

/** Started for one test, or for a whole test file when called at its top. */
export async function demarrerService(port = 0): Promise<ServiceVelmora> {
  const service = new ServiceVelmora()
  await service.apparaitre(port)
  await arreterAvecLeTest(() => service.disparaitre().catch(() => {}))
  return service
}
