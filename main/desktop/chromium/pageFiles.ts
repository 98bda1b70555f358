import { readdir, readFile } from 'node:fs/promises'
import { extname, join, relative, sep } from 'node:path'
import type { Protocol } from 'devtools-protocol'
import type { DevToolsSession } from './devtools'

/** The pages' own address. No such host exists: every request to it is answered here, and no port is open. */
export const PAGES_ORIGIN = 'https://velmora'

const CONTENT_TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.mp3': 'audio/mpeg',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webp': 'image/webp',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
}

/** What is answered to each path. */
export type PageFiles = ReadonlyMap<string, Promise<PageAnswer>>
type PageAnswer = Omit<Protocol.Fetch.FulfillRequestRequest, 'requestId'>

const MISSING: PageAnswer = { responseCode: 404, responseHeaders: [{ name: 'Content-Type', value: 'text/plain' }] }

/**
 * Reads all pages at once; nobody waits for more than the file he asks for. Many are opened long after the window, and a
 * version that was installed meanwhile has others in their place.
 */
export async function readPageFiles(folder: string): Promise<PageFiles> {
  const entries = await readdir(folder, { recursive: true, withFileTypes: true })
  const files = new Map<string, Promise<PageAnswer>>()
  for (const entry of entries) {
    if (!entry.isFile() || extname(entry.name) === '.map') continue
    const path = join(entry.parentPath, entry.name)
    files.set(`/${encodeURI(relative(folder, path).replaceAll(sep, '/'))}`, readPageFile(path))
  }
  const start = files.get('/index.html')
  return start ? files.set('/', start) : files
}

async function readPageFile(path: string): Promise<PageAnswer> {
  try {
    const type = CONTENT_TYPES[extname(path)] ?? 'application/octet-stream'
    const body = await readFile(path, 'base64')
    return { responseCode: 200, responseHeaders: [{ name: 'Content-Type', value: type }], body }
  } catch {
    return MISSING
  }
}

export interface PageRequests {
  topFrameId: string
  /** Where the documents of the window may come from. */
  origin: string
  /** The built pages; null when a page server answers for them. */
  files: PageFiles | null
  /** A link that leads out of the program. */
  leaveTo(address: string): void
}

/** Answers for the pages' own address, and keeps every other site out of the window's top frame. */
export async function answerPageRequests(session: DevToolsSession, requests: PageRequests): Promise<void> {
  session.on('Fetch.requestPaused', ({ requestId, request: { url }, frameId, resourceType }) => {
    const { origin, pathname } = new URL(url)
    if (origin === PAGES_ORIGIN && requests.files) {
      void Promise.resolve(requests.files.get(pathname) ?? MISSING)
        .then((answer) => session.send('Fetch.fulfillRequest', { requestId, ...answer }))
        .catch(() => {}) // the page that asked may be gone by now
    } else if (resourceType === 'Document' && frameId === requests.topFrameId && origin !== requests.origin) {
      void session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' }).catch(() => {})
      requests.leaveTo(url)
    } else {
      void session.send('Fetch.continueRequest', { requestId }).catch(() => {})
    }
  })
  const patterns = [{ urlPattern: `${PAGES_ORIGIN}/*` }, { urlPattern: '*', resourceType: 'Document' as const }]
  await session.send('Fetch.enable', { patterns })
}
