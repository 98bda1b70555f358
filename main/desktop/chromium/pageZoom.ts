import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import type { DevTools, DevToolsSession } from './devtools'

const MANIFEST = {
  manifest_version: 3,
  name: 'Velmora',
  version: '1',
  permissions: ['tabs', 'downloads', 'downloads.ui'],
  background: { service_worker: 'zoom.js' },
}

/** The page itself tells where its file went. Not every browser knows the function. */
const WITHOUT_DOWNLOAD_SIGN = 'chrome.downloads?.setUiOptions?.({ enabled: false })'

/**
 * The real zoom of the browser, at which the layout and its media queries follow. Only an extension may set it, so the
 * program brings one; by itself it only keeps the browser's sign for a download off the page.
 */
export class PageZoom {
  private constructor(
    private readonly worker: DevToolsSession,
    private readonly address: () => string,
  ) {}

  /** `address` tells the page whose zoom is meant. */
  static async install(devTools: DevTools, profile: string, address: () => string): Promise<PageZoom> {
    const path = join(profile, 'velmora-zoom')
    await mkdir(path, { recursive: true })
    await writeFile(join(path, 'manifest.json'), JSON.stringify(MANIFEST))
    await writeFile(join(path, 'zoom.js'), WITHOUT_DOWNLOAD_SIGN)
    const { id } = await devTools.send('Extensions.loadUnpacked', { path })
    // A worker with a debugger attached stays awake.
    const worker = await devTools.attach(await findWorker(devTools, id))
    for (let waited = 0; waited < 10_000 && !(await isReady(worker)); waited += 20) await sleep(20)
    return new PageZoom(worker, address)
  }

  async read(): Promise<number> {
    return (await this.run('chrome.tabs.getZoom(tab.id)')) as number
  }

  async write(factor: number): Promise<void> {
    await this.run(`chrome.tabs.setZoom(tab.id, ${factor})`)
  }

  private async run(action: string): Promise<unknown> {
    const isPage = `({ url }) => url?.startsWith(${JSON.stringify(new URL(this.address()).origin)})`
    const { result, exceptionDetails } = await this.worker.send('Runtime.evaluate', {
      expression: `chrome.tabs.query({}).then((tabs) => tabs.find(${isPage})).then((tab) => ${action})`,
      awaitPromise: true,
      returnByValue: true,
    })
    if (exceptionDetails) throw new Error(exceptionDetails.exception?.description ?? exceptionDetails.text)
    return result.value
  }
}

/** It answers before it has the browser's functions: a key pressed right after the start would do nothing. */
async function isReady(worker: DevToolsSession): Promise<boolean> {
  const { result } = await worker.send('Runtime.evaluate', { expression: 'typeof chrome' })
  return result.value === 'object'
}

async function findWorker(devTools: DevTools, extensionId: string): Promise<string> {
  for (let waited = 0; waited < 10_000; waited += 20) {
    const { targetInfos } = await devTools.send('Target.getTargets')
    const worker = targetInfos.find(({ type, url }) => type === 'service_worker' && url.includes(extensionId))
    if (worker) return worker.targetId
    await sleep(20)
  }
  throw new Error('The zoom of the pages did not start')
}
