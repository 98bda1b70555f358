import { ADRESSES, type ServiceName } from '../../shared/adresses'
import type { ServiceRequest, ServiceResponse } from '../../shared/bridge/contract'
import type { ChannelTable } from '../bridge/channels'
import { pendingReports } from '../files/pendingWork'
import { libelleNatif } from '../texts'

type Environment = Readonly<Record<string, string | undefined>>

const VARIABLES: Record<ServiceName, string> = { api: 'VELMORA_API_URL', site: 'VELMORA_SITE_URL' }
const LIMIT_MS = 30_000
const MAX_REDIRECTIONS = 5

/** Web requests of the pages to the maker's services. No other address can be reached through here. */
export function registerServiceChannel(channels: ChannelTable, environment: Environment): void {
  channels.handle('service:request', (_sender, requete) => {
    const reponse = askService(serviceAddress(requete.service, environment), requete)
    // What a page reports while it closes must still leave the computer; nobody waits for what it would have read.
    return isReading(requete) ? reponse : pendingReports.track(reponse)
  })
}

/** Where the service answers: a setting of the build, which an environment variable can replace. */
export const serviceAddress = (service: ServiceName, environment: Environment): string =>
  environment[VARIABLES[service]] || ADRESSES[service]

const isReading = ({ method = 'GET' }: ServiceRequest) => ['GET', 'HEAD'].includes(method.toUpperCase())

async function askService(adresse: string, requete: ServiceRequest): Promise<ServiceResponse> {
  const signal = AbortSignal.timeout(requete.timeoutMs ?? LIMIT_MS)
  let { method = 'GET', body } = requete
  let cible = checkTarget(`${adresse}${requete.path}`, adresse)
  for (let redirections = 0; ; redirections++) {
    const options = { method, headers: requete.headers, body: body && new Uint8Array(body), signal }
    const reponse = await reach(cible, options)
    const { location } = reponse.headers
    if (reponse.status < 300 || reponse.status >= 400 || !location) return reponse
    if (requete.redirect === 'error' || redirections === MAX_REDIRECTIONS) throw new Error('Redirection refusée.')
    cible = checkTarget(location, adresse, cible)
    // Only 307 and 308 ask for the same request again; the others answer it with a page to be read.
    if (reponse.status < 307 && method !== 'HEAD') [method, body] = ['GET', undefined]
  }
}

async function reach(cible: URL, options: RequestInit): Promise<ServiceResponse> {
  try {
    const reponse = await fetch(cible, { ...options, redirect: 'manual' })
    const { status, statusText, headers } = reponse
    const body = await readAnswer(reponse)
    return { status, statusText, headers: Object.fromEntries(headers), body }
  } catch (erreur) {
    // One line: without a connection the pages try again every few seconds.
    console.warn(`${options.method} ${cible.origin}${cible.pathname}:`, String((erreur as Error).cause ?? erreur))
    throw new Error(libelleNatif(options.signal?.aborted ? 'serviceSilent' : 'serviceUnreachable'), { cause: erreur })
  }
}

/** More than twenty years of a busy driver. */
const LONGEST_ANSWER = 2 ** 28

/** The whole body. One that never ends, or unpacks to a thousand times its length, must not fill the memory. */
export async function readAnswer(reponse: Response): Promise<Uint8Array> {
  const pieces: Uint8Array[] = []
  let size = 0
  for await (const piece of reponse.body ?? []) {
    size += piece.length
    if (size > LONGEST_ANSWER) throw new Error(`More than ${LONGEST_ANSWER} bytes`)
    pieces.push(piece)
  }
  const body = new Uint8Array(size)
  let start = 0
  for (const piece of pieces) {
    body.set(piece, start)
    start += piece.length
  }
  return body
}

/** The request may carry the driver's sign-in: it goes nowhere but below the service's address. */
function checkTarget(cible: string, adresse: string, depuis?: URL): URL {
  const lue = new URL(cible, depuis)
  const { origin, pathname } = new URL(adresse)
  const dossier = pathname.endsWith('/') ? pathname : `${pathname}/`
  if (lue.origin !== origin || !lue.pathname.startsWith(dossier)) {
    throw new Error(`Cette adresse ne fait pas partie des services de Velmora : ${lue.origin}${lue.pathname}`)
  }
  return lue
}
