import { mkdtemp, rm } from 'node:fs/promises'
import { availableParallelism } from 'node:os'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { COUPURE } from '../../../shared/coupure'
import { creerFilesAttente } from '../../../shared/filesAttente'
import type { ShellFacts } from '../shell'
import { commonArguments, findChromium } from './chromium'
import { type DevTools, type DevToolsSession, launchChromium } from './devtools'
import { joinPdfs } from './joinPdfs'

const A4_INCHES = { paperWidth: 210 / 25.4, paperHeight: 297 / 25.4 }
const NO_MARGINS = { marginTop: 0, marginBottom: 0, marginLeft: 0, marginRight: 0 }
/** Typefaces, pictures and layout settle a little after the load event. */
const SETTLING_MS = 500
/** Generous for a long document on a slow computer; one that never ends loading must still fail. */
const LOADING_LIMIT_MS = 5 * 60_000
/** Marks for screen readers make a longer document ten times as large, and twice as slow to print. */
const TAGGED_LENGTH = 1_000_000
/** Chromium lays out a document at once, and keeps all of it: four years of activities would take 7 GB of memory. */
const PART_LENGTH = 400_000
/** A fourth page at once gains nothing; the driver's own page needs a processor too. */
const PAGES_AT_ONCE = Math.max(1, Math.min(3, availableParallelism() - 1))
/** Reports are often printed one after another; after that the memory is worth more than the half second. */
const IDLE_MS = 60_000

interface PrintOptions {
  landscape: boolean
}

interface PrintBrowser {
  devTools: DevTools
  /** Settled when Chromium has ended and its files are gone. */
  gone: Promise<void>
}

/** Prints documents in a Chromium without window, which runs only while it is needed. */
export class Printer {
  private browser?: Promise<PrintBrowser>
  private printing = 0
  private idle?: NodeJS.Timeout
  private readonly long = creerFilesAttente()

  constructor(private readonly facts: ShellFacts) {}

  async print(html: string, options: PrintOptions): Promise<Uint8Array> {
    clearTimeout(this.idle)
    this.printing++
    try {
      const { devTools } = await this.open()
      const parts = html.length > TAGGED_LENGTH ? cut(html) : [html]
      if (parts.length === 1) return await printWhole(devTools, html, options)
      // Two such documents at once would take the memory and the processors of two.
      return await this.long('document', () => printParts(devTools, parts, options))
    } finally {
      this.printing--
      if (this.printing === 0) this.idle = setTimeout(() => void this.close(), IDLE_MS).unref()
    }
  }

  async close(): Promise<void> {
    clearTimeout(this.idle)
    const closing = this.browser
    this.browser = undefined
    const browser = await closing?.catch(() => undefined)
    browser?.devTools.kill()
    await browser?.gone
  }

  private open(): Promise<PrintBrowser> {
    if (this.browser) return this.browser
    const browser = launchPrintBrowser(this.facts)
    const forget = () => {
      if (this.browser === browser) this.browser = undefined
    }
    browser.then(({ devTools }) => devTools.closed).then(forget, forget)
    this.browser = browser
    return browser
  }
}

async function launchPrintBrowser({ environment, temporary }: ShellFacts): Promise<PrintBrowser> {
  const profile = await mkdtemp(join(temporary, 'velmora-print-'))
  const cleanUp = () => rm(profile, { recursive: true, force: true, maxRetries: 5 })
  try {
    const args = ['--headless', '--hide-scrollbars', '--font-render-hinting=none', ...commonArguments(profile)]
    const devTools = await launchChromium({ executable: findChromium(environment), args })
    return { devTools, gone: devTools.closed.then(cleanUp) }
  } catch (error) {
    await cleanUp()
    throw error
  }
}

/** The parts of a document, each with its head in front; one without marks is a single part. */
function cut(html: string): string[] {
  const [head = ''] = /^.*?<body[^>]*>/s.exec(html) ?? []
  const parts: string[] = []
  let part = ''
  for (const piece of html.slice(head.length).split(COUPURE)) {
    if (part.length >= PART_LENGTH) {
      parts.push(head + part)
      part = ''
    }
    part += piece
  }
  return [...parts, head + part]
}

function printWhole(browser: DevTools, html: string, { landscape }: PrintOptions): Promise<Uint8Array> {
  return withPages(browser, 1, async ([page]) => {
    await load(page!, html, UNTIL_LOADED)
    await wait(SETTLING_MS)
    return printPage(page!, { landscape, generateTaggedPDF: html.length <= TAGGED_LENGTH })
  })
}

/** A page for each part would cost as much time as is gained: each of a few pages prints one part after the other. */
function printParts(browser: DevTools, parts: readonly string[], { landscape }: PrintOptions) {
  return withPages(browser, Math.min(PAGES_AT_ONCE, parts.length), async (pages) => {
    const printed: Promise<Uint8Array>[] = []
    for (const [i, part] of parts.entries()) {
      const page = pages[i % pages.length]!
      const free = printed[i - pages.length] ?? Promise.resolve()
      printed.push(
        free.then(async () => {
          await load(page, part, UNTIL_FACES_LOADED)
          return printPage(page, { landscape, generateTaggedPDF: false })
        }),
      )
    }
    const [joined] = await Promise.all([joinPdfs(printed), ...printed])
    return joined
  })
}

/** Each document has its pages and a browser context to itself, which end with the request on every road. */
async function withPages<T>(browser: DevTools, count: number, use: (pages: DevToolsSession[]) => Promise<T>) {
  const { browserContextId } = await browser.send('Target.createBrowserContext')
  const open = async () => {
    const { targetId } = await browser.send('Target.createTarget', { url: 'about:blank', browserContextId })
    const page = await browser.attach(targetId)
    // A document that asks something would wait for an answer that nobody can give.
    page.on('Page.javascriptDialogOpening', () => {
      page.send('Page.handleJavaScriptDialog', { accept: true }).catch(() => {})
    })
    await page.send('Page.enable')
    return page
  }
  try {
    return await use(await Promise.all(Array.from({ length: count }, open)))
  } finally {
    await browser.send('Target.disposeBrowserContext', { browserContextId }).catch(() => {})
  }
}

async function printPage(page: DevToolsSession, options: { landscape: boolean; generateTaggedPDF: boolean }) {
  const { data } = await page.send('Page.printToPDF', {
    ...A4_INCHES,
    ...NO_MARGINS,
    ...options,
    printBackground: true,
  })
  return Buffer.from(data, 'base64')
}

/** The text goes into the page without an address: Chromium refuses data addresses above two megabytes. */
async function load(page: DevToolsSession, html: string, expression: string): Promise<void> {
  const { frameTree } = await page.send('Page.getFrameTree')
  await page.send('Page.setDocumentContent', { frameId: frameTree.frame.id, html })
  const loaded = page.send('Runtime.evaluate', { expression, awaitPromise: true })
  const tooLate = wait(LOADING_LIMIT_MS, undefined, { ref: false })
  const answer = await Promise.race([loaded, tooLate])
  if (!answer || answer.exceptionDetails) throw new Error('Le document à imprimer n’a pas pu être chargé.')
}

const UNTIL_LOADED = `new Promise((loaded) => {
  if (document.readyState === 'complete') loaded()
  else addEventListener('load', loaded)
})`

/** Chromium only loads the faces of what it has shown: most parts show nothing before they are on paper. */
const UNTIL_FACES_LOADED = `${UNTIL_LOADED}
  .then(() => Promise.allSettled(Array.from(document.fonts, (face) => face.load())))
  .then(() => {})`
