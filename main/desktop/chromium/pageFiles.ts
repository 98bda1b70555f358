import { readFile } from 'node:fs/promises'
import { extname, join } from 'node:path'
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

export interface PageRequests {
  topFrameId: string
  /** Where the documents of the window may come from. */
  origin: string
  /** The built pages; null when a page server answers for them. */
  folder: string | null
  /** A link that leads out of the program. */
  leaveTo(address: string): void
}

/** Answers for the pages' own address, and keeps every other site out of the window's top frame. */
export async function answerPageRequests(session: DevToolsSession, requests: PageRequests): Promise<void> {
  session.on('Fetch.requestPaused', ({ requestId, request: { url }, frameId, resourceType }) => {
    const { origin, pathname } = new URL(url)
    if (origin === PAGES_ORIGIN && requests.folder) {
      void sendFile(session, requestId, requests.folder, pathname)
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

async function sendFile(session: DevToolsSession, requestId: string, folder: string, pathname: string): Promise<void> {
  const answer = await readPageFile(folder, pathname)
  // The page that asked may be gone by now.
  await session.send('Fetch.fulfillRequest', { requestId, ...answer }).catch(() => {})
}

async function readPageFile(folder: string, pathname: string) {
  try {
    const path = join(folder, pathname === '/' ? 'index.html' : decodeURIComponent(pathname))
    if (!path.startsWith(join(folder, '/'))) throw new Error(`Outside the pages: ${pathname}`)
    const body = await readFile(path)
    const type = CONTENT_TYPES[extname(path)] ?? 'application/octet-stream'
    return {
      responseCode: 200,
      responseHeaders: [{ name: 'Content-Type', value: type }],
      body: body.toString('base64'),
    }
  } catch {
    return { responseCode: 404, responseHeaders: [{ name: 'Content-Type', value: 'text/plain' }], body: '' }
  }
}
