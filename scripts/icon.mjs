/** Draws build/icon.png, the icon of windows, tray and reports, from build/icon.svg. `node scripts/icon.mjs` */
import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'

const construction = new URL('../build/', import.meta.url)
const navigateur = await chromium.launch({ executablePath: process.env.VELMORA_CHROMIUM ?? '/usr/bin/chromium' })
const page = await navigateur.newPage({ viewport: { width: 512, height: 512 } })
await page.setContent(`<style>body { margin: 0 }</style>${await readFile(new URL('icon.svg', construction), 'utf8')}`)
await page.screenshot({ path: fileURLToPath(new URL('icon.png', construction)), omitBackground: true })
await navigateur.close()
