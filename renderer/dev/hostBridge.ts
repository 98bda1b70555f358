import type { HostBridge } from '../../shared/bridge/contract'

/**
 * A `hostBridge` for pages opened in an ordinary browser during development.
 *
 * JSON files live in memory for as long as the page does; the folder picker always answers "/tmp"; what is not here
 * answers nothing. `window.files` shows what was stored.
 */
const files: Record<string, unknown> = {}

const answers: Partial<HostBridge> = {
  getAppDataPath: async () => '/data',
  readJsonFile: async (path) => structuredClone(files[path] ?? null),
  writeJsonFile: async (path, value) => {
    files[path] = structuredClone(value)
    return true
  },
  setStatisticsConsent: async (accepteStatistiques) => {
    files['/data/parametres.json'] = { ...(files['/data/parametres.json'] as object), accepteStatistiques }
  },
  checkPathExists: async (path) => path in files || path === '/tmp/bilan.pdf',
  showOpenDialog: async () => ({ canceled: false, filePaths: ['/tmp'] }),
  openExternalUrl: async (address) => {
    window.open(address, '_blank', 'noopener')
    return true
  },
  platform: 'linux',
}

globalThis.hostBridge = new Proxy(answers, {
  get: (known, name) => known[name as keyof HostBridge] ?? (async () => null),
}) as HostBridge

Object.assign(window, { files })
