import { mkdtemp, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { ShellFacts } from '../shell'
import { commonArguments, findChromium } from './chromium'
import { type DevTools, type DevToolsSession, launchChromium } from './devtools'

const A4_INCHES = { paperWidth: 210 / 25.4, paperHeight: 297 / 25.4 }
const NO_MARGINS = { marginTop: 0, marginBottom: 0, marginLeft: 0, marginRight: 0 }
/** Typefaces, pictures and layout settle a little after the load event. */
const SETTLING_MS = 500
/** Four years of activities load for 17 s on a fast computer; a document that never ends loading must still fail. */
const LOADING_LIMIT_MS = 5 * 60_000
/** Marks for screen readers make a longer document ten times as large, and twice as slow to print. */
const TAGGED_LENGTH = 1_000_000
/** Reports are often printed one after another; after that the memory is worth more than the half second. */
const IDLE_MS = 60_000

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

  constructor(private readonly facts: ShellFacts) {}

  async print(html: string, options: { landscape: boolean }): Promise<Uint8Array> {
    clearTimeout(this.idle)
    this.printing++
    try {
      const { devTools } = await this.open()
      return await printPage(devTools, html, options)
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

/** Each document has a page and a browser context to itself, which end with the request on every road. */
async function printPage(browser: DevTools, html: string, { landscape }: { landscape: boolean }): Promise<Uint8Array> {
  const { browserContextId } = await browser.send('Target.createBrowserContext')
  try {
    const { targetId } = await browser.send('Target.createTarget', { url: 'about:blank', browserContextId })
    const page = await browser.attach(targetId)
    // A document that asks something would wait for an answer that nobody can give.
    page.on('Page.javascriptDialogOpening', () => {
      page.send('Page.handleJavaScriptDialog', { accept: true }).catch(() => {})
    })
    await page.send('Page.enable')
    await load(page, html)
    await wait(SETTLING_MS)
    const layout = { ...A4_INCHES, ...NO_MARGINS, landscape, printBackground: true }
    const generateTaggedPDF = html.length < TAGGED_LENGTH
    const { data } = await page.send('Page.printToPDF', { ...layout, generateTaggedPDF })
    return Buffer.from(data, 'base64')
  } finally {
    await browser.send('Target.disposeBrowserContext', { browserContextId }).catch(() => {})
  }
}

/** The text goes into the page without an address: Chromium refuses data addresses above two megabytes. */
async function load(page: DevToolsSession, html: string): Promise<void> {
  const { frameTree } = await page.send('Page.getFrameTree')
  await page.send('Page.setDocumentContent', { frameId: frameTree.frame.id, html })
  const loaded = page.send('Runtime.evaluate', { expression: UNTIL_LOADED, awaitPromise: true })
  const tooLate = wait(LOADING_LIMIT_MS, undefined, { ref: false })
  const answer = await Promise.race([loaded, tooLate])
  if (!answer || answer.exceptionDetails) throw new Error('Le document à imprimer n’a pas pu être chargé.')
}

const UNTIL_LOADED = `new Promise((loaded) => {
  if (document.readyState === 'complete') loaded()
  else addEventListener('load', loaded)
})`
