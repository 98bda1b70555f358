import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { toDataURL } from 'qrcode'
import { defineConfig } from 'vite'
import manifeste from './package.json' with { type: 'json' }
import { LIENS } from './shared/adresses.ts'

/** Constants of the build, for tests too. */
export const define = {
  QR_CONTACT_SUPPORT: JSON.stringify(await toDataURL(LIENS.contactSupport, { margin: 2, width: 328 })),
}

/** What is new in this version; a version without such a file has no notes to show. */
const { version } = manifeste
const notes = fileURLToPath(new URL(`build/notes/${version}.json`, import.meta.url))
const publicReleaseNotes = existsSync(notes) ? { version, ...JSON.parse(readFileSync(notes, 'utf8')) } : undefined

/** The pages. The main process is built by scripts/build.mjs. */
export default defineConfig({
  root: 'renderer',
  define: { ...define, VELMORA_PUBLIC_RELEASE_NOTES: JSON.stringify(publicReleaseNotes) ?? 'undefined' },
  plugins: [react(), tailwindcss()],
  build: {
    outDir: '../out/renderer',
    emptyOutDir: true,
    target: 'chrome120',
    chunkSizeWarningLimit: 2000,
    license: true,
  },
  server: { host: '127.0.0.1', strictPort: true, port: 5199 },
})
