import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { toDataURL } from 'qrcode'
import { defineConfig } from 'vite'
import { LIENS } from './shared/adresses.ts'

/** Constants of the build, for tests too. */
export const define = {
  QR_CONTACT_SUPPORT: JSON.stringify(await toDataURL(LIENS.contactSupport, { margin: 2, width: 328 })),
}

/** The pages. The main process is built by scripts/build.mjs. */
export default defineConfig({
  root: 'renderer',
  define,
  plugins: [react(), tailwindcss()],
  build: { outDir: '../out/renderer', emptyOutDir: true, target: 'chrome120', chunkSizeWarningLimit: 2000 },
  server: { host: '127.0.0.1', strictPort: true, port: 5199 },
})
