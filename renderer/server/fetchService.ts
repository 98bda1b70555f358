import type { ServiceName } from '../../shared/adresses'
import type { ServiceRequest } from '../../shared/bridge/contract'

export interface ServiceInit extends Omit<RequestInit, 'redirect'>, Pick<ServiceRequest, 'timeoutMs' | 'redirect'> {}

/**
 * `fetch` for the maker's services, by path. The main process makes the request: a service that knows nothing of the
 * pages' origin would refuse theirs.
 *
 * A text is sent before this function first waits, so that a page can still report while it closes.
 */
export async function fetchService(service: ServiceName, path: string, init: ServiceInit = {}): Promise<Response> {
  const { body, method, signal, timeoutMs, redirect } = init
  signal?.throwIfAborted()
  const headers = new Headers(init.headers)
  const bytes = typeof body === 'string' ? new TextEncoder().encode(body) : body && (await readBody(body, headers))
  const request = { service, path, method, headers: Object.fromEntries(headers), body: bytes, timeoutMs, redirect }
  const answer = await untilAborted(hostBridge.service.request(request as ServiceRequest), signal)
  const isEmpty = [204, 205, 304].includes(answer.status)
  return new Response(isEmpty ? null : (answer.body as Uint8Array<ArrayBuffer>), answer)
}

/** Posts a value as JSON. */
export function postJson(service: ServiceName, path: string, value: unknown, init?: ServiceInit): Promise<Response> {
  const headers = { 'Content-Type': 'application/json' }
  return fetchService(service, path, { ...init, method: 'POST', headers, body: JSON.stringify(value) })
}

/** The bytes of a form or a file; the type that a form gives itself names the marks between its parts. */
async function readBody(body: BodyInit, headers: Headers): Promise<Uint8Array> {
  const sent = new Response(body)
  const type = sent.headers.get('Content-Type')
  if (type && !headers.has('Content-Type')) headers.set('Content-Type', type)
  return new Uint8Array(await sent.arrayBuffer())
}

function untilAborted<T>(answer: Promise<T>, signal?: AbortSignal | null): Promise<T> {
  if (!signal) return answer
  return new Promise((resolve, reject) => {
    const abort = () => reject(signal.reason)
    signal.addEventListener('abort', abort, { once: true })
    answer.then(resolve, reject).finally(() => signal.removeEventListener('abort', abort))
  })
}
