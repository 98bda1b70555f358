import tailwindcss from '@tailwindcss/vite'
import react from '@vitejs/plugin-react'
import { defineConfig } from 'vite'

/** The pages. The main process is built by scripts/build.mjs. */
export default defineConfig({
  root: 'renderer',
  plugins: [react(), tailwindcss()],
  build: { outDir: '../out/renderer', emptyOutDir: true, target: 'chrome120', chunkSizeWarningLimit: 2000 },
  server: { host: '127.0.0.1', strictPort: true, port: 5199 },
})
