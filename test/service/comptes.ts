import { randomUUID } from 'node:crypto'

export interface CompteFactice {
  userId: string
  email: string
  password: string
  firstName?: string
  lastName?: string
  dataTransferEnabled: boolean
  hasMobileApp: boolean
  roles: string[]
  dossiers: Map<string, DossierFactice>
}

export interface DossierFactice {
  octets: Uint8Array
  lastModifiedUtc: string
}

export interface Demande {
  methode: string
  /** Below "/api", decoded. */
  chemin: string
  jeton?: string
  corps: unknown
}

interface Formulaire {
  file: Uint8Array
  generationDateUtc: string
}

export interface Reponse {
  statut: number
  corps?: unknown
}

const JOUR_MS = 24 * 3600_000

/** The accounts of the stand-in service, each with the encrypted folders of its drivers. */
export class ComptesFactices {
  readonly comptes = new Map<string, CompteFactice>()
  private readonly jetons = new Map<string, CompteFactice>()
  private derniereModification = 0

  /** The server's own clock, which no test sets. */
  heure = () => Math.floor(performance.timeOrigin + performance.now())

  ajouter(champs: Partial<CompteFactice> & { email: string; password: string }): CompteFactice {
    const compte: CompteFactice = {
      userId: `u${this.comptes.size + 1}`,
      dataTransferEnabled: false,
      hasMobileApp: false,
      roles: [],
      dossiers: new Map(),
      ...champs,
    }
    this.comptes.set(compte.email.toLowerCase(), compte)
    return compte
  }

  /** Undefined when the request is none of an account. */
  repondre({ methode, chemin, jeton, corps }: Demande): Reponse | undefined {
    const [, groupe, action, dossier = ''] = /^\/(auth|users|sync)\/([\w-]+)(?:\/(.+))?$/.exec(chemin) ?? []
    if (groupe === 'auth') return this.authentifier(action!, corps as Record<string, string>)
    if (!groupe) return undefined
    const compte = this.jetons.get(jeton?.replace('Bearer ', '') ?? '')
    if (!compte) return { statut: 401 }
    switch (`${methode} ${action}`) {
      case 'GET me': {
        const { dataTransferEnabled, hasMobileApp, roles } = compte
        return { statut: 200, corps: { dataTransferEnabled, hasMobileApp, roles } }
      }
      case 'POST toggle-transfer':
        compte.dataTransferEnabled = corps === true
        return { statut: 204 }
      case 'GET sync-status': {
        const dates = [...compte.dossiers.values()].map(({ lastModifiedUtc }) => lastModifiedUtc).sort()
        return { statut: 200, corps: { lastSyncAt: dates.at(-1) ?? null } }
      }
      case 'POST upload':
        return this.recevoir(compte, dossier, corps as Formulaire)
    }
    const connu = compte.dossiers.get(dossier)
    if (!connu) return { statut: 404 }
    const { octets, lastModifiedUtc } = connu
    return { statut: 200, corps: action === 'info' ? { lastModifiedUtc, sizeBytes: octets.length } : octets }
  }

  private authentifier(action: string, { email = '', password = '', ...noms }: Record<string, string>): Reponse {
    const connu = this.comptes.get(email.toLowerCase())
    if (action === 'forgot-password') return { statut: 204 }
    if (action === 'register') {
      if (connu) return { statut: 409, corps: { error: 'EMAIL_ALREADY_EXISTS' } }
      return this.connecter(this.ajouter({ email, password, ...noms }))
    }
    if (connu?.password !== password) return { statut: 401, corps: { error: 'INVALID_CREDENTIALS' } }
    return this.connecter(connu)
  }

  private connecter(compte: CompteFactice): Reponse {
    const token = randomUUID()
    this.jetons.set(token, compte)
    const { password: _secret, dossiers: _dossiers, roles: _roles, ...champs } = compte
    return { statut: 200, corps: { token, ...champs, expiresAt: new Date(this.heure() + 30 * JOUR_MS).toISOString() } }
  }

  private recevoir(compte: CompteFactice, dossier: string, { file, generationDateUtc }: Formulaire): Reponse {
    const generation = Date.parse(generationDateUtc)
    const connu = compte.dossiers.get(dossier)
    if (Number.isNaN(generation)) return { statut: 400, corps: { error: 'generationDateUtc' } }
    if (connu && Date.parse(connu.lastModifiedUtc) > generation) return { statut: 409 }
    this.derniereModification = Math.max(this.heure(), this.derniereModification + 1)
    compte.dossiers.set(dossier, { octets: file, lastModifiedUtc: new Date(this.derniereModification).toISOString() })
    return { statut: 204 }
  }
}
